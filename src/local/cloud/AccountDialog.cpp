#include "local/cloud/AccountDialog.h"

#include <algorithm>

#include "engine/data/Numbers.h"

namespace Kazven {

ENGINE_COMPONENT(AccountDialog);

void AccountDialog::Ask(const std::vector<std::string>& names,
                        std::function<void(const std::optional<std::string>&)> answered) {
    for (size_t i = 0; i < std::min(names.size(), Accounts.size()); ++i) {
        Accounts[i]->SetActive(true);
        Accounts[i]->GetComponentInChildren<engine::Text>()->SetText(names[i]);
    }
    constexpr int LongestName = 20;  // letters
    NewName->Limit = LongestName;
    NewName->OnSubmit.Add([this](const std::string&) { UseNewName(); });
    if (names.empty()) NewName->Focus();  // there is nothing else to do
    names_ = std::make_shared<std::vector<std::string>>(names);
    Chosen = [names = names_, answered = std::move(answered)](int choice) {
        answered(choice == Cancelled ? std::nullopt
                                     : std::optional(names->at(static_cast<size_t>(choice - 1))));
    };
}

void AccountDialog::UseNewName() {
    std::string_view name = engine::Trimmed(NewName->GetText());
    if (name.empty()) return;
    names_->emplace_back(name);
    Choose(static_cast<int>(names_->size()));
}

void AccountDialog::Describe(engine::Fields& f) {
    ServiceDialog::Describe(f);
    f("Accounts", Accounts)("NewName", NewName).Operation("UseNewName", &AccountDialog::UseNewName);
}

}  // namespace Kazven
