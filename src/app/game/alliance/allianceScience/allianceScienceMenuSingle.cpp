/*
 * Shows one group of the list as a header that folds and unfolds a column of cards. The owner
 * calls initData with the row number and the group, and then setState or a tap on the header
 * decides whether cards exist at all: folding removes them and unfolding builds them anew from the
 * group's data. A card whose height may have changed calls updateSingleH, which places the cards
 * again and tells the owner through its callback. The owner sets the scroll view before the first
 * unfolding, because each card receives it when it is made.
 */
#include "app/game/alliance/allianceScience/allianceScienceMenuSingle.h"

#include <algorithm>

#include "app/common/dialogs/forcedUpdate.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/state/alliance/allianceDesRead.h"

VIEW_CLASS(allianceScienceMenuSingle, .isPart = true);

namespace {

constexpr double kFoldedArea = 10, kMiddle = 320;
constexpr double kTitleWidth = 485, kTitleGap = 30;

std::string levelNeeded(std::string_view key, const Table& values) {
  return i18n_html(
      key, values,
      {{"cur", Table{{"color", "#FF1919"}}}, {"__default", Table{{"color", "#FFFFFF"}}}});
}

}  // namespace

void allianceScienceMenuSingle::ctor(const Args&) {
  node().setTouchEnabled(false);  // lets touches scroll the list
  node().setAnchor(0.5, 1);
  node().at("Image_tuijian").setVisible(false);
  turnArrow();
  bindCellTap(*touch_, [this] { headerTapped(); });
  bindCellTap(*lock_, [this] {
    VornDShowMsgTip(levelNeeded(
        "common_text_278",
        {{"cur", module<allianceScience>().getCurSciTotalLv()}, {"need", tableSingleData.needLv}}));
  });
}

// May be called again on an unfolded row: the old cards go, new ones are made from rowEntry, and
// the fold state stays. The height can change here without a call to handl_, so the owner has to
// lay out the list afterwards.
void allianceScienceMenuSingle::initData(int rowNumber, const ScienceGroup& rowEntry) {
  index_ = rowNumber;
  tableSingleData = rowEntry;
  isRecommend = rowNumber == 1;
  node().at("Image_tuijian").setVisible(isRecommend);
  node().at("Text_lv").setVisible(!isRecommend);
  setChildText(node(), "Text_lv", Value(rowNumber - 1).text());
  removeScience();
  updateOtherUI();
  if (isLaunched_) initScience();
}

// The card area has height 0 while the row is folded; kFoldedArea then takes its place and leaves
// a gap of 10 under the header.
double allianceScienceMenuSingle::getSingleH() const {
  const double area = member_->height();
  return touch_->height() + (area < 1 ? kFoldedArea : area);
}

// ---- the header

void allianceScienceMenuSingle::updateOtherUI() {
  const int group = index_ - 1;
  const auto level = module<allianceScience>().getCurSciTotalGroupLv(group);
  title_->setText(isRecommend ? i18n("hero_title_04")
                              : i18n("alliance_tech_title_" + std::to_string(group)));
  total_->setVisible(!isRecommend && !isLocked());
  total_->setText(i18n("alliance_tech_level_num") + std::to_string(level.lv) + "/" +
                  std::to_string(level.max));
  lock_->setVisible(isLocked());
  if (isLocked())
    setChildText(
        *lock_, "Text_Lock_Lv",
        levelNeeded("common_text_1641", {{"cur", module<allianceScience>().getCurSciTotalLv()},
                                         {"total", tableSingleData.needLv}}));
  fitTitle();
}

// Title and total share one scale and stay in proportion. Widths of 400 and 140 with the gap of 30
// need 570, so both shrink to 485 / 570, about 0.85; a sum of up to 485 keeps scale 1.
void allianceScienceMenuSingle::fitTitle() {
  if (!total_->isVisible()) return void(VornDAutoScaleLabel(title_.get(), kTitleWidth));
  const double width = title_->width() + total_->width() + kTitleGap;
  const double scale = std::min(1.0, kTitleWidth / width);
  title_->setScale(scale);
  total_->setScale(scale);
}

