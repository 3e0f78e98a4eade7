// Small texts that many screens show.
#pragma once

#include <string>

#include "engine/base/value.h"
#include "engine/text/text.h"

// 1994 is "MCMXCIV"; nothing below 1.
std::string VornDSwitchRomanMumerals(int number);
std::string VornDAddPercentSign(const Value& value);
// The style, made bold in the way of the platform.
Table VornDWrapBoldFontStyle(Table style);
// "#FF9000"
Color gHex2Color(std::string_view hex);
// As JSON.
std::string gTable2str(const Value& tab);
// In the middle of a fixed area.
Ref<Text> VornDCreateText(const std::string& msg, Size size);
