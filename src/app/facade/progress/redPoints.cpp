#include "app/facade/progress/redPoints.h"

#include "app/common/language/i18n.h"
#include "app/common/panels/panelFactory.h"
#include "app/facade/progress/redPointItem.h"

namespace {

constexpr double kHeight = 40;
constexpr int kMost = 99;

struct Room {
  double width, labelX;
};
Room roomFor(double count) {
  if (count < 10) return {40, 19};
  if (count <= kMost) return {48, 22};
  return {56, 26.68};
}

}  // namespace

void VornDRedImgContent(Node& img, double count) { img.setSize(roomFor(count).width, kHeight); }

void VornDResizeNodeEventRedPoint(Node& image, Text& label, double curNum) {
  VornDRedImgContent(image, curNum);
  label.setX(roomFor(curNum).labelX);
  label.setText(curNum > kMost ? i18n("common_text_3411", {{"min", kMost}}) : Value(curNum).text());
}

void VornDShowRedPoint(Node& badge, double count) {
  badge.setVisible(count > 0);
  for (const Ref<Node>& child : badge.children())
    if (auto* label = dynamic_cast<Text*>(child.get()))
      VornDResizeNodeEventRedPoint(badge, *label, count);
}

void VornDCreateRedPoint(const Value& redPointName, std::string_view styleCCS, Node& parentNode,
                         double x, double y, bool isReverse) {
  Ref<Node> badge = VornDCreateCSBNode(styleCCS);
  if (!badge) return;
  createView<redPointItem>(badge)->initData(redPointName);
  badge->setPosition(isReverse ? -x : x, y);
  parentNode.addChild(badge);
}
