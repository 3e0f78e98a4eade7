/*
 * Fills a war hall row with the two sides of a rally and keeps it up to date. Calls from the list,
 * rally messages and a one-second clock all lead to initData, which takes the first march in
 * takeMain and then runs build. build finds the target and compares alliances to choose between
 * attack, help and defence. That choice sets viewType, showPlus and showClose, which showTop,
 * findSelf and setJoinBtnState read, so it has to come before the sides are drawn. The clock text
 * comes last because its place depends on the close button.
 */
#include "app/game/alliance/warHall/allianceWarListRallySingle.h"

#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/session/gamePlayerHeadManager.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/game/alliance/warHall/rallyInvitations.h"
#include "app/game/alliance/warHall/rallyJoining.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/scene/action.h"

VIEW_CLASS(allianceWarListRallySingle);

using namespace gAWarViewMemberType;
using namespace gMapMoveLineStatusType;

namespace {

constexpr double kHead = 60;  // width and height in points
constexpr Point kTopHead{40, 40}, kBottomHead{275, 70};
constexpr double kTopPitch = 80, kBottomPitch = 75;
// The lower half doesn't scroll. The fifth head stands at 275 + 75 * 4 = 575, within the 640 that
// addPicture takes as the row's width.
constexpr int kMostBelow = 5;
constexpr Color kAttack{193, 0, 0}, kAssist{20, 87, 0}, kDefence{0, 89, 146};
constexpr Color kPeakAttack{230, 50, 50}, kPeakAssist{0, 190, 30};

KingdomMapCell& source() { return module<kingdomMapCtrl>().kingdomMapCell; }

}  // namespace

void allianceWarListRallySingle::ctor(const Args&) {
  attackType = DEFENDER;
  viewType = NONE;
  target_ = extendedChild<allianceWarCitySingle>(*this, "CCS_allianceWarCitySingle_target");
  // The two head nodes are templates: addHead and addPicture clone them and show the clone. They
  // must stay in the row, hidden.
  for (const char* hidden : {"Node_ownHead", "Node_otherHead", "Image_warn", "Button_close"})
    node().at(hidden).setVisible(false);
  bindCellTap(*touch_, [this] {
    // A rally that has ended stays in the list for a moment.
    if (source().isHasWarHallQueues(indexID)) btnClickCallBack();
  });
  bindCellTap(*join_, [this] { onJoinClick(); });
  bindCellTap(*close_, [this] { onPlusClick(); });
  strip_->setSwallowsTouches(false);  // a tap on the heads counts as one on the row
  // Without this a tap on either button would count as a tap on the row too.
  join_->setSwallowsTouches(true);
  close_->setSwallowsTouches(true);
}

void allianceWarListRallySingle::onMessageListener() {
  VornDAddMessages(this,
                   {"MESSAGE_ALLIACNE_WAR_RALLY_ADD_NEW", "MESSAGE_ALLIACNE_WAR_RALLY_DELETE_NEW",
                    "MESSAGE_ALLIACNE_WAR_RALLY_MASS_UPDATE_NEW"},
                   [this](const Table& m) {
                     // The messages concern any rally, so each row picks out its own before it
                     // asks the throttle.
                     if (m["indexID"] == indexID && throttle_.needRefresh()) initData(indexID);
                   });
  VornDAddMessage(this, "MESSAGE_ALLIANCE_WAR_INVITE_TIME", [this](const Table&) {
    if (!isOnStage()) return;
    setJoinBtnState();
    tabCountDown();
  });
}

// ---- data from the list

void allianceWarListRallySingle::initData(const Value& id) {
  // For callers that know just the id, namely messages and the clock: the marches are read afresh
  // from the map's data.
  const WarHallEntry entry = source().getWarHallData(id);
  initData(id, entry.queues(), entry.isFilter());
}

// indexID is set first because tabCountDown looks up the invitations by it. If there are no
// marches, build is skipped and the row keeps its last contents with the clock stopped, which is
// why a tap checks that the rally still exists.
void allianceWarListRallySingle::initData(const Value& id, const List<MarchQueue>& queues, bool) {
  indexID = id;
  tabCountDown();
  if (!takeMain(queues)) return;
  build();
}

