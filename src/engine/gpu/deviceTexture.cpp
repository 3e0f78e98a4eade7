/*
 * Collects the changes to a picture in memory and passes them to the device only when `name` is
 * called. That call creates the texture if the current device has none, uploads the waiting
 * patches, runs the waiting updates and then renews the mipmaps. A texture counts as missing when
 * the device has been lost since it was created. It is then rebuilt from the `whole_` callback and
 * the updates kept in `updated_`, while patches passed straight to `update` are dropped once
 * uploaded.
 */
#include "engine/gpu/deviceTexture.h"

#include <GLES3/gl3.h>
// This comment keeps the formatter from sorting gl2ext.h before gl3.h.
#include <GLES2/gl2ext.h>

#include <algorithm>
#include <cstring>

#include "engine/gpu/glContext.h"

namespace {

// Whether the device supports BGRA textures and can also draw on them; not every device can do
// both.
bool canDrawOnBlueFirst() {
  if (!std::strstr(reinterpret_cast<const char*>(glGetString(GL_EXTENSIONS)),
                   "GL_EXT_texture_format_BGRA8888"))
    return false;
  // The test can run in the middle of a frame, so the frame buffer in use is remembered and bound
  // again afterwards.
  int before = 0;
  glGetIntegerv(GL_FRAMEBUFFER_BINDING, &before);
  unsigned texture = 0, frameBuffer = 0;
  glGenTextures(1, &texture);
  glBindTexture(GL_TEXTURE_2D, texture);
  // A single pixel is enough to learn whether the format can be attached to a frame buffer.
  glTexImage2D(GL_TEXTURE_2D, 0, GL_BGRA_EXT, 1, 1, 0, GL_BGRA_EXT, GL_UNSIGNED_BYTE, nullptr);
  glGenFramebuffers(1, &frameBuffer);
  glBindFramebuffer(GL_FRAMEBUFFER, frameBuffer);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
  const bool can = glCheckFramebufferStatus(GL_FRAMEBUFFER) == GL_FRAMEBUFFER_COMPLETE;
  glBindFramebuffer(GL_FRAMEBUFFER, unsigned(before));
  glDeleteFramebuffers(1, &frameBuffer);
  glDeleteTextures(1, &texture);
  return can;
}

// Whether textures store blue first. Screens use BGRA, and software devices have fast paths only
// for that order.
bool isBlueFirst() {
  // Tested once, on first use, which needs an open device. The answer is kept for the whole run,
  // so that creation, clearing and uploads agree on the order.
  static const bool is = canDrawOnBlueFirst();
  return is;
}

void putBlueFirst(std::vector<std::uint8_t>& rgba) {
  for (std::uint8_t *p = rgba.data(), *end = p + rgba.size(); p < end; p += 4) {
    const std::uint8_t red = p[0];
    p[0] = p[2];
    p[2] = red;
  }
}

}  // namespace

Ref<Texture> Texture::fromPixels(int width, int height, const std::uint8_t* rgba) {
  if (!rgba) return make<DeviceTexture>(width, height);
  // The pixels are copied, so the caller may free its own after the call.
  DeviceTexture::Pixels pixels(rgba, rgba + std::size_t(width) * height * 4);
  DeviceTexture::premultiply(pixels);
  return DeviceTexture::takePixels(width, height, std::move(pixels));
}

// Adding 127 rounds to the nearest value: a channel of 201 with alpha 128 becomes (25728 + 127) /
// 255 = 101, where cutting off would give 100. Opaque pixels would not change and are skipped.
void DeviceTexture::premultiply(std::vector<std::uint8_t>& rgba) {
  for (std::uint8_t *p = rgba.data(), *end = p + rgba.size(); p < end; p += 4)
    if (p[3] != 255)
      for (int channel = 0; channel < 3; ++channel)
        p[channel] = std::uint8_t((p[channel] * p[3] + 127) / 255);
}

Ref<Texture> DeviceTexture::takePixels(int width, int height, Pixels premultiplied) {
  // The callback returns a copy each time and keeps its own pixels, so the picture can be restored
  // after the device was lost. This holds the memory as long as the texture lives.
  return takePixelsLater(width, height, [pixels = std::move(premultiplied)] { return pixels; });
}

