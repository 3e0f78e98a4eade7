#include "app/game/items/dress/castleInfoSingle.h"

#include <algorithm>

#include "app/common/dialogs/tips.h"
#include "app/common/language/directionMarks.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/scrollFit.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/city/zym_buildDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/sceneViewDef.h"
#include "app/facade/world/navigation.h"
#include "app/game/items/dress/dressBonuses.h"
#include "app/state/city/buildDescribeRead.h"
#include "app/state/city/zym_cityCtrl.h"
#include "app/state/dress/castleSkinRead.h"
#include "app/state/dress/dressltCtrl.h"
#include "app/state/overall/publicRead.h"
#include "app/state/shop/dressShopltCtrl.h"
#include "engine/scene/stage.h"
#include "engine/widgets/button.h"

VIEW_CLASS(castleInfoSingle);

namespace {

constexpr const char* kDegrees[] = {"dressup_text_26", "dressup_text_27", "common_text_2697"};
constexpr DressInk kInk{"#533721", "#1D6600"};
constexpr double kLineWidth = 400, kLowPrice = 32, kHighPrice = 43;
constexpr int kCastleSlot = 1050;

// Moves the city, so that the castle is visible above the dress-up screen.
void lookAtCastle() {
  const Display& display = Stage::get().display();
  struct Framing {
    double upTo, scale, fromTop;
  };
  constexpr Framing kFramings[] = {
      {959, 0.35, 260}, {960, 0.4, 260}, {1280, 0.5, 370}, {1e9, 0.55, 500}};
  const Framing& framing =
      *std::ranges::find_if(kFramings, [&](const Framing& f) { return display.height <= f.upTo; });
  VornDSendMessage("MESSAGE_MAINCITYVIEW_OFFSET_BUILD",
                   {{"offsetType", MAINCITYVIEW_OFFSET_TYPE_BUILD},
                    {"buildIndex", kCastleSlot},
                    {"xOffset", display.width / 2 - 50},
                    {"yOffset", display.fullHeight() - framing.fromTop},
                    {"scale", framing.scale},
                    {"showName", "no"}});
}

}  // namespace

void castleInfoSingle::ctor(const Args&) {
  Button& activate = node().at<Button>("Button_Acquisition");
  activate.setTitle(i18n("dressup_text_47"));
  VornDAutoScaleButtonText(&activate, 140);
  for (const char* part : {"Text_useing", "Button_use", "Button_Acquisition", "Button_buy"})
    node().at(part).setVisible(false);
  durations_ = createView<dressDurations>(&node().at("Panel_Sort"));
  durations_->close();
  scroll_->onTouch([this](const Touch&) { durations_->close(); });
  bindClick(node().at("Button_buy"), [this] { askToBuyDress(offer_.dress, false); });
  bindClick(node().at("Button_Acquisition"), [this] { askToActivateDress(heldItem_, Yes::Heard); });
  bindClick(node().at("Button_use"), [this] { use(); });
}

void castleInfoSingle::hideDayAndSource(bool isHide, ItemId itemId) {
  isItem_ = isHide;
  itemId_ = itemId;
}

void castleInfoSingle::initData(const DressRecord& dress) {
  dress_ = dress;
  skin_ = dressltCtrl::skinOf(dress.dressID());
  const int degree = castleSkinRead::getDressDegreeDes(skin_);
  const bool hasDegree = degree >= 1 && degree <= int(std::size(kDegrees));
  node().at("Image_degree").setVisible(hasDegree);
  node().at<Text>("Text_degree").setText(hasDegree ? i18n(kDegrees[degree - 1]) : "");
  node().at<Sprite>("Sprite_icon").setFrame(castleSkinRead::getIcon(skin_));
  Text& name = node().at<Text>("Text_name");
  name.setText(itemId_.isNothing() ? castleSkinRead::getName(skin_) : publicRead::getName(itemId_));
  const auto points = dressShopltCtrl::getCastlrDressPoint(skin_);
  node().at("Node_point").setVisible(points.has_value());
  if (points) node().at<Text>("Text_point").setText(_q("X") + std::to_string(*points));

  const Value id = dress.dressID();
  const Node& panel = node().at("Panel_buff");
  const Text& line = node().at<Text>("Text_buffName");
  auto bonuses = [&](const char* title, const std::vector<std::string>& lines) {
    const double height = dressBonusHeight(std::max(1, int(lines.size())));
    return makeDressBonuses(
        {.panel = panel, .line = line, .height = height, .width = kLineWidth, .ink = kInk.text},
        i18n(title), lines);
  };
  std::vector<Ref<Node>> parts{bonuses("dressup_text_10", wornBonusLines(id, kInk)),
                               bonuses("dressup_text_11", ownedBonusLines(id, kInk))};
  isItem_ ? fillForItem(parts) : fillForBook(parts);
}

