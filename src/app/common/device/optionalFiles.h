// Files that were once downloaded separately. All of them are part of the client now, so these
// functions always report them as present.
#pragma once

#include <string>
#include <string_view>

struct OptionalFile {
  std::string path = {};
  bool isThere = true;
};
inline OptionalFile VornDIsFileExistByFileName(std::string_view = {}, bool = false) { return {}; }
inline bool VornDIsFileExistByKey(std::string_view = {}) { return true; }