Ref<Texture> DeviceTexture::takePixelsLater(int width, int height, Fn<Pixels()> premultiplied) {
  Ref<DeviceTexture> texture = make<DeviceTexture>(width, height);
  texture->whole_ = std::move(premultiplied);
  return texture;
}

DeviceTexture::DeviceTexture(int width, int height) {
  width_ = width;
  height_ = height;
}

DeviceTexture::~DeviceTexture() {
  // After a loss the old name means nothing, or may belong to another texture of the new device,
  // so it must not be deleted.
  if (isOnDevice() && GlContext::isOpen()) glDeleteTextures(1, &name_);
}

bool DeviceTexture::isOnDevice() const { return name_ && device_ == GlContext::lostCount(); }

void DeviceTexture::update(int x, int y, int width, int height, const std::uint8_t* rgba) {
  // A patch that reaches over the edge is dropped, not cropped: in a texture 100 wide, x 90 with
  // width 20 changes nothing.
  if (x < 0 || y < 0 || width <= 0 || height <= 0 || x + width > width_ || y + height > height_)
    return;
  patches_.push_back({x, y, width, height, {rgba, rgba + std::size_t(width) * height * 4}});
  premultiply(patches_.back().pixels);
}

void DeviceTexture::create() {
  // Called before the texture is bound, because the first call of `isBlueFirst` binds another
  // texture.
  const GLenum format = isBlueFirst() ? GL_BGRA_EXT : GL_RGBA;
  int largest = 0, width = width_, height = height_;
  glGetIntegerv(GL_MAX_TEXTURE_SIZE, &largest);
  // With a limit of 2048, 5000 x 3000 becomes 2500 x 1500 and then 1250 x 750, so `halvings_` is
  // 2. Counting starts again at 0 because a new device may have another limit.
  for (halvings_ = 0; std::max(width, height) > largest; ++halvings_) {
    width = (width + 1) / 2;
    height = (height + 1) / 2;
  }
  glGenTextures(1, &name_);
  device_ = GlContext::lostCount();
  glBindTexture(GL_TEXTURE_2D, name_);
  glTexImage2D(GL_TEXTURE_2D, 0, GLint(format), width, height, 0, format, GL_UNSIGNED_BYTE,
               nullptr);
  // Storage made without pixels has undefined content, so it must be cleared unless the first
  // patch covers it all. A patch of full size can only lie at 0, 0, since `update` drops those
  // that reach outside.
  const bool isWhole =
      !patches_.empty() && patches_[0].width == width_ && patches_[0].height == height_;
  if (!isWhole) clear(width, height);
  // The device's default filter expects mipmaps, and a texture without them could not be sampled.
  // An earlier choice is kept, also when the texture is created again.
  if (!sampling_) sampling_ = {GL_LINEAR, GL_LINEAR, GL_CLAMP_TO_EDGE, GL_CLAMP_TO_EDGE};
  sample();
}

// Clears a few rows at a time, since zeros for a whole large texture would take much memory.
void DeviceTexture::clear(int width, int height) {
  // For a width of 2048 this takes 256 KiB, where 2048 rows would take 16 MiB.
  constexpr int kRows = 32;
  const std::vector<std::uint32_t> rows(std::size_t(width) * kRows);
  for (int y = 0; y < height; y += kRows)
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, y, width, std::min(kRows, height - y),
                    isBlueFirst() ? GL_BGRA_EXT : GL_RGBA, GL_UNSIGNED_BYTE, rows.data());
}

