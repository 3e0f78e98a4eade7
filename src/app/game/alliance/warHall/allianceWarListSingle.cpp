/*
 * Shows a war hall entry as two halves, with the player's alliance on the right and the other
 * party on the left. Everything goes through dataSort: the list's calls and a one-second clock
 * reach it, and it reads the entry's sorted marches from the map by indexID_. The first march
 * supplies the title, both sides and the remaining time, while the whole list supplies the count
 * and goes to allianceWarListInfoView on a tap. initView decides who stands where, and showSide
 * fills one half.
 */
#include "app/game/alliance/warHall/allianceWarListSingle.h"

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/facade/world/navigation.h"
#include "app/game/alliance/warHall/warHeads.h"
#include "app/game/alliance/warHall/warTargets.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "engine/scene/action.h"

VIEW_CLASS(allianceWarListSingle);

using namespace gAWarViewMemberType;

namespace {

constexpr double kSearchGap = 5, kLine = 3;
constexpr Color kFiltered{123, 123, 123};

KingdomMapCell& source() { return module<kingdomMapCtrl>().kingdomMapCell; }

}  // namespace

void allianceWarListSingle::initCfg() {
  attackColor = {230, 50, 50};
  defandColor = underLineColor = {0, 138, 235};
  assistColor = {0, 190, 30};
}

void allianceWarListSingle::ctor(const Args&) {
  initCfg();
  for (const char* panel : {"Panel_left", "Panel_right"})
    bindCellTap(node().at(panel), [this] {
      // Marches that have ended stay in the list for a moment.
      if (source().isHasWarHallQueues(indexID_))
        openPanel("allianceWarListInfoView", {indexID_, tableSingleData_});
    });
  for (Half* half : {&left_, &right_}) {
    node().at(half->memberBox).setVisible(false);
    Node& link = node().at(half->place);
    // The callback keeps the address of left_ or right_ and reads toPos when tapped, so it follows
    // later changes by showSide. toPos is empty for a side without coordinates, and the tap then
    // does nothing.
    bindClick(link, [half] {
      if (!half->toPos) return;
      VornDGotoWorldMapPoint(*half->toPos, true, (*half->toPos)["kingdomId"]);
      VornDRemoveAllPanelFromManager();
    });
    // Keeps a tap on the coordinates from also opening the list of marches.
    link.setSwallowsTouches(true);
  }
  initUi();
}

// The marches passed in are ignored, since dataSort fetches them in sorted order.
void allianceWarListSingle::initData(const Value& indexID, const List<MarchQueue>&, bool isFilter) {
  indexID_ = indexID;
  isFilter_ = isFilter;
  dataSort();
}

// Id and filter state stay as the last initData set them; only the marches are read again.
void allianceWarListSingle::updateData(const Value&, const List<MarchQueue>&, bool) {
  if (throttle_.needRefresh()) dataSort();
}

void allianceWarListSingle::resetData() {
  stopClock();
  tableSingleData_ = {};
  tableShowData_ = {};
}

void allianceWarListSingle::stopClock() { node().cancel(std::exchange(timer_, 0)); }

void allianceWarListSingle::dataSort() {
  tableSingleData_ = source().getSortWarHallQueues(indexID_);
  // An entry without marches keeps its last contents and loses just its clock.
  if (tableSingleData_.size() == 0) return stopClock();
  tableShowData_ = tableSingleData_[1];
  // Judged by the first march alone, even if a later one is the player's.
  haveOwn_ = tableShowData_.from()["uid"].num() == ownUid();
  throttle_.refreshed();
  initView();
  // The callback calls dataSort itself, so without this test each refresh would start one more
  // clock.
  if (!timer_)
    timer_ = node().every(1, [this](double seconds) {
      openTimeUp();
      if (throttle_.isDue(seconds)) dataSort();
    });
  openTimeUp();
}

void allianceWarListSingle::openTimeUp() {
  const double left = tableShowData_.getStatusRemainTime();
  setChildText(node(), "Text_state",
               i18n("common_text_295", {{"time", VornDConvertSecondToString(left)}}));
}

