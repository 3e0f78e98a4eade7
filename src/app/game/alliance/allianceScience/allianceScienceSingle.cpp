/*
 * Draws a technology's card in one of four states: at full level, under research, ready for
 * research, or open to donations, the last also serving for locked cards with a dimmed button.
 * updateView chooses the state from singleData, which initData sets and reload renews from the
 * module when a message arrives. Some messages also make the card call handle_, so that the row
 * around it can adjust its layout; the row sets that callback before it calls initData.
 */
#include "app/game/alliance/allianceScience/allianceScienceSingle.h"

#include "app/common/dialogs/loading.h"
#include "app/common/effects/grayNodes.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/state/allianceWorks/allianceltCtrl.h"
#include "engine/scene/stage.h"

VIEW_CLASS(allianceScienceSingle, .isPart = true);
VIEW_SAMPLE(allianceScienceSingle, [] {
  const auto technology = module<allianceScience>().getScienceData(32005);
  return Args{Table{{"data", *technology}, {"isOpened", true}}};
});
// A locked card gets just an id, as it does from a locked group in the list.
VIEW_PHASE(allianceScienceSingle, locked, [] {
  return Args{Table{{"data", Table{{"id", 36001}}}, {"isOpened", false}}};
});

namespace {

constexpr Color kWhite{255, 255, 255}, kDimmed{200, 200, 200}, kFullLevel{66, 252, 30},
    kLockedBar{240, 240, 239};

}  // namespace

allianceScienceSingle::allianceScienceSingle()
    : technologyRow({.icon = "FLIP_Image_icon",
                     .name = "Text_name",
                     .level = "Text_curLv",
                     .recommended = "Sprite_recommend",
                     .bar = "LoadingBar_progress",
                     .barText = "Text_time"}) {}

void allianceScienceSingle::ctor(const Args& params) {
  technologyRow::ctor(params);
  bindOpening(node().at("Panel_touch"));
  bindOpening(*donate_);
}

void allianceScienceSingle::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_ALLIACNE_DONATE_SUCCESS",
                  [this](const Table& message) { reload(message["sciid"], false); });
  VornDAddMessage(this, "MESSAGE_ALLIANCE_STUDY_BACK",
                  [this](const Table& message) { reload(message["sciid"], true); });
  // The message doesn't say which technology has changed; it may be this one.
  VornDAddMessage(this, "MESSAGE_ALLIANCE_SCIENCE_NOTIFY",
                  [this](const Table&) { reload(singleData.data().id(), true); });
}

// The loading mark is closed whichever technology the message names, because it belongs to the
// list that all the cards share. Just the card with that id redraws itself, and it keeps its old
// record if the module has none.
void allianceScienceSingle::reload(ScienceId id, bool isHeightTold) {
  const int own = singleData.data().id();
  if (id.num() == own) {
    if (auto technology = module<allianceScience>().getScienceData(own))
      singleData.data(*technology);
    updateView();
    if (isHeightTold) handle_();
  }
  if (scroll_) VornDCloseLoading(scroll_.get());
}

void allianceScienceSingle::initData(const Args& card) {
  singleData = card[0];
  updateView();
}

void allianceScienceSingle::updateView() {
  const AllianceTechnology technology = singleData.data();
  const int id = technology.id(), lv = technology.lv();
  const bool isOpened = singleData.isOpened(), isFullLevel = isOpened && lv >= maxLevelOf(id);
  // Hides the parts of every state first, so that a card changing from one state to another
  // doesn't show both.
  for (Node* part : {static_cast<Node*>(donate_.get()), notice_.get(),
                     static_cast<Node*>(studying_.get()), static_cast<Node*>(researching_.get())})
    part->setVisible(false);
  showTechnology(isOpened ? lv : 0);
  stopClock();
  // The queue may still name a technology whose research has just ended.
  const bool hasRisen = oldLv && *oldLv != lv;
  if (isFullLevel) {
    notice_->setVisible(true);
  } else if (isOpened && isUnderResearch(id) && !hasRisen) {
    researching_->setVisible(true);
    showResearching();
  } else {
    updateProgressState(isOpened ? lv : 0);
    if (isOpened && technology.star() >= maxStarsOf(id)) {
      showResearchButton();
    } else {
      donate_->setVisible(true);
      donate_->setBright(isOpened);
      donate_->setTitleColor(isOpened ? kWhite : kDimmed);
    }
  }
  // A locked card is drawn at level 0 without a real level behind it, so it leaves nothing to
  // compare with later.
  if (isOpened) oldLv = lv;
  barBg_->setVisible(!isFullLevel);
  setColorState(isOpened, isFullLevel);
}

// The bar covers the whole level, not just the current star: 40 points towards this star on top of
// 200 for the earlier ones show as 240. Without a known total the second value is 0.
void allianceScienceSingle::updateProgressState(int level) {
  const AllianceTechnology technology = singleData.data();
  const int id = technology.id();
  showPoints(
      technology.point() + allianceltCtrl::getSciStarLvAlreadyPoint(id, level, technology.star()),
      allianceltCtrl::getSciStarLvUpTotalPoint(id, level).value_or(0));
}

void allianceScienceSingle::setColorState(bool isOpened, bool isFullLevel) {
  for (const char* name :
       {"FLIP_Image_icon", "FLIP_Image_1", "bg_science_icon_cur", "Image_Lv_Bg", "Image_barFrm"})
    node().at<Image>(name).setGray(!isOpened);
  level_->setTextColor(!isOpened ? kDimmed : isFullLevel ? kFullLevel : kWhite);
  barText_->setTextColor(isOpened ? kWhite : kLockedBar);
}

void allianceScienceSingle::researchAsked() {
  if (!scroll_) return;
  // Centres the loading mark in the visible part, because the list is longer than the screen.
  constexpr double kBelowBar = 120;
  // Positions in the container count from its bottom. With an inner height of 3000, an offset of
  // 500 and a screen 1000 high, the mark goes to 3000 - 500 - 500 + 120 = 2120.
  const Display& screen = Stage::get().display();
  VornDCreatrNewLoading(scroll_.get())
      ->node()
      .setPosition(screen.width / 2, scroll_->innerSize().height - scroll_->offset().y -
                                         screen.height / 2 + kBelowBar);
}

void allianceScienceSingle::setBgTextureRecommend() {
  node().at("FLIP_Image_1").showFrame("zym_lianmeng2_tuijiandi.png");
}
