/*
 * Downloads a picture, passes it to `headPictures` for storing and cutting, and reports the
 * outcome. All downloads share one listener, looked up when a result arrives, so `listen` also
 * affects downloads already under way.
 */
#include "app/common/device/avatarDownload.h"

#include "app/common/device/downloadPath.h"
#include "app/common/device/headPictures.h"
#include "engine/network/http.h"

namespace {

avatarDownload::Listener& listener() {
  static auto* listener = new avatarDownload::Listener;
  return *listener;
}

}  // namespace

void avatarDownload::listen(Listener heard) { listener() = std::move(heard); }

void avatarDownload::downloadHead(const std::string& url, const std::string& key, int side) {
  Http::current().send({.url = url}, [key, side](const HttpAnswer& answer) {
    const std::string path = downloadPath(key);
    // A bad answer, or a key without a path, is reported at once and nothing is stored.
    if (!answer.isFine() || path.empty()) return listener()(fail, key, "");
    headPictures::take(path, answer.body, side, [key, path](const Ref<SpriteFrame>& middle) {
      listener()(middle ? success : fail, key, middle ? path : "");
    });
  });
}
