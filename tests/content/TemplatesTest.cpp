#include <gtest/gtest.h>

#include "engine/templates/Templates.h"
#include "support/World.h"

// Whatever is wrong in a template is an error in the log, with file and place, and so fails the test.
TEST(Templates, AllLoad) {
    ASSERT_TRUE(std::filesystem::exists("build/content/manifest.json"))
        << "tools/content-if-changed builds it";
    World world("build/content");
    auto addresses = engine::Templates::Addresses();
    EXPECT_FALSE(addresses.empty());
    for (const std::string& address : addresses) EXPECT_TRUE(engine::Templates::Find(address)) << address;
}
