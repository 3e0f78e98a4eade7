// The travelling merchant's store. A curtain covers the goods while the merchant is away, and falls
// when the goods change.
#include <vector>

#include "app/common/device/settings.h"
#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/rewardPopUps.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/nodes/screenFit.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/session/debugTools.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/commonFramTitle.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/city/guideDef.h"
#include "app/facade/costs/costChecks.h"
#include "app/facade/costs/priceColors.h"
#include "app/game/city/merchant/merchanteTypeSingle.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/shop/merchanteRead.h"
#include "app/state/shop/smugglerCtrl.h"
#include "engine/scene/action.h"
#include "engine/widgets/scrollView.h"

class merchanteView : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  void onEnterPanel() override;
  void onExitPanel() override;
  Node* gameGuide_getTarget(std::string_view itemName, const Table& parameters) override {
    return node().find(Key::known(itemName));
  }

 private:
  void fitDevice();
  void makeTypes();
  void initView();
  void refreshTopView();
  void refreshBtn();
  void refreshTimeLabel();
  void refreshAllItem();
  void purseCallBack(ShopItemId shopItemID);

  // ---- the merchant comes and leaves
  void storeChanged();
  void enterState();
  void moveCurtain(std::vector<Action> way, Fn<void()> then);
  void tabOpenPanel();
  void tabClosePanel();
  void tabRefreshPanel();

  void btnRefreshClick();
  void reqRefresh();

  std::vector<Handle<merchanteTypeSingle>> types_;
  bool wasOpen_ = false;
  double delay_ = 0;  // seconds until new goods are shown, behind the fallen curtain
  double mubuTop = 0;
  int left_ = 0, freeLeft_ = 0;  // how often the goods can still be changed
  double price_ = 0;             // price of the next change
  Child<Node> area_{this, "Panel_1"}, curtain_{this, "Image_mubu"};
  Child<Text> curtainText_{this, "Text_mubu"}, times_{this, "Text_refreshTimes"};
  Child<ScrollView> list_{this, "Top_scroll"};
  Child<Button> refresh_{this, "Button_refresh"};
};

VIEW_CLASS(merchanteView);
VIEW_SAMPLE(merchanteView, [] { return Args{}; });
VIEW_PHASE(merchanteView, away, [] {
  askModule("merchant", "setOpen", {false});
  return Args{};
});

namespace {

constexpr double kTypeHeight = 234, kTypeX = 301.5, kHem = 44, kAbove = 40;
constexpr int kCurtain = 1;
constexpr const char* kSeenGoods = "merchantView:dailyChaozhiGoodTime~integer";
constexpr const char *kFew = "#870000", *kPlain = "#2D0A00";

smugglerCtrl& merchant() { return module<smugglerCtrl>(); }

}  // namespace

void merchanteView::ctor(const Args&) {
  isHideCurrentSceneView = true;
  bindBtnClose();
  extendedChild<commonFramTitle>(*this, "Top_CCS_commonFramTitle_merchante")
      ->setBackgroundAndTitleVisible(false);
  for (auto [label, text] : {std::pair{"Text_subTitle", i18n("Smuggler_shop_02", {{"time", ""}})},
                             {"Text_thirdTitle", i18n("ZYM_common_text_4871")},
                             {"Text_left_tip", i18n("Smuggler_shop_11")},
                             {"Text_mubu", i18n("Smuggler_shop_12")},
                             {"Text_gold_key", i18n("common_text_911")}})
    setChildText(node(), label, text);
  node().at("Node_debug").setVisible(VornDIsDebug());
  times_->setMarkup(true);
  bindClick(node().at("Top_Button_help"), [] { VornDShowHelpMsgTip(i18n("Smuggler_shop_01")); });
  bindClick(*refresh_, [this] { btnRefreshClick(); });
  fitDevice();
  makeTypes();
  wasOpen_ = merchant().isShenmiStoreOpen();
  curtainText_->setVisible(!wasOpen_);
  enterState();
  VorndCreateTimer(this, [this](double) { refreshTimeLabel(); });
}

