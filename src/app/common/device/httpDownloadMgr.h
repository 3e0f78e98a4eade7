// Files fetched by their address, each once: they stay in a folder of the device and are answered
// from there ever after.
#pragma once

#include <string>
#include <string_view>

#include "engine/base/fn.h"

namespace gHttpDownloadMgrDef {
inline constexpr int wait = 0;  // the download has begun
inline constexpr int done = 1;  // the file is there
inline constexpr int fail = 2;
}  // namespace gHttpDownloadMgrDef

class httpDownloadMgr {
 public:
  // Hears the outcome and the file's full path, also after a failure.
  using Callback = Fn<void(int state, const std::string& file)>;

  static httpDownloadMgr& getInstance();

  // Reports at once when the file is there, else after the download. Without a callback the report
  // is the message "MESSAGE_HTTPDOWNLOADMGR_CALLBACK".
  void getURLFileWithCB(const std::string& _url, const Callback& _cb = {});
  // Fetches into the folder under that name. With `supportMd5` only what has the name as its digest
  // is kept.
  int downloadFile(const std::string& _url, const std::string& fileName, const Callback& _cb,
                   bool supportMd5);
  void downloadCallBack(int state, const std::string& file, const Callback& _cb);
  std::string getFullPathFile(const std::string& file) const;
  // Deletes a file by its name, or by the digest of its address.
  void deleteFile(const std::string& fileOrUrl, bool byURL = false);

 private:
  // Whether what came is the file, and is kept whole.
  bool keep(const std::string& fileName, const std::string& body, bool supportMd5) const;
};
