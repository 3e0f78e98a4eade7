/*
 * Sizes paragraphs to their wrapped text and stacks finished elements in a scroll list, whose
 * total height must be known before the first is placed.
 */
#include "app/game/alliance/mobilization/instructionPage.h"

#include <algorithm>

#include "app/common/language/mirroring.h"
#include "app/common/nodes/labels/labelFit.h"
#include "engine/layout/layout.h"
#include "engine/widgets/scrollView.h"

namespace {

constexpr double kWidth = 530, kTextWidth = 520, kAround = 20, kToTop = 0.1;

}  // namespace

Ref<Node> instructionText(const std::string& text, double left) {
  Ref<Node> element = loadLayout("instructionText");
  Text& label = element->at<Text>("Text_text");
  label.setAlign(Align(VornDFLabelR()));
  label.setText(text);
  // The label's x is its middle: with left 5 it is 5 + 260 = 265.
  label.setX(left + kTextWidth / 2);
  element->setSize(kWidth, VornDGetAutoHeightLabel(label, kTextWidth) + kAround);
  return element;
}

void showInstruction(ScrollView& list, const std::vector<Ref<Node>>& elements) {
  double y = 0;
  for (const Ref<Node>& element : elements) y += element->height();
  // Elements of 300 in a list of 500 start at 500, so a short page hangs from the top instead of
  // sinking to the bottom.
  y = std::max(y, list.height());
  list.setInnerSize({list.width(), y});
  for (const Ref<Node>& element : elements) {
    y -= element->height();
    element->setAnchor(0.5, 0);
    element->setPosition(kWidth / 2, y);
    list.addChild(element);
  }
  list.scrollToTop(kToTop);
}