// Returns the patch at half its size. Each pixel is the mean of four.
DeviceTexture::Patch DeviceTexture::halved(const Patch& patch) {
  // Rounding the position down and the size up keeps the patch inside the halved texture: x 3 with
  // width 5 ends at 8 and becomes x 1 with width 3, ending at 4.
  Patch half{patch.x / 2, patch.y / 2, (patch.width + 1) / 2, (patch.height + 1) / 2, {}};
  for (int y = 0; y < half.height; ++y)
    for (int x = 0; x < half.width; ++x) {
      std::uint32_t sums[4] = {2, 2, 2, 2};  // half of 4, so that the division below rounds
      for (int i : {0, 1, 2, 3}) {
        // With an odd size the last column or row is counted twice: in a patch 3 wide, the second
        // pixel reads column 2 both times.
        const int fromX = std::min(2 * x + i % 2, patch.width - 1);
        const int fromY = std::min(2 * y + i / 2, patch.height - 1);
        const std::uint8_t* pixel = &patch.pixels[(std::size_t(fromY) * patch.width + fromX) * 4];
        for (int channel : {0, 1, 2, 3}) sums[channel] += pixel[channel];
      }
      for (std::uint32_t sum : sums) half.pixels.push_back(std::uint8_t(sum / 4));
    }
  return half;
}

bool DeviceTexture::uploadPatches() {
  if (patches_.empty()) return false;
  glBindTexture(GL_TEXTURE_2D, name_);
  // Patches go up in the order they were made, so a later one covers an earlier one. Each is
  // halved as often as the texture was in `create`.
  for (Patch& patch : patches_) {
    for (int i = 0; i < halvings_; ++i) patch = halved(patch);
    if (isBlueFirst()) putBlueFirst(patch.pixels);
    glTexSubImage2D(GL_TEXTURE_2D, 0, patch.x, patch.y, patch.width, patch.height,
                    isBlueFirst() ? GL_BGRA_EXT : GL_RGBA, GL_UNSIGNED_BYTE, patch.pixels.data());
  }
  patches_.clear();
  return true;
}

void DeviceTexture::askForAll() {
  // The whole picture goes before the waiting patches, or it would overwrite them.
  if (Pixels pixels = whole_(); !pixels.empty())
    patches_.insert(patches_.begin(), {0, 0, width_, height_, std::move(pixels)});
  // Updates that already ran go before those still waiting, so all run in their first order: A and
  // B done, C waiting gives A, B, C.
  later_.insert(later_.begin(), updated_.begin(), updated_.end());
  updated_.clear();
}

unsigned DeviceTexture::name() {
  const bool isNew = !isOnDevice();
  if (isNew) {
    // Must come before `create`, which looks at the first patch to decide whether to clear.
    askForAll();
    create();
  }
  bool hasChanged = uploadPatches() || isNew;
  // An update may ask for further updates. The list is swapped out first, so that it doesn't
  // change while it is walked through, and the loop goes on until no new ones arrive.
  while (!later_.empty()) {
    std::vector<Fn<void()>> updates;
    updates.swap(later_);
    for (const Fn<void()>& update : updates) {
      update();
      hasChanged |= uploadPatches();
    }
    updated_.insert(updated_.end(), updates.begin(), updates.end());
  }
  if (!hasChanged || !hasMipmaps_) return name_;
  // Bound again because the updates may have bound other textures. One renewal here serves all
  // changes.
  glBindTexture(GL_TEXTURE_2D, name_);
  glGenerateMipmap(GL_TEXTURE_2D);
  return name_;
}

void DeviceTexture::setSampling(int minFilter, int magFilter, int wrapS, int wrapT) {
  sampling_ = {minFilter, magFilter, wrapS, wrapT};
  // Before the texture exists the choice is only remembered, and `create` applies it.
  if (!isOnDevice()) return;
  glBindTexture(GL_TEXTURE_2D, name_);
  sample();
}

void DeviceTexture::sample() {
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, sampling_->minFilter);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, sampling_->magFilter);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, sampling_->wrapS);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, sampling_->wrapT);
}

void DeviceTexture::makeMipmaps() {
  if (hasMipmaps_) return;
  hasMipmaps_ = true;
  if (!isOnDevice()) return;
  // `name` uploads what is waiting first, so the smaller versions include it.
  glBindTexture(GL_TEXTURE_2D, name());
  glGenerateMipmap(GL_TEXTURE_2D);
}

void DeviceTexture::smoothWhenSmall() {
  makeMipmaps();
  setSampling(GL_LINEAR_MIPMAP_LINEAR, GL_LINEAR, GL_CLAMP_TO_EDGE, GL_CLAMP_TO_EDGE);
}
