#pragma once

#include "ui/UIManager.h"

namespace Kazven::UI {

// The small sign that something short is under way; the back key does nothing while it turns.
class MiniLoading : public Singleton<MiniLoading> {
public:
    static void ShowMiniLoading() { Instance()->Show(true); }
    static void HideMiniLoading() { Instance()->Show(false); }
    bool IsShown = false;

private:
    void Show(bool show) { IsShown = UIManager::Instance()->BlockESC = show; }
};

}  // namespace Kazven::UI

namespace Kazven {
using UI::MiniLoading;
}
