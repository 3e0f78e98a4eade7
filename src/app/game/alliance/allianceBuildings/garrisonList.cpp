/*
 * Keeps a scrolling list of a garrison's teams, and of the marches on their way to it, up to date.
 * initData stores the building and its map instance and calls rebuild, which turns guards, marches
 * and the open place into entries_, sorts them and hands their slots to rows_; rows_ has fill
 * write the single rows. Messages lead back to rebuild, either directly with new data or by way of
 * scheduleRefresh and request. Subclasses supply the picture, the top part and extra settings of a
 * row. entries_ and the slots share one index, and index 0 is the lowest row.
 */
#include "app/game/alliance/allianceBuildings/garrisonList.h"

#include <algorithm>
#include <cmath>

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/strings/htmlEscape.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/facade/army/armyAttributes.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/keepAsking.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "engine/scene/action.h"

namespace {

constexpr double kWidth = 640;
constexpr double kReach = 2588;        // how far outside the visible area rows are kept
constexpr double kRefreshDelay = 0.1;  // seconds; combines changes that arrive together
constexpr double kTipSpeed = 150;
// Stands in for the head of a march whose origin carries no headid.
constexpr int kUnknownHead = 1401;
constexpr const char* kCaptainColor = "#c05028";

kingdomMapCtrl& map() { return module<kingdomMapCtrl>(); }

bool isOwn(const Table& march) { return march["playerID"].num() == double(ownUid()); }

}  // namespace

void garrisonList::ctor(const Args&) {
  showTitle(*this, i18n("common_text_3023"));
  setChildText(node(), "Center_Text_notice", i18n("common_text_3025"));
  // Read from the layout before runTipAction moves the text, which needs it as a fixed point in
  // each later run.
  tipX_ = node().at("Text_tip_1").x();
  rows_ = make<WindowedList>(
      *list_,
      [this](int) {
        Handle<allianceBuildMainArmySingle> row = createView<allianceBuildMainArmySingle>();
        row->setClickCallBack([this] { updateScrollView(); });
        return row.node();
      },
      [this](int index, Node& row) { fill(index, row); });
  rows_->setWindow({.below = 1, .above = 0, .points = kReach});
}

void garrisonList::initData(const Args& data) {
  build_ = data[0];
  instance_ = data[1].table();
  showBuilding();
  rebuild();
  // Scrolls last, because rebuild sets the inner size of the list through slots().
  list_->jumpToTop();
}

// ---- updates

void garrisonList::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_SERVER_WORLD_MAP_REQUEST_OBJECT_INFO",
                  [this](const Table& message) {
                    const Value build = message["data"]["build"];
                    // Answers about other buildings arrive by the same message and are skipped.
                    if (build.isTable() && build["id"] == build_.id()) hearBuilding(build.table());
                  });
  VornDAddMessage(this, "MESSAGE_SERVER_WORLD_MAP_INSTANCE_REMOVE", [this](const Table& message) {
    for (const Value& object : message["data"].table().values())
      if (object["id"] == instance_["id"]) return closePanel();
  });
  for (MessageName changed : {MessageName("MESSAGE_ALLIANCE_BUILD_QUEUE_ADD_NEW"),
                              MessageName("MESSAGE_ALLIANCE_BUILD_QUEUE_UPDATE_NEW")})
    VornDAddMessage(this, changed, [this](const Table& message) { hearMarch(message["queueID"]); });
  VornDAddMessage(this, "MESSAGE_ALLIANCE_BUILD_QUEUE_REMOVE_NEW", [this](const Table& message) {
    // Compares with the listed rows instead of calling hearMarch, which looks the march up in the
    // queue manager, where a removed one may be gone.
    for (const Entry& entry : entries_)
      if (entry.data["queueId"].num() == message["queueID"].num()) return scheduleRefresh();
  });
  VornDAddMessage(this, "MESSAGE_ALLIANCE_BUILDING_CHANGE", [this](const Table& message) {
    if (message["id"] == build_.id()) scheduleRefresh();
  });
  VornDAddMessage(this, "MESSAGE_SERVER_WORLD_MAP_INSTANCE_MODIFY",
                  [this](const Table& message) { hearChange(message["data"].table()); });
  VornDAddMessage(this, "MESSAGE_WORLD_BUILD_CAPTAIN_CHANGED",
                  [this](const Table& message) { hearCaptain(message["uid"]); });
}

