// A tip that describes an alliance gift next to the node that was tapped, until the next tap.
#include "app/common/dialogs/tipPlacement.h"
#include "app/common/panels/touchBaseView.h"
#include "app/facade/items/commonItemTips.h"

class allianceGiftItemTip : public touchBaseView {
 public:
  // The item's id, and the node next to which the tip appears.
  void initData(const Args& data) override {
    auto tip = createView<commonItemTips>();
    tip->initData({data[0]});
    if (Ref<Node> target = data[1].object<Node>())
      VornDFAutoAlignCommonItemTipsEx(&node(), *target, *tip);
  }

 protected:
  void ctor(const Args&) override { setBackGround(0); }
};

VIEW_CLASS(allianceGiftItemTip, .layout = "commonTouchView");
VIEW_SAMPLE(allianceGiftItemTip, [] {
  Ref<Node> tapped = make<Node>();
  tapped->setPosition(320, 500);
  return Args{200101, tapped};
});
