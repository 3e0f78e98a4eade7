/*
 * Shows the marches that the watch tower sees, with ignored ones darkened, and lets the player
 * ignore them all. Messages change the rows kept by curWarData_, and refreshData turns its
 * segments into slots for the windowed list, which fills a watchTowerSingle for each row near the
 * visible part. needRefresh limits how often refreshByData rebuilds the list: changes that come
 * too soon set is_delay_ and wait for the timer or for enough scrolling. Opening the view and
 * reloading it call refreshData directly and are never held back.
 */
#include "app/game/wars/watchTower/watchTowerView.h"

#include <algorithm>
#include <cmath>

#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowAlignment.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/widgets/commonFramTitle.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/constdef/world/romeActivityDef.h"
#include "app/constdef/world/watchTowerDef.h"
#include "app/facade/city/buildLevel.h"
#include "app/facade/costs/costChecks.h"
#include "app/game/wars/watchTower/marchKinds.h"
#include "app/game/wars/watchTower/towerSamples.h"
#include "app/state/activities/romeActivityCtrl.h"
#include "app/state/contests/placeNames.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/system/clock.h"

VIEW_CLASS(watchTowerView);

namespace {

constexpr double MIN_TIME = 2;      // seconds between two refreshes
constexpr double kFrame = 0.1;      // seconds by which a tick may be early
constexpr double kBurst = 0.1;      // seconds in which changes count as simultaneous
constexpr double kPassAfter = 230;  // points of scrolling after which pending changes are shown
// Rows whose upper edge is at most this far from the visible part have nodes: the list can be
// scrolled by `kPassAfter` before it is refreshed, and a row reaches down from its upper edge.
constexpr double kMargin = kPassAfter + watchTowerData::NODE_QUEUE_HEIGHT;
constexpr double kWidth = 640;

WatchTowerQueueMgr& marches() {
  return module<kingdomMapCtrl>().kingdomMapCell.localWatchTowerQueueMgr;
}

}  // namespace

VIEW_SAMPLE(watchTowerView, [] { return Args{}; });
VIEW_PHASE(watchTowerView, lowTower, [] {
  setTowerLevel(2);
  return Args{};
});
VIEW_PHASE(watchTowerView, highTower, [] {
  setTowerLevel(30);
  return Args{};
});
// A running event is enough for showRaid to offer the raiders' list, even with no march on the
// way.
VIEW_PHASE(watchTowerView, raided, [] {
  module<romeActivityCtrl>().setState(gAllianceRomeActivityState::RUNNING);
  return Args{};
});

void watchTowerView::ctor(const Args&) {
  isHideCurrentSceneView = true;
  showLevel();
  const NodeArray header{&node().at("FLIP_imgLineLeft"), &node().at("Text_filer"),
                         &node().at("FLIP_imgLineRight")};
  // The first pass only measures the header, the second centres it around 0: a width of 200 gives
  // a half of 100, so it starts at -100, or at 100 when mirrored.
  const double half = VornDAlignNodeArrayOnBeginX(0, header, VornDFIsRA(), {10, 10}) / 2;
  VornDAlignNodeArrayOnBeginX(VornDFIsRA() ? half : -half, header, VornDFIsRA(), {10, 10});
  filter_->setZ(10);
  VornDAutoSizeButtonText(&*ignoreAll_, kIgnoreTitle);
  bindClick(*ignoreAll_, own([this] { btnIgnoreAllClick(); }));
  Node& setting = node().at("Top_Button_setting");
  setting.setVisible(!worldMapDefine::isInNewTrial());
  bindClick(setting, own([this] { btnSettingClick(); }));
  bindClick(node().at("Button_soul"), [] { openPanel("watchTowerSoulView"); });
  showRaid();
  curWarData_ = std::make_unique<watchTowerData>(*this, list_->height());
  rows_ = make<WindowedList>(
      *list_, [](int) { return createView<watchTowerSingle>().node(); },
      [this](int index, Node& node) {
        // The cast relies on refreshData, which puts a WatchTowerRow into every slot.
        const auto& row = static_cast<const WatchTowerRow&>(*rows_->slots()[index].item);
        auto& cell = node.as<watchTowerSingle>();
        // Both cases are set, because a reused node may still carry the mask of the row before.
        row.isFilter ? cell.dark() : cell.undark();
        cell.initData(row.data);
      });
  // The window moves in steps of the same distance after which pending changes are shown, and
  // kMargin is large enough to cover one such step.
  rows_->setWindow({.below = 0, .above = 0, .points = kMargin, .step = kPassAfter});
  // Comes last, since it needs both curWarData_ and rows_.
  initData();
}

