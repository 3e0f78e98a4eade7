/*
 * Fills one place of a rally's list: a member's march with its time left and troops that unfold
 * below it, or a place without a member. initData() stores the record and hands it to showMember()
 * or showFree(). While the march is moving, a one-second clock redraws the time and refills the
 * row once the march is due, without waiting for the server. A tap unfolds the troops or starts
 * joining, depending on the kind of place. The height changes with the troops, so clicked_ tells
 * the owner to lay out its rows again.
 */
#include "app/game/alliance/warHall/allianceWarRallyMember.h"

#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/session/gamePlayerHeadManager.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/wholeDefine.h"
#include "app/constdef/world/mapDef.h"
#include "app/facade/army/commonTroopsPanel.h"
#include "app/game/alliance/warHall/rallyJoining.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "engine/scene/secondTap.h"
#include "engine/widgets/button.h"
#include "engine/widgets/loadingBar.h"

VIEW_CLASS(allianceWarRallyMember);

using namespace gMapMoveLineStatusType;

namespace {

constexpr double kCaptainBand = 80;  // the room under the troops for the captain's button
constexpr double kFoot = 10;
constexpr double kLockScale = 0.6;

// Sorts by level, highest first, then by kind of soldier.
Table sortedTroops(const Table& army) {
  // The last three digits of the id give the kind and the last two the level: 12304 has kind 304
  // and level 4, 12105 has kind 105 and level 5 and goes first. At equal levels the lower kind
  // leads, so 104 comes before 304.
  std::vector<Value> troops = army.values();
  auto kind = [](const Value& troop) { return troop["id"].integer() % 1000; };
  std::ranges::stable_sort(troops, [&](const Value& a, const Value& b) {
    const int levelA = kind(a) % 100, levelB = kind(b) % 100;
    return levelA != levelB ? levelA > levelB : kind(a) < kind(b);
  });
  return Table::listOf(troops);
}

}  // namespace

// The anchor in the middle of the top edge lets the owner place a row by its top, while the troops
// hang below it at negative y.
void allianceWarRallyMember::construct() {
  baseView::construct();
  node().setAnchor(0.5, 1);
  node().setTouchEnabled(false);
}

void allianceWarRallyMember::ctor(const Args&) {
  // kind_ has no default, and tapped() ignores LOCK, so a tap before the first initData() does
  // nothing.
  kind_ = gAWarRallyMemberType::LOCK;
  repatriate_->setVisible(false);
  bindCellTap(node().at("Panel_touch"), [this] { tapped(); });
  bindCellTap(node().at("Button_speedUp"), [this] {
    openPanel("speedUpReCallBuyView",
              {gItemType::MARCH_SPEED_UP, Table{{"troopsID", record_.queue.id()}}});
  });
  bindCellTap(*repatriate_, [this] {
    if (isSecondTap()) return;  // the first tap may have moved another row here
    module<kingdomMapCtrl>().reqBackQueueById(record_.queue.id());
  });
  Node& mark = node().at("Image_leader");
  bindCellTap(mark, [this, &mark] { leaderTapped_(mark); });
  // A tap on one of these must not reach Panel_touch as well, whose handler would fold or unfold
  // the troops.
  for (const char* button : {"Button_speedUp", "Button_repatriate", "Image_leader"})
    node().at(button).setSwallowsTouches(true);
  fold();
}

void allianceWarRallyMember::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_ALLIACNE_WAR_RALLY_MASS_UPDATE", [this](const Table& m) {
    // Mines and rose gardens report their soldiers with the same message.
    const Value id = m["indexID"];
    if (!id.isNothing() && id.num() != record_.mainData.id()) return;
    if (!m.has("massNum") || !m.has("maxMassNum")) return;
    // With maxMassNum 500000 and massNum 320000, free_ becomes 180000. A dispatch panel on the
    // stage gets the new limit at once; one that has left it is forgotten.
    free_ = m["maxMassNum"].num() - m["massNum"].num();
    if (dispatch_ && dispatch_->isOnStage()) {
      dispatch_->call("updateMaxCount", {free_});
    } else {
      dispatch_ = {};
    }
  });
}

