#include "local/adverts/LocalAdverts.h"

#include <cmath>

#include "engine/core/Time.h"

namespace Kazven {

ENGINE_COMPONENT(AdvertDialog);

void LocalAdverts::Initialize(const AdvertSettings&, std::function<void(bool)> answered) {
    engine::MainThread::Post([this, answered = std::move(answered)] {
        isInitialized_ = IsAvailable;
        answered(isInitialized_);
    });
}

void LocalAdverts::Tell(EAdvertEvent event) {
    engine::MainThread::Post([this, event] { OnEvent(event, ""); });
}

void LocalAdverts::Load(const std::string& unit) {
    if (End == EVideoEnd::NoAnswer) return;
    if (End == EVideoEnd::NoVideo) return Tell(EAdvertEvent::FailedToLoad);
    loaded_ = unit;
    Tell(EAdvertEvent::Loaded);
}

bool LocalAdverts::Show(const std::string&) {
    loaded_.clear();
    if (End == EVideoEnd::Refused) return false;
    Tell(EAdvertEvent::Opened);
    AdvertDialog* dialog = End ? nullptr : ServiceDialog::Open<AdvertDialog>("AdvertDialog");
    if (!dialog) {
        Finish(End.value_or(EVideoEnd::Watched));
        return true;
    }
    dialog->Chosen = [this](int choice) {
        Finish(choice == AdvertDialog::WasWatched ? EVideoEnd::Watched : EVideoEnd::ClosedEarly);
    };
    return true;
}

void LocalAdverts::Finish(EVideoEnd end) {
    if (end == EVideoEnd::Watched) Tell(EAdvertEvent::Rewarded);
    Tell(EAdvertEvent::Closed);
    if (end == EVideoEnd::RewardedAfterClosing) Tell(EAdvertEvent::Rewarded);
}

void AdvertDialog::Update() {
    left_ -= engine::Time::Delta();
    if (TextSeconds) TextSeconds->SetText(std::to_string(static_cast<int>(std::ceil(left_))));
    if (left_ <= 0) return Choose(WasWatched);
    ServiceDialog::Update();
}

void AdvertDialog::Describe(engine::Fields& f) {
    ServiceDialog::Describe(f);
    f("TextSeconds", TextSeconds);
}

}  // namespace Kazven
