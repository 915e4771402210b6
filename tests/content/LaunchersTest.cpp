#include <gtest/gtest.h>

#include "combatants/bullets/ShotSettings.h"
#include "combatants/lasers/LaserShooter.h"
#include "combatants/lasers/SkillLaserLauncher.h"
#include "combatants/units/CharacterBehaviour.h"
#include "engine/templates/Templates.h"
#include "support/World.h"

using namespace Kazven::Ingame;
using engine::Templates::Find;

// What no launcher can work with, and what would never end.
TEST(Launchers, AreSetUpWhole) {
    World world("build/content");
    int launchers = 0;
    for (const std::string& address : engine::Templates::Addresses()) {
        SCOPED_TRACE(address);
        for (const auto* shots : Find(address)->GetComponentsInChildren<ShotSettings>(true)) {
            ++launchers;
            auto count = static_cast<size_t>(shots->BulletCount);
            EXPECT_TRUE(shots->BulletOffsetList.empty() || shots->BulletOffsetList.size() >= count);
            EXPECT_TRUE(shots->BulletDegreeList.empty() || shots->BulletDegreeList.size() >= count);
            EXPECT_TRUE(shots->BulletResType == EBulletResType::Sprite || shots->BulletVFXTemplate);
        }
        for (const auto* laser : Find(address)->GetComponentsInChildren<LaserShooter>(true)) {
            ++launchers;
            EXPECT_TRUE(laser->LaserTemplate);
            EXPECT_TRUE(!laser->Homing || laser->TargetSearchType != ETargetSearchType::None);
            EXPECT_TRUE(!dynamic_cast<const SkillLaserLauncher*>(laser) || laser->LaserDuration > 0);
        }
    }
    EXPECT_GT(launchers, 0);
}