void allianceWarRallyMember::initData(const RallySlot& record, int kind, int viewType) {
  record_ = record;
  kind_ = kind;
  viewType_ = viewType;
  const bool isMember = kind == gAWarRallyMemberType::FULL;
  // Has to be cleared before status() is asked. A flag left from the last fill would make status()
  // answer "working", the test below would fail, and a march that has arrived would be shown as
  // moving again.
  hasArrived_ = false;
  // The march may have arrived before the server reports it.
  hasArrived_ = isMember && status() == moveLineStatusTypeMoving &&
                queueTimeUtil::getRemainTime(record_.queue) <= 0;
  node().at("Node_troops").setVisible(isMember);
  node().at("Node_speedUp").setVisible(isMember);
  node().at("Text_notice").setVisible(!isMember);
  node().at("FLIP_Sprite_arr").setVisible(isMember);
  node()
      .at("Image_leader")
      .setVisible(isMember && record.data["uid"].num() == record.mainData.uid());
  if (isMember) {
    showMember();
  } else {
    showFree();
  }
}

double allianceWarRallyMember::getSingleH() const {
  const double troops = panel_->height();
  return node().at("Panel_touch").height() + (troops > 0 ? troops + kFoot : 0);
}

// ---- a member

int allianceWarRallyMember::status() const {
  // The arrival noticed here outranks the member's own status, and the queue's status counts only
  // if the member's data has none.
  return hasArrived_ ? moveLineStatusTypeWorking
                     : record_.data["status"].integer(record_.queue.status());
}

void allianceWarRallyMember::showMember() {
  const bool wasUnderWay =
      std::exchange(isUnderWay_, record_.mainData.status() == moveLineStatusTypeMoving);
  // True if the player leads the rally and this march is someone else's, the case in which
  // unfold() offers to send it home. The room for that button depends on isUnderWay_, so an open
  // row folds when the rally sets off.
  isCaptain_ = record_.isCaptain && record_.data["uid"].num() != ownUid();
  if (isOpen_ && isCaptain_ && isUnderWay_ != wasUnderWay) setState(false);
  if (isOpen_) unfold();  // soldiers may have fallen
  updateMemberSingle();
}

void allianceWarRallyMember::updateMemberSingle() {
  const Table& member = record_.data;
  VornDGetHeadFromManager(&*icon_, member["headid"], member["avatar"], false, member["uid"]);
  icon_->setScale(1);
  icon_->setZ(2);
  setChildText(node(), "Text_name", member["name"].text());
  double soldiers = 0;
  for (const Value& troop : member["army"].table().values()) soldiers += troop["num"].num();
  setChildText(node(), "Text_troops", i18n("common_text_297", {{"cur", thousandsText(soldiers)}}));
  const bool isMoving = status() == moveLineStatusTypeMoving;
  const bool isWorking = status() == moveLineStatusTypeWorking;
  Text& state = node().at<Text>("Text_state");
  // NONE counts as attacking, because the rally's screen gives it to a captain whose rally is
  // already moving.
  const bool isAttack = record_.teamStatus == gAWarViewMemberType::ATTACKER ||
                        record_.teamStatus == gAWarViewMemberType::NONE;
  state.setText(i18n(isAttack ? "common_text_298" : "common_text_2608"));
  state.setVisible(isWorking);
  node().at("Node_speedUp").setVisible(isMoving);
  node().at("Button_speedUp").setVisible(record_.ownTeam);
  if (isMoving) {
    startClock();
  } else {
    stopClock();
  }
}

// A refill during the march keeps the running timer. The direct tick() shows the time now instead
// of a second later.
void allianceWarRallyMember::startClock() {
  if (!timer_) timer_ = node().every(1, [this](double) { tick(); });
  tick();
}

void allianceWarRallyMember::stopClock() {
  if (!timer_) return;
  // The id is zeroed before clicked_() runs, so a refill started by that callback finds no timer
  // and returns above instead of coming through here again.
  node().cancel(std::exchange(timer_, 0));
  if (!isOpen_) return;
  unfold();
  clicked_();
}

void allianceWarRallyMember::tick() {
  const double left = queueTimeUtil::getRemainTime(record_.queue);
  // At least 1, so the bar's division cannot be by zero. With 300 seconds in total and 75 left,
  // the bar stands at (300 - 75) * 100 / 300 = 75 percent.
  const double total = std::max(1.0, queueTimeUtil::getTotalTime(record_.queue));
  setChildText(node(), "Text_time",
               i18n("common_text_295", {{"time", VornDConvertSecondToString(left)}}));
  node().at<LoadingBar>("LoadingBar_bar").setPercent((total - left) * 100 / total);
  const bool isMoving = status() == moveLineStatusTypeMoving;
  if (left > 0 && isMoving) return;
  // With the flag set, status() answers "working" and updateMemberSingle() stops the clock.
  // Without it the refill would call startClock(), which calls tick(), and the two would go round
  // without end.
  hasArrived_ = isMoving;  // the march arrives before the server reports it
  updateMemberSingle();
}

