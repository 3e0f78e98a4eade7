/*
 * Fetches a picture, saves it and then shows it from the bytes in memory, without reading the file
 * again. Bytes that can't be decoded stay saved but add nothing to the node.
 */
#include "app/common/device/httpPicture.h"

#include "app/common/device/downloadPath.h"
#include "engine/base/log.h"
#include "engine/network/http.h"
#include "engine/pictures/pictureFile.h"
#include "engine/pictures/sprite.h"
#include "engine/pictures/spriteFrames.h"
#include "engine/system/files.h"

namespace {

// Refuses ".." anywhere in the name, so "a..png" is turned down as well.
bool isPlainName(const std::string& name) {
  return !name.empty() && name.find_first_of("/\\") == name.npos && name.find("..") == name.npos;
}

void show(const std::string& bytes, Node& target, const std::optional<Size>& size) {
  std::optional<png::Picture> read = readPicture(bytes);
  if (!read) return;
  Ref<SpriteFrame> frame = make<SpriteFrame>();
  frame->texture = Texture::fromPixels(read->width, read->height, read->pixels.data());
  frame->size = {double(read->width), double(read->height)};
  // The area covers the whole texture, since the picture isn't part of a sheet.
  frame->area = {0, 0, frame->size.width, frame->size.height};
  Ref<Image> picture = make<Image>();
  picture->setFrame(frame);
  if (size) picture->setSize(*size);
  picture->setPosition(target.width() / 2, target.height() / 2);
  target.addChild(picture);
}

}  // namespace

void VornDGetHTTPPic(const std::string& url, const std::string& fileName, Node& target,
                     std::optional<Size> size) {
  if (!isPlainName(fileName)) return logNote("no name for a picture: " + fileName);
  // The weak reference lets the node go away during the download; a strong one would keep it alive
  // until the answer comes.
  auto loaded = [=, kept = Weak<Node>(&target)](const HttpAnswer& answer) {
    if (!answer.isCompleted() || answer.status < 200 || answer.status > 206) return;
    bool isKept = files::write(downloadPath(fileName), answer.body);
    // The file is written even if the node is gone, but a picture that couldn't be saved isn't
    // shown.
    if (isKept && kept) show(answer.body, *kept.get(), size);
  };
  Http::current().send({.url = url}, loaded);
}
