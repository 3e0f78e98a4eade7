// Rows that name a thing and tell its value.
#pragma once

#include <string>

#include "engine/scene/node.h"

// Adds one below those that the holder has; they hang from its origin.
void addInfoRow(Node& holder, const std::string& title, const std::string& value,
                double width = 540);
