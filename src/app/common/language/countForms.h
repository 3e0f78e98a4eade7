// Nouns that agree with their number. A text holds the forms that its language needs:
//   "{num|one:# letter|other:# letters} left"
// # is the number as it was given; the names of the forms are those of Unicode's plural rules. A
// form that isn't there is the `other`.
#pragma once

#include <string>
#include <string_view>

#include "engine/base/value.h"

// The name of the form that goes with a number in that language: "one", "few". The number may be
// written as players read it: "1,234", "1.5K", or within tags. `other` goes with what is none.
std::string_view countForm(std::string_view language, std::string_view number);

// The text with the right form in the place of each {name|…}, and {name} where its # stood. Without
// a value for the name it is the `other`.
std::string withCountForms(std::string_view text, const Table& params, std::string_view language);
