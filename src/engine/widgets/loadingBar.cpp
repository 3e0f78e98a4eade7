/*
 * Shows the part of an image that a percentage gives, by clipping the drawing instead of resizing
 * the picture, and registers the bar as a layout kind.
 */
#include "engine/widgets/loadingBar.h"

#include <algorithm>

#include "engine/gpu/canvas.h"
#include "engine/layout/layoutKind.h"

void LoadingBar::setPercent(double percent) { percent_ = std::clamp(percent, 0.0, 100.0); }

void LoadingBar::copyFrom(const Node& other) {
  Image::copyFrom(other);
  const LoadingBar& bar = static_cast<const LoadingBar&>(other);
  percent_ = bar.percent_;
  direction_ = bar.direction_;
}

void LoadingBar::draw(Canvas& canvas) {
  if (percent_ <= 0) return;
  if (percent_ >= 100) return Image::draw(canvas);
  double share = percent_ / 100;
  Rect part{0, 0, width(), height()};
  bool isAcross = direction_ == Direction::LeftToRight || direction_ == Direction::RightToLeft;
  (isAcross ? part.width : part.height) *= share;
  // At 25 percent, a bar 200 wide shows x from 0 to 50, or from 150 to 200 here. Height is
  // measured from below, so Upwards needs no shift.
  if (direction_ == Direction::RightToLeft) part.x = width() - part.width;
  if (direction_ == Direction::Downwards) part.y = height() - part.height;
  canvas.clip(part);
  Image::draw(canvas);
  canvas.unclip();
}

LAYOUT_KIND(LoadingBar, "loadingbar progress bar", [](LayoutLine& line) {
  Ref<LoadingBar> bar = make<LoadingBar>();
  Size size = line.takeSize();
  if (size.width > 0) bar->setSize(size);
  bar->setFrame(line.picture("frame"));
  if (line.has("insets")) bar->setCapInsets(line.rect("insets"));
  bar->setPercent(line.number("percent", 100));
  int direction = line.choice("direction", {"right", "left", "up", "down"});
  // The choices stand in the order of the enum, so 0 and 1 are the two horizontal directions.
  // Mirroring swaps them; up and down stay.
  if (line.isMirrored() && direction < 2) direction = 1 - direction;
  bar->setDirection(LoadingBar::Direction(direction));
  return bar;
});
