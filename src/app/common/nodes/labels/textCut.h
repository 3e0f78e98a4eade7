// Texts cut to a width or a number of characters, with "..." behind.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/text/text.h"

// The characters of a text; a number alone in its list.
Table VornDConvertStringToArray(const Value& input);

struct OmissionText {
  std::string text;
  Ref<Text> label;  // shows the text when it was cut
};
// The text in at most `width` points. With `isNormal` its entities count as the characters that
// they stand for.
OmissionText VornDConvertOmissionText(std::optional<double> width, std::string_view text,
                                      std::optional<double> fontSize, std::string_view font = {},
                                      bool isNormal = false);
std::string VornDConvertOmissionTextAndFixedLength(std::string_view text, int length);

// A key that holds the value, or nothing.
Value VornDValToKey(const Table& tbl, const Value& val);
