#include "local/dialogs/ServiceDialog.h"

#include "engine/core/Log.h"
#include "engine/input/Input.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Templates.h"
#include "engine/ui/Canvas.h"

namespace Kazven {

namespace {

constexpr int AboveTheGame = 2000;

}  // namespace

ServiceDialog* ServiceDialog::Make(const std::string& address) {
    if (!engine::Get<DialogAudience>().IsThere) return nullptr;
    const engine::SceneObject* prototype = engine::Templates::Find(address);
    if (!prototype) return nullptr;
    engine::SceneObject& window = engine::CreateObject("ServiceWindow");
    window.KeepAcrossScenes();
    auto& canvas = window.AddComponent<engine::Canvas>();
    canvas.SortingOrder = AboveTheGame;
    canvas.IgnoresGates = true;
    return engine::Instantiate(*prototype, &window).GetComponent<ServiceDialog>();
}

void ServiceDialog::Choose(int choice) {
    engine::Destroy(Owner().Parent());
    std::exchange(Chosen, {})(choice);
}

void ServiceDialog::Update() {
    if (engine::Get<engine::Input>().BackPressed()) Choose(Cancelled);
}

void ServiceDialog::Describe(engine::Fields& f) { f.Operation("Choose", &ServiceDialog::Choose); }

}  // namespace Kazven
