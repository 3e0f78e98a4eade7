// Pictures that come from outside, as PNG or JPEG; their first bytes tell which.
#pragma once

#include "engine/pictures/png.h"

// The picture in a file's bytes; nothing, and the reason, when they hold none or only a part of it.
// May run on any thread.
std::optional<png::Picture> readPicture(std::string_view bytes, std::string* error = nullptr);
