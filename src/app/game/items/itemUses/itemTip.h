// A tip that describes an item beside the node that is touched.
#pragma once

#include "app/common/dialogs/tipPlacement.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/ids.h"

class ItemTip {
 public:
  void show(View& screen, const Node& beside, ThingId itemId) {
    hide();
    tip_ = VornDCreatePanel("commonItemTips");
    tip_->initData({itemId});
    VornDFAutoAlignCommonItemTipsEx(&screen.node(), beside, *tip_);
  }
  void hide() {
    if (tip_) tip_->node().removeFromParent();
    tip_ = {};
  }

 private:
  Handle<basePanel> tip_;
};
