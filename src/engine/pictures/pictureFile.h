// Pictures that come from outside, as PNG or JPEG; their first bytes tell which.
#pragma once

#include "engine/pictures/png.h"

// As many pixels as the largest photographs have. A file of a few bytes can claim far more.
inline constexpr unsigned kMostPixelsFromOutside = 16 * 1024 * 1024;

// The picture in a file's bytes; nothing, and the reason, when they hold none, only a part of it,
// or one that is too large. May run on any thread.
std::optional<png::Picture> readPicture(std::string_view bytes, std::string* error = nullptr,
                                        unsigned mostPixels = kMostPixelsFromOutside);
