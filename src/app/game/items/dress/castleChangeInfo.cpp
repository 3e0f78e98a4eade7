// The information about the selected dress, and what the player can do with it.
#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/scrollFit.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/edition.h"
#include "app/game/items/dress/castleBuffInfoSingle.h"
#include "app/game/items/dress/castleChangeView.h"
#include "app/game/items/dress/dressBonuses.h"
#include "app/state/dress/castleSkinRead.h"
#include "app/state/dress/dressltCtrl.h"
#include "app/state/shop/dressShopltCtrl.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

namespace {

constexpr double kLowPrice = 38, kHighPrice = 50;
// Permanent dresses that have a text of their own in place of "Permanent".
constexpr int kForEverYours[] = {9002812, 9002437, 9002535, 9002247};

// Of the texts and buttons in the shop's corner, shows only `shown`.
void showOnly(Node& corner, std::string_view shown) {
  // A name that matches none of the four, such as the empty one, hides them all.
  for (std::string_view part : {"Text_useing", "Text_have", "Button_buy", "Button_Acquisition"})
    corner.at(part).setVisible(part == shown);
}

}  // namespace

// Sets up the fixed texts, the list of durations and the click handlers. The handlers read the
// fields at the moment of the click, so they needn't be bound again when another dress is
// selected.
void castleChangeView::prepareInfo() {
  Node &buy = node().at("Node_buy"), &have = node().at("Node_have");
  buy.setVisible(false);
  have.setVisible(false);
  buy.at<Text>("Text_have").setText(i18n("common_text_102"));
  buy.at<Text>("Text_useing").setText(i18n("dressup_text_21"));
  have.at<Text>("Text_using").setText(i18n("dressup_text_21"));
  buy.at<Button>("Button_Acquisition").setTitle(i18n("dressup_text_47"));
  VornDAutoScaleButtonText(buy.find("Button_Acquisition"), 180);
  buy.at<Text>("Text_gold").setText("0");
  showOnly(buy, "");
  showPanelSort_ = createView<dressDurations>(&node().at("Panel_Sort"));
  showPanelSort_->close();

  bindClick(buy.at("Button_buy"), [this] { askToBuyDress(offer_.dress, true); });
  bindClick(buy.at("Button_Acquisition"), [this] {
    // setBtnBuy stores this item when it shows the button; until then there is nothing to
    // activate.
    if (!curItemId_.isNothing()) askToActivateDress(curItemId_, Yes::Heard);
  });
  bindClick(have.at("Button_uesing"), [this] {
    if (!curDressData_) return;
    // A record that comes with an item is activated through that item; any other is put on
    // directly. upDataNodeHave chooses the button's title by the same test, so the two must change
    // together.
    if (auto item = curDressData_->itemID()) return askToActivateDress(*item);
    askToWearDress(curDressData_->dressID());
  });
  node().at<ScrollView>("ScrollView_info").onTouch([this](const Touch&) {
    showPanelSort_->close();
  });
}

// Rebuilds the information for the selected dress. Both label pointers are cleared along with the
// scroll view, because they refer to nodes inside it, and openTimeUp takes a null pointer to mean
// that there is no such label to update.
void castleChangeView::updataDressInfo() {
  node().at<ScrollView>("ScrollView_info").removeAllChildren();
  textExplain_ = nullptr;
  labelCurDressDes_ = nullptr;
  node()
      .at<Text>("Text_curDressName")
      .setText(curDressData_ ? castleSkinRead::getName(curDressData_->dressID()) : "");
  if (!curDressData_) {
    node().at("Node_buy").setVisible(false);
    node().at("Node_have").setVisible(false);
    return;
  }
  tag_ == Shop ? upDataNodeBuy() : upDataNodeHave();
  // Replaces the placeholder text of a fresh time label at once.
  openTimeUp();
}

// ---- the shop

void castleChangeView::upDataNodeBuy() {
  // Fills the scroll view with the bonuses, the header for the durations and the sources, and then
  // restores the duration that the player had chosen. The header and source nodes are clones, so
  // the originals survive the next emptying of the view.
  const Value dress = curDressData_->dressID();
  const Node& panel = node().at("Panel_buff");
  const Text& line = node().at<Text>("Text_buffName");
  const auto worn = wornBonusLines(dress), owned = ownedBonusLines(dress);
  Ref<Node> header = node().at("Image_day").clone(), source = node().at("Panel_Source").clone();
  source->at<Text>("Text_source").setText(i18n("dressup_text_17"));
  // Has to be set before the durations are filled, since their handler can reach setBtnBuy, which
  // writes to this label.
  textExplain_ = Ref<Text>(&source->at<Text>("Text_Explain"));
  bindClick(source->at("Button_help"), own([this] { showSources(); }));
  stackInScrollView(node().at<ScrollView>("ScrollView_info"),
                    {makeDressBonuses({panel, line, dressBonusHeight(int(worn.size()))},
                                      i18n("dressup_text_10"), worn),
                     makeDressBonuses({panel, line, dressBonusHeight(int(owned.size()))},
                                      i18n("dressup_text_11"), owned),
                     header, source});
  const int skin = dressltCtrl::skinOf(dress);
  // This comparison and `chosen` are taken before the call to fill, because its handler overwrites
  // buyDressType_ and, through setBtnBuy, offer_ as well.
  const bool isSame = dressltCtrl::skinOf(offer_.dress) == skin;
  const double chosen = buyDressType_;
  showPanelSort_->fill(*header, node().at("Panel_Default"), skin, own([this](double lifetime) {
    buyDressType_ = lifetime;
    // Outside the shop there is no explanation label for setBtnBuy to write to, so only the
    // duration is kept.
    if (tag_ == Shop) setBtnBuy();
  }));
  // A dress owned for ever selects 0. If the same dress is shown again, the earlier choice
  // returns: with 7 chosen before and 30 set during fill, choose(7) is called. For a different
  // dress, the value left by fill stands.
  const double time = module<dressCtrl>().ownsForEver(skin) ? 0 : isSame ? chosen : buyDressType_;
  if (time != buyDressType_) showPanelSort_->choose(time);
}

