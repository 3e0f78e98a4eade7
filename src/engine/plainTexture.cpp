// Textures while no device makes them: they only know their size.
#include "engine/canvas.h"

namespace {

class PlainTexture : public Texture {
 public:
  PlainTexture(int width, int height) {
    width_ = width;
    height_ = height;
  }
  void update(int, int, int, int, const std::uint8_t*) override {}
};

}  // namespace

__attribute__((weak)) Ref<Texture> Texture::fromPixels(int width, int height, const std::uint8_t*) {
  return make<PlainTexture>(width, height);
}