void garrisonList::hearBuilding(const Table& build) {
  // The old holder has to be read before build_ is replaced.
  const long long before = build_.defAid(), holder = GarrisonedBuild(build).defAid();
  build_ = build;
  // True only when the building passes to an alliance other than the player's. If the player's
  // alliance is 7, a change from 7 to 9 closes the panel, while 9 to 9, 9 to 7 and 7 to 0 rebuild
  // the list.
  const bool isLost = holder && holder != before && holder != module<allianceMgr>().getOwnAid();
  if (isLost) return closePanel();
  rebuild();
}

// Refreshes the list for every march of the alliance to this building: even a march that attacks a
// stronghold may become its garrison.
void garrisonList::hearMarch(MarchId queueId) {
  const auto march = map().kingdomMapCell.localQueueMgr.getQueue(queueId);
  // The march must still be known, lead to this very instance and belong to the player's alliance;
  // otherwise the list can't have changed through it.
  if (march && march->getToId() == instance_["id"] &&
      march->isFromAlliance(module<allianceMgr>().getOwnAid()))
    scheduleRefresh();
}

void garrisonList::scheduleRefresh() {
  // A waiting timer covers this change too: three messages within 0.1 seconds give one request.
  if (refresh_) return;
  refresh_ = node().after(kRefreshDelay, [this] {
    // Cleared before the request, so that a change from now on starts a new timer.
    refresh_ = 0;
    request();
  });
}

void garrisonList::request() {
  // The new state isn't read here: hearBuilding takes it from
  // MESSAGE_SERVER_WORLD_MAP_REQUEST_OBJECT_INFO.
  keepAsking(*this, [instance = instance_] {
    return map().reqMapObjInfo(instance["x"].integer(), instance["y"].integer(), instance["id"],
                               instance["kingdomId"]);
  });
}

void garrisonList::hearChange(const Table& objects) {
  for (const Value& object : objects.values()) {
    const Value build = object["build"], captain = build["captainerId"];
    // Only a new captain matters here. Other buildings, and messages that name the captain already
    // known, cause no rebuild.
    if (!(build["id"] == build_.id()) || captain.num() == build_.captainerId().num()) continue;
    build_.captainerId(captain);
    // The captain's record and the alliance's short name are taken over together, and only if the
    // message brings the record. The id is stored in either case.
    if (build.table().has("captainer")) {
      build_.table.set("captainer", build["captainer"]);
      build_.table.set("leagueAbbrName", build["leagueAbbrName"]);
    }
    return rebuild();
  }
}

void garrisonList::hearCaptain(PlayerId uid) {
  for (const Entry& entry : entries_) {
    // The open place has an empty record and can't be the new captain. If no row matches the uid,
    // no tip appears.
    if (entry.data["playerID"].num() != uid.num() || entry.data.isEmpty()) continue;
    const Table style = inColor(kCaptainColor);
    const std::string name = VornDHtmlEscape(entry.data["playerName"].text());
    VornDShowMsgTip(i18n_embed_html("leader_change_04", Table{{"s1", style}},
                                    Table{{"playName", Table{{"value", name}, {"color", style}}}}));
    return;
  }
}

// ---- the list

void garrisonList::rebuild() {
  // The order matters: initScrollData adds the marches read here, sorting must be done before
  // slots() ties each place to an index, and mass_ must be ready before setSlots, because fill
  // passes it to the rows.
  readArriving();
  initTopView();
  initScrollData();
  sortItemSingle();
  mass_ = getMassNumAndPower();
  rows_->setSlots(slots());
  updateScrollView();
}

void garrisonList::readArriving() {
  arriving_.clear();
  const auto marches = map().kingdomMapCell.localPosQueueMgr.getToPosIsMainQueueMap(
      instance_["x"].integer(), instance_["y"].integer(), module<allianceMgr>().getOwnAid(), {},
      gMapMoveLineStatusType::moveLineStatusTypeMoving);
  if (!marches) return;
  for (const Table::Entry& e : *marches) {
    const MarchQueue march = e.value;
    const Table from = march.getFrom();
    // Uses the field names of a guard's record, so that isOwn, the sorting and the rows read
    // marches and guards alike. There is no `army` field, so a march on its way adds nothing to
    // the garrison's strength.
    arriving_.push_back({{"playerID", march.getUid()},
                         {"playerName", from["name"].text()},
                         {"headid", from["headid"].num(kUnknownHead)},
                         {"avatar", from["avatar"].text()},
                         {"armyNum", 0},
                         {"queueId", march.getId()},
                         {"statusEndTime", march.getStatusEndTime()}});
  }
}

