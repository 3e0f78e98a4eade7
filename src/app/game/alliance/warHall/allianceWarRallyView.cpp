/*
 * Runs the screen of one rally, seen from the attacking or the defending side. Opening it and the
 * messages about the rally both lead to initData(), which finds the march and calls refresh().
 * There takeSide() settles the player's part and fills the slots, updateScrollView() gives them
 * their positions, and scrollOnScrollView() creates rows only for slots near the visible part.
 * slots_ holds the order of the current places, while store_ keeps each place's row by key, so
 * rows and their open troops outlive a refill. A one-second timer shows the time left and closes
 * the screen when a moving rally arrives.
 */
#include "app/game/alliance/warHall/allianceWarRallyView.h"

#include <algorithm>
#include <cmath>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/layoutCells.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/facade/city/cityBuildings.h"
#include "app/game/alliance/warHall/rallyInvitations.h"
#include "app/game/alliance/warHall/warTargets.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/widgets/loadingBar.h"

VIEW_CLASS(allianceWarRallyView);

using namespace gAWarViewMemberType;
using namespace gMapMoveLineStatusType;

namespace {

constexpr double kWidth = 640, kFoot = 5;

KingdomMapCell& source() { return module<kingdomMapCtrl>().kingdomMapCell; }

// The rally with the most members in a class of the war hall.
Args sampleOf(int classType) {
  Args found;
  int most = 0;
  for (const Table::Entry& e : source().getAllWarHallQueue()) {
    const WarHallEntry entry = e.value;
    if (!entry.isMass() || entry.newClassType() != classType) continue;
    // Lists count from 1, so this is the first march of the entry. As `most` starts at 0, a rally
    // without marches is not chosen, and the result stays empty if there is no other.
    const int members = source().getMassQueuesAttackQueues(entry.queues()[1]).size();
    if (members <= most) continue;
    most = members;
    found = {e.key, entry.queues()[1], classType};
  }
  return found;
}

}  // namespace

VIEW_SAMPLE(allianceWarRallyView, [] { return sampleOf(gAllianceQueueClassType::pvp); });
VIEW_PHASE(allianceWarRallyView, defence,
           [] { return sampleOf(gAllianceQueueClassType::pvp_def); });

void allianceWarRallyView::initCfg() {
  redBtnPng = "common_btn_red_long.png";
  blueBtnPng = "common_btn_blue_long.png";
  redColor = {230, 50, 50};
  greenColor = {0, 190, 30};
  redColor1 = {216, 8, 8};
  greenColor1 = {50, 180, 0};
  blueColor = {50, 180, 190};
}

void allianceWarRallyView::ctor(const Args&) {
  useController = true;
  initCfg();
  showTitle(*this, i18n("common_text_047"));
  setChildText(node().at("Node_pos"), "Text_pos",
               i18n("common_text_1915", {{"title", i18n("common_text_2588")}}));
  fitAddition();
  Text& tip = node().at<Text>("Text_tip");
  tip.setText(i18n("ZYM_common_text_4946"));
  // The width of the tip is fixed and its height follows from the wrapped text, so the background
  // can only be sized after the text is set.
  const double height = VornDGetAutoHeightLabelNew(tip, tip.width());
  tip_->at("Image_bg").setSize(tip.width() + 46, height + 36);
  tip_->setVisible(false);
  bottom_->setVisible(false);
  addition_->setVisible(false);
  visit_->setVisible(false);
  // Changing the list's size and position during a refill can raise scroll events too. They are
  // ignored, since refresh() calls scrollOnScrollView() itself once the positions are right.
  list_->onScroll([this](ScrollEvent event) {
    if (event == ScrollEvent::Scrolling && !init_) scrollOnScrollView();
  });
  list_->onTouch([this](const Touch& touch) {
    if (touch.phase == TouchPhase::Began) tip_->setVisible(false);
  });
  bindClick(*dissolve_, [this] { btnClickCallBack(); });
  bindClick(node().at("Button_pos"), [this] { goToLeader(); });
  bindClick(node().at("Button_addtion"), [this] {
    constexpr const char* kOpening = "open_detail";
    if (c() && !c()->hasSub(kOpening)) c()->call(tabOpenDetail(), kOpening);
  });
  // takeSide() sets ATTACKER for the captain of a rally that has not set off, so invitations end
  // with the departure.
  bindClick(*visit_, [this] {
    if (viewType == ATTACKER) rallyInvitations::openPicker(indexID);
  });
}

