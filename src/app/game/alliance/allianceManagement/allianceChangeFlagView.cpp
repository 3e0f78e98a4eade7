/*
 * Lets the player look through the alliance's flags and request another one. createFlags() builds
 * a strip with one cell for each flag, and choose() then marks a cell, shows the preview and
 * price, and scrolls to it. Choosing is local: only change() sends a request, after checking rank
 * and gold. flagId is the flag being looked at, borne_ the one that the alliance was last known to
 * bear, and the success message compares them to decide whether to close.
 */
#include "app/game/alliance/allianceManagement/allianceChangeFlagView.h"

#include <algorithm>

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/constValue.h"
#include "app/constdef/edition.h"
#include "app/facade/costs/costChecks.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceSetting.h"
#include "app/state/others/realmWorld.h"

VIEW_CLASS(allianceChangeFlagView);
VIEW_SAMPLE(allianceChangeFlagView, [] {
  module<realmWorld>().setLeader(module<allianceMgr>().getAllianceInfo(),
                                 module<realmWorld>().own());
  return Args{};
});
VIEW_PHASE(allianceChangeFlagView, plainMember, [] { return Args{}; });

namespace {

constexpr int kBestFlag = 16;  // only for the best alliance, for a limited time
constexpr double kPitch = 185, kStripHeight = 220, kStripWidth = 640;
constexpr double kFlagTimeY = 76;  // above the flag, within its cell
constexpr double kFlagScale = 0.7, kMoveSeconds = 0.5, kBackdrop = 204;

int ownFlag() { return module<allianceMgr>().getAllianceProperty("flag").integer(); }

}  // namespace

void allianceChangeFlagView::ctor(const Args&) {
  isHidePrePanel = false;
  setBackGround(kBackdrop);
  Button& cancel = node().at<Button>("Button_cancel");
  cancel.setTitle(i18n("common_text_185"));
  bindClick(cancel, [this] { colse(); });
  setChildText(*change_, "Text_title", i18n("common_text_243"));
  bindClick(*change_, [this] { change(); });
  createFlags();
  // Needs the cells from createFlags(), since choose() looks them up by name.
  choose(borne_ = ownFlag(), false);
  flagTime_->setVisible(false);
  if (module<allianceMgr>().getAllianceInfo().isInBestAllianceTime()) {
    // The timer is stored before the first call, which may already have to cancel it. That call
    // fills the texts at once instead of a second later.
    timer_ = node().every(1, [this](double) { showTimeLeft(); });
    showTimeLeft();
  }
}

void allianceChangeFlagView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_ALLIACNE_CHANGE_FLAG_SUCCESS", [this](const Table&) {
    VornDShowMsgTip(i18n("alliance_flag_005"));
    // This may be a late answer to an earlier change, while the player is choosing another flag.
    // Then the screen stays open. In the second edition it always closes, because the flag can't be
    // changed again for a while.
    const int before = std::exchange(borne_, ownFlag());
    if (gzym() || flagId == borne_) return colse();
    // Say flag 3 is borne, 5 was requested and the player now looks at 7: 7 stays chosen. If the
    // player had gone back to 3, the view moves on to 5. Either way choose() sets the button anew
    // against the new flag.
    choose(flagId == before ? borne_ : flagId, false);
  });
}

bool allianceChangeFlagView::mayChange() {
  if (allianceDesRead::checkRank(gAllianceRank::R6)) return true;
  VornDShowMsgBox(i18n("common_text_674"), i18n("common_text_204"));
  return false;
}

void allianceChangeFlagView::createFlags() {
  Node& model = node().at("Node_flag_single");
  const Table flags = allianceDesRead::getFlagList();
  strip_->setInnerSize({kPitch * flags.size(), kStripHeight});
  for (int i = 1; i <= flags.size(); ++i) {
    const int flag = flags[i].integer();
    const Ref<Node> cell = model.clone();
    cell->setName("flag_" + std::to_string(flag));
    // Positions are cell centres: with a pitch of 185 the first lies at 92.5, the second at 277.5.
    cell->setPosition(kPitch * (i - 0.5), kStripHeight / 2);
    strip_->inner().addChild(cell);
    Ref<Node> holder = make<Node>();
    holder->setScale(kFlagScale);
    cell->addChild(allianceDesRead::getFlagWithParticle(flag, holder));
    bindCellTap(cell->at("Button_flag"), [this, flag] { choose(flag, true); });
    if (flag != kBestFlag) continue;
    // The reference keeps the text alive between leaving its old parent and joining the cell.
    const Ref<Node> time(&*flagTime_);
    time->removeFromParent();
    time->setPosition(0, kFlagTimeY);
    cell->addChild(time);
  }
  // Hidden only after the cloning, so that the copies don't start out hidden.
  model.setVisible(false);
}

void allianceChangeFlagView::choose(int flag, bool isMoving) {
  flagId = flag;
  Node& preview = node().at("Node_flag");
  preview.removeAllChildren();
  allianceDesRead::getFlagWithParticle(flag, Ref<Node>(&preview));
  gold_->setText(thousandsText(allianceDesRead::getAllianceFlagPrice(flag)));
  time_->setVisible(flag == kBestFlag);
  change_->setEnabled(flag != ownFlag());
  for (const Ref<Node>& cell : strip_->inner().children())
    if (Node* frame = cell->find("Image_frame"))
      frame->setVisible(cell->name() == "flag_" + std::to_string(flag));
  Node* cell = strip_->inner().child("flag_" + std::to_string(flag));
  const double hidden = strip_->innerSize().width - kStripWidth;
  // With three flags the strip is 555 wide and fits into 640. Nothing can scroll then, and the
  // division below would have no sensible divisor.
  if (hidden <= 0) return;
  if (!cell) return strip_->jumpToPercent(VornDFIsRA() ? 100 : 0);
  // Brings the cell to the middle as far as the ends allow. Ten flags are 1850 wide, so 1210 is
  // hidden; the fifth cell at 832.5 gives about 42 percent, and the first would be negative and
  // becomes 0.
  const double percent = std::clamp(100 * (cell->x() - kStripWidth / 2) / hidden, 0.0, 100.0);
  if (isMoving) return strip_->scrollToPercent(percent, kMoveSeconds);
  strip_->jumpToPercent(percent);
}

void allianceChangeFlagView::showTimeLeft() {
  const double left = module<allianceMgr>().getAllianceInfo().getBestAllianceInfo().endTime() -
                      serviceFunctions::systemTime();
  // Once the time is up the timer ends itself, and no zero or negative time is written.
  if (left <= 0) return node().cancel(timer_);
  const std::string text = i18n("common_text_766", {{"time", VornDConvertSecondToString(left)}});
  time_->setText(text);
  flagTime_->setText(text);
  flagTime_->setVisible(true);
}

void allianceChangeFlagView::change() {
  if (!mayChange()) return;
  const bool isFree = allianceDesRead::getAllianceFlagPrice(flagId) == 0;
  // A free flag skips the gold check. Both checks come before the loading sign, so a refusal
  // leaves the screen usable.
  if (!isFree && !VornDEnoughGold(allianceDesRead::getAllianceFlagPrice(flagId))) return;
  VornDShowLoading(&node());
  module<allianceSetting>().reqModifyFlag(flagId, {});
}
