/*
 * Keeps downloaded files under names derived from their addresses. `getURLFileWithCB` works out
 * the name and reports at once if the file exists; otherwise `downloadFile` sends the request,
 * `keep` checks and saves the answer, and `downloadCallBack` reports the outcome. There is no list
 * of downloads: the presence of the file is the only record, so a failed one is tried again at the
 * next request.
 */
#include "app/common/device/httpDownloadMgr.h"

#include <algorithm>

#include "app/common/messages/gameMessageManager.h"
#include "app/common/strings/ascii.h"
#include "engine/base/log.h"
#include "engine/network/http.h"
#include "engine/system/digest.h"
#include "engine/system/files.h"

namespace {

constexpr int kFound = 200;
constexpr std::size_t kDigestLength = 32;

void log(const std::string& text) { logNote("[httpDownloadMgr] " + text); }

bool isDigest(std::string_view name) {
  return name.size() == kDigestLength && std::all_of(name.begin(), name.end(), ascii::isHexDigit);
}

// Whether the name is that of a file directly in the download folder.
bool isInFolder(const std::string& name) {
  return !name.empty() && name != "." && name != ".." && name.find_first_of("/\\") == name.npos;
}

// The address's last part without its extension, or the whole address when it names no file.
std::string baseName(const std::string& url) {
  // "a/b.zip" gives "b". "a/b" has no extension and "a/b.zip?v=1" has one with other characters
  // than letters and digits, so both are returned whole.
  std::size_t slash = url.rfind('/');
  if (slash == url.npos || slash == 0) return url;
  std::string last = url.substr(slash + 1);
  std::size_t dot = last.rfind('.');
  bool hasExtension = dot != last.npos && dot + 1 < last.size() &&
                      std::all_of(last.begin() + dot + 1, last.end(), ascii::isLetterOrDigit);
  if (!hasExtension) return url;
  return dot > 0 ? last.substr(0, dot) : last;
}

}  // namespace

httpDownloadMgr& httpDownloadMgr::getInstance() {
  static httpDownloadMgr instance;
  return instance;
}

void httpDownloadMgr::getURLFileWithCB(const std::string& _url, const Callback& _cb) {
  std::string base = baseName(_url);
  bool supportMd5 = isDigest(base);
  // A digest in the address is taken as that of the content and checked after the download. Any
  // other address is hashed whole, which gives a name without slashes.
  std::string fileName = supportMd5 ? base : md5(_url);
  std::string path = getFullPathFile(fileName);
  bool isExist = files::exists(path);
  log("_url=" + _url);
  log("fileName=" + fileName);
  log(std::string("fileNameSupportMd5=") + (supportMd5 ? "true" : "false"));
  log("fullLocalPath=" + path);
  log(std::string("isExist=") + (isExist ? "true" : "false"));
  // The callback runs here before this method returns, so callers must be ready for it when they
  // call.
  if (isExist) return downloadCallBack(gHttpDownloadMgrDef::done, path, _cb);
  downloadFile(_url, fileName, _cb, supportMd5);
}

int httpDownloadMgr::downloadFile(const std::string& _url, const std::string& fileName,
                                  const Callback& _cb, bool supportMd5) {
  // The strings and the callback are captured by value, as the answer may come after the caller's
  // own are gone.
  Http::current().send({.url = _url}, [=, this](const HttpAnswer& answer) {
    bool isKept =
        answer.isCompleted() && answer.status == kFound && keep(fileName, answer.body, supportMd5);
    downloadCallBack(isKept ? gHttpDownloadMgrDef::done : gHttpDownloadMgrDef::fail,
                     getFullPathFile(fileName), _cb);
  });
  return gHttpDownloadMgrDef::wait;
}

bool httpDownloadMgr::keep(const std::string& fileName, const std::string& body,
                           bool supportMd5) const {
  std::string path = getFullPathFile(fileName);
  log("fullFileName=" + path);
  if (supportMd5) {
    std::string digest = md5(body);
    log("supportMd5 1 = " + digest);
    // Nothing has been written yet, so damaged content can't be served later as an existing file.
    if (digest != fileName) return false;
  }
  // `downloadFile` is public and takes any name, so the name is tested here before it becomes part
  // of a path.
  return isInFolder(fileName) && files::write(path, body);
}

void httpDownloadMgr::downloadCallBack(int state, const std::string& file, const Callback& _cb) {
  log("downloadCallBack=" + std::to_string(state) + " " + file);
  // A callback replaces the message; listeners hear only of downloads that have none.
  if (_cb) return _cb(state, file);
  VornDSendMessage("MESSAGE_HTTPDOWNLOADMGR_CALLBACK", {{"state", state}, {"file", file}});
}

std::string httpDownloadMgr::getFullPathFile(const std::string& file) const {
  return files::writablePath("httpdownload/" + file);
}

void httpDownloadMgr::deleteFile(const std::string& fileOrUrl, bool byURL) {
  // A file whose address contained its digest is stored under that digest, so it has to be deleted
  // by that name and not with `byURL`.
  std::string name = byURL ? md5(fileOrUrl) : fileOrUrl;
  if (isInFolder(name)) files::remove(getFullPathFile(name));
}
