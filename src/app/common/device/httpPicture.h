// Pictures from the network.
#pragma once

#include <optional>
#include <string>

#include "engine/scene/node.h"

// Downloads a picture, saves it in the download folder as `_fileName`, and shows it in the middle
// of the node `_ocx`, if that still exists. `_fileName` can't contain folders. Without `_size` the
// picture keeps its own size.
void VornDGetHTTPPic(const std::string& _url, const std::string& _fileName, Node& _ocx,
                     std::optional<Size> _size = {});
