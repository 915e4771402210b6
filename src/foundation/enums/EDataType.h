#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// Kinds of saved records. The names are those of the cloud database's nodes.
ENGINE_ENUM(EDataType, None = 0, User, Pet, Witch, Deck, Stage, Item, PurchaseRecord, DailyQuest, WeeklyQuest,
            Achievement, StoryMission, Behaviour, Equipment, Lab_Research, PostsData, Tower, IngameEvent,
            EventQuest_SevenDayQuest, AttrDungeon, PostGetData, StepupDungeon, Expedition, Collection,
            Tutorial, ItemLimit, UserReset, TimeLimitQuest, StoryBook, GoldDungeon, WitchSkin, PortraitIcon,
            PortraitFrame, PortraitTitle, ContentsTuto, ExpDungeon, ShopLimitProduct, TimeAttack,
            LabDecompositionShop, PickupSummon)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::EDataType;
}
