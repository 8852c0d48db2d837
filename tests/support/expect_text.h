// Expectations about what a tool or a report says, which show the whole text when they fail.
#pragma once

#include <gtest/gtest.h>

#define EXPECT_HAS(text, part) EXPECT_PRED_FORMAT2(::testing::IsSubstring, part, text)
#define EXPECT_HAS_NO(text, part) EXPECT_PRED_FORMAT2(::testing::IsNotSubstring, part, text)
