// Names of languages by the codes of the translation service.
#pragma once

#include <string>
#include <string_view>

namespace langAbbrRead {

// A text key; "" for a code without a name.
std::string getAbbrName(std::string_view languageCode);

}  // namespace langAbbrRead
