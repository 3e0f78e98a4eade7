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
  if (!hasBackground_ || backgroundOpacity_ <= 0) return;
  Color bottom = bottom_, top = top_;
  bottom.a = top.a = std::uint8_t(backgroundOpacity_);
  canvas.fill({0, 0, width(), height()}, bottom, top);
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
  bool isGradient = line.has("bottom");
  Color bottom = line.color(isGradient ? "bottom" : "background");
  if (!isGradient && !line.has("background")) return;
  double opacity = line.number("backgroundOpacity", bottom.a);
  panel.setBackground(bottom, isGradient ? line.color("top") : bottom, opacity);
}

LAYOUT_KIND(Panel, "panel layout", [](LayoutLine& line) {
  Ref<Panel> panel = make<Panel>(line.takeSize());
  readBackground(line, *panel);
  panel->setClipping(line.isOn("clip"));
  return panel;
});
