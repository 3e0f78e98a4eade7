// The pictures that players uploaded for their heads. Each is read once, beside the frames, and
// only its middle is kept: with the other frames, until unused ones are dropped.
#pragma once

#include <string>

#include "engine/base/fn.h"
#include "engine/pictures/sprite.h"

namespace headPictures {

// Heads are shown small, and many at a time: what has more pixels is refused.
inline constexpr unsigned kMostPixels = 1024 * 1024;

// Called in a later frame; null when the file holds no whole picture.
using Ended = Fn<void(const Ref<SpriteFrame>& middle)>;

// The middle of a file's picture; null unless it has been read.
Ref<SpriteFrame> find(const std::string& file);
// `side` is how much of it is kept, in pixels.
void read(const std::string& file, int side, const Ended& ended);
// The same for a picture that has just come, which is then kept in the file.
void take(const std::string& file, std::string bytes, int side, const Ended& ended);

}  // namespace headPictures
