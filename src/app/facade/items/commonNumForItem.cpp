// What an item is worth, written over its picture: "10K" of wood, "5m" of time.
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
    label_->setText(number.value_or(""));
    VornDAutoScaleLabel(label_, room_);
  }
  void setGray(bool isGray) {
    label_->setColor(isGray ? Color{120, 120, 120} : Color{255, 255, 255});
  }

 protected:
  void ctor(const Args& params) override {
    label_ = node().add(make<Text>("", kFontSize, "fonts/NotoSerif-Bold.ttf"));
    label_->setAnchor(0.5, 0.5);
    label_->setOutline({40, 26, 14}, 2);
    if (Ref<Node> frame = params[0].object<Node>()) room_ = frame->width() * kShare;
  }

 private:
  static constexpr double kFontSize = 26;
  static constexpr double kShare = 0.9;  // of the frame's width
  Text* label_ = nullptr;
  double room_ = 80;
};

VIEW_CLASS(commonNumForItem);
VIEW_OPERATION(commonNumForItem, initWithData);
VIEW_OPERATION(commonNumForItem, setGray);
