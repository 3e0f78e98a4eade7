// Cells that show a thing as rewardEventItem does, for those who make or move them in other ways.
#include "app/common/basePanel.h"
#include "app/common/sound.h"
#include "app/facade/widgets/itemEffects.h"
#include "app/facade/widgets/rewardEventItem.h"
#include "app/state/publicRead.h"
#include "engine/action.h"
#include "engine/layout.h"
#include "engine/touch.h"

// Made by its name, and copied from the first one.
class rewardItem : public basePanel {
 public:
  // The record is the first argument. The count is switched on after the data is in, so a fresh
  // fill shows it even if it was hidden before.
  void initData(const Args& data) override {
    cell_->initData(data[0].table());
    cell_->hideItemCount(false);
  }
  void initNumNode() { cell_->hideItemCount(false); }
  void setItemStyle(int style) { cell_->setItemStyle(style); }
  void hideLabName() { cell_->hideItemBottomName(); }
  void setItemCallBack(const Function& callBack) { ended_ = callBack; }
  // Both touch callbacks receive this view's node, so one function can serve many cells and tell
  // them apart.
  void setItemTouchBeginHandle(const Function& callBack) { began_ = callBack; }
  Value getSquare() { return Value(node().find("Image_bg")); }

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override {
    // A node that is handed in, such as a copy of an earlier cell, is used as it is. It needs the
    // children of the rewardEventItem layout, because the code here looks them up by name.
    return target.node ? target.node : loadLayout("rewardEventItem");
  }
  // A part of a list, no screen.
  void construct() override { notAddToManager = true; }
  void ctor(const Args&) override {
    // Built on this view's own node and not on a child: both views steer the same node, and moving
    // or scaling one moves the other.
    cell_ = createView<rewardEventItem>(&node());
    node().find("Button_item")->onTouch([this](const Touch& touch) {
      if (touch.phase == TouchPhase::Began) began_({Value(&node())});
      // A cancelled touch ends as well, so whatever a caller starts at the beginning of a touch
      // also gets its end when the finger slides off.
      if (touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Canceled)
        ended_({Value(&node())});
    });
  }

 private:
  Handle<rewardEventItem> cell_;
  Function began_, ended_;
};
VIEW_CLASS(rewardItem, .layout = "rewardEventItem");
VIEW_OPERATION(rewardItem, initNumNode);
VIEW_OPERATION(rewardItem, setItemStyle);
VIEW_OPERATION(rewardItem, hideLabName);
VIEW_OPERATION(rewardItem, setItemCallBack);
VIEW_OPERATION(rewardItem, setItemTouchBeginHandle);
VIEW_OPERATION(rewardItem, getSquare);

// A thing that flies over the screen: placed by its lower left corner, and faded as a whole.
class mailItemBox : public baseView {
 public:
  // Passes the id alone: the record's `id` becomes `itemID`, and no count goes along.
  void initWithData(const Table& item) { cell_->initData({{"itemID", item["id"]}}); }
  double getItemWidth() { return kSide; }
  double getItemHeight() { return kSide; }
  void setNodeOpacity(double opacity) { node().setOpacity(opacity); }
  void runAnimFadeIn(double seconds) { node().run(fadeIn(seconds)); }
  void runAnimFadeOut(double seconds) { node().run(fadeOut(seconds)); }

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override {
    // Unlike the other cells here it starts from an empty node, which ctor gives its size and its
    // content.
    return target.node ? target.node : make<Node>("mailItemBox");
  }
  void ctor(const Args&) override {
    node().setSize(kSide, kSide);
    cell_ = createView<rewardEventItem>();
    // The box is there to be looked at; its cell is not to catch touches.
    cell_->setTouchOn(false);
    // The cell is placed by its middle, so (42, 42) makes it fill the 84 by 84 box from the lower
    // left corner.
    cell_->node().setPosition(kSide / 2, kSide / 2);
    node().addChild(cell_.node());
  }

 private:
  // Also the width and height that callers are told, so the box and their sums change together.
  static constexpr double kSide = 84;
  Handle<rewardEventItem> cell_;
};
VIEW_CLASS(mailItemBox);
VIEW_OPERATION(mailItemBox, initWithData);
VIEW_OPERATION(mailItemBox, getItemWidth);
VIEW_OPERATION(mailItemBox, getItemHeight);
VIEW_OPERATION(mailItemBox, setNodeOpacity);
VIEW_OPERATION(mailItemBox, runAnimFadeIn);
VIEW_OPERATION(mailItemBox, runAnimFadeOut);

// An advantage that lasts, such as a title brings: {itemID, num}.
class buffSingle : public baseView {
 public:
  // Writes straight into the layout's nodes without a rewardEventItem. A node that is handed in
  // must have an Image_item that is an image and a Text_num that is a text, as the casts take this
  // for granted.
  void initData(const Table& buff) {
    static_cast<Image*>(node().find("Image_item"))->setFrame(publicRead::getIcon(buff["itemID"]));
    // The plus sign marks the number as a gain and not as a count of things owned.
    static_cast<Text*>(node().find("Text_num"))->setText("+" + itemCountText(buff["num"]));
  }

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override {
    return target.node ? target.node : loadLayout("rewardEventItem");
  }
};
VIEW_CLASS(buffSingle);
VIEW_OPERATION(buffSingle, initData);