void castleInfoSingle::fillForItem(const std::vector<Ref<Node>>& bonuses) {
  stackInScrollView(*scroll_, bonuses);
  Button& button = node().at<Button>("Button_use");
  button.setVisible(true);
  button.setTitle(i18n(gzym() ? "ZYM_pet_text_22" : "common_text_724"));
}

void castleInfoSingle::fillForBook(std::vector<Ref<Node>> parts) {
  Ref<Node> header = node().at("Image_day").clone(), source = node().at("Panel_Source").clone();
  source->at<Text>("Text_source").setText(i18n("dressup_text_17"));
  explain_ = Ref<Text>(&source->at<Text>("Text_Explain"));
  bindClick(source->at("Button_help"), own([this] {
              auto sources = VornDCreatePanel("castleSourceView");
              sources->initData({skin_, offer_.item});
              sources->show();
            }));
  parts.push_back(header);
  parts.push_back(source);
  stackInScrollView(*scroll_, parts);
  durations_->fill(*header, node().at("Panel_Default"), skin_,
                   own([this](double lifetime) { setBtnBuy(lifetime); }));
  if (!module<dressCtrl>().ownsForEver(skin_)) return;
  durations_->choose(0);
  header->at("Button_more").setVisible(false);
  source->setVisible(false);
}

void castleInfoSingle::setBtnBuy(double lifetime) {
  offer_ = DressOffer(skin_, lifetime);
  explain_->setText(offer_.itemText());

  const dressCtrl& dresses = module<dressCtrl>();
  const Value held = offer_.held();
  const bool isWorn = dresses.isCurrentSetting(offer_.dress);
  const Value forEver = dressltCtrl::getDreesIdByTimeAndId(skin_, 0);
  bool canUse = false, canActivate = false, canBuy = false;
  if (isWorn) {
    canBuy = offer_.isSold && !dressltCtrl::isForever(offer_.dress);
  } else if (held["forever"].isTrue()) {
    canUse = true;
  } else if (!held["itemID"].isNothing() && !dresses.ownDress(forEver)) {
    canActivate = true;
    heldItem_ = held["itemID"];
  } else {
    canBuy = offer_.isSold;
    canUse = !canBuy && !held.isNothing();
  }
  node().at("Text_useing").setVisible(isWorn);
  node().at("Button_use").setVisible(canUse);
  node().at("Button_Acquisition").setVisible(canActivate);
  node().at("Button_buy").setVisible(canBuy);
  offer_.showPrice(node().at<Text>("Text_gold"), node().at<Text>("Text_Original"), kLowPrice,
                   kHighPrice);
}

void castleInfoSingle::use() {
  if (isItem_) return goToDressUp();
  askToWearDress(offer_.dress, Yes::Heard);
}

// Opens the dress-up screen at this dress.
void castleInfoSingle::goToDressUp() {
  const Value dress = dress_.dressID();
  if (gzym()) {
    auto design = module<zym_cityCtrl>().getBuildDataWithMaxLv(ZYM_BUILDID::DESIGN);
    if (!design || design->lv() < 1) {
      VornDShowMsgTip(
          i18n("guide_text_tip_11", {{"name", buildDescribeRead::getName(ZYM_BUILDID::DESIGN)}}));
      return;
    }
  }
  VornDRemoveAllPanelFromManager();
  if (!gzym() && VornDIsInMainCity()) lookAtCastle();
  auto screen = VornDCreatePanel(gzym() ? "zym_castleChangeView" : "castleChangeView");
  screen->show();
  screen->call("setIsVoiceType");
  screen->call("jumpToDressByID", {dress, true});
  screen->call("setIsPlaySound", {true});
}
