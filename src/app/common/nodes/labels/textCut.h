// Cuts texts to a width or a number of characters, and adds "...".
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/text/text.h"

// Lists the characters of a text; a number is a single entry.
Table VornDConvertStringToArray(const Value& input);

struct OmissionText {
  std::string text;
  Ref<Text> label;  // shows the text; null when it wasn't cut
};
// Cuts the text to `width` points. With `isNormal`, an entity such as "&amp;" counts as the
// character that it represents.
OmissionText VornDConvertOmissionText(std::optional<double> width, std::string_view text,
                                      std::optional<double> fontSize, std::string_view font = {},
                                      bool isNormal = false);
std::string VornDConvertOmissionTextAndFixedLength(std::string_view text, int length);

// Returns a key under which the table holds the value, or nothing.
Value VornDValToKey(const Table& tbl, const Value& val);
