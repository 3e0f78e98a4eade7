// Fetches the pictures that players uploaded.
#pragma once

#include <string>

#include "engine/base/fn.h"

namespace avatarDownload {

// Heads are shown small, and many at a time: what has more pixels is refused.
inline constexpr unsigned kMostPixels = 1024 * 1024;

inline constexpr int success = 1;
inline constexpr int fail = 2;

// Hears of each download once: its key, and after a success where the picture stands.
using Listener = Fn<void(int event, const std::string& key, const std::string& path)>;
void listen(Listener listener);
// The key is the picture's path in the folder of downloads. Only a whole picture is kept.
void downloadHead(const std::string& url, const std::string& key);

}  // namespace avatarDownload
