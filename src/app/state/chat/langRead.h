// The client's languages.
#pragma once

#include <string>
#include <string_view>

namespace langRead {

// The language's name in the running one; "" for a code that is none.
std::string getLangDesFromLang(std::string_view languageCode);

}  // namespace langRead
