/*
 * Draws a box's background: first a colour or gradient, then a picture over it. The shorter
 * setBackground() forms end in the one with a direction, which alone stores the colours and
 * switches the background on. Layout lines reach the same setters through readBackground(), which
 * scroll views use too.
 */
#include "engine/widgets/panel.h"

#include <cmath>

#include "engine/gpu/canvas.h"
#include "engine/layout/layoutKind.h"

void Panel::setBackground(Color color, double opacity) { setBackground(color, color, opacity); }

void Panel::setBackground(Color bottom, Color top, double opacity) {
  setBackground(bottom, top, {0, 1}, opacity);
}

void Panel::setBackground(Color start, Color end, Point along, double opacity) {
  start_ = start;
  end_ = end;
  along_ = along;
  backgroundOpacity_ = opacity;
  hasBackground_ = true;
}

void Panel::setBackgroundImage(std::string_view frame, const Rect& capInsets) {
  picture_ = spriteFrame(frame);
  capInsets_ = capInsets;
}

void Panel::draw(Canvas& canvas) {
  if (hasBackground_ && backgroundOpacity_ > 0) drawColor(canvas);
  if (picture_) drawFrame(canvas, *picture_, {0, 0, width(), height()}, {.capInsets = capInsets_});
}

void Panel::drawColor(Canvas& canvas) const {
  // Dividing by this keeps the share between 0 and 1 for any direction. Along {1, 1} it is 2: the
  // lower left corner gets 0, the upper right 1, the other two 0.5. Without a direction, the whole
  // box has the start colour.
  const double reach = std::abs(along_.x) + std::abs(along_.y);
  auto corner = [&](double x, double y) {
    const double way = reach > 0 ? 0.5 + ((x - 0.5) * along_.x + (y - 0.5) * along_.y) / reach : 0;
    auto mixed = [way](std::uint8_t from, std::uint8_t to) {
      return std::uint8_t(std::lround(from + (to - from) * way));
    };
    // The opacity replaces the colours' own alpha, which isn't used here.
    return Vertex{float(x * width()), float(y * height()), float(x), float(1 - y),
                  Color{mixed(start_.r, end_.r), mixed(start_.g, end_.g), mixed(start_.b, end_.b),
                        std::uint8_t(backgroundOpacity_)}};
  };
  const Vertex corners[] = {corner(0, 0), corner(1, 0), corner(1, 1), corner(0, 1)};
  canvas.quads(nullptr, corners, 4);
}

void Panel::copyFrom(const Node& other) {
  Node::copyFrom(other);
  const Panel& panel = static_cast<const Panel&>(other);
  start_ = panel.start_;
  end_ = panel.end_;
  along_ = panel.along_;
  picture_ = panel.picture_;
  capInsets_ = panel.capInsets_;
  backgroundOpacity_ = panel.backgroundOpacity_;
  hasBackground_ = panel.hasBackground_;
  isClipping_ = panel.isClipping_;
}

void readBackground(LayoutLine& line, Panel& panel) {
  bool isGradient = line.has("bottom");
  // "bottom" takes precedence over "background". Without either, the panel is left as it was.
  Color bottom = line.color(isGradient ? "bottom" : "background");
  if (!isGradient && !line.has("background")) return;
  // drawColor() ignores the alpha of a colour, so it is passed on as the opacity unless the line
  // gives one.
  double opacity = line.number("backgroundOpacity", bottom.a);
  panel.setBackground(bottom, isGradient ? line.color("top") : bottom, opacity);
}

LAYOUT_KIND(Panel, "panel layout", [](LayoutLine& line) {
  Ref<Panel> panel = make<Panel>(line.takeSize());
  readBackground(line, *panel);
  panel->setClipping(line.isOn("clip"));
  return panel;
});
