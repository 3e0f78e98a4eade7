// Constants that the server sets, for definitions that depend on them.
#pragma once

#include <string>
#include <string_view>

// The text of a constant, empty when there is none. The reader of the configuration fills this in.
inline std::string (*serverConstant)(std::string_view key) = nullptr;
