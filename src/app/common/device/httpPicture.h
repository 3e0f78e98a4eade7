// Pictures from the network.
#pragma once

#include <optional>
#include <string>

#include "engine/scene/node.h"

// Downloads a picture, saves it under that plain file name (downloadPath), and shows it in the
// middle of the node, if the node still exists. Without `_size` the picture keeps its own size.
void VornDGetHTTPPic(const std::string& _url, const std::string& _fileName, Node& _ocx,
                     std::optional<Size> _size = {});