void watchTowerView::showLevel() {
  // A level below 0 is shown as 0.
  extendedChild<commonFramTitle>(*this, "Top_CCS_commonFramTitle_watchTower")
      ->setTitle(i18n("common_text_603", {{"level", std::max(0, gGetWatchTowerLv())}}));
}

void watchTowerView::onMessageListener() {
  // The check keeps a second call from starting another timer, which would make the delay run out
  // twice as fast.
  if (!timer_) timer_ = VorndCreateTimer(this, [this](double seconds) { openTimeUp(seconds); });
  list_->onScroll([this](ScrollEvent event) {
    if (event == ScrollEvent::Scrolling) scrollEventCallBack();
  });
  VornDAddMessage(this, "MESSAGE_SERVER_WATCHTOWER_ADDINFO", [this](const Table& m) {
    // Without an id the change can't be assigned to a row, so the message is dropped.
    if (m.has("indexID")) curWarData_->dataLinkAdd(m["indexID"], m["data"]);
  });
  VornDAddMessage(this, "MESSAGE_SERVER_WATCHTOWER_EDITINFO", [this](const Table& m) {
    if (m.has("indexID")) curWarData_->dataLinkUpdate(m["indexID"], m["data"]);
  });
  VornDAddMessage(this, "MESSAGE_SERVER_WATCHTOWER_REMOVEINFO", [this](const Table& m) {
    if (m.has("indexID")) curWarData_->dataLinkDelete(m["indexID"]);
  });
  VornDAddMessages(this, {"MESSAGE_SERVER_WATCHTOWER_REFRESHALL", "MESSAGE_ALLIACNE_WAR_SETTING"},
                   [this](const Table&) { refreshView(); });
  // A tower of a higher level reveals more.
  VornDAddMessage(this, "MESSAGE_MAINCITYVIEW_BUILD_QUEQUE_CALLBACK", [this](const Table&) {
    showLevel();
    refreshView();
  });
  VornDAddMessage(this, "MESSAGE_SERVER_ESCORT_WATCHTOWER_INVITE_ACCEPTED",
                  [this](const Table& m) { handlEscort(m); });
  VornDAddMessage(this, "MESSAGE_CLIENT_WATCHTOWER_INGORECONTROL",
                  [this](const Table&) { showIgnoreButton(); });
  VornDAddMessage(this, "MESSAGE_CLIENT_WATCHTOWER_INGORECONTROLONE", [this](const Table& m) {
    if (!m.has("qid")) return;
    if (m["controlType"] == "add") curWarData_->ignoreQueue(m["qid"]);
    if (m["controlType"] == "sub") curWarData_->noIgnoreQueue(m["qid"]);
  });
  // Edits of the raiders' marches aren't needed here, since showRaid depends only on whether there
  // are any.
  VornDAddMessages(
      this,
      {"MESSAGE_SERVER_EVENTCENTER_ROMANSOUL_EVENTREFRESH", "MESSAGE_SERVER_WATCHSOULTOWER_ADDINFO",
       "MESSAGE_SERVER_WATCHSOULTOWER_REMOVEINFO"},
      [this](const Table&) { showRaid(); });
  VornDAddMessage(this, "MESSAGE_MAINSCEN_GOTO_FOREG_BACK_GROUD",
                  [this](const Table&) { closePanel(); });
}

// ---- the list

void watchTowerView::initData() {
  for (const Table::Entry& e : marches().getAllWatchTowerQueue())
    curWarData_->dataLinkAdd(MarchQueue(e.value).getId(), e.value, true);
  refreshData();
}

void watchTowerView::refreshView() {
  // Emptied first, so that marches which are gone don't survive the reload.
  curWarData_->clean();
  initData();
}

