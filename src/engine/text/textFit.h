// Fits texts into boxes: the length of a text differs from language to language, its box doesn't.
#pragma once

#include "engine/text/text.h"

// The width of the widest part of a text that can't be wrapped, such as a long word.
double widestWord(std::string_view text, TextStyle style);

// The smallest letters, in points, that are readable even on phones with a short screen, which show
// everything smaller.
constexpr double kReadable = 18;

// Scales the label down until its text fits, and returns the scale, at most 1. The text stays on
// one line as long as it is readable that way; otherwise it is wrapped into as many lines as the
// box has room for.
double fitText(Text& label, Size box);
