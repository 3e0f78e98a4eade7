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
  // Room for a picture of that size. One too large for it gets a texture of its own.
  Place add(int width, int height);
  // Puts a picture in its place, with its border doubled: what is stretched has no seams.
  static void fill(const Place& place, int width, int height, const std::uint8_t* rgba);
  // The same when the page is first drawn. No pixels leave the place empty.
  using Paint = Fn<std::vector<std::uint8_t>()>;
  static void fillLater(const Place& place, int width, int height, Paint paint);

 private:
  // Rows of pictures of about one height.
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