// Whether the player's alliance holds the building. The screen can also show another alliance's
// stronghold.
bool garrisonList::isOurs() const { return build_.defAid() == module<allianceMgr>().getOwnAid(); }

bool garrisonList::canJoin() const {
  // Looks through entries_, so guards and marches must be in it already; initScrollData therefore
  // adds the open place last. A player whose own march is still on its way can't join a second
  // time.
  for (const Entry& entry : entries_)
    if (isOwn(entry.data)) return false;
  // The building must also be held by the player's alliance, have at least one guard and have
  // room: 900 of 1000 troops is open, 1000 of 1000 isn't.
  return isOurs() && !build_.guards().isEmpty() &&
         build_.guardArmyTotalNum() < build_.guardArmyCapacity();
}

void garrisonList::initScrollData() {
  entries_.clear();
  auto add = [&](const Table& data, int kind, bool isFirst) {
    entries_.insert(isFirst ? entries_.begin() : entries_.end(),
                    Entry{.data = data, .kind = kind, .height = rowHeight});
  };
  Table own;
  for (const Value& guard : build_.guards().values()) {
    if (takesOwnOut() && isOwn(guard.table())) {
      own = guard.table();
    } else {
      // Inserting at the front reverses the guards. This order survives only where sortItemSingle
      // finds a tie, since its sort is stable.
      add(guard.table(), gAWarRallyMemberType::FULL, true);
    }
  }
  if (!own.isEmpty()) add(own, gAWarRallyMemberType::FULL, false);
  for (const Table& march : arriving_) add(march, gAWarRallyMemberType::QUEUE, false);
  if (canJoin()) add({}, gAWarRallyMemberType::OPEN, true);
  node().at("Center_Text_notice").setVisible(entries_.empty());
}

// Sorts the captain to the top, then the player, then the others by kind and by how long they have
// been there.
void garrisonList::sortItemSingle() {
  auto isCaptain = [this](const Entry& entry) {
    return !entry.data.isEmpty() && entry.data["playerID"].num() == build_.captainerId().num();
  };
  std::ranges::stable_sort(entries_, [&](const Entry& a, const Entry& b) {
    // Later entries lie higher, so the one that belongs on top has to compare as greater. A
    // captain C and two other guards, A since 100 and B since 200, sort as B, A, C and read C, A,
    // B from the top.
    if (isCaptain(a) != isCaptain(b)) return isCaptain(b);
    if (isOwn(a.data) != isOwn(b.data)) return isOwn(b.data);
    if (a.kind != b.kind) return a.kind > b.kind;
    return a.data["guardBeginTime"].num() > b.data["guardBeginTime"].num();
  });
}

captainLogoNode::Mass garrisonList::getMassNumAndPower() const {
  captainLogoNode::Mass mass;
  for (const Entry& entry : entries_)
    for (const Value& troop : entry.data["army"].table().values()) {
      mass.massNum += troop["num"].num();
      // The power of one soldier times their number: 100 soldiers with a power of 3 add 300.
      mass.power += gGetArmyAttrAndSp(troop["id"], ARMY_ATTR::POWER) * troop["num"].num();
    }
  return mass;
}

// isOwnCaptain tells whether the player commands the garrison, isCaptain whether the player in
// this row does. The check for an empty record keeps the open place, which has no playerID, from
// matching.
allianceBuildMainArmySingle::Entry garrisonList::recordOf(const Entry& entry) const {
  const Value captain = build_.captainerId();
  return {.data = entry.data,
          .type = entry.kind,
          .isOwnCaptain = captain.num() == double(ownUid()),
          .isCaptain = !entry.data.isEmpty() && entry.data["playerID"].num() == captain.num(),
          .isOurs = isOurs()};
}