// Makes the badge of the rally's bonuses as wide as its text, and the button over the badge a
// little wider.
void allianceWarRallyView::fitAddition() {
  Text& label = node().at<Text>("Text_addtion");
  Node& button = node().at("Button_addtion");
  // A label 100 wide gives a badge of 135 and a button of 155. The button starts at -20, so both
  // end at 135 and the extra room is on one side.
  const double height = addition_->height(), width = label.width() + 35;
  addition_->setSize(width, height);
  label.setX(width / 2);
  button.setSize(label.width() + 55, button.height());
  button.setAnchor(0, 0);
  button.setPosition(VornDFPosXForRight(-20, -20), (height - button.height()) / 2);
}

void allianceWarRallyView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_ALLIACNE_WAR_MAIN_DELETE_NEW", [this](const Table& m) {
    if (m["indexID"] == indexID) refreshOrClose();
  });
  // The names ending in _NEW matter: refresh() itself sends MESSAGE_ALLIACNE_WAR_RALLY_MASS_UPDATE
  // to the rows, and listening to that one here would start a refill from within a refill.
  VornDAddMessages(
      this,
      {"MESSAGE_ALLIACNE_WAR_UPDATE_STATUS_NEW", "MESSAGE_ALLIACNE_WAR_RALLY_DELETE_NEW",
       "MESSAGE_ALLIACNE_WAR_RALLY_ADD_NEW", "MESSAGE_ALLIACNE_WAR_RALLY_MASS_UPDATE_NEW"},
      [this](const Table& m) {
        if (m["indexID"] == indexID) initData({indexID});
      });
  VornDAddMessage(this, "MESSAGE_ALLIACNE_WAR_MAIN_REFRESH",
                  [this](const Table&) { refreshOrClose(); });
  // The embassy's level limits how many soldiers can help the player.
  VornDAddMessage(this, "MESSAGE_MAINCITYVIEW_BUILD_QUEQUE_CALLBACK", [this](const Table& m) {
    if (m["bid"] == BUILDID::EMBASSY) initData({indexID});
  });
  VornDAddMessage(this, "MESSAGE_ALLIANCE_WAR_INVITE_TIME",
                  [this](const Table&) { initVisitBtnState(); });
}

void allianceWarRallyView::refreshOrClose() {
  // Closes the screen if no rally is set or the war hall no longer lists it; otherwise the march
  // is read again.
  if (indexID.isNothing() || !source().isHasWarHallQueues(indexID)) return closePanel();
  initData({indexID});
}

// ---- filling

void allianceWarRallyView::initData(const Args& data) {
  // The arguments are the rally's id, its march and its class, of which the last two may be left
  // out. Messages pass only the id: the class then keeps its value, and the march comes fresh from
  // the war hall's data. If that has none either, the earlier march stays.
  indexID = data[0];
  if (!data[2].isNothing()) itAtkType_ = data[2].integer();
  if (data[1].isTable()) {
    main_ = data[1];
  } else if (const auto queues = source().getWarHallData(indexID).queues(); queues.size() > 0) {
    main_ = queues[1];
  }
  if (main_.table.isEmpty()) return;
  // While this is set, neither a scroll event nor a row's callback may lay out the list, as slots_
  // is only partly filled.
  init_ = true;
  // Rows stay in store_ even if their march is gone. All are hidden first, and
  // scrollOnScrollView() shows again those whose keys are still in slots_.
  for (auto& [key, slot] : store_)
    if (slot.row) slot.row.node()->setVisible(false);
  slots_.clear();
  refresh();
  init_ = false;
}