void allianceWarListRallySingle::updateData(const Value& id, const List<MarchQueue>& queues,
                                            bool isFilter) {
  // An update that the throttle turns down isn't stored. The clock in showQueue reads the data
  // again when the throttle says it is due.
  if (throttle_.needRefresh()) initData(id, queues, isFilter);
}

void allianceWarListRallySingle::resetData() {
  // Setting the id back to 0 matters as much as the cancel: showQueue starts a clock only while
  // timer_ is 0.
  node().cancel(std::exchange(timer_, 0));
  tableMainData = {};
  targetData = {};
}

bool allianceWarListRallySingle::takeMain(const List<MarchQueue>& queues) {
  if (queues.size() == 0) {
    node().cancel(std::exchange(timer_, 0));
    return false;
  }
  // Lists and tables count from 1 here, so this is the first march.
  tableMainData = queues[1];
  throttle_.refreshed();
  viewType = NONE;
  // These must be cleared for each refresh. The code below mostly just sets them to true, and
  // findSelf doesn't search at all once hasMyArmy is true.
  hasMyArmy = hasCapture = showClose = false;
  return true;
}

// The target view gets the march's own destination, while the row shows what getShowTarget
// returns, which may name a captain who holds the place.
void allianceWarListRallySingle::findTarget() {
  target_->initData(tableMainData.to());
  targetData = warTargets::getShowTarget(tableMainData);
  hasCapture = targetData.captain.has_value();
}

void allianceWarListRallySingle::setTitle(const char* key, Color color) {
  Text& title = node().at<Text>("Text_title");
  title.setText(i18n(key));
  title.setTextColor(color);
  state_->setTextColor(color);
}

// ---- building

void allianceWarListRallySingle::build() {
  findTarget();
  clearHeads();
  const MarchQueue& main = tableMainData;
  const Value fromAid = main.getAid(), toAid = kingdomMapUtil::getTargetAid(targetData.record);
  const Value selfAid = module<allianceMgr>().getOwnTeamID();
  const Table attackers = source().getMassQueuesAttacker(main);
  const Table defenders = source().getMassQueuesDefender(main, toAid);
  if (worldMapDefine::isInCloudPeak()) {
    const bool isHeld = hasCapture && targetData.captain->getCamp() == main.getCamp();
    if (isHeld) targetData.record = main.to();
    buildAttack(attackers, isHeld ? Table() : defenders, isHeld,
                isHeld ? kPeakAssist : kPeakAttack);
  } else if (warTargets::isSameAlliance(fromAid, toAid)) {
    buildAttack(attackers, defenders, true, kAssist);
  } else if (warTargets::isSameAlliance(fromAid, selfAid)) {
    buildAttack(attackers, defenders, false, kAttack);
  } else if (warTargets::isSameAlliance(toAid, selfAid)) {
    buildDefence(attackers, defenders);
  }
  // More soldiers than places would give a negative number: a capacity of 1000 with 1200 joined
  // makes -200, which becomes 0.
  maxCount = std::max(0.0, maxCount);
  showQueue();
  showBlackWarnning(source().isBlock(main));
}

void allianceWarListRallySingle::buildAttack(const Table& attackers, const Table& defenders,
                                             bool isHelp, Color color) {
  updateMassNum(source().getMassQueuesAttackQueues(tableMainData));
  attackType = isHelp ? HELPER : ATTACKER;
  // The leader keeps viewType ATTACKER in any status but moving, yet can close the rally only
  // while it is still gathering.
  if (tableMainData.from()["uid"].num() == ownUid() &&
      tableMainData.status() != moveLineStatusTypeMoving) {
    viewType = ATTACKER;
    showClose = tableMainData.status() == moveLineStatusTypeRally;
  }
  setTitle(isHelp ? "common_text_483" : "common_text_292", color);
  showBottom({targetData.record, defenders, DEFENDER});
  // attackType doubles as the side's type, so help gets the support picture. showTop also reads
  // attackType itself for the count.
  showTop({tableMainData.from(), attackers, attackType});
}