void merchanteView::onMessageListener() {
  VornDAddMessages(this, {"MESSAGE_STORES_ALLREFRESH", "MESSAGE_STORES_REFRESH"},
                   [this](const Table&) { storeChanged(); });
  VornDAddMessage(this, "MESSAGE_STORES_PURCHASE",
                  [this](const Table& m) { purseCallBack(parseNumber(m["shopItemID"].text())); });
  VornDAddMessage(this, "MESSAGE_LORDINFO_UPDATE_BASE", [this](const Table&) {
    refreshBtn();
    refreshAllItem();
  });
  VornDAddMessage(this, "MESSAGE_RESOURCE_UPDATE", [this](const Table&) { refreshAllItem(); });
}

void merchanteView::onEnterPanel() {
  VornDSendMessage("MESSAGE_GUIDE_CHECK_MODULE_ZYM",
                   {{"step", gGuideModuleStepCfg_zym::DISCOUNT_STORE_GUIDE}});
}

void merchanteView::onExitPanel() {
  const double time = merchant().getNextRefreshTime();
  if (VornDConfigGet(kSeenGoods, {.byUID = true}).num() != time)
    VornDConfigSet(kSeenGoods, time, {.byUID = true});
  VornDSendMessage("MESSAGE_MERCHANT_TOPTIP_REFRESH");
}

// On taller screens the goods get the additional height.
void merchanteView::fitDevice() {
  VornDAdjustFitHeightArray({&*area_, &*curtain_, &*list_});
  mubuTop = curtain_->height() - kHem;
  curtain_->setY(mubuTop);
  const double middle = curtain_->height() / 2 + kAbove;
  curtain_->at("Image_mubu_icon").setY(middle);
  curtainText_->setY(middle - curtain_->at("Image_mubu_icon").height() / 2 - kAbove);
}

void merchanteView::makeTypes() {
  const double height = std::max(list_->height(), merchanteRead::kTypes * kTypeHeight);
  list_->setInnerSize({list_->width(), height});
  for (int type = 1; type <= merchanteRead::kTypes; ++type) {
    types_.push_back(createView<merchanteTypeSingle>());
    types_.back()->setScroll(list_.get());
    types_.back()->setTypeName(type);
    types_.back().node()->setAnchor(0.5, 0.5);
    types_.back().node()->setPosition(kTypeX, height - (type - 1) * kTypeHeight - kTypeHeight / 2);
    list_->addChild(types_.back().node());
  }
  refreshTopView();
  initView();
}

void merchanteView::initView() {
  left_ = merchanteRead::getTotalRefreshTimes() - merchant().getTotalRefreshNum();
  freeLeft_ = merchanteRead::getRefreshFreeTimes() - merchant().getFreeRefreshNum();
  price_ = merchanteRead::getRefreshCost(merchant().getPayRefreshNum());
  refreshBtn();
  const Table goods = merchanteRead::getItemsList(merchant().getShopItemArray());
  for (int type = 1; type <= merchanteRead::kTypes; ++type)
    types_[std::size_t(type - 1)]->setItemList(goods[type].table());
}

void merchanteView::refreshTopView() {
  const bool isOpen = merchant().isShenmiStoreOpen();
  node().at("Node_open").setVisible(isOpen);
  node().at("Node_close").setVisible(!isOpen);
  if (isOpen) return;
  list_->setVisible(false);
  curtain_->setY(0);
}

void merchanteView::refreshBtn() {
  times_->setText(i18n_html("Smuggler_shop_04",
                            {{"num", left_}, {"total", merchanteRead::getTotalRefreshTimes()}},
                            {{"num", Table{{"color", left_ > 0 ? kPlain : kFew}}},
                             {"__default", Table{{"color", kPlain}}}}));
  const bool isFree = freeLeft_ > 0;
  node().at("Node_free_refresh").setVisible(isFree);
  node().at("Node_gold_refresh").setVisible(!isFree);
  const char* image = isFree ? "zym_common_btn_claim_long.png" : "zym_common_btn_brown_long.png";
  refresh_->setImages(image, image, "zym_common_btn_gray_long.png");
  if (isFree) {
    refresh_->setBright(true);
    setChildText(node(), "Text_free_key", i18n("Smuggler_shop_03"));
    return setChildText(node(), "Text_free_times",
                        i18n("common_text_155", {{"member", freeLeft_},
                                                 {"total", merchanteRead::getRefreshFreeTimes()}}));
  }
  Text& price = node().at<Text>("Text_money");
  price.setText(thousandsText(price_));
  VornDSetGoldBtnColor(&price, &node().at("Image_money"), &node().at<Text>("Text_gold_key"), price_,
                       &*refresh_, left_ <= 0);
  VornDToCenter(&node().at("Node_center_money"), 4, VornDFIsRA());
}

