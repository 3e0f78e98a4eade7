// Fetches the pictures that players uploaded.
#pragma once

#include <string>

#include "engine/base/fn.h"

namespace avatarDownload {

inline constexpr int success = 1;
inline constexpr int fail = 2;

// Called once for each download, with its key and, after a success, the picture's path.
using Listener = Fn<void(int event, const std::string& key, const std::string& path)>;
void listen(Listener listener);
// The key is the picture's path in the download folder. Only a complete picture is kept; its
// middle, `side` pixels wide, is then available from headPictures.h.
void downloadHead(const std::string& url, const std::string& key, int side);

}  // namespace avatarDownload