void allianceWarListRallySingle::buildDefence(const Table& attackers, const Table& defenders) {
  const MarchQueue& main = tableMainData;
  updateMassNum(source().getMassQueuesDefendQueues(main));
  attackType = DEFENDER;
  if (targetData.record["uid"].num() != ownUid()) {
    viewType = ALLY;
    // Replaces what updateMassNum worked out from the rally's capacity. With room for 5000 and
    // 3200 there, 1800 are left and the state is Open; with 5000 there it is Full.
    maxCount = main.maxHelpNum() - massNum;  // the target's capacity, not the attackers'
    showPlus = maxCount > 0 ? Open : Full;
    setJoinBtnState();
  } else {
    viewType = DEFENDER;
    // The owner is the first defender, so more than one means that there are helpers. Without them
    // the close button isn't offered.
    showClose = targetData.record["objType"].integer() == gMapObjTypeDef::mapObjTypePlayer &&
                defenders.size() > 1;
  }
  setTitle("common_text_306", kDefence);
  showBottom({main.from(), attackers, ATTACKER});
  showTop({targetData.record, defenders, DEFENDER});
}

// Counts the soldiers who have joined the first of these marches, and how many more can join.
void allianceWarListRallySingle::updateMassNum(const List<MarchQueue>& marches) {
  massNum = joinedSoldiers(marches);
  maxCount = rallyCapacity(tableMainData) - massNum;
  const bool isGathering = tableMainData.status() == moveLineStatusTypeRally;
  // Joining is open only while the rally gathers and is below its maximum, as with 3000 of 5000. A
  // march without a maximum counts as 0 and is therefore Closed.
  showPlus = isGathering && massNum < tableMainData.maxMassNum().value_or(0) ? Open : Closed;
  setJoinBtnState();
}

// Looks for the player among the members and replaces showPlus if found: First in first place,
// Joined further down. If the player isn't there, showPlus keeps its value.
void allianceWarListRallySingle::findSelf(const Table& members) {
  for (int i = 1; i <= members.size() && !hasMyArmy; ++i) {
    if (members[i]["uid"].num() != ownUid()) continue;
    showPlus = i == 1 && viewType != ALLY ? First
                                          : Joined;  // the first ally in a garrison doesn't lead it
    hasMyArmy = true;
  }
}

// ---- the two sides

void allianceWarListRallySingle::showTop(const Side& side) {
  node()
      .at<Sprite>("Sprite_ownState")
      .setFrame(side.viewType == ATTACKER ? "Alliance_Offensive.png"
                : side.viewType == HELPER ? "icon_king_support.png"
                                          : "Alliance_Defender.png",
                true);
  close_->setVisible(showClose);
  // If this returns true, the name, the count, the heads and the search for the player below are
  // skipped.
  if (showKingdomWarBuild(side, true)) return;
  Text& name = node().at<Text>("Text_ownName");
  name.setText(warTargets::playerName(side.record));
  const int count = side.members.size();
  const int total = module<allianceMgr>().getAllianceBattlePeopleCount();
  const std::string counted = std::to_string(count);
  setChildText(node(), "Text_ownMember",
               attackType == DEFENDER ? counted : counted + "/" + std::to_string(total));
  if (viewType == NONE && total <= count)
    showPlus = Full;  // attackers have a limited number of places, defenders don't
  // Must follow the test for Full, so that a player who is already in a full rally gets Joined or
  // First instead. The button is then set again because showPlus may have changed.
  findSelf(side.members);
  setJoinBtnState();
  showHeads(side.members);
}

