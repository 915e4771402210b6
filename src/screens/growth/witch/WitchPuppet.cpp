#include "screens/growth/witch/WitchPuppet.h"

#include "engine/skeleton/SkeletonGraphic.h"
#include "stats/witch/Witch.h"

namespace Kazven::UI::WitchPuppet {

namespace {

void Begin(engine::SkeletonGraphic& puppet, const std::string& skin) {
    puppet.InitialSkin = skin;
    puppet.StartAnimation = "Pose";
    puppet.StartLoop = true;
    puppet.Initialize();
    puppet.TimeScale = CalmPace;
}

}  // namespace

void Dress(engine::SkeletonGraphic& puppet, const Data::Witch& witch) {
    Begin(puppet, witch.Skin_Key());
    auto carry = [&puppet](std::string_view slot, const std::string& picture) {
        if (!picture.empty()) puppet.SwapPicture(slot, picture);
    };
    carry("broom", witch.Skin_Staff_Key());
    carry("Book", witch.Skin_Book_Key());
    carry("Book_page", witch.Skin_Book_Page_Key());
}
void ShowRobe(engine::SkeletonGraphic& puppet, const std::string& skin) {
    Begin(puppet, skin);
    for (std::string_view slot : {"broom", "Book_page", "Book"}) puppet.EmptySlot(slot);
}

}  // namespace Kazven::UI::WitchPuppet
