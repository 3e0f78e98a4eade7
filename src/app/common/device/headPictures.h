// The avatars that players uploaded. Each is read once, in the background. Only its middle is kept,
// as a sprite frame, until unused frames are dropped.
#pragma once

#include <string>

#include "engine/base/fn.h"
#include "engine/pictures/sprite.h"

namespace headPictures {

// Avatars are shown small, and many at a time, so pictures with more pixels are refused.
inline constexpr unsigned kMostPixels = 1024 * 1024;

// Called in a later frame; `middle` is null when the picture is incomplete, too large or can't be
// saved.
using Ended = Fn<void(const Ref<SpriteFrame>& middle)>;

// The middle of a file's picture; null unless it has been read and is still in memory.
Ref<SpriteFrame> find(const std::string& file);
// `side` is the width and height of the part that is kept, in pixels.
void read(const std::string& file, int side, const Ended& ended);
// Like `read`, for a picture that has just been downloaded and is then saved in the file.
void take(const std::string& file, std::string bytes, int side, const Ended& ended);

}  // namespace headPictures
