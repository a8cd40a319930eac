#include "engine/Input_Keys.h"

#include <gtest/gtest.h>

#include <stdexcept>

using engine::Input_Keys;

namespace {

TEST(InputKeys, EveryBlockOfNamesLiesAtItsCodes) {
    const struct {
        int code;
        const char* name;
    } KEYS[] = {{0, "Unknown"},          {16, "9"},     {28, "Clear"},   {54, "Z"},
                {62, "Space"},           {66, "Enter"}, {73, "\\"},      {95, "SWITCH_CHARSET"},
                {110, "Button Mode"},    {111, ""},     {131, "Escape"}, {153, "Numpad 9"},
                {112, "Forward Delete"}, {242, ""},     {255, "F12"}};
    for (const auto& [code, name] : KEYS) EXPECT_EQ(Input_Keys::keyName(code), name) << code;
    EXPECT_THROW(Input_Keys::keyName(-1), std::invalid_argument);
    EXPECT_THROW(Input_Keys::keyName(256), std::invalid_argument);
}

} // namespace
