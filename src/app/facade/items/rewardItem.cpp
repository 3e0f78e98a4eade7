/*
 * Wraps a `rewardEventItem` built on the same node, passes the calls for data and looks on to it,
 * and adds touch callbacks on "Button_item". The inner view is made in `ctor`, so whatever goes
 * through `cell_` needs that to have run first.
 */
#include "app/common/panels/basePanel.h"
#include "app/facade/items/rewardEventItem.h"
#include "engine/layout/layout.h"
#include "engine/scene/touch.h"

// A reward as a view of its own, which reports the beginning and the end of a touch.
class rewardItem : public basePanel {
 public:
  void initData(const Args& data) override {
    cell_->initData(data[0].table());
    cell_->hideItemCount(false);
  }
  void initNumNode() { cell_->hideItemCount(false); }
  void setItemStyle(int style) { cell_->setItemStyle(style); }
  void hideLabName() { cell_->hideItemBottomName(); }
  void setItemCallBack(const Function& callBack) { ended_ = callBack; }
  void setItemTouchBeginHandle(const Function& callBack) { began_ = callBack; }
  Value getSquare() { return Value(node().find("Image_bg")); }

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override {
    return target.node ? target.node : loadLayout("rewardEventItem");
  }
  // This is part of a list, not a screen.
  void construct() override { notAddToManager = true; }
  void ctor(const Args&) override {
    cell_ = createView<rewardEventItem>(&node()).get();
    // The handler reads `began_` and `ended_` at the moment of the touch, so callers may set or
    // replace them after the view is built. Both get this view's node.
    node().at("Button_item").onTouch([this](const Touch& touch) {
      if (touch.phase == TouchPhase::Began) began_({Value(&node())});
      // A cancelled touch is reported as an end too, so a call of `ended_` alone doesn't prove a
      // completed tap.
      if (touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Canceled)
        ended_({Value(&node())});
    });
  }

 private:
  rewardEventItem* cell_ = nullptr;  // a view of the same node
  Function began_, ended_;
};
VIEW_CLASS(rewardItem, .layout = "rewardEventItem", .isPart = true);
VIEW_OPERATION(rewardItem, initData);
VIEW_OPERATION(rewardItem, initNumNode);
VIEW_OPERATION(rewardItem, setItemStyle);
VIEW_OPERATION(rewardItem, hideLabName);
VIEW_OPERATION(rewardItem, setItemCallBack);
VIEW_OPERATION(rewardItem, setItemTouchBeginHandle);
VIEW_OPERATION(rewardItem, getSquare);
VIEW_SAMPLE(rewardItem, [] { return Args{Table{{"itemID", 200101}, {"num", 3}}}; });
