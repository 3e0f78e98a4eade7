// The client's languages.
#pragma once

#include <string>
#include <string_view>

namespace langRead {

// The name of a language, in the current language; "" for an unknown code.
std::string getLangDesFromLang(std::string_view languageCode);

}  // namespace langRead