void allianceWarRallyView::refresh() {
  const Table to = main_.to();
  cellChild<allianceWarCitySingle>(node(), "CCS_allianceWarCitySingle_jump")->initData(to);
  // Both must be reset before takeSide(), which may only add to isSelfIn_ and sets no limit if
  // neither side is the player's alliance.
  isSelfIn_ = false;
  maxMassNum_.reset();
  takeSide(warTargets::getShowTarget(main_).record);
  updateBottomBtn();
  // The order is fixed: rows are created by the tops worked out in updateScrollView(), and the
  // message below goes out last because the new rows learn from it how many soldiers can still
  // join. Rows ignore it if the maximum is absent.
  updateScrollView();
  scrollOnScrollView();
  updateMember();
  Table told{{"indexID", main_.id()}, {"massNum", massNum_}};
  if (maxMassNum_) told.set("maxMassNum", *maxMassNum_);
  VornDSendMessage("MESSAGE_ALLIACNE_WAR_RALLY_MASS_UPDATE", told);
  if (!timer_) timer_ = node().every(1, [this](double) { openTimeUp(); });
  openTimeUp();
}

// Shows the members who take part on the side of the player's alliance, and finds out the player's
// own part.
void allianceWarRallyView::takeSide(const Table& target) {
  const Value selfAid = module<allianceMgr>().getOwnTeamID(), fromAid = main_.getAid();
  const Value toAid = kingdomMapUtil::getTargetAid(target);
  const Table from = main_.from(), to = main_.to();
  Text& state = node().at<Text>("Text_state");
  // The attacking side is tested first, so a rally of the player's alliance against a target of
  // the same alliance is shown as an attack, with the text in green instead of red.
  if (warTargets::isSameAlliance(fromAid, selfAid)) {
    isAttacker_ = true;
    state.setText(i18n("common_text_292"));
    state.setTextColor(warTargets::isSameAlliance(toAid, fromAid) ? greenColor : redColor);
    const Value peakRoom = main_.data()["remindNum"];
    maxMassNum_ = main_.maxMassNum();
    // In the cloud peak the rally's own "remindNum", if present, replaces the usual limit.
    if (worldMapDefine::isInCloudPeak() && !peakRoom.isNothing()) maxMassNum_ = peakRoom.num();
    const List<MarchQueue> marches = source().getMassQueuesAttackQueues(main_);
    if (from["uid"].num() == ownUid()) {
      viewType = main_.status() == moveLineStatusTypeMoving ? NONE : ATTACKER;
      isCaptain_ = isSelfIn_ = true;
    } else {
      for (const MarchQueue& march : marches) isSelfIn_ |= march.uid() == ownUid();
    }
    // Comes after the lines above because it copies the player's role into each slot and uses the
    // limit for the troops' text.
    initScrollData(marches);
    showInfo(from);
  } else if (warTargets::isSameAlliance(toAid, selfAid)) {
    isAttacker_ = false;
    state.setText(i18n("common_text_041"));
    state.setTextColor(blueColor);
    maxMassNum_ = main_.maxHelpNum();
    const List<MarchQueue> marches = source().getMassQueuesDefendQueues(main_);
    const bool isPlayer = to["objType"].integer() == gMapObjTypeDef::mapObjTypePlayer;
    const bool isTarget = to["uid"].num() == ownUid();
    ownId_ = {};
    // The player is the DEFENDER if the target is his own, otherwise an ALLY. The loop below turns
    // an ALLY into a HELPER if one of the marches is his.
    viewType = isPlayer && isTarget ? DEFENDER : ALLY;
    isCaptain_ = viewType == DEFENDER;
    isSelfIn_ = isTarget;
    for (const MarchQueue& march : marches) {
      if (isCaptain_ || march.uid() != ownUid()) continue;
      viewType = HELPER;
      isSelfIn_ = true;
      // Only a march that has arrived leaves its id here; one still on its way counts as taking
      // part but sets none.
      if (march.isWorking()) ownId_ = march.id();
      break;
    }
    showInfo(to);
    initScrollData(marches);
  }
}