void allianceWarListSingle::initView() {
  const MarchQueue& march = tableShowData_;
  // The target shown may differ from the march's destination. That is why showSide takes a record
  // for name and head, and a separate place for the coordinates.
  const Table target = warTargets::getShowTarget(march).record;
  const Value fromAid = march.getAid(), toAid = kingdomMapUtil::getTargetAid(target);
  const Value selfAid = module<allianceMgr>().getOwnTeamID();
  auto setTitle = [this](const char* key, Color color) {
    Text& title = node().at<Text>("Text_title");
    title.setText(i18n(key));
    title.setTextColor(color);
    node().at<Text>("Text_state").setTextColor(color);
  };
  const Table from = march.from(), to = march.to();
  // Tested first because help within the player's own alliance would also pass the next test and
  // be shown as an attack. In defence the halves change places: the attacker goes left and the
  // target right.
  if (warTargets::isSameAlliance(fromAid, toAid)) {
    setTitle("common_text_483", assistColor);
    showSide(left_, target, to, DEFENDER);
    // The server may send a separate record of the helper, which is then shown.
    const Table helper = march.data()["from"].table();
    showSide(right_, helper.isEmpty() ? from : helper, from, HELPER);
  } else if (warTargets::isSameAlliance(fromAid, selfAid)) {
    setTitle("common_text_008", attackColor);
    showSide(left_, target, to, DEFENDER);
    showSide(right_, from, from, ATTACKER);
  } else if (warTargets::isSameAlliance(toAid, selfAid)) {
    setTitle("common_text_306", defandColor);
    showSide(left_, from, from, ATTACKER);
    showSide(right_, target, to, DEFENDER);
  }
  showBlackWarnning(source().isBlock(march));
  // Set in both cases, so a row that was grey before loses the grey when it is no longer filtered.
  node().at("Panel_touch").setColor(isFilter_ ? kFiltered : Color{});
}

void allianceWarListSingle::showSide(Half& half, const Table& record, const Table& place,
                                     int viewType) {
  node()
      .at<Sprite>(half.state)
      .setFrame(viewType == ATTACKER ? "Alliance_Offensive.png" : "Alliance_Defender.png", true);
  const auto special = warTargets::placeOf(record, tableShowData_, viewType);
  const bool isDefender = viewType == DEFENDER;
  const bool hasCount = special && !special->memberCount.isNothing();
  // Attackers and helpers have a count in any case, a defender only if its place supplies one.
  // Without such a count the number is that of the entry's marches, so three marches read "3".
  node().at(half.memberBox).setVisible(!isDefender || hasCount);
  setChildText(node(), half.member,
               hasCount ? special->memberCount.text() : std::to_string(tableSingleData_.size()));
  node().at(half.own).setVisible(showsOwnMark() && haveOwn_ && !isDefender && !hasCount);

  const bool isFree = record["objType"] == gMapObjTypeDef::mapObjNewTrialCity &&
                      (&half == &right_ || hasFreeLeft());
  warHeads::show(node().at<Image>(half.head), record, special, isFree);
  Text& name = node().at<Text>(half.name);
  name.setText(special ? special->name : warTargets::playerName(record));
  name.setDirectionMark(TextDirectionMark::None);

  // Cleared before the check for coordinates, so that the link can't lead to the place shown
  // before.
  half.toPos.reset();
  Text& link = node().at<Text>(half.place);
  const bool hasPlace = place.has("x") && place.has("y");
  link.setVisible(hasPlace);
  node().at(half.search).setVisible(hasPlace);
  if (!hasPlace) return;
  half.toPos = Table{{"x", place["x"]}, {"y", place["y"]}, {"kingdomId", place["kingdomId"]}};
  link.setText(place["x"].text() + "," + place["y"].text());
  VornDDrawTextUnderLine(link, underLineColor, kLine);
  // Needs the new text, since its width varies with the coordinates. A link 90 wide puts the
  // search icon 95 from the link's x, to the left in right-to-left languages.
  const double way = link.width() + kSearchGap;
  node().at(half.search).setX(link.x() + (VornDFIsRA() ? -way : way));
}

void allianceWarListSingle::showBlackWarnning(bool isShown) {
  Node& warning = node().at("Image_warn");
  // Stops the previous loop, as each refresh comes through here. The tints are relative and add up
  // to zero, -1 + 0 + 1 + 0, so a full round ends in the colour it began with.
  warning.stopActions();
  warning.setVisible(isShown);
  if (isShown)
    warning.run(repeatForever(sequence({tintBy(1, -1, -1, -1), tintBy(1, 0, 0, 0), delay(0.5),
                                        tintBy(1, 1, 1, 1), tintBy(1, 0, 0, 0)})));
}