void watchTowerView::refreshData() {
  // Whatever caused this refresh, it includes all pending changes, so the delay ends and the
  // interval of MIN_TIME starts again from now.
  is_delay_ = false;
  preClockTime_ = deviceTime();
  updateScrollSize();
  showIgnoreButton();
  // Read after updateScrollSize, which moves the content itself; otherwise that shift would count
  // as scrolling by the player.
  offsetY_ = offset();
  std::vector<RowSlot> slots;
  for (const watchTowerData::Segment& part : curWarData_->getTableData()) {
    // Each segment starts at its own height and runs downwards, one row height at a time.
    double top = part.beginHeight;
    for (const Ref<WatchTowerRow>& row : *part.queue) {
      // The slot holds the row object itself, by which refreshSinggleByData finds it again.
      slots.push_back({.at = {kWidth / 2, top}, .item = row});
      top -= watchTowerData::NODE_QUEUE_HEIGHT;
    }
  }
  rows_->setSlots(std::move(slots));
}

// Fits the content's height to the number of marches. The rows at the top of the view stay in
// place.
void watchTowerView::updateScrollSize() {
  const auto [height, filtered] = curWarData_->getScrollMaxHeight();
  node().at("Center_Text_noArmy").setVisible(!curWarData_->isHasQueue());
  // `filtered` is the height of the heading above the filtered rows; 0 means there is none to
  // show.
  filter_->setVisible(filtered > 0);
  filter_->setY(filtered);
  // Before the first refresh no height is recorded, so the view's own is used.
  const double before = scrollInnerH_ > 0 ? scrollInnerH_ : list_->height();
  // Offsets count from the bottom, so added height is added to the offset. In a view of 800 whose
  // content grows from 1000 to 1160, an offset of 200, the very top, becomes 360, again the top.
  // If the content shrinks, the clamp keeps the view within it. std::clamp needs `height` to be at
  // least the view's height, which watchTowerData is given in ctor.
  const double top = std::clamp(offset() + height - before, 0.0, height - list_->height());
  scrollInnerH_ = height;
  list_->setInnerSize({kWidth, height});
  list_->setInnerPosition({list_->innerPosition().x, -top});
}

// Shows pending changes at once when the list has been scrolled far enough.
void watchTowerView::scrollEventCallBack() {
  // Nodes exist only for slots already set, so after this distance the list is rebuilt without
  // waiting for the delay to end.
  if (is_delay_ && std::abs(offset() - offsetY_) >= kPassAfter) refreshData();
}

// ---- changes

bool watchTowerView::needRefresh() {
  // A refresh is already due and will include this change, too.
  if (is_delay_) return false;
  const double now = deviceTime(), passed = now - preClockTime_;
  // After a refresh at 10.0, a change at 10.05 belongs to the same burst and is shown at once. One
  // at 10.5 is held back, and one at 12.1 would pass. Without the burst, the second of two
  // simultaneous changes would wait for the whole delay.
  if (passed > kBurst && passed < MIN_TIME) {
    is_delay_ = true;
    // The full delay runs from this change, not from the last refresh, so the change at 10.5
    // appears at about 12.5.
    delay_time_ = MIN_TIME;
    return false;
  }
  preClockTime_ = now;
  return true;
}

void watchTowerView::openTimeUp(double seconds) {
  if (!is_delay_) return;
  // Two ticks of 0.97 leave 0.06 of the 2 seconds, which is below kFrame, so the refresh doesn't
  // wait for a third tick.
  delay_time_ -= seconds;
  if (delay_time_ < kFrame) refreshData();
}

void watchTowerView::refreshByData() {
  // The way in for changes of the list's rows; a refusal by needRefresh loses nothing, as the
  // change stays in curWarData_ until the delayed refresh.
  if (needRefresh()) refreshData();
}

void watchTowerView::refreshSinggleByData(const WatchTowerRow& row) {
  const std::vector<RowSlot>& slots = rows_->slots();
  // Compares addresses, so `row` has to be the very object in the slot and not an equal copy. Only
  // its node is filled again; no row moves, so this needn't be held back.
  const auto slot = std::ranges::find(slots, &row, [](const RowSlot& s) { return s.item.get(); });
  rows_->refill(int(slot - slots.begin()));
}

