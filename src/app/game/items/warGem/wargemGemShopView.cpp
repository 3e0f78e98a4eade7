// The items that contain war gems. The player can use those in the bag and buy the others.
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/layoutCells.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/lists/commonLayout.h"
#include "app/constdef/panelDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/facade/items/itemSources.h"
#include "app/facade/items/rewardEventItem.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/items/usedItemScreen.h"
#include "app/state/overall/itemLogic.h"
#include "app/state/overall/publicRead.h"
#include "app/state/shop/shopCtrl.h"
#include "engine/widgets/button.h"

namespace {

constexpr Size kRow{525, 120};

}  // namespace

// Builds its list anew from the bag and the shop whenever item counts change, so the rows keep no
// state of their own. The count of an item decides whether its row offers to use it or to buy it.
class wargemGemShopView : public touchBaseView {
 public:
  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_ITEM_COUNT_CHANGE_BAG_BACK",
                    [this](const Table&) { refreshScroll(); });
    VornDAddMessage(this, "MESSAGE_ITEM_UES_FROM_BAG_BACK", &showUsedItem);
  }

 protected:
  void ctor(const Args&) override {
    showTitle(*this, i18n("warstone_get_more_title"));
    template_->setVisible(false);
    refreshScroll();
  }

 private:
  // Items that the player may use and either has or can buy in the shop.
  static Table getScrollData() {
    Table shown;
    for (const Value& id : backpackltCtrl::getItemArray(gItemType::WAR_GEM).values()) {
      // Items without a result here are left out of the list.
      std::optional<Table> data = VornDCheckShopItem(id);
      if (!data) continue;
      // refreshSingle reads the id from the row's data, so it has to be stored there.
      data->set("itemId", id);
      shown.push(*data);
    }
    return shown;
  }

  void refreshScroll() {
    // createCell makes a row without knowing its item, and refreshCell fills it. Whatever depends
    // on the item therefore belongs in refreshSingle.
    VornDCreateLayout(
        list_->inner(),
        {.eTable = make<eventTable>(getScrollData()),
         .scroll = &*list_,
         .createCell =
             [this](const CellInfo&) {
               Ref<Node> cell = template_->clone();
               // The template was hidden in ctor, so its clone has to be shown explicitly.
               cell->setVisible(true);
               cell->setTouchEnabled(false);
               return Ref<Node>(VornDConvertToLayoutNode(cell.get(), {0.5, 0.5}, kRow));
             },
         .refreshCell =
             [this](const CellInfo& info) { refreshSingle(*info.cell, info.getData().table()); },
         .getCellSize = [](const Value&) { return kRow; }});
    list_->jumpToTop();
  }

  void refreshSingle(Node& cell, const Table& data) {
    const Value id = data["itemId"];
    const double count = data["count"].num();
    auto item = cellChild<rewardEventItem>(cell, "CCS_rewardEventItem_item");
    item->hideItemCount(count <= 0);
    item->initData({{"itemID", id}, {"count", count}});
    setChildText(cell, "Text_item_name", publicRead::getName(id));
    setChildText(cell, "Text_item_des", publicRead::getDes(id));

    Button& use = cell.at<Button>("Button_use");
    // Exactly one of the two buttons is visible: with three in the bag the item can be used, with
    // none it can be bought.
    use.setVisible(count > 0);
    use.setTitle(i18n("common_text_314"));
    // Keeps the count as it was when the row was filled. A change of the counts fills the list
    // again and binds the new value.
    bindCellTap(use, [id, count] { onUseItem(id, count); });
    Node& buy = cell.at("Button_gold");
    buy.setVisible(count <= 0);
    setChildText(cell, "Text_goldCount", thousandsText(data["gold"].num()));
    setChildText(cell, "Text_goldTitle", i18n("common_text_426"));
    // Has to follow the texts, whose widths decide where the centre is.
    VornDToCenter(&cell.at("Node_gold"), 10, VornDFIsRA());
    buy.onClick([id] { onBuyItem(id); });
  }

  static void useOne(const Value& id, const Value& box) {
    // The plain request is sent only if checkItemSpecial returns false. `box` is the node of the
    // question, or empty if none was asked.
    if (!itemLogic::checkItemSpecial(id, 1, {{"target", box}}))
      module<backpackCtrl>().reqUseItem(id, 1);
  }

  static void onUseItem(const Value& id, double count) {
    // The order matters: a failed condition ends everything, and an item for which
    // isItemSkinMakeSure holds is used without the question below.
    if (!itemLogic::checkUseCond(id, true)) return;
    if (itemLogic::isItemSkinMakeSure(id)) return useOne(id, {});
    // The panel for choosing an amount needs an ordinary item, a limit above one and more than one
    // in the bag. Five items with a limit of ten open it, while a single one leads to the
    // question.
    if (!itemLogic::checkItemSpecialBeforeUse(id) && backpackltCtrl::getUseMax(id) > 1 && count > 1)
      return (void)openPanel("itemSingleUse", {Table{{"id", id}, {"count", count}}});
    VornDShowMsgBox(i18n("common_text_315", {{"name", publicRead::getName(id)}}),
                    i18n("common_text_204"), {}, [id](int answer, commonPromptBox& box) {
                      if (answer == MSGBOX_CALLBACK_YES) useOne(id, &box.node());
                    });
  }

  static void onBuyItem(const Value& id) {
    const std::optional<ShopItem> sold = module<shopCtrl>().getShopItemByItemID(id);
    // An item that the shop does not sell gets only a notice.
    if (!sold) return (void)VornDShowMsgTip(i18n("notice_0170"));
    // The dialog is known here only as a basePanel, so setUseAndBuy is called by name. The data
    // and this setting are given before the dialog is shown.
    Handle<basePanel> dialog = VornDCreatePanel("shopSingleBuy");
    dialog->initData({*sold});
    dialog->call("setUseAndBuy", {true});
    dialog->show();
  }

  Child<ScrollView> list_{this, "ScrollView_bag"};
  Child<Node> template_{this, "Panel_single"};
};

VIEW_CLASS(wargemGemShopView);
VIEW_SAMPLE(wargemGemShopView, [] { return Args{}; });
