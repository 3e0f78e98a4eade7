// Rows with a title and a value.
#pragma once

#include <string>

#include "engine/scene/node.h"

// Adds a row below the ones that the holder already has. The rows run down from the holder's
// origin.
void addInfoRow(Node& holder, const std::string& title, const std::string& value,
                double width = 540);
