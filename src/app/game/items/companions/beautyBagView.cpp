// The items that the player has for companions.
#include "app/common/language/i18n.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/widgets/commonFramTitle.h"

namespace {

class beautyBagView : public basePanel {
 protected:
  // The bag reuses the panel bagItemsView and does no item handling of its own.
  void ctor(const Args&) override {
    extendedChild<commonFramTitle>(*this, "CCS_commonFramTitle_bag")
        ->setTitle(i18n("beauty_title_05"));
    Handle<basePanel> items = VornDCreatePanel("bagItemsView");
    items->call("setIsBeautyBag", {true});
    items->node().setPosition(0, 920);
    // Order -1 draws the items behind the children of Top_Node that have order 0 or more.
    node().at("Top_Node").addChild(items.node(), -1);
  }
};
VIEW_CLASS(beautyBagView);
VIEW_SAMPLE(beautyBagView, [] { return Args(); });

}  // namespace