void garrisonList::fill(int index, Node& node) {
  const Entry& entry = entries_[index];
  allianceBuildMainArmySingle& row = node.as<allianceBuildMainArmySingle>();
  row.setInstanceData(instance_, buildState());
  row.initData(recordOf(entry), mass_);
  // Rows are made and dropped while the list scrolls, so the entry keeps the fold state and it is
  // put back here.
  row.setState(entry.isOpen);
  fillRow(row);
}

// The places of the rows, from the bottom up. A list that is shorter than the view is aligned to
// its top.
std::vector<RowSlot> garrisonList::slots() {
  std::vector<RowSlot> slots;
  double total = 0;
  for (const Entry& entry : entries_) {
    // The height is added first, so y is the upper end of the slot. Two rows of 100 in a view of
    // 500 get 100 and 200, and the rest of 300 lifts them to 400 and 500.
    total += entry.height;
    slots.push_back({.at = {kWidth / 2, total}});
  }
  const double rest = std::max(0.0, list_->height() - total);
  for (RowSlot& slot : slots) slot.at.y += rest;
  list_->setInnerSize({kWidth, total + rest});
  return slots;
}

// Moves the rows after one of them was folded or unfolded, which changes its height.
void garrisonList::updateScrollView() {
  for (std::size_t i = 0; i < entries_.size(); ++i) {
    Node* node = rows_->row(int(i));
    // A row outside the kept range has no node, so its entry retains the last known state and
    // height.
    if (!node) continue;
    const auto& row = node->as<allianceBuildMainArmySingle>();
    entries_[i].isOpen = row.getState();
    entries_[i].height = row.getSingleH();
    // A lower row is drawn over the one above it: index 0 gets 100, index 1 gets 99.
    node->setZ(100 - int(i));
  }
  rows_->moveSlots(slots());
}

// ---- the building

std::string garrisonList::titled(const std::string& caption, const std::string& value) const {
  // `value` goes in as it is, so callers must pass finished markup in which player text is already
  // escaped.
  return VornDWrapHtmlTagByStyle(caption, inColor(captionColor)) + " " + value;
}

void garrisonList::showTroopNum(const char* memberColor, const char* totalColor) {
  // Built as markup first and then inserted whole into the second text, so that the numbers keep
  // their own colours inside the caption's colour.
  const std::string count = i18n_html("common_text_155",
                                      {{"member", thousandsText(build_.guardArmyTotalNum())},
                                       {"total", thousandsText(build_.guardArmyCapacity())}},
                                      {{"member", inColor(memberColor)},
                                       {"total", inColor(totalColor)},
                                       {"__default", inColor(valueColor)}});
  title2_->setText(i18n_html("common_text_1000",
                             {{"name", i18n("common_text_598")}, {"msg", count}},
                             {{"__default", inColor(captionColor)}}));
}

// Scrolls two copies of the text through the panel, one after the other.
void garrisonList::runTipAction() {
  Text& first = node().at<Text>("Text_tip_1");
  Text& second = node().at<Text>("Text_tip_2");
  const double width = node().at("Panel_4").width();
  const double way = width + first.width();
  // `later` is how long the second copy waits. With a panel of 600 and a text of 900, way is 1500,
  // duration 10 seconds and later 10 - 2.8 = 7.2. By then the first copy has moved 1080, its own
  // length plus 0.3 of the panel, which leaves a gap between the two.
  const double duration = way / kTipSpeed, later = duration - 0.7 * width / kTipSpeed;
  const Point target{tipX_ + (VornDFIsRA() ? way : -way), first.y()};
  // The pause stretches a round to twice `later`, here 10 + 4.4 = 14.4 seconds, so the copies take
  // turns every 7.2. For a short text the difference can be negative, and the pause becomes 0.
  const Action round =
      repeatForever(sequence({place({VornDFPosX(0, width), first.y()}), moveTo(duration, target),
                              delay(std::max(0.0, 2 * later - duration))}));
  for (Text* copy : {&first, &second}) {
    // This method can run again with each rebuild, so the old movement has to stop before a new
    // one starts on the same label.
    copy->stopActions();
    copy->setX(tipX_);
  }
  first.run(round);
  second.run(
      sequence({delay(std::max(0.0, later)), [copy = &second, round] { copy->run(round); }}));
}
