// Reads pictures from outside the client, as PNG or JPEG; their first bytes tell which.
#pragma once

#include "engine/pictures/png.h"

// The largest picture that is read. Without a limit, a file of a few bytes could claim a size that
// fills the memory.
inline constexpr unsigned kMostPixelsFromOutside = 16 * 1024 * 1024;

// Returns the picture in a file's bytes. Returns nothing and sets `error` when they hold no
// picture, only a part of one, or one that is too large. May run on any thread.
std::optional<png::Picture> readPicture(std::string_view bytes, std::string* error = nullptr,
                                        unsigned mostPixels = kMostPixelsFromOutside);