// ---- the buttons

void watchTowerView::showIgnoreButton() { ignoreAll_->setEnabled(curWarData_->checkIgnore()); }

// The raiders of the alliance's event have their own list, which can be opened during the event and
// while any of their marches is on the way. These marches raise the alarm, too, so the text of an
// empty list mentions them.
void watchTowerView::showRaid() {
  // Marches can still be on the way after the event has ended, so either condition shows the
  // button.
  const bool isRunning = module<romeActivityCtrl>().state() == gAllianceRomeActivityState::RUNNING;
  const bool isComing = !marches().getRomanWatchTowerQueue().isEmpty();
  node().at("Button_soul").setVisible(isRunning || isComing);
  setChildText(node(), "Center_Text_noArmy",
               i18n(isComing ? "common_text_1258" : "common_text_592"));
}

void watchTowerView::btnIgnoreAllClick() {
  // Marches that appear while the dialog is open aren't ignored.
  VornDShowMsgBox(i18n("common_text_1268"), i18n("common_text_204"), {},
                  onYes(own([this, listed = marches().getAllWatchTowerQueue(),
                             raiders = marches().getRomanWatchTowerQueue().copy()] {
                    // Both lists are recorded with the manager, but only the tower's own marches
                    // are rows of this view, so only they go through curWarData_.
                    marches().addRecordQ(listed);
                    marches().addRecordQ(raiders);
                    for (const Table::Entry& march : listed)
                      curWarData_->ignoreQueue(MarchQueue(march.value).getId());
                    // Sent last, because this view reacts by asking checkIgnore, which must
                    // already see the ignored rows. watchTowerSoulView listens for it, too.
                    VornDSendMessage("MESSAGE_CLIENT_WATCHTOWER_INGORECONTROL");
                  })));
}

void watchTowerView::btnSettingClick() {
  Handle<basePanel> setting = VornDCreatePanel("allianceWarSettingView");
  // The type is set before the panel is shown.
  setting->call("setViewType", {1});
  setting->show();
}

void watchTowerView::handlEscort(const Table& message) {
  if (!message.has("data")) return;
  const std::string id = message["data"]["uid"].text();
  // The invitation is looked up afresh, as it may have left the tower since it was accepted; then
  // nothing opens.
  const auto invitation = marches().getWatchTowerData(Value(id));
  if (!VornDEnoughTroops() || !invitation) return;
  // The troops go to the sender's place, since it is the sender who asked for the escort.
  const Table from = invitation->getFrom();
  openPanel("worldDispatchArmyView",
            {Table{{"toPoint", Table{{"x", from["x"]}, {"y", from["y"]}}},
                   {"dispatchType", worldMapDefine::worldMapTipButtonType_bangzhuyayun},
                   {"targetName", from["name"]},
                   {"instanceID", id}}});
}

// ---- names

std::string watchTowerView::reOutDoor(const Value& mapID, const Value& subID, ObjId objId) {
  // An alliance's building is named by its kind, which marches give as `subID`.
  const bool isAlliances = mapID == gMapObjTypeDef::mapObjTypeAllianceBuild;
  // All legend lords have the same name.
  const bool isLegend = mapID == gMapObjTypeDef::mapObjTypeLegendLord;
  // An alliance's building is looked up by `subID`, a legend lord without it, and everything else
  // by both `objId` and `subID`.
  std::string name =
      placeName(mapID, isAlliances ? subID : Value(objId), isLegend ? Value() : subID);
  // Returns even an empty name, so a neutral building with an id never gets the general names
  // below.
  if (mapID == gMapObjTypeDef::mapTypeNeutralBuild && !objId.isNothing()) return name;
  // If the place has no name of its own, the name of its kind is tried, and after that one general
  // text, so the result of this path is not left to an empty lookup.
  if (name.empty())
    if (auto key = gClientTargetBuildName.find(mapID.integer())) name = i18n(*key);
  return name.empty() ? i18n("buildDes_name_101") : name;
}