void allianceWarListRallySingle::showBottom(const Side& side) {
  node()
      .at<Sprite>("Sprite_otherState")
      .setFrame(side.viewType == ATTACKER ? "Alliance_Offensive.png" : "Alliance_Defender.png",
                true);
  if (showKingdomWarBuild(side, false)) return;
  Text& name = node().at<Text>("Text_otherName");
  name.setText(warTargets::playerName(side.record));
  setChildText(node(), "Text_otherMember", std::to_string(side.members.size()));
  // The count above covers all members, but no more than five heads are drawn: eight members give
  // "8" and five heads.
  for (int i = 0; i < std::min(kMostBelow, side.members.size()); ++i) {
    const double x = kBottomHead.x + kBottomPitch * i;
    addHead({.head = "Node_otherHead", .image = "Image_otherHead"}, *touch_,
            {VornDFPosXForRight(x), kBottomHead.y}, side.members[i + 1].table());
  }
}

// ---- heads

void allianceWarListRallySingle::clearHeads() {
  // addHead and addPicture only append, so a build that skipped this would pile new heads on the
  // old ones.
  for (const Ref<Node>& head : heads_) head->removeFromParent();
  heads_.clear();
}

void allianceWarListRallySingle::showHeads(const Table& members) {
  // The inner area is never narrower than the strip. In a strip 400 wide, three heads need 240 and
  // get 400, while seven get 560.
  const double width = std::max(kTopPitch * members.size(), strip_->width());
  strip_->setInnerSize({width, kTopPitch});
  for (int i = 0; i < members.size(); ++i) {
    const double x = kTopHead.x + kTopPitch * i;
    // Right-to-left languages count from the right edge: in an area 560 wide the first head goes
    // from 40 to 520. The strip then jumps to the end where the first head is.
    addHead({.head = "Node_ownHead", .image = "Image_ownHead"}, strip_->inner(),
            {VornDFIsRA() ? width - x : x, kTopHead.y}, members[i + 1].table());
  }
  if (VornDFIsRA()) {
    strip_->jumpToRight();
  } else {
    strip_->jumpToLeft();
  }
}

void allianceWarListRallySingle::addHead(const Half& half, Node& holder, Point place,
                                         const Table& member) {
  Ref<Node> head = node().at(half.head).clone();
  head->setVisible(true);
  head->setPosition(place);
  Image& image = head->at<Image>(half.image);
  VornDGetHeadFromManager(&image, member["headid"], member["avatar"], false, member["uid"]);
  // Lets a tap on a head reach the strip or the row beneath.
  image.setTouchEnabled(false);
  image.setSize(Size{kHead, kHead});
  image.setZ(1);
  holder.addChild(head);
  heads_.push_back(head);
}

// Shows one picture in place of the first head.
void allianceWarListRallySingle::addPicture(const Half& half, const Special& special,
                                            const Ref<Node>& flag) {
  const bool isTop = half.head == std::string_view("Node_ownHead");
  // One picture needs no scrolling, and this also undoes the width left by an earlier row of
  // heads.
  if (isTop) strip_->setInnerSize({strip_->width(), kTopPitch});
  Node& holder = isTop ? strip_->inner() : *touch_;
  const double width = isTop ? strip_->width() : 640;
  const Point at = isTop ? kTopHead : kBottomHead;
  Ref<Node> head = node().at(half.head).clone();
  head->setVisible(true);
  // Mirrored within the holder's width, so the lower picture moves from 275 to 640 - 275 = 365.
  head->setPosition(VornDFIsRA() ? width - at.x : at.x, at.y);
  if (!special.frame.empty()) head->at<Image>(half.frame).setFrame(special.frame);
  Image& image = head->at<Image>(half.image);
  image.setTouchEnabled(false);
  image.setZ(1);
  image.setSize(Size{kHead, kHead});
  if (flag) {
    image.setFrame("zym_common_touming.png");
    // The flag is a child centred in the 60-point image, and is sized by its own scale instead of
    // being fitted to a head.
    flag->setScale(special.scale);
    flag->setPosition(kHead / 2, kHead / 2);
    image.addChild(flag);
  } else if (image.setFrame(special.icon)) {
    const Size own = image.frame()->size;
    const bool isBust = special.icon == "Map_build_pirate_bust.png";
    const bool isCity =
        special.icon == "icon_zhanbao_gaoji.png" || special.icon == "icon_zhanbao_diji.png";
    // A given scale wins. Otherwise a bust becomes 65 high and the two city pictures 63, with the
    // width in proportion: a city picture 126 high is halved. Scale 0 leaves the image at 60 by
    // 60.
    const double scale = special.scale ? special.scale
                         : isBust      ? 65 / own.height
                         : isCity      ? 63 / own.height
                                       : 0;
    if (scale) image.setSize(Size{own.width * scale, own.height * scale});
    const bool isDragon = special.icon == "dragon_Thunderbird_smallavatar.png" ||
                          special.icon == "dragon_nightmare_smallavatar.png";
    if (isDragon) image.setX(1.5);
  }
  holder.addChild(head);
  heads_.push_back(head);
}

