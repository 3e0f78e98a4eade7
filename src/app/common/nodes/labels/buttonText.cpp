/*
 * Fits button titles into their buttons, or buttons to their titles, and underlines texts. Titles
 * are wrapped and scaled within an area, scaled on one line, or handed to an `autoFitButton` view,
 * which passes the work on to an `autoFitLabel` view on the title. The underline is a child node
 * found by its name, so drawing it again changes the existing line instead of adding another.
 */
#include "app/common/nodes/labels/buttonText.h"

#include <cmath>

#include "app/common/nodes/labels/labels.h"
#include "app/common/strings/logger.h"
#include "engine/gpu/canvas.h"
#include "engine/text/textFit.h"

namespace {

const Key kLineName("__underline");
constexpr int kLineZ = -10;
constexpr double kLineHeight = 2;  // how far the line is above the text's lower edge

// Sets the area of the title. A label cuts off text that has no room in its area, so a title that
// is too long is scaled.
void setTitleArea(Button& button, Size area) {
  Text& title = button.title();
  title.setAlign(Align::Center);
  title.setVerticalAlign(VerticalAlign::Center);
  // An earlier fit may have left a scale, so it is reset before measuring. The text is then
  // measured with just the width set, and the full area follows once the needed height is known.
  title.setScale(1);
  title.setTextArea({area.width, 0});
  // Wrapping can't help a word that is wider than the area, so the widest word is checked besides
  // the height.
  const bool hasRoom = widestWord(title.text(), title.style()) <= area.width &&
                       title.contentSize().height <= area.height;
  title.setTextArea(area);
  if (!hasRoom && area.width > 0) fitText(title, area);
}

// A line drawn under its parent text. `from` and `to` count from the text's lower left corner.
class TextLine : public Node {
 public:
  Color color;
  double width = 1;
  std::optional<Point> from, to;

  void draw(Canvas& canvas) override {
    Point a = from.value_or(Point{0, kLineHeight});
    Point b = to.value_or(Point{parent()->width(), kLineHeight});
    double length = std::hypot(b.x - a.x, b.y - a.y);
    // Both ends are the same point, so there is no direction and the division below would be by
    // zero.
    if (length == 0) return;
    // Half the line's width, at right angles to its direction. From (0, 2) to (100, 2) with width
    // 4 this is (0, 2), so the quad covers y from 0 to 4.
    Point side{-(b.y - a.y) / length * width / 2, (b.x - a.x) / length * width / 2};
    auto vertex = [&](Point p) { return Vertex{float(p.x), float(p.y), 0, 0, color}; };
    Vertex corners[] = {vertex(a - side), vertex(b - side), vertex(b + side), vertex(a + side)};
    canvas.quads(nullptr, corners, 4);
  }

 protected:
  Ref<Node> blank() const override { return make<TextLine>(); }
  // The cast is unchecked: `other` must be a `TextLine`, the type that `blank` makes.
  void copyFrom(const Node& other) override {
    Node::copyFrom(other);
    const TextLine& line = static_cast<const TextLine&>(other);
    color = line.color;
    width = line.width;
    from = line.from;
    to = line.to;
  }
};

}  // namespace

void VornDAutoSizeButtonTextScale(Node* btn, double dx, double dy) {
  if (auto* button = dynamic_cast<Button*>(btn))
    setTitleArea(*button, {button->width() * dx, button->height() * dy});
}

void VornDAutoSizeButtonText(Button* btn, std::optional<Size> size, double padding) {
  if (!btn) return;
  Size area = size.value_or(btn->size());
  // The padding is the total for both sides: width 200 with padding 20 leaves 180. The height
  // isn't reduced.
  setTitleArea(*btn, {area.width - padding, area.height});
}

double VornDAutoScaleButtonText(Node* btn, double width) {
  auto* button = dynamic_cast<Button*>(btn);
  // Anything but a button with a title gives 1, the factor for an unscaled text.
  return button && button->hasTitle() ? VornDAutoScaleLabel(&button->title(), width) : 1;
}

void VornDSetButtonTextScale(Button* btn, double scale) {
  if (btn) btn->title().setScale(scale);
}

void VornDSingleLineScaleBtn(Button& btn, std::optional<double> width, bool isIsotropic) {
  VornDSingleLineScale(btn.title(), width.value_or(btn.width()), isIsotropic);
}

void VornDButtonMultiLineFit(Button& btn, std::optional<double> width,
                             std::optional<double> padding, std::optional<double> tempHeight,
                             bool isIsotropic) {
  Text& title = btn.title();
  if (isWrittenWithoutSpaces() || title.isMarkup())
    return VornDMultiLineFit(title, width, padding, tempHeight, isIsotropic);
  Log::d("labelFit", "%s", {btn.kind()});
  autoFitButton* view = btn.view<autoFitButton>();
  // The view is made once and then reused, so `width` and `tempHeight` have no effect here in
  // later calls.
  if (!view) {
    Args size{width.value_or(title.width()), tempHeight.value_or(title.height())};
    view = createView<autoFitButton>(&btn, size).get();
  }
  Log::d("labelFit", "%s", {view->className()});
  view->setAutoFitString(btn.titleText());
}

void VornDFitButtonForText(Button& button, std::optional<double> width, double shrink) {
  double room = width.value_or(button.width());
  setOneLine(button.title());
  double title = button.title().width();
  // Keeps `shrink` free beside the title and doesn't make the button narrower. With a button and
  // room of 100, a title of 130 and `shrink` 10, the button becomes 140 wide.
  if (title > room - shrink)
    button.setSize(button.width() + title - room + shrink, button.height());
}

Text* VornDSetTextWidthHeight(Text* txt, Size size) {
  if (txt) VornDCustomSizeLabel(*txt, size.width, size.height);
  return txt;
}

void gSetTextAutoSize(Text* label, std::string_view msg, Size maxSize) {
  if (!label) return;
  setOneLine(*label);
  label->setText(msg);
  // The width is measured on one line, and a text that fits stays that way. The height of
  // `maxSize` matters just for texts that are too wide.
  if (label->width() > maxSize.width) VornDSetTextWidthHeight(label, maxSize);
}

Node* VornDDrawTextUnderLine(Text& text, Color color, double rough, std::optional<Point> sPos,
                             std::optional<Point> ePos) {
  TextLine* line = dynamic_cast<TextLine*>(text.child(kLineName));
  if (!line) {
    line = text.add(make<TextLine>(), kLineZ);
    line->setName(kLineName);
    line->setAnchor(0.5, 0.5);
  }
  // `VornDHideTextUnderLine` may have hidden the line without removing it.
  line->setVisible(true);
  line->color = color;
  line->width = rough;
  line->from = sPos;
  line->to = ePos;
  return line;
}

void VornDHideTextUnderLine(Text& text, bool isRemove) {
  Node* line = text.child(kLineName);
  if (!line) return;
  if (isRemove)
    line->removeFromParent();
  else
    line->setVisible(false);
}

VIEW_CLASS(autoFitButton);
VIEW_OPERATION(autoFitButton, setAutoFitString);

// The view must be on a `Button`, as the cast isn't checked.
void autoFitButton::ctor(const Args& size) {
  Text& title = static_cast<Button&>(node()).title();
  title.setScale(1);  // removes the scale that kept the title on one line
  createView<autoFitLabel>(&title, size);
}

void autoFitButton::setAutoFitString(const std::string& text) {
  VornDSetAutoFitLabelString(static_cast<Button&>(node()).title(), text);
}
