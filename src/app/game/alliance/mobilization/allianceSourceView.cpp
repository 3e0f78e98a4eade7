// Tells the player where to get mobilization orders, items that earn points for the alliance.
#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/state/items/itemDesRead.h"
#include "engine/widgets/button.h"

namespace {

// The icon, the detail panel and the jump to the shop all use this id, so they stay on the same
// item.
constexpr int kMobilizationOrder = 811037;

// Both calls go to the bag before it is shown, so that it opens already at the item. They are made
// by name, because this code knows the bag only as a basePanel.
void jumpToShop() {
  Handle<basePanel> bag = VornDCreatePanel("bagView");
  bag->call("initShowBtn", {false});
  bag->call("shopViewJump", {kMobilizationOrder});
  bag->show();
}

}  // namespace

class allianceSourceView : public touchBaseView {
 public:
  void ctor(const Args &) override {
    showTitle(*this, i18n("equip_text_get_2"));
    Node &item = node().at("Node_5"), &shop = node().at("Node_5_0");
    setChildText(item, "Text_name", i18n("alliance_task_text_05"));
    setChildText(item, "Text_13", i18n("alliance_task_text_06"));
    setChildText(shop, "Text_name", i18n("hero_starup_des_14"));
    setChildText(shop, "Text_13", i18n("alliance_task_text_07"));
    shop.at<Button>("Button_11").setTitle(i18n("common_text_477"));
    // The block is filled and bound all the same, so this line alone decides whether the player
    // sees it.
    shop.setVisible(false);  // the shop doesn't sell the mobilization order now
    node().at("Image_1").showFrame(itemDesRead::getIcon(kMobilizationOrder));
    bindClick(node().at("Image_1"), [] { openPanel("itemDetailView", {kMobilizationOrder}); });
    bindClick(shop.at("Button_11"), [] { jumpToShop(); });
  }
};

VIEW_CLASS(allianceSourceView);
VIEW_SAMPLE(allianceSourceView, [] { return Args{}; });
