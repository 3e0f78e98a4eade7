// Asks before gold is spent on the merchant's goods.
#include "app/common/dialogs/loading.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/services/sound.h"
#include "app/common/strings/numberText.h"
#include "app/facade/costs/costChecks.h"
#include "app/facade/costs/priceColors.h"
#include "app/game/city/merchant/merchanteSingle.h"
#include "app/state/overall/publicRead.h"
#include "app/state/shop/merchanteRead.h"
#include "app/state/shop/smugglerCtrl.h"
#include "engine/widgets/checkBox.h"

class merchanteItemBuyPopBox : public touchBaseView {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  void initData(const Args& good) override;

 private:
  void initView();
  void checkResEnough() { VornDSetGoldTextColor(price_.get(), good_["price"].num()); }
  void btnBuyClick();

  Table good_;
  Child<Text> price_{this, "Text_btnText"};
  Child<Button> buy_{this, "Button_buy"};
  Child<Node> goldRow_{this, "Node_Gold"};
};

VIEW_CLASS(merchanteItemBuyPopBox);
VIEW_SAMPLE(merchanteItemBuyPopBox, [] {
  const Value id = module<smugglerCtrl>().getShopItemArray()[1];
  Table good = merchanteRead::getItemInfo(id);
  good.set("shopItemID", id);
  return Args{good};
});

void merchanteItemBuyPopBox::ctor(const Args&) {
  CheckBox& noTip = node().at<CheckBox>("CheckBox_noTip");
  noTip.setSelected(isMerchantTipOff());
  noTip.hearWords(node().at("Text_noTip"));
  noTip.onSelect([](bool isSelected) {
    VornDPlaySound();
    setMerchantTipOff(isSelected);
  });
  bindClick(*buy_, [this] { btnBuyClick(); });
}

void merchanteItemBuyPopBox::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_STORES_PURCHASE", [this](const Table& m) {
    if (m["shopItemID"].text() != good_["shopItemID"].text()) return;
    VornDCloseLoading(this);
    closePanel();
  });
  VornDAddMessage(this, "MESSAGE_LORDINFO_UPDATE_BASE", [this](const Table&) { checkResEnough(); });
  VornDAddMessage(this, "MESSAGE_STORES_ALLREFRESH", [this](const Table&) { closePanel(); });
}

void merchanteItemBuyPopBox::initData(const Args& good) {
  good_ = good[0].table();
  initView();
}

void merchanteItemBuyPopBox::initView() {
  constexpr double kGap = 3, kRoom = 150, kBeside = 14;
  const Value item = good_["itemId"];
  showTitle(*this, i18n("common_text_1460", {{"name", publicRead::getName(item)},
                                             {"count", thousandsText(good_["itemNum"])}}));
  setChildText(node(), "Text_iconDes", publicRead::getDes(item));
  price_->setText(thousandsText(good_["price"]));
  goldRow_->setScale(1);
  const CenteredRow row = VornDToCenter(goldRow_.get(), kGap, VornDFIsRA(), true);
  if (row.length > kRoom) goldRow_->setScale((buy_->width() - kBeside) / row.length);
  checkResEnough();
  extendedChild<rewardEventItem>(*this, "CCS_rewardEventItem_Item")
      ->initData({{"itemID", item}, {"num", good_["itemNum"]}});
}

void merchanteItemBuyPopBox::btnBuyClick() {
  if (!VornDEnoughGold(good_["price"].num())) return;
  VornDShowLoading(this);
  module<smugglerCtrl>().reqBuyItem(good_["shopItemID"]);
}
