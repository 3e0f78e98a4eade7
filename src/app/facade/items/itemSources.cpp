#include "app/facade/items/itemSources.h"

#include "app/common/device/settings.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/language/mirroring.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/constValue.h"
#include "app/constdef/panelDef.h"
#include "app/constdef/player/rechargeDef.h"
#include "app/facade/payment/rechargeEntries.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/overall/itemLogic.h"
#include "app/state/shop/rechargeGiftV3Ctrl.h"
#include "app/state/shop/shopCtrl.h"

namespace {

constexpr std::string_view kNoMoreWarning = "Game:WorldDispatchArmyView:noMoreTime~integer";

// Takes apart an id such as "10021": the last digit is the type, and the others are the resource's
// id.
Table specialEntry(const Value& itemID) {
  const std::string text = itemID.text();
  const std::size_t last = text.empty() ? 0 : text.size() - 1;
  const double resource = Value(text.substr(0, last)).num();
  return {{"isSpecial", true},
          {"iid", resource},
          {"resId", resource},
          {"type", Value(text.substr(last)).num()}};
}

void explainLosses() {
  const Table styles{
      {"s1", inColor("#FF9000")}, {"s2", inColor("#FF1919")}, {"__default", inColor("#FFF9CB")}};
  VornDShowHelpMsgTip(i18n_embed_html("losttip_text_03", styles),
                      {.align = Align(VornDFLabelR()), .isRichText = true});
}

}  // namespace

std::optional<Table> VornDCheckShopItem(const Value& itemID, const Value& isBuyOnly) {
  if (itemID.isText()) return specialEntry(itemID);
  const double count = module<backpackCtrl>().getItemCount(itemID);
  const std::optional<ShopItem> sold = module<shopCtrl>().getShopItemByItemID(itemID);
  if ((count <= 0 && !sold) || !itemLogic::checkUseCond(itemID)) return std::nullopt;
  Table data{{"iid", itemID}, {"isBuyOnly", isBuyOnly}};
  if (count > 0) data.set("count", count);
  if (!sold) return data;
  data.set("gold", shopltCtrl::getCurrentPrice(*sold));
  data.set("limitData", module<shopCtrl>().getLimitDataByID(sold->shopItemID()));
  if (count <= 0) data.set("shopID", sold->shopItemID());
  return data;
}

void VornDShowSourceView(const Value& id, const Value& needCount) {
  if (id.isNothing()) return;
  Handle<basePanel> panel = VornDCreatePanel("commonToolSource");
  Table data{{"id", id.num()}};
  if (!needCount.isNothing()) data.set("needCount", needCount.num());
  panel->initData({data});
  panel->show();
}

void VornDJumpBagShopByItem(ItemId itemid) {
  Handle<basePanel> bag = VornDCreatePanel("bagView");
  bag->call("initShowBtn", {false});
  bag->call("shopViewJump", {itemid});
  bag->show();
}

void VornDShowSecondQueueView() {
  if (!rechargeGiftV3Ctrl::isGiftExists(gConstValue::BUILD_CHARGE_QUEUE_GIFT_ID)) {
    VornDShowMsgTip(i18n("ZYM_common_text_4949"));
    return;
  }
  VornDShowRechargeGiftViewV3(gRechargeEntranceEnumV3::ROAD93,
                              {{"categoryEnum", "spec_2nd_build_queue"}});
}

void VornDShowWeekCardView() {
  VornDShowRechargeGiftViewV3(gRechargeEntranceEnumV3::ROAD25, {{"categoryEnum", "weekcard"}});
}

void VornDShowPvpTipsPanel(Fn<void()> backFun) {
  const double spared = VornDConfigGet(kNoMoreWarning, {.byUID = true}).num();
  if (spared != 0 && serviceFunctions::isSameDay(spared)) return backFun();
  const auto answered = [backFun](int result, commonPromptBox& box) {
    if (result != MSGBOX_CALLBACK_YES) return;
    if (box.getIsNoMoreTipOptionChecked())
      VornDConfigSet(kNoMoreWarning, serviceFunctions::systemTime(), {.byUID = true});
    backFun();
  };
  Handle<commonPromptBox> box =
      VornDShowMsgBox(i18n("losttip_text_01"), i18n("common_text_204"), {}, answered,
                      {.align = Align(VornDFLabelR()), .isShowNoMoreTip = true});
  box->setNoMoreTipSelected(false);
  box->setNoMoreTipText(i18n("common_text_4452"));
  const Table link{{"color", "#FF9000"}, {"u", true}, {"c", true}};
  box->setHyperLink(
      i18n_html("common_text_034", {{"commonStr", i18n("losttip_text_02")}}, {{"commonStr", link}}),
      explainLosses);
}
