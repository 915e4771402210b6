#include "screens/growth/witch/WitchPuppet.h"

#include "engine/skeleton/SkeletonGraphic.h"
#include "foundation/Const.h"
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
    carry(Const::WITCH_SLOT_STAFF, witch.Skin_Staff_Key());
    carry(Const::WITCH_SLOT_BOOK, witch.Skin_Book_Key());
    carry(Const::WITCH_SLOT_BOOK_PAGE, witch.Skin_Book_Page_Key());
}
void ShowRobe(engine::SkeletonGraphic& puppet, const std::string& skin) {
    Begin(puppet, skin);
    for (std::string_view slot :
         {Const::WITCH_SLOT_STAFF, Const::WITCH_SLOT_BOOK_PAGE, Const::WITCH_SLOT_BOOK})
        puppet.EmptySlot(slot);
}

}  // namespace Kazven::UI::WitchPuppet
