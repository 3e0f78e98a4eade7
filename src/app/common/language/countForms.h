// Nouns that agree with their number. A text holds the forms that its language needs:
//   "{num|one:# letter|other:# letters} left"
// # is replaced with the number as it was given. The forms have the names of Unicode's plural
// rules; `other` replaces a missing form.
#pragma once

#include <string>
#include <string_view>

#include "engine/base/value.h"

// The name of the form for a number in that language, such as "one" or "few". The number may be
// written as players read it: "1,234", "1.5K", or within tags. For a text without a number it is
// "other".
std::string_view countForm(std::string_view language, std::string_view number);

// Replaces each {name|…} with the right form, and # in it with {name}. Uses the form `other` when
// the name has no value.
std::string withCountForms(std::string_view text, const Table& params, std::string_view language);