void allianceWarRallyView::initScrollData(const List<MarchQueue>& marches) {
  ownTeam_ = false;
  if (isAttacker_ || main_.to()["objType"].integer() == gMapObjTypeDef::mapObjTypePlayer)
    for (const MarchQueue& march : marches) ownTeam_ |= march.uid() == ownUid();
  massNum_ = 0;
  // Serves as a pattern: the loops change only the fields that differ, and addSlot() stores a
  // copy.
  RallySlot slot{.mainData = main_,
                 .teamStatus = viewType,
                 .ownTeam = ownTeam_,
                 .isCaptain = isCaptain_,
                 .isSelfIn = isSelfIn_};
  // An attack lists the first march too, a defence starts with the second.
  for (int i = isAttacker_ ? 1 : 2; i <= marches.size(); ++i) {
    const MarchQueue march = marches[i];
    if (!march.id()) continue;
    slot.data = march.from();
    slot.queue = march;
    addSlot(std::to_string(march.id()), gAWarRallyMemberType::FULL, slot);
    // The first march is listed in an attack but not counted: with 100, 50 and 30 soldiers
    // massNum_ becomes 80.
    if (i > 1) massNum_ += march.totalNum();
  }
  if (isAttacker_) {
    const int places = module<allianceMgr>().getAllianceBattlePeopleCount();
    const int free = main_.status() == moveLineStatusTypeMoving ? gAWarRallyMemberType::CLOSED
                                                                : gAWarRallyMemberType::OPEN;
    slot.data = main_.from();
    slot.queue = {};
    slot.isCaptain = false;
    // With 5 places and 3 marches this adds "free3" and "free4" as places to join, or closed ones
    // if the rally is moving, and "free5" as the locked one. In the remains it ends at 4, so no
    // locked place appears.
    for (int i = marches.size(); i <= places - (worldMapDefine::isInRemains() ? 1 : 0); ++i)
      addSlot("free" + std::to_string(i), i == places ? gAWarRallyMemberType::LOCK : free, slot);
  }
  updateTroopsNum();
}

void allianceWarRallyView::addSlot(const std::string& key, int kind, const RallySlot& record) {
  // Finds the slot of an earlier fill if there is one, and leaves its row and open state alone.
  // The height of 120 stands for a folded row until updateScrollView() can measure a real one.
  Slot& slot = store_[key];
  slot.record = record;
  slot.kind = kind;
  slot.height = 120;
  slot.top = 0;
  slots_.push_back(key);
}

void allianceWarRallyView::updateTroopsNum() {
  // Without a limit the sum itself serves as the maximum, so 80 soldiers read as 80 of 80. With a
  // limit of 500 and a sum of 520, both numbers are 500.
  const double room = maxMassNum_.value_or(0);
  const double most = room > 0 ? room : massNum_;
  setChildText(node(), "Text_troops",
               i18n("common_text_296", {{"cur", thousandsText(std::min(massNum_, most))},
                                        {"max", thousandsText(most)}}));
}

void allianceWarRallyView::updateMember() {
  const int members = int(std::ranges::count_if(slots_, [this](const std::string& key) {
    return store_[key].kind == gAWarRallyMemberType::FULL;
  }));
  const Value own = module<allianceMgr>().getOwnTeamID();
  const Value from = main_.from()["aid"], to = main_.to()["aid"];
  Text& count = node().at<Text>("Text_memberValue");
  count.setText(std::to_string(members));
  if (warTargets::isSameAlliance(from, own)) {
    // Green means that the player takes part. Otherwise the colour tells an attack on the same
    // alliance, an attack on others and a defence apart.
    count.setTextColor(isSelfIn_                              ? greenColor
                       : warTargets::isSameAlliance(from, to) ? greenColor1
                                                              : redColor1);
  } else if (warTargets::isSameAlliance(to, own)) {
    count.setTextColor(isSelfIn_ ? greenColor : blueColor);
  }
}

void allianceWarRallyView::showInfo(const Table& record) {
  setChildText(node().at("Node_name"), "Text_name", i18n("common_text_650", {{"name", ""}}));
  setChildText(node(), "Text_name_value", record["name"].text());
  setChildText(node(), "Text_memeber", i18n("common_text_651"));
  setChildText(node(), "Text_pos_value",
               i18n("common_text_2155", {{"x", record["x"]}, {"y", record["y"]}}));
  leaderPos_ = Table{{"x", record["x"]}, {"y", record["y"]}};
  const CityTile home = gGetCityPos();
  // The distance is a straight line, rounded up for display: from (100, 100) to (101, 101) is 1.41
  // and shows as 2.
  const double way = std::hypot(record["x"].num() - home.x, record["y"].num() - home.y);
  node().at("Image_distance").setVisible(record["uid"].num() != ownUid());
  setChildText(node(), "Text_distance_value",
               i18n("common_text_489", {{"distance", std::ceil(way)}}));
  decorateInfo();
}

// ---- the list

