#include "app/common/device/avatarDownload.h"

#include "engine/network/http.h"
#include "engine/pictures/pictureFile.h"
#include "engine/system/files.h"

namespace {

avatarDownload::Listener& listener() {
  static auto* listener = new avatarDownload::Listener;
  return *listener;
}

bool keep(const std::string& path, const HttpAnswer& answer) {
  return answer.isFine() && !path.empty() && readPicture(answer.body) &&
         files::write(path, answer.body);
}

}  // namespace

void avatarDownload::listen(Listener heard) { listener() = std::move(heard); }

void avatarDownload::downloadHead(const std::string& url, const std::string& key) {
  Http::current().send({.url = url}, [key](const HttpAnswer& answer) {
    std::string path = pathOf(key);
    bool isKept = keep(path, answer);
    listener()(isKept ? success : fail, key, isKept ? path : "");
  });
}

std::string avatarDownload::pathOf(const std::string& key) {
  if (key.find_first_not_of('/') == key.npos || key.find('\0') != key.npos) return {};
  std::string path = files::writableFolder();
  for (std::size_t from = 0; from <= key.size();) {
    std::size_t slash = std::min(key.find('/', from), key.size());
    std::string part = key.substr(from, slash - from);
    if (part == "..") return {};
    if (!part.empty()) path += "/" + part;
    from = slash + 1;
  }
  return path;
}
