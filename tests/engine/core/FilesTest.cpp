#include <gtest/gtest.h>

#include <optional>

#include "engine/core/Files.h"
#include "support/World.h"

TEST(FolderLock, KeepsOneProgramAtATime) {
    World world;
    std::optional<engine::FolderLock> first(world.Folder);
    EXPECT_TRUE(first->IsHeld());
    EXPECT_FALSE(engine::FolderLock(world.Folder).IsHeld());
    first.reset();
    EXPECT_TRUE(engine::FolderLock(world.Folder).IsHeld());
}
