// Chooses the samples that a command names.
#pragma once

#include <string>
#include <string_view>
#include <vector>

// The samples that `choice` names, in its order: classes, single samples and folders of features,
// separated by commas; "" means all. An unknown name is logged as an error, and the list is then
// empty.
std::vector<std::string> screensOf(std::string_view choice);
