#include "engine/widgets/panel.h"

#include "engine/canvas.h"
#include "engine/layoutKind.h"

void Panel::setBackground(Color color, double opacity) { setBackground(color, color, opacity); }

void Panel::setBackground(Color bottom, Color top, double opacity) {
  bottom_ = bottom;
  top_ = top;
  backgroundOpacity_ = opacity;
  hasBackground_ = true;
}

void Panel::draw(Canvas& canvas) {
  Rect area{0, 0, width(), height()};
  if (hasBackground_ && backgroundOpacity_ > 0) {
    Color bottom = bottom_, top = top_;
    bottom.a = top.a = std::uint8_t(backgroundOpacity_);
    canvas.fill(area, bottom, top);
  }
}

void Panel::copyFrom(const Node& other) {
  Node::copyFrom(other);
  const Panel& panel = static_cast<const Panel&>(other);
  bottom_ = panel.bottom_;
  top_ = panel.top_;
  backgroundOpacity_ = panel.backgroundOpacity_;
  hasBackground_ = panel.hasBackground_;
  isClipping_ = panel.isClipping_;
}

void readBackground(LayoutLine& line, Panel& panel) {
  double opacity = line.number("backgroundOpacity", 255);
  if (line.has("background")) panel.setBackground(line.color("background"), opacity);
  if (line.has("bottom")) panel.setBackground(line.color("bottom"), line.color("top"), opacity);
}

LAYOUT_KIND(Panel, "panel layout", [](LayoutLine& line) {
  Ref<Panel> panel = make<Panel>(line.takeSize());
  readBackground(line, *panel);
  panel->setClipping(line.isOn("clip"));
  return panel;
});