void merchanteView::refreshTimeLabel() {
  const std::string left = VornDConvertSecondToString(
      std::max(0.0, merchant().getNextRefreshTime() - serviceFunctions::systemTime()));
  setChildText(node(), "Text_remain_time", left);
  // Players aren't told when the merchant comes back, but developers are.
  setChildText(node(), "Text_debug_time", merchant().isShenmiStoreOpen() ? "" : left);
}

void merchanteView::refreshAllItem() {
  for (const Handle<merchanteTypeSingle>& type : types_) type->refreshAllItem();
}

void merchanteView::purseCallBack(ShopItemId shopItemID) {
  const Table good = merchanteRead::getItemInfo(shopItemID);
  VornDPopGainItem(good["itemId"], good["itemNum"].num());
  const int type = merchanteRead::getItemsType(shopItemID);
  if (type < 1 || type > merchanteRead::kTypes) return;
  types_[std::size_t(type - 1)]->refreshTargetItem(shopItemID);
}

// ---- the merchant comes and leaves

void merchanteView::storeChanged() {
  constexpr double kFallen = 0.4;
  const bool isOpen = merchant().isShenmiStoreOpen(), wasOpen = std::exchange(wasOpen_, isOpen);
  if (isOpen && wasOpen) delay_ = kFallen;
  enterState();
  if (isOpen && !wasOpen) tabOpenPanel();
  if (!isOpen && wasOpen) tabClosePanel();
  if (isOpen && wasOpen) tabRefreshPanel();
}

void merchanteView::enterState() {
  refreshTimeLabel();
  refreshTopView();
  const bool isOpen = merchant().isShenmiStoreOpen();
  area_->setSwallowsTouches(!isOpen);
  if (!isOpen || delay_ <= 0) return initView();
  node().after(delay_, [this] { initView(); });
}

// Moves the curtain; nothing can be tapped until it has stopped.
void merchanteView::moveCurtain(std::vector<Action> way, Fn<void()> then) {
  VornDShowLoading(this, {.isTransparent = true});
  way.push_back([this, then = std::move(then)] {
    VornDCloseLoading(this);
    then();
  });
  curtain_->stopActionsByTag(kCurtain);
  curtain_->run(sequence(std::move(way)).tagged(kCurtain));
}

void merchanteView::tabClosePanel() {
  constexpr double kFall = 0.3;
  const double x = curtain_->x();
  list_->setVisible(true);
  curtainText_->setVisible(true);
  curtain_->setY(mubuTop);
  moveCurtain({moveTo(kFall, {x, 0})}, [this] { list_->setVisible(false); });
}

void merchanteView::tabOpenPanel() {
  constexpr double kRise = 0.3;
  const double x = curtain_->x();
  list_->setVisible(true);
  curtainText_->setVisible(true);
  curtain_->setY(0);
  moveCurtain({moveTo(kRise, {x, mubuTop})}, [this] { curtainText_->setVisible(false); });
}

void merchanteView::tabRefreshPanel() {
  constexpr double kFall = 0.3, kBounce = 0.1, kRise = 0.2, kBelow = -10;
  const double x = curtain_->x();
  curtainText_->setVisible(false);
  curtain_->setY(mubuTop);
  moveCurtain({moveTo(kFall, {x, kBelow}), moveTo(kBounce, {x, 0}), moveTo(kRise, {x, mubuTop})},
              {});
}

// ---- new goods for gold

void merchanteView::reqRefresh() {
  VornDShowLoading(this, {.isTransparent = true});
  merchant().reqRefreshItem();
}

void merchanteView::btnRefreshClick() {
  if (left_ <= 0) return void(VornDShowMsgTip(i18n("Smuggler_shop_15")));
  if (freeLeft_ > 0) return reqRefresh();
  Handle<commonPromptBox> box =
      VornDShowMsgBox(i18n("Smuggler_shop_05", {{"num", price_}}), i18n("common_text_054"),
                      i18n("common_text_185"), onYes(own([this, price = price_] {
                        if (VornDEnoughGold(price)) reqRefresh();
                      })),
                      {.isRichText = true, .hideClickSound = true});
  VornDAddMessage(box.get(), "MESSAGE_STORES_ALLREFRESH",
                  [box = box.get()](const Table&) { box->closePanel(); });
}
