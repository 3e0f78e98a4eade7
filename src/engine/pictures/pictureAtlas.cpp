/*
 * Packs small pictures into shared pages, in rows from top to bottom. `add` reserves a place,
 * including a border of one pixel, and `fill` or `fillLater` must then be given the same size.
 * Places are not given back, so pages just fill up.
 */
#include "engine/pictures/pictureAtlas.h"

#include <algorithm>

namespace {

constexpr int kPageSize = 1024;
constexpr int kFirstHeight = 192;  // of the first page, since the first screens need few pictures
constexpr int kLargest = 512;
constexpr int kBorder = 1;

}  // namespace

PictureAtlas::Place PictureAtlas::add(int width, int height) {
  const int w = width + 2 * kBorder, h = height + 2 * kBorder;
  if (width > kLargest || height > kLargest) return {Texture::fromPixels(w, h, nullptr), 1, 1};
  for (Page& page : pages_) {
    for (Row& row : page.rows) {
      // A row of 40 takes heights from 30 to 40, border included; lower ones would waste its room.
      if (h > row.height || h < row.height * 3 / 4 || row.x + w > kPageSize) continue;
      row.x += w;
      return {page.texture, row.x - w + kBorder, row.y + kBorder};
    }
    if (page.top + h > page.texture->height()) continue;
    page.rows.push_back({page.top, h, w});
    page.top += h;
    return {page.texture, kBorder, page.top - h + kBorder};
  }
  const int pageHeight = pages_.empty() ? kFirstHeight : kPageSize;
  pages_.push_back({Texture::fromPixels(kPageSize, pageHeight, nullptr), {}, 0});
  // Ends after two new pages at most: 300 pixels don't fit the first page of 192, but a page of
  // 1024 holds the largest picture, 514 with its border.
  return add(width, height);
}

void PictureAtlas::fill(const Place& place, int width, int height, const std::uint8_t* rgba) {
  const int w = width + 2 * kBorder, h = height + 2 * kBorder;
  std::vector<std::uint8_t> bordered(std::size_t(w) * h * 4);
  for (int y = 0; y < h; ++y) {
    // Clamping makes the first and last rows serve for the border as well.
    const std::uint8_t* row =
        rgba + std::size_t(std::clamp(y - kBorder, 0, height - 1)) * width * 4;
    std::uint8_t* to = &bordered[std::size_t(y) * w * 4];
    std::copy_n(row, 4, to);
    std::copy_n(row, width * 4, to + 4);
    std::copy_n(row + (width - 1) * 4, 4, to + (w - 1) * 4);
  }
  place.texture->update(place.x - kBorder, place.y - kBorder, w, h, bordered.data());
}

// The page holds the callback, so the callback must not hold a reference to the page.
void PictureAtlas::fillLater(const Place& place, int width, int height, Paint paint) {
  Texture* page = place.texture.get();
  page->updateLater([=, x = place.x, y = place.y] {
    const std::vector<std::uint8_t> pixels = paint();
    if (!pixels.empty()) fill({Ref<Texture>(page), x, y}, width, height, pixels.data());
  });
}