void castleChangeView::showSources() {
  showPanelSort_->close();
  openPanel("castleSourceView", {dressltCtrl::skinOf(curDressData_->dressID()), offer_.item});
}

// Makes a new offer from the selected dress and duration, and decides which single text or button
// fits it. It needs a selected dress and the explanation label, so it may only run while the
// shop's information is on show.
void castleChangeView::setBtnBuy() {
  const int skin = dressltCtrl::skinOf(curDressData_->dressID());
  offer_ = DressOffer(skin, buyDressType_);
  textExplain_->setText(offer_.itemText());

  const dressCtrl& dresses = module<dressCtrl>();
  const Value worn = dresses.getCurDressID(std::to_string(curDressType_));
  const Value item = offer_.held()["itemID"];
  const char* shown = "";
  // A player who owns the dress for ever needn't buy it for a limited time.
  if (dresses.ownsForEver(offer_.dress)) {
    // Skins are compared rather than dress ids, so the dress counts as worn even if the worn one
    // has another id with the same skin.
    const bool isWorn = !worn.isNothing() && dressltCtrl::skinOf(worn) == skin;
    shown = isWorn ? "Text_useing" : "Text_have";
  } else if (!item.isNothing() && !dresses.isCurrentSetting(offer_.dress)) {
    // An item already held comes before buying, unless its dress is the one in use. In that case
    // the next branch can still offer the dress for sale.
    shown = "Button_Acquisition";
    curItemId_ = item;
  } else if (offer_.isSold) {
    shown = "Button_buy";
  }
  Node& buy = node().at("Node_buy");
  showOnly(buy, shown);
  offer_.showPrice(buy.at<Text>("Text_gold"), buy.at<Text>("Text_Original"), kLowPrice, kHighPrice);
}

// ---- the wardrobe

void castleChangeView::upDataNodeHave() {
  const DressRecord& record = *curDressData_;
  const Node& panel = node().at("Panel_buff");
  const Text& line = node().at<Text>("Text_buffName");
  const auto worn = wornBonusLines(record.dressID()), owned = ownedBonusLines(record.dressID());
  std::vector<Ref<Node>> parts{makeDressBonuses({panel, line, dressBonusHeight(int(worn.size()))},
                                                i18n("dressup_text_10"), worn),
                               makeDressBonuses({panel, line, dressBonusHeight(int(owned.size()))},
                                                i18n("dressup_text_11"), owned)};
  // Without a remaining time the label pointer stays null, and openTimeUp then leaves the time
  // alone.
  if (record.remainTime()) {
    Ref<Node> time = node().at("Image_timeBg").clone();
    labelCurDressDes_ = Ref<Text>(&time->at<Text>("Text_curDressDes"));
    labelCurDressDes_->setText(i18n("common_text_1995"));
    // The edition decides whether the time stands above the bonuses or below them.
    parts.insert(gzym() ? parts.begin() : parts.end(), time);
  }
  stackInScrollView(node().at<ScrollView>("ScrollView_info"), parts);

  Node& have = node().at("Node_have");
  have.at<Button>("Button_uesing")
      .setTitle(i18n(record.itemID() ? "dressup_text_47" : "common_text_314"));
  const bool isWorn = module<dressCtrl>().isCurrentSetting(record.dressID());
  have.at("Text_using").setVisible(isWorn);
  have.at("Button_uesing").setVisible(!isWorn);
}

// Updates what changes with time while a dress is on view: the shop's offer and the remaining time
// in the wardrobe. Each part is skipped when its label is absent.
void castleChangeView::openTimeUp() {
  const bool isOffered = tag_ == Shop && textExplain_;
  // The offer remembers whether it was made during a discount. It is made again only when that no
  // longer matches, so a discount that starts or ends changes the price without a new selection.
  if (isOffered && dressShopltCtrl::inDiscount(offer_.entry) != offer_.isDiscounted) setBtnBuy();
  if (!curDressData_ || !curDressData_->remainTime() || !labelCurDressDes_) return;
  const int dress = curDressData_->dressID();
  if (!curDressData_->forever())
    return labelCurDressDes_->setText(
        VornDConvertSecondToString(module<dressCtrl>().getRemainTimeOfDress(dress)));
  const bool isSpecial = std::ranges::find(kForEverYours, dress) != std::end(kForEverYours);
  labelCurDressDes_->setText(i18n(isSpecial ? "legendaryking_text_30" : "common_text_1995"));
}

// Shows the small bonus panel beside the screen. It is found again by its node name and refilled,
// so repeated selections don't stack panels. A dress without bonuses for wearing clears the side,
// even if owning it gives some.
void castleChangeView::createBuffInfo(DressId dressId) {
  Node& side = node().at("Top_Panel_right");
  if (dressltCtrl::getUseBuff(dressId).isEmpty()) return side.removeAllChildren();
  if (Node* known = side.child("buffInfo"))
    return known->as<castleBuffInfoSingle>().initData(dressId);
  auto info = createView<castleBuffInfoSingle>();
  info->initData(dressId);
  info->node().setName("buffInfo");
  // For a side area 300 wide, x is 300, or 640 - 300 + 360 = 700 in right-to-left layouts.
  info->node().setPosition(VornDFIsRA() ? 640 - side.width() + 360 : side.width(),
                           side.height() / 2 - 30);
  side.addChild(info.node());
}
