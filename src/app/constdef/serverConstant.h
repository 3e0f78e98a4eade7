// Constants that the server sets, for definitions that depend on them.
#pragma once

#include <string>
#include <string_view>

// Returns the text of a constant, or an empty one if there is none. The reader of the configuration
// sets this function.
inline std::string (*serverConstant)(std::string_view key) = nullptr;
