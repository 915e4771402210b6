#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// Everything a player can open; locks and shortcuts name it.
ENGINE_ENUM(EContents, None = 0, WitchManagement = 100, WitchEquipment_Book, WitchStepup, WitchSkin,
            WitchEquipment_Staff, PetManagement = 200, PetLevelup, PetElite, PetPotential, PetGrowthParts,
            Auto_Skill = 300, PetDeckManagement = 400, Preset = 500, Summon = 600, SummonPet,
            SummonBook = 603, SummonStaff, SummonPickup, Lab = 700, LabResearch, LabAlchemy, LabDecomposition,
            LabDecompositionShop, BattleContents = 800, Tower, AttrDungeon, GoldDungeon = 804, Pvp,
            AttrDungeon_Water, AttrDungeon_Fire, AttrDungeon_Nature, AttrDungeon_Light, AttrDungeon_Dark,
            ExpDungeon, TimeAttack, TimeAttackShop, Shop = 900, Quest = 1000, DailyQuest, WeeklyQuest,
            AchieveQuest, Post = 1100, Ranking = 1200, Chat = 1400, Statistics = 1600, Setting = 1700,
            Inventory = 1800, QuitGame = 1900, Expedition = 2000, Collection = 2100, Coupon = 2300,
            SleepMode = 2400, TotalEvent = 2500, SelectStage = 2700, ChallengeBoss = 2800, CloseAll = 2900,
            OfflineReward = 3000, MoveCharacter = 3100, ShopLimitProduct = 3200, UpdateNotify = 3300,
            Discord = 3400, InAppReview = 3500)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::EContents;
}