// ---- the member's troops

void allianceWarRallyMember::setState(bool isOpen) {
  if (isOpen == isOpen_) return;
  isOpen_ = isOpen;
  node().at("FLIP_Sprite_arr").setRotation(isOpen ? VornDFIsRA() ? -90 : 90 : 0);
  if (isOpen) {
    unfold();
  } else {
    fold();
  }
}

void allianceWarRallyMember::unfold() {
  // The panel is built anew from the record on each call, so the old one has to go first.
  if (troops_) troops_->removeFromParent();
  const Table& member = record_.data;
  auto ofMember = [&](const char* lists) {
    // Returns the first table in the list, or an empty one if the list has no entries.
    for (const Table::Entry& e : member[lists].table()) return e.value.table();
    return Table();
  };
  // The captain's button needs a strip of its own under the troops. With troops 200 high, the
  // height is 280, the troops start at 80 in the panel, the panel's y is -280 and the button's is
  // 40 - 280 = -240, the middle of the strip.
  const double band = isCaptain_ && !isUnderWay_ ? kCaptainBand : 0;
  Handle<commonTroopsPanel> troops = createView<commonTroopsPanel>();
  troops->initData(Table{{"armys", sortedTroops(member["army"].table())},
                         {"heros", ofMember("heros")},
                         {"pets", ofMember("pets")},
                         {"specialCowboy", gzym() ? Value(ofMember("specialCowboy")) : Value()},
                         {"width", 570},
                         {"heroItemPosx", 200},
                         {"offsetYWhenNoHero", 20},
                         {"uid", member["uid"]}});
  troops_ = troops.node();
  const double height = troops->getContentSize().height + band;
  troops_->setAnchor(0, 0);
  troops_->setPosition(gzym() ? VornDFPosXForRight(45, 72) : 35, band + (gzym() ? 5 : 0));
  panel_->addChild(troops_);
  panel_->setSize(640, height);
  panel_->setY(-height);
  Node& ground = node().at("Image_army_bg");
  ground.setSize(gzym() ? 578 : 620, height + (gzym() ? 10 : 5));
  ground.setVisible(true);
  repatriate_->setVisible(band > 0);
  repatriate_->setY(40 - height);
}

void allianceWarRallyMember::fold() {
  if (troops_) std::exchange(troops_, {})->removeFromParent();
  repatriate_->setVisible(false);
  // getSingleH() takes a height of 0 as the sign of a folded row and then counts the head alone.
  panel_->setSize(640, 0);
  node().at("Image_army_bg").setVisible(false);
}

// ---- a free place

void allianceWarRallyMember::showFree() {
  // A row that showed a member can be refilled as a free place, so its clock and its open troops
  // have to go.
  stopClock();
  setState(false);
  const bool isFree = kind_ == gAWarRallyMemberType::OPEN;
  icon_->setFrame(isFree   ? gzym() ? "zym_common_cjjh.png" : "common_plus.png"
                  : gzym() ? "zym_common_chengjian_lock.png"
                           : "common_lock.png");
  // Only an OPEN place gets the plus at full size. The others share the small lock and differ in
  // their text.
  icon_->setScale(isFree ? 1 : kLockScale);
  icon_->setZ(2);
  setChildText(node(), "Text_notice",
               i18n(isFree                                  ? "common_text_303"
                    : kind_ == gAWarRallyMemberType::CLOSED ? "common_text_300"
                                                            : "common_text_304"));
}

void allianceWarRallyMember::tapped() {
  // After a member was sent home, a free place has moved up under the finger.
  if (kind_ == gAWarRallyMemberType::OPEN) return isSecondTap() ? void() : join();
  if (kind_ != gAWarRallyMemberType::FULL) return;
  // The state changes before the callback, since the list measures the row's new height in it.
  setState(!isOpen_);
  clicked_();
}

void allianceWarRallyMember::join() {
  joinRally(
      {.main = record_.mainData,
       .isIn = record_.isSelfIn,
       .room = free_,
       .viewType = viewType_,
       .dispatch = own([this](Table target) {
         // free_ and leftTime_() are read when this runs, not when the row is tapped, so the panel
         // starts with the current values. The weak handle lets the message handler pass on later
         // limits without keeping the panel alive.
         target.set("maxCount", free_);
         dispatch_ = Weak<View>(openPanel("worldDispatchArmyView", {target, leftTime_()}).get());
       })});
}
