// Rows that name a thing and tell its value.
#pragma once

#include <string>

#include "engine/scene/node.h"

// Adds a row below those that the holder has; rows hang from the holder's origin.
void addInfoRow(Node& holder, const std::string& title, const std::string& value,
                double width = 540);
