#include "app/common/device/avatarDownload.h"

#include "app/common/device/downloadPath.h"
#include "engine/network/http.h"
#include "engine/pictures/pictureFile.h"
#include "engine/system/files.h"

namespace {

avatarDownload::Listener& listener() {
  static auto* listener = new avatarDownload::Listener;
  return *listener;
}

bool keep(const std::string& path, const HttpAnswer& answer) {
  return answer.isFine() && !path.empty() &&
         readPicture(answer.body, nullptr, avatarDownload::kMostPixels) &&
         files::write(path, answer.body);
}

}  // namespace

void avatarDownload::listen(Listener heard) { listener() = std::move(heard); }

void avatarDownload::downloadHead(const std::string& url, const std::string& key) {
  Http::current().send({.url = url}, [key](const HttpAnswer& answer) {
    std::string path = downloadPath(key);
    bool isKept = keep(path, answer);
    listener()(isKept ? success : fail, key, isKept ? path : "");
  });
}
