// An item that leaps up and then falls to its target.
#include "app/common/language/mirroring.h"
#include "app/common/panels/basePanel.h"
#include "app/facade/items/rewardEventItem.h"
#include "engine/scene/action.h"

class eventSurpriseDropItem : public basePanel {
 public:
  // `itemInfo` is {itemID, num}. The item first leaps by `upX` and `upY`. Both positions are on the
  // screen.
  void bindActionInfo(const Table& itemInfo, const Table& startPos, const Table& targetPos,
                      double upX, double upY, double upTime, double downTime) {
    auto picture = createView<rewardEventItem>();
    picture->initData(itemInfo);
    picture->setTouchOn(false);
    node().addChild(picture.node());
    auto onScreen = [](const Table& at) { return Point{at["x"].num(), at["y"].num()}; };
    node().setPosition(onScreen(startPos));
    node().run(sequence({moveBy(upTime, {upX, upY}).eased(curve::quadEaseOut),
                         parallel({moveTo(downTime, onScreen(targetPos)).eased(curve::quadEaseIn),
                                   scaleTo(downTime, kEndScale)}),
                         [this] { closePanel(); }}));
  }
  // Takes the arguments of `bindActionInfo`, in that order.
  void initData(const Args& data) override { call("bindActionInfo", data); }

 protected:
  Ref<Node> makeNode(const ViewTarget&) override { return make<Node>("eventSurpriseDropItem"); }
  void ctor(const Args&) override { notAddToManager = notBlockQueue = true; }

 private:
  static constexpr double kEndScale = 0.4;
};

VIEW_CLASS(eventSurpriseDropItem);
VIEW_OPERATION(eventSurpriseDropItem, bindActionInfo);
VIEW_SAMPLE(eventSurpriseDropItem, [] {
  Table item{{"itemID", 200101}, {"num", 3}}, from{{"x", 320}, {"y", 500}},
      to{{"x", VornDFPosXForRight(560)}, {"y", 80}};
  return Args{item, from, to, VornDFSign(-40), 160, 1, 1};
});
