/*
 * Shows the running events as a paged list and opens the one that is tapped or asked for. refresh
 * gathers the ids from one or both list modules, depending on the filter, copies their descriptors
 * into events_ and has the list draw its rows from them. Taps and jumps both end in openEvent,
 * which first offers the event to the shared click handling and falls back to openOther. Messages
 * about changed events or marks, as well as a return to the screen, run refresh again.
 */
#include "app/game/events/activities/eventUIShowView.h"

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/messages/gameTimerManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/chat/chatDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/facade/activities/clientEventMgr.h"
#include "app/facade/activities/eventLists.h"
#include "app/facade/progress/screenOpenings.h"
#include "app/facade/world/navigation.h"
#include "app/facade/world/nearestTile.h"
#include "app/game/events/activities/eventUISingle.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/world/famousCityRead.h"

VIEW_CLASS(eventUIShowView);
VIEW_OPERATION(eventUIShowView, jumpToActivity);
VIEW_SAMPLE(eventUIShowView, [] { return Args{}; });

namespace {

constexpr Size kRow{640, 172};

// Opens the list of the alliance's buildings, which contains the rose gardens.
void openRoseGardens() {
  // The building list belongs to an alliance, so a player without one is led to the screen for
  // joining.
  if (!module<allianceMgr>().hasJoinAlliance()) return void(openPanel("allianceJoinView"));
  openPanel("allianceBuildView", {gAllianceBuildUIListType::ROSE_GUARD});
}

// Opens an event that `singleClickEvent` doesn't open: shows the event's screen, or its place on
// the map.
void openOther(int eventId) {
  using namespace gACtivityCenterUIEnum;
  switch (eventId) {
    case ALLIANCE_COMPETITION:
      openPanel("allianceCompetitionActivityMainView");
      break;
    case MOBILIZATION_QUESTS:
      // Unlike most cases here, this one checks first whether the activity is open, and opens no
      // screen if it isn't.
      if (clientEventMgr::judgeIsOpen(gActivityTimeActivityID::ALLIANCE_MOBILIZATION_ACTIVITY,
                                      true))
        openPanel("allianceTaskMainView");
      break;
    case DAILY_LOGIN:
      openPanel("dailyLoginView");
      break;
    case ARENA_ACTIVITY:
      openArena();
      break;
    case BUMPER_TREVIFOUNTAIN:
      openOfBuilding(BUILDID::WISHING_WELL, "treasureHuntView");
      break;
    case SALESROOM_ACTIVITY:
      openAuction();
      break;
    case STUFF_WORKSHOP_ACTIVITY:
      openOfBuilding(BUILDID::MATERIAL_WORKSHOP, "materialFactoryView");
      break;
    case ROSE_GARDEN:
      openRoseGardens();
      break;
    case SKYDROPGIFT:  // the packets come from allies, in the chat
      openPanel("chatView", {Table{{"chatChannel", module<allianceMgr>().hasJoinAlliance()
                                                       ? gChatChannel::ALLIANCE
                                                       : gChatChannel::KINGDOM}}});
      break;
    case gActivityTimeActivityID::FAMOUS_CITY:
      // The jump to the map comes with closing all panels, this one included, since they would
      // otherwise cover the place it leads to.
      VornDGotoWorldMapPoint(nearestTile(famousCityRead::getFamousCityTiles()), true);
      VornDRemoveAllPanelFromManager();
      break;
    case BATTLE_HUB: {
      Handle<basePanel> hub = VornDCreatePanel("battleActivityMain");
      // The hub gets its list before initData and show, so that the data is there when the panel
      // is set up and appears.
      hub->call("setDataList",
                {askModule("battleActivityListModule", "getBattleActivityDataList")});
      hub->initData({});
      hub->show();
      break;
    }
    // An id that neither the shared handling nor a case above knows only brings up a message.
    default:
      VornDShowMsgTip(i18n("panel_missing"));
  }
}

}  // namespace

void eventUIShowView::ctor(const Args&) {
  showTitle(*this, i18n("mainUI_events"));
  list_ = createView<pagedList>(node().find("Top_Size_ScrollView_list"));
  // The first function makes a row and the second fills it for an index into events_. The row
  // reports the id of the event it holds at the time of the tap, so the tap callback needs setting
  // only once, when the row is made.
  list_->init(
      {.row = kRow},
      [this](int) {
        Handle<eventUISingle> row = createView<eventUISingle>();
        row->onTap([this](int eventId) { openEvent(eventId, "list"); });
        return row.node();
      },
      [this](int index, Node& row) { row.as<eventUISingle>().showEvent(events_[index]); });
  bindClick(node().at("Top_Button_calendar"), [] { openPanel("weeklyCalendarView"); });
  refresh();
}

void eventUIShowView::onMessageListener() {
  for (MessageName change : {MessageName("MESSAGE_SERVER_EVENTCENTER_COMMONEVENT_REFRESH"),
                             MessageName("MESSAGE_SERVER_EVENT_COMMON_RED_POINT_REFRESH"),
                             MessageName("MESSAGE_ALLIACNE_COMPETITION_STATUS_CHANGE"),
                             MessageName("MESSAGE_UI_CLIENTEVENT_NEW_FLAG_UPDATE")})
    VornDAddMessage(this, change, [this](const Table&) { refresh(); });
}

// With no filter both modules contribute, events first and recharge offers after them. Each filter
// name shuts out the other module, and a name that matches neither acts like no filter.
void eventUIShowView::refresh() {
  std::vector<int> ids;
  if (filter_ != "rechargeActivityListModule") ids = eventListModule::getList();
  if (filter_ != "eventListModule")
    for (int offer : rechargeActivityListModule::getList()) ids.push_back(offer);
  // Copies the entries, because other screens may cause the originals to be rebuilt while this list
  // still shows them.
  events_.clear();
  // Ids without a descriptor are dropped, so the number of rows comes from events_ and not from
  // ids. The list is told that number only after events_ is complete, because its rows read
  // events_ by index.
  for (int id : ids)
    if (const EventDescriptor* event = module<clientEventMgr>().getEventInfoByeid(id))
      events_.push_back(*event);
  list_->show(int(events_.size()));
  empty_->setVisible(events_.empty());
}

void eventUIShowView::setFilterMuduleName(const std::string& name) {
  filter_ = name;
  refresh();
}

// An id of 0 or below counts as no id and leaves just the list.
void eventUIShowView::initData(const Args& eventId) {
  if (eventId[0].num() > 0) jumpToActivity(eventId[0].integer());
}

// Opens the event with a delay, because the caller may show this screen only after the call.
void eventUIShowView::jumpToActivity(int eventId) {
  // A request from initData and one from outside share this key, so that a caller who uses both,
  // as the detail screen does, gets the event opened once.
  VornDDelayCallOnce("jumpToActivity", own([this, eventId] { openEvent(eventId, "jump"); }), 0);
}

// The entrance, "list" or "jump", tells the shared handling where the request came from. Only when
// that handling reports that it did not trigger does openOther take over, so an event isn't opened
// twice.
void eventUIShowView::openEvent(int eventId, const char* entrance) {
  if (!clientEventMgr::singleClickEvent(eventId, entrance).trigger) openOther(eventId);
}
