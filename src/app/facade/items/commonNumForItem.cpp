// What an item is worth, in the upper corner of its picture: "10K" of wood, "5m" of time.
#include "app/common/language/mirroring.h"
#include "app/common/language/valueTexts.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/state/items/itemDesRead.h"
#include "engine/scene/view.h"
#include "engine/text/text.h"

class commonNumForItem : public View {
 public:
  // {iid} or a reward {itemID}; nothing shows for an item without such a number.
  void initWithData(const Table& item) {
    Value id = item["iid"].isNothing() ? item["itemID"] : item["iid"];
    std::optional<std::string> number = itemDesRead::getNumByID(id);
    node().setVisible(number.has_value());
    label_->setText(shortDurationText(number.value_or("")));
    VornDAutoScaleLabel(label_, frame_.width * kShare);
    // The position is relative to the node, which is itself near the frame's middle.
    const double side = VornDFIsRA() ? 1 : -1;
    label_->setAnchor(side > 0 ? 1 : 0, 1);
    label_->setPosition(Point{side * (frame_.width / 2 - kMargin), frame_.height / 2 - kMargin} -
                        node().position() + middle_);
  }
  Value getNumLabel() { return Value(label_); }
  void setGray(bool isGray) {
    label_->setColor(isGray ? Color{120, 120, 120} : Color{255, 255, 255});
  }

 protected:
  void ctor(const Args& params) override {
    label_ = node().add(make<Text>("", kFontSize, "fonts/NotoSerif-Bold.ttf"));
    label_->setOutline({40, 26, 14}, 2);
    Ref<Node> frame = params[0].object<Node>();
    if (!frame) return;
    frame_ = frame->size();
    middle_ = {frame->width() / 2, frame->height() / 2};
  }

 private:
  static constexpr double kFontSize = 19;
  static constexpr double kShare = 0.9;  // the number takes at most this share of the frame's width
  static constexpr double kMargin = 3;
  Text* label_ = nullptr;
  Size frame_{80, 80};
  Point middle_;
};

VIEW_CLASS(commonNumForItem);
VIEW_OPERATION(commonNumForItem, initWithData);
VIEW_OPERATION(commonNumForItem, setGray);
VIEW_OPERATION(commonNumForItem, getNumLabel);
