#include "app/game/items/dress/collection/castleIllustrationView.h"

#include <algorithm>
#include <cmath>

#include "app/common/effects/grayNodes.h"
#include "app/common/language/directionMarks.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/game/items/dress/dressBonuses.h"
#include "app/state/dress/castleSkinRead.h"
#include "app/state/dress/dressCtrl.h"
#include "app/state/dress/dressltCtrl.h"
#include "app/state/shop/dressShopltCtrl.h"
#include "engine/layout/timeline.h"
#include "engine/widgets/scrollView.h"

VIEW_CLASS(castleIllustrationView);
VIEW_SAMPLE(castleIllustrationView, [] { return Args{}; });

namespace {

constexpr int kColumns = 3;
constexpr const char* kDegreeNames[] = {"", "dressup_text_26", "dressup_text_27",
                                        "common_text_2697"};

}  // namespace

const std::vector<DegreeTab>& castleIllustrationView::tabs() {
  static const std::vector<DegreeTab> all{{"btnAll", 0, "common_text_635", 160},
                                          {"btnlimited", 1, "dressup_text_26", 140},
                                          {"btnEpic", 2, "dressup_text_27", 140},
                                          {"btnOrdinary", 3, "common_text_2697", 140}};
  return all;
}

void castleIllustrationView::ctor(const Args&) {
  showTitle(*this, i18n("common_text_2935"));
  Button& info = node().at<Button>("Button_info");
  info.setTitle(i18n("dressup_text_46"));
  VornDFitButtonForText(info);
  bindClick(info, [] { VornDCreatePanel("castleInfoView")->show(); });
  bindClick(node().at("Button_reward"), [] { VornDCreatePanel("castleRewardInfo")->show(); });
  playTimeline(node(), className());

  card_ = &node().at("Panel_castleDress");
  card_->removeFromParent();
  card_->setVisible(true);
  cards_ = make<WindowedList>(
      *list_, [this](int) { return card_->clone(); },
      [this](int index, Node& card) { fillCard(index, card); });
  empty_->setTextColor(grid().empty);
  for (const DegreeTab& tab : tabs()) {
    Button& button = node().at<Button>(tab.button);
    nameTab(button, tab);
    bindClick(button, [this, &tab] { choose(tab); });
  }
  choose(tabs()[0]);
}

void castleIllustrationView::onMessageListener() {
  VornDAddMessages(this, {"MESSAGE_ITEM_CASTLE_DRESS_CHANGE", "MESSAGE_ITEM_UES_FROM_BAG_BACK"},
                   [this](const Table&) { choose(tabs()[0]); });
}

void castleIllustrationView::nameTab(Button& button, const DegreeTab& tab) {
  button.setTitle(i18n(tab.text));
}

castleIllustrationView::Grid castleIllustrationView::grid() const {
  return {
      .right = 210, .across = 200, .top = 6, .down = 220, .mirror = 620, .empty = {170, 170, 170}};
}

void castleIllustrationView::choose(const DegreeTab& chosen) {
  for (const DegreeTab& tab : tabs()) node().at<Button>(tab.button).setEnabled(&tab != &chosen);
  showChosen(chosen);
  shown_ = {};
  for (const Table::Entry& skin : dressltCtrl::getAllCastleDress())
    if (chosen.degree == 0 || castleSkinRead::getDegree(skin.key) == chosen.degree)
      shown_.set(skin.key, skin.value);
  layCards();
}

void castleIllustrationView::layCards() {
  skins_.clear();
  for (const Table::Entry& skin : shown_) skins_.push_back(int(Value(skin.key).num()));
  std::ranges::sort(skins_, std::greater());
  empty_->setVisible(skins_.empty());
  cards_->setSlots({});  // removes the cards of the previous tab
  const Grid places = grid();
  const int rows = (int(skins_.size()) + kColumns - 1) / kColumns;
  list_->setInnerSize({list_->width(), rows * places.down});
  std::vector<RowSlot> slots;
  for (int i = 0; i < int(skins_.size()); ++i) {
    const double x = places.right + i % kColumns * places.across;
    const double y = list_->innerSize().height - places.top - i / kColumns * places.down;
    slots.push_back({{VornDFPosXForRight(x, places.mirror), y}});
  }
  cards_->setSlots(slots);
  list_->jumpToTop();
  if (!skins_.empty()) showCounts();
}

void castleIllustrationView::fillCard(int index, Node& card) {
  const int skin = skins_[index];
  setChildText(card, "Text_itemName", castleSkinRead::getName(skin));
  card.at("sprite_castleDress").showFrame(castleSkinRead::getIcon(skin));
  const int degree = castleSkinRead::getDressDegreeDes(skin);
  setChildText(card, "Text_honor",
               degree >= 1 && degree <= 3 ? i18n(kDegreeNames[degree]) : std::string());
  const std::optional<int> points = dressShopltCtrl::getCastlrDressPoint(skin);
  card.at("Text_integral").setVisible(points.has_value());
  if (points) setChildText(card, "Text_integral", _q("x") + std::to_string(*points));

  const dressCtrl& dresses = module<dressCtrl>();
  bool isOwned = false, isWorn = false;
  for (const Value& dress : shown_[skin].table().values()) {
    isOwned = isOwned || dresses.ownDress(dress["dressID"]);
    isWorn = isWorn || dresses.isCurrentSetting(dress["dressID"]);
  }
  card.at("sprint_have").setVisible(isWorn);
  card.at("nodeEF").setVisible(isWorn);
  grayCard(card, !isOwned);

  bindCellTap(card.at("Button_items"), own([this, skin, index] {
                Handle<basePanel> pages = VornDCreatePanel("castleDressInfo");
                pages->initData({skin, shown_});
                pages->call("setPageIndex", {index + 1});
                pages->show();
              }));
}

void castleIllustrationView::grayCard(Node& card, bool isGray) {
  VornDSetGray(card.find("btnSingle"), isGray);
  VornDSetGray(card.find("sprite_castleDress"), isGray);
}

void castleIllustrationView::showCounts() {
  const std::vector<int> owned = ownedCastles();
  int forEver = 0;
  for (int dress : owned) forEver += dressltCtrl::isForever(dress);
  int points = 0;
  for (int dress : countedForPoints(owned))
    points += dressShopltCtrl::getCastlrDressPoint(dressltCtrl::skinOf(dress)).value_or(0);
  setChildText(node(), "textBMFontForever", std::to_string(forEver));
  setChildText(node(), "textBMFontHave", std::to_string(owned.size()));
  setChildText(node(), "Text_ownPoint", std::to_string(points));
}