void allianceWarListRallySingle::showPictureBelow(const std::string& frame, const Ref<Node>& flag,
                                                  double scale) {
  addPicture({.head = "Node_otherHead", .image = "Image_otherHead", .frame = "Image_otherFrame"},
             {.icon = frame, .scale = scale}, flag);
}

// ---- the join button

void allianceWarListRallySingle::setJoinBtnState() {
  // The player under attack comes first among the defenders and so gets First, but has no rally to
  // invite others to, hence the second condition.
  join_->setVisible(!hideBtn && !(showPlus == First && viewType == DEFENDER));
  const bool canInvite = showPlus == First && rallyInvitations::remaining(indexID) <= 0;
  // The invitation pictures belong to First alone. Full, Joined, Closed and None share the last
  // picture.
  join_->setFrame(showPlus == First
                      ? canInvite ? "zym_common_yaoqing.png" : "zym_common_yaoqing_ht.png"
                  : showPlus == Open ? "zym_common_jiaru.png"
                                     : "zym_common_jiaru_ht.png");
}

// Updates the join button once the player may invite again.
void allianceWarListRallySingle::tabCountDown() {
  // Each initData comes through here, so the previous countdown has to go or several would run at
  // once.
  node().cancel(std::exchange(countDown_, 0));
  if (rallyInvitations::remaining(indexID) < 0) return setJoinBtnState();
  countDown_ = node().every(0.5, [this](double) {
    // Checks twice a second and ends itself once the remaining time drops below zero, so the
    // button changes without new data from the map.
    if (rallyInvitations::remaining(indexID) >= 0) return;
    node().cancel(std::exchange(countDown_, 0));
    setJoinBtnState();
  });
}

// ---- the clock

void allianceWarListRallySingle::showQueue() {
  // The clock survives refreshes. Its own callback can call initData, which comes back here, and
  // without this test each round would add another clock.
  if (!timer_)
    timer_ = node().every(1, [this](double seconds) {
      openTimeUp(seconds);
      if (throttle_.isDue(seconds)) initData(indexID);
    });
  // Fills in the time at once instead of after the first second.
  openTimeUp(0);
}

// While the march moves, the text is the same for every kind of row; waitingKey serves the other
// statuses. The x depends on whether the close button is visible, so showTop has to run before.
void allianceWarListRallySingle::tick(const char* waitingKey, double xWithClose, double x) {
  const bool isMoving = tableMainData.status() == moveLineStatusTypeMoving;
  const double left = queueTimeUtil::getRemainTime(tableMainData);
  state_->setText(i18n(isMoving ? "common_text_295" : waitingKey,
                       {{"time", VornDConvertSecondToString(left)}}));
  state_->setX(VornDFPosX(close_->isVisible() ? xWithClose : x));
}

void allianceWarListRallySingle::openTimeUp(double) { tick("common_text_293", 80, 35); }

void allianceWarListRallySingle::showBlackWarnning(bool isShown) {
  Node& warning = node().at("Image_warn");
  // Every refresh calls this again, and without the stop a new pulse would run on top of the old
  // one.
  warning.stopActions();
  warning.setVisible(isShown);
  if (isShown) warning.run(repeatForever(sequence({fadeTo(1, 0.5), fadeTo(1, 0.1), delay(0.5)})));
}
