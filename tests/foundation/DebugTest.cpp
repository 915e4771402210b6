#include <gtest/gtest.h>

#include "foundation/Debug.h"

TEST(Debug, CostsNothingWithoutShowLog) {
    int computed = 0;
    auto message = [&] { return ++computed; };
    DEBUG_ONLY(Debug::Log(message()));
#ifdef SHOW_LOG
    EXPECT_EQ(computed, 1);
#else
    EXPECT_EQ(computed, 0);
#endif
}
