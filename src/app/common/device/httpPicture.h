// Pictures from the network.
#pragma once

#include <optional>
#include <string>

#include "engine/scene/node.h"

// Loads the picture, keeps it under that plain file name (downloadPath), and shows it in the middle
// of the node, if that still lives. Without a size it has its own.
void VornDGetHTTPPic(const std::string& _url, const std::string& _fileName, Node& _ocx,
                     std::optional<Size> _size = {});
