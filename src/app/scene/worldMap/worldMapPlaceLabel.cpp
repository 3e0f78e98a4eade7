/*
 * Draws a short line of signs as pictures from one shared texture. The public methods format
 * numbers and hand the text to the private show(), which stores it for draw() to lay out anew each
 * time around the node's origin.
 */
#include "app/scene/worldMap/worldMapPlaceLabel.h"

#include <algorithm>
#include <cstdio>
#include <cstring>

#include "app/state/world/mapPictures.h"

namespace {

constexpr double kStep = 11.5, kSize = 1.25;

const mapPictures::Picture& pictureOf(char sign) {
  if (sign == 'X') return mapPictures::find("map_sign_x");
  if (sign == 'Y') return mapPictures::find("map_sign_y");
  if (sign == 'k') return mapPictures::find("map_sign_k");
  if (sign == 'm') return mapPictures::find("map_sign_m");
  if (sign == ':') return mapPictures::find("map_sign_colon");
  char name[] = "map_digit_0";
  // Any other sign is taken for a digit. sizeof counts the closing zero, so this index is that of
  // the '0': '7' gives "map_digit_7".
  name[sizeof name - 2] = sign;
  return mapPictures::find(name);
}

}  // namespace

void worldMapPlaceLabel::show(int x, int y) {
  char text[40];
  std::snprintf(text, sizeof text, "X:%d Y:%d", x, y);
  show(text);
}

void worldMapPlaceLabel::showDistance(int tiles) {
  char text[40];
  std::snprintf(text, sizeof text, "%d km", tiles);
  show(text);
}

void worldMapPlaceLabel::show(const char* signs) {
  count_ = std::min(kMostSigns, int(std::strlen(signs)));
  std::copy_n(signs, count_, signs_);
}

void worldMapPlaceLabel::draw(Canvas& canvas) {
  Vertex corners[kMostSigns * 4];
  int used = 0;
  // Centres the line: 6 signs start at -28.75 and end at 28.75. A space draws nothing but still
  // takes a step.
  double at = -(count_ - 1) * kStep / 2;
  for (int i = 0; i < count_; ++i, at += kStep) {
    if (signs_[i] == ' ') continue;
    const mapPictures::Picture& p = pictureOf(signs_[i]);
    const float left = float(at + p.area.x * kSize), right = float(at + p.area.right() * kSize);
    const float low = float(p.area.y * kSize), high = float(p.area.top() * kSize);
    corners[used++] = {left, low, p.left, p.bottom, {}};
    corners[used++] = {right, low, p.right, p.bottom, {}};
    corners[used++] = {right, high, p.right, p.top, {}};
    corners[used++] = {left, high, p.left, p.top, {}};
  }
  canvas.quads(mapPictures::texture(), corners, used);
}
