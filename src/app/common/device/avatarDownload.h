// Fetches the pictures that players uploaded.
#pragma once

#include <string>

#include "engine/base/fn.h"

namespace avatarDownload {

inline constexpr int success = 1;
inline constexpr int fail = 2;

// Hears of each download once: its key, and after a success where the picture stands.
using Listener = Fn<void(int event, const std::string& key, const std::string& path)>;
void listen(Listener listener);
// The key is the picture's path in the folder of downloads. Only a whole picture is kept, and of it
// the middle is at hand then (headPictures.h), `side` pixels wide.
void downloadHead(const std::string& url, const std::string& key, int side);

}  // namespace avatarDownload