void allianceScienceMenuSingle::headerTapped() {
  const Value first = tableSingleData.data[1];
  // If this version of the client doesn't know the technologies, the player needs an update.
  if (!first.isNothing() && !allianceDesRead::isScience(idOf(first)))
    return VornDUpdateDownload(true, true);
  setState(!isLaunched_);
  handl_(*this, isLaunched_);
}

// Doesn't call handl_, unlike a tap on the header, so a caller that folds rows itself must place
// the rows again.
void allianceScienceMenuSingle::setState(bool isUnfolded) {
  if (isLaunched_ == isUnfolded) return;
  isLaunched_ = isUnfolded;
  isUnfolded ? initScience() : removeScience();
  turnArrow();
}

void allianceScienceMenuSingle::turnArrow() {
  arrow_->setRotation(isLaunched_ ? look().unfolded : look().folded);
}

// ---- the cards

allianceScienceMenuSingle::Look allianceScienceMenuSingle::look() const {
  return {.cardTop = 130,
          .cardPitch = 135,
          .areaRest = 0,
          .folded = 0,
          .unfolded = VornDFIsRA() ? -90.0 : 90.0};
}

Value allianceScienceMenuSingle::idOf(const Value& technology) {
  return technology.isTable() ? technology["id"] : technology;
}

void allianceScienceMenuSingle::initScience() {
  removeScience();
  // Runs from the last technology to the first, because tableSinglePoint goes from the bottom up
  // and the first technology belongs at the top.
  for (int i = tableSingleData.data.size(); i > 0; --i) {
    const Value id = idOf(tableSingleData.data[i]);
    Table technology{{"id", id}};
    if (!isLocked())
      if (auto known = module<allianceScience>().getScienceData(id)) technology = known->table;
    auto card = createView<allianceScienceSingle>();
    card->setScroll(scroll_);
    card->singleHeightUpdateCallBack([this] { updateSingleH(); });
    card->initData({Table{{"data", technology}, {"isOpened", !isLocked()}}});
    card->node().setAnchor(0.5, 1);
    cardMade(*card, isRecommend);
    member_->addChild(card.node());
    tableSinglePoint.push_back(card);
  }
  placeCards();
}

// With the default look, three cards have their tops at 130, 265 and 400, and the area becomes 3 *
// 135 = 405 high.
void allianceScienceMenuSingle::placeCards() {
  const auto [top, pitch, rest, folded, unfolded] = look();
  for (std::size_t i = 0; i < tableSinglePoint.size(); ++i)
    tableSinglePoint[i]->node().setPosition(kMiddle, top + pitch * double(i));
  member_->setSize(member_->width(), pitch * double(tableSinglePoint.size()) + rest);
}

void allianceScienceMenuSingle::removeScience() {
  for (const auto& card : tableSinglePoint) card->node().removeFromParent();
  tableSinglePoint.clear();
  member_->setSize(member_->width(), 0);
}

void allianceScienceMenuSingle::updateSingleH() {
  if (!isLaunched_) return;
  placeCards();
  handl_(*this, isLaunched_);
}

// ---- scrolling to a card

void allianceScienceMenuSingle::jumpToSicence(ScienceId technologyId) {
  for (const auto& card : tableSinglePoint) {
    const Node& found = card->node();
    if (!card->shows(technologyId)) continue;
    // The middle of the card in the row's coordinates: down from the area's upper edge to its
    // bottom, up to the card's top, and back by half a card.
    const double y = member_->y() - member_->height() + found.y() - found.height() / 2;
    const double below = node().y() - node().height() + y;  // in the list's container
    // The offset counts from the container's top, but below counts from its bottom. An inner
    // height of 2000, a card at 1200 and a view 800 high give 2000 - 1200 - 400 = 400.
    scroll_->setOffset({0, scroll_->innerSize().height - below - scroll_->height() / 2});
    return;
  }
}

// The last entry is the topmost card, since the cards are stored from the bottom up.
Node* allianceScienceMenuSingle::getGuideBtn() const {
  return isLaunched_ && !tableSinglePoint.empty() ? tableSinglePoint.back()->getGuideBtn()
                                                  : nullptr;
}
