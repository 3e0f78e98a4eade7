// Text styles, to which text templates refer by number.
#pragma once

#include <string_view>

#include "app/constdef/definition.h"

namespace FontStyleDef {
// Templates hold these numbers, so changing one gives existing texts another style or none. The
// basic colours count from 101, those named by their value from 201.
inline constexpr int None = 101;
inline constexpr int Color_red = 102;
// The full green "#00ff00"; `Color_006400` and `Color_008800` are darker ones.
inline constexpr int Color_green = 103;
// A light gray, "#AFAFAF", rather than the middle of the scale.
inline constexpr int Color_gray = 104;
inline constexpr int Color_black = 105;
inline constexpr int Color_white = 106;
inline constexpr int Color_blue = 107;
// From here on the name repeats the colour in `FontStyleConfig`. A new style needs both a constant
// here and an entry there, and the two must be kept in step by hand.
inline constexpr int Color_ffc000 = 201;
inline constexpr int Color_ffeebb = 202;
inline constexpr int Color_f94646 = 203;
inline constexpr int Color_ffd92d = 204;
inline constexpr int Color_611900 = 205;
inline constexpr int Color_006400 = 206;
inline constexpr int Color_6D0505 = 207;
inline constexpr int Color_F2B976 = 208;
inline constexpr int Color_AE4621 = 209;
inline constexpr int Color_FFBE31 = 210;
inline constexpr int Color_5E3726 = 211;
inline constexpr int Color_008800 = 212;
inline constexpr int Color_845F3F = 213;
inline constexpr int Color_FFE664 = 214;
inline constexpr int Color_C8C8C8 = 215;
}  // namespace FontStyleDef

// The colour includes the "#". It views a string literal, which lives as long as the program. Some
// entries use capital digits and some small ones, so compare colours without regard to case.
struct FontStyle {
  std::string_view color;
};

// `FontStyleDef::None` has no entry.
inline constexpr auto FontStyleConfig = definitionMap<int, FontStyle>({
    {FontStyleDef::Color_red, {"#ff0000"}},    {FontStyleDef::Color_green, {"#00ff00"}},
    {FontStyleDef::Color_gray, {"#AFAFAF"}},   {FontStyleDef::Color_black, {"#000000"}},
    {FontStyleDef::Color_white, {"#ffffff"}},  {FontStyleDef::Color_blue, {"#0000ff"}},
    {FontStyleDef::Color_ffc000, {"#ffc000"}}, {FontStyleDef::Color_ffeebb, {"#ffeebb"}},
    {FontStyleDef::Color_f94646, {"#f94646"}}, {FontStyleDef::Color_ffd92d, {"#ffd92d"}},
    {FontStyleDef::Color_611900, {"#611900"}}, {FontStyleDef::Color_006400, {"#006400"}},
    {FontStyleDef::Color_6D0505, {"#6D0505"}}, {FontStyleDef::Color_F2B976, {"#F2B976"}},
    {FontStyleDef::Color_AE4621, {"#AE4621"}}, {FontStyleDef::Color_FFBE31, {"#FFBE31"}},
    {FontStyleDef::Color_5E3726, {"#5E3726"}}, {FontStyleDef::Color_008800, {"#008800"}},
    {FontStyleDef::Color_845F3F, {"#845F3F"}}, {FontStyleDef::Color_FFE664, {"#FFE664"}},
    {FontStyleDef::Color_C8C8C8, {"#C8C8C8"}},
});