void allianceWarRallyView::updateScrollView() {
  // y grows upwards, so the tops are summed from the last slot to the first. Heights of 330, 120
  // and 120 give tops of 570, 240 and 120. In a list 700 high the rest of 130 lifts them to 700,
  // 370 and 250, so a short list still begins at the top.
  double total = 0;
  for (auto key = slots_.rbegin(); key != slots_.rend(); ++key) {
    Slot& slot = store_[*key];
    if (slot.row) {
      // The row is filled before it is asked, because initData() may fold it or change its troops.
      slot.row->initData(slot.record, slot.kind, itAtkType_);
      slot.isOpen = slot.row->getState();
      slot.height = slot.row->getSingleH();
    }
    total += slot.height;
    slot.top = total;
  }
  const double rest = std::max(0.0, list_->height() - total);
  for (const std::string& key : slots_) {
    Slot& slot = store_[key];
    slot.top += rest;
    if (slot.row) slot.row.node()->setPosition(kWidth / 2, slot.top);
  }
  total += rest + kFoot;
  // Keeps the top edge where it is while the content grows downwards. If the inner height goes
  // from 800 to 1010 at y = -100, the new y is -310 and the top stays at 700. It must be computed
  // before setInnerSize() replaces the old height; the limit of 0 below prevents a gap under the
  // content.
  const double y = list_->innerPosition().y - (total - list_->innerSize().height);
  list_->setInnerSize({kWidth, total});
  list_->setInnerPosition({0, std::min(0.0, y)});
}

void allianceWarRallyView::scrollOnScrollView() {
  // offset is how far the bottom of the visible part lies above the bottom of the content. If
  // scrollScale were 1.5, a list 700 high at offset 1000 would take in y from 0 to 2050.
  const double offset = -list_->innerPosition().y, reach = scrollScale * list_->height();
  auto isNear = [&](double y) { return y >= std::max(0.0, offset - reach) && y <= offset + reach; };
  for (const std::string& key : slots_) {
    Slot& slot = store_[key];
    if (slot.row) {
      // Either edge is enough, so a tall open row stays visible while its top is already out of
      // range.
      slot.row.node()->setVisible(isNear(slot.top) || isNear(slot.top - slot.height));
      continue;
    }
    if (!isNear(slot.top)) continue;
    slot.row = createView<allianceWarRallyMember>();
    list_->addChild(slot.row.node());
    // The callbacks are set before initData(), which may already use them. During a refill the
    // layout is left to refresh().
    slot.row->setClickCallBack([this] {
      if (!init_) updateScrollView();
    });
    slot.row->setLeaderCallBack([this](Node& mark) { onShowLeaderHandler(mark); });
    slot.row->setLeftTime(own([this] { return leftTime; }));
    slot.row->initData(slot.record, slot.kind, itAtkType_);
    slot.row->setState(slot.isOpen);
    slot.row.node()->setPosition(kWidth / 2, slot.top);
    if (slot.record.isCaptain || slot.record.data["uid"].num() == main_.uid())
      addition_->setVisible(true);
  }
}

void allianceWarRallyView::openTimeUp() {
  const double left = queueTimeUtil::getRemainTime(main_);
  const double total = std::max(1.0, queueTimeUtil::getTotalTime(main_));
  const bool isMoving = main_.status() == moveLineStatusTypeMoving;
  // Kept for the rows, which pass it on to the dispatch panel when the player joins.
  leftTime = left;
  const char* key = isMoving      ? isAttacker_ ? "common_text_295" : "common_text_915"
                    : isAttacker_ ? "common_text_293"
                                  : "common_text_914";
  setChildText(node(), "Text_time", i18n(key, {{"time", VornDConvertSecondToString(left)}}));
  node().at<LoadingBar>("LoadingBar_progress").setPercent((total - left) * 100 / total);
  // Only a moving rally closes the screen when less than a second is left. One that is still
  // gathering stays open at the end of its time, until a message changes it.
  if (left >= 1 || !isMoving) return;
  leftTime = 0;
  closePanel();
}

void allianceWarRallyView::onShowLeaderHandler(Node& mark) {
  // The mark scrolls with the list and the tip has a parent of its own, so the middle of the
  // mark's top edge goes through world coordinates.
  const Rect box = mark.worldBox();
  const Point top{box.x + box.width / 2, box.y + box.height};
  tip_->setPosition(tip_->parent()->toNode(top));
  tip_->setVisible(true);
}
