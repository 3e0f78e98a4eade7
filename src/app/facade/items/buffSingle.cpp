/*
 * Fills a reward's picture and number from a table, on a node handed in or on a layout loaded
 * under the class's own name.
 */
#include "app/common/panels/baseView.h"
#include "app/state/overall/publicRead.h"
#include "engine/layout/layout.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"

// A buff in a list of rewards: its picture and its value.
class buffSingle : public baseView {
 public:
  void initData(const Table& buff) {  // {itemID, num}
    icon_->setFrame(publicRead::getIcon(buff["itemID"]));
    const Value num = buff["num"];
    // A num of 5 shows as "+5"; a buff without a num shows an empty text.
    count_->setText(num.isNothing() ? "" : "+" + num.text());
  }

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override {
    return target.node ? target.node : loadLayout(className());
  }
  void ctor(const Args& params) override {
    // Without a table the view stays unfilled until initData() is called.
    if (params[0].isTable()) initData(params[0].table());
  }

 private:
  Child<Image> icon_{this, "Image_item"};
  Child<Text> count_{this, "Text_num"};
};

VIEW_CLASS(buffSingle);
VIEW_OPERATION(buffSingle, initData);
VIEW_SAMPLE(buffSingle, [] { return Args{Table{{"itemID", 300321}, {"num", 5}}}; });
