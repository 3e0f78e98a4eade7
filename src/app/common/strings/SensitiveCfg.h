// The words that are masked in what players write.
#pragma once

#include <string>
#include <vector>

namespace SensitiveCfg {

std::vector<std::string> words();

}  // namespace SensitiveCfg
