/*
 * Shows the head of a group: badge, title, count, and an arrow for open or closed. showGroup
 * stores the rank and the alliance and fills the texts, while setState keeps the open state and
 * turns the arrow. A tap flips that state and reports it through callback_, which leaves showing
 * the members to the owner.
 */
#include "app/game/alliance/allianceMembers/groupHead.h"

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/edition.h"
#include "app/game/alliance/allianceMembers/memberLists.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/alliance/permissionCtrl.h"

namespace {

constexpr double kCountGap = 20;  // the gap after the title

// Whether the member is online. If `record` is an officer's post, the holder of the post counts.
bool isOnline(const Value& record) {
  // An online value of 0 means online now. A post whose holder isn't found counts as offline.
  if (record["officialuid"].isNothing()) return Member(record).uinfo().online() == 0;
  auto holder = module<memberMgr>().getMember(record["officialuid"]);
  return holder && holder->uinfo().online() == 0;
}

std::string countText(int rank, const Table& records, AllianceId aid) {
  // All three conditions must hold for the online figure; otherwise only the total is shown, such
  // as "(12)".
  bool seesOnline =
      memberLists::isOwn(aid) && rank > gAllianceRank::R0 &&
      module<permissionCtrl>().hasPlayerPermission(gAPermission::VIEW_MEMBER_ONLINE_INFO);
  if (!seesOnline) return std::to_string(records.size());
  int online = 0;
  for (const Value& record : records.values()) online += isOnline(record);
  return i18n("common_text_155", {{"member", online}, {"total", records.size()}});
}

std::string titleText(int rank, AllianceId aid) {
  if (rank == gAllianceRank::R5) return i18n("common_text_1196");
  Value title = module<allianceMgr>().getAllianceProperty("r" + std::to_string(rank) + "Name", aid);
  // A missing property and an empty name differ: the first gives a fixed text, the second a text
  // with the rank's number.
  if (title.isNothing()) return i18n("common_text_665");
  return title.text().empty() ? i18n("common_text_205", {{"rank", rank}}) : title.text();
}

}  // namespace

void groupHead::construct() {
  basePanel::construct();
  node().setTouchEnabled(false);
  if (hasNewArrow()) arrow_->setFrame("alliance_group_arrow.png", true);
  turnArrow();
  bindCellTap(*head_, [this] {
    // Changes the state first, so that the callback receives the new one.
    setState(!isLaunched_);
    if (callback_) callback_(rank_, isLaunched_);
  });
}

void groupHead::onMessageListener() {
  // New settings can change the title's width, so the count is moved as well, but its text stays.
  VornDAddMessage(this, "MESSAGE_ALLIACNE_SETTINGS_SUCCESS",
                  [this](const Table&) { updateOtherUI(); });
}

void groupHead::showGroup(int rank, const Table& records, AllianceId aid) {
  rank_ = rank;
  aid_ = aid;
  count_->setText("(" + countText(rank, records, aid) + ")");
  updateOtherUI();
}

void groupHead::updateOtherUI() {
  icon_->setFrame(badge(), true);
  title_->setText(titleText(rank_, aid_));
  // Measured after the new text is set, because the count's place depends on the title's width.
  Rect title = title_->box();
  count_->setX(VornDFIsRA() ? title.x - kCountGap : title.right() + kCountGap);
}

std::string groupHead::badge() const { return allianceDesRead::getIcon(rank_); }

// ---- open and closed

void groupHead::setState(bool isExpanded) {
  isLaunched_ = isExpanded;
  turnArrow();
}

bool groupHead::hasNewArrow() const { return gzym(); }

// The arrow points in the reading direction while the group is closed, and down while it is open.
// The old arrow's picture points in the reading direction, the new arrow's picture up.
void groupHead::turnArrow() {
  // Reading left to right, 90 turns the new picture from up to right and the old one from right to
  // down. Reading right to left, -90 mirrors both.
  double quarter = VornDFIsRA() ? -90 : 90;
  if (hasNewArrow()) return arrow_->setRotation(isLaunched_ ? 180 : quarter);
  arrow_->setRotation(isLaunched_ ? quarter : 0);
}
