// Files that once came with later downloads. All of them are part of the client now, so whoever
// asks goes on as if the file were there.
#pragma once

#include <string>
#include <string_view>

struct OptionalFile {
  std::string path = {};
  bool isThere = true;
};
inline OptionalFile VornDIsFileExistByFileName(std::string_view = {}, bool = false) { return {}; }
inline bool VornDIsFileExistByKey(std::string_view = {}) { return true; }
