// Texts made to fit into a box: they differ in length from language to language, their places
// don't.
#pragma once

#include "engine/text/text.h"

// What can't be parted when the text wraps: the width of its widest word.
double widestWord(std::string_view text, TextStyle style);

// Letters of at least so many points can be read, also on low phones, which show them smaller.
constexpr double kReadable = 18;

// Scales the label down until its text fits, and gives the scale, 1 at most. The text stays on one
// line while that can be read; then it takes the lines for which the box is high enough.
double fitText(Text& label, Size box);
