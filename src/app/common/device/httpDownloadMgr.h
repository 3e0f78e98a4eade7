// Downloads files by their address, each only once: they are kept in a folder on the device and
// served from there afterwards.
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
  // Receives the outcome and the file's full path, even after a failure.
  using Callback = Fn<void(int state, const std::string& file)>;

  static httpDownloadMgr& getInstance();

  // Reports immediately when the file is already there, otherwise after the download. Without a
  // callback, the message "MESSAGE_HTTPDOWNLOADMGR_CALLBACK" is sent instead.
  void getURLFileWithCB(const std::string& _url, const Callback& _cb = {});
  // Downloads into the folder under `fileName`. With `supportMd5` the file is kept only if
  // `fileName` is its MD5 digest.
  int downloadFile(const std::string& _url, const std::string& fileName, const Callback& _cb,
                   bool supportMd5);
  void downloadCallBack(int state, const std::string& file, const Callback& _cb);
  std::string getFullPathFile(const std::string& file) const;
  // Deletes the file of that name or, with `byURL`, the one named after the digest of that address.
  void deleteFile(const std::string& fileOrUrl, bool byURL = false);

 private:
  // Saves a downloaded file. False when its digest is wrong or it can't be written.
  bool keep(const std::string& fileName, const std::string& body, bool supportMd5) const;
};
