// Small pictures share a few textures, so that they are drawn together.
#pragma once

#include <vector>

#include "engine/gpu/canvas.h"

class PictureAtlas {
 public:
  struct Place {
    Ref<Texture> texture;
    int x = 0, y = 0;
  };
  // Reserves room for a picture of that size. A picture that is too large to share a texture gets
  // its own.
  Place add(int width, int height);
  // Copies a picture to its place and repeats its border pixels around it, so that it shows no
  // seams when stretched.
  static void fill(const Place& place, int width, int height, const std::uint8_t* rgba);
  // Like `fill`, but paints the picture only when its texture is next drawn. If `paint` returns no
  // pixels, the place stays empty.
  using Paint = Fn<std::vector<std::uint8_t>()>;
  static void fillLater(const Place& place, int width, int height, Paint paint);

 private:
  // A row of pictures of about the same height.
  struct Row {
    int y, height, x;
  };
  struct Page {
    Ref<Texture> texture;
    std::vector<Row> rows;
    int top = 0;
  };
  std::vector<Page> pages_;
};
