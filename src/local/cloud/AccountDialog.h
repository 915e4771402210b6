#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/ui/InputField.h"
#include "local/dialogs/ServiceDialog.h"

namespace Kazven {

// Lets the player choose one of the accounts of this machine, or name a new one.
class AccountDialog final : public ServiceDialog {
public:
    std::vector<engine::Ref<engine::SceneObject>> Accounts;  // buttons; the rest of the names is left out
    engine::Ref<engine::InputField> NewName;

    // `answered` hears nothing when the player chooses none.
    void Ask(const std::vector<std::string>& names,
             std::function<void(const std::optional<std::string>&)> answered);
    void UseNewName();
    void Describe(engine::Fields& f) override;

private:
    std::shared_ptr<std::vector<std::string>> names_;  // by choice, from 1
};

}  // namespace Kazven
