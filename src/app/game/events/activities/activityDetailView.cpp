/*
 * Fills a detail screen from one calendar entry and leads the player on to the activity. initData
 * stores the entry's ids first, because the seen mark, the go button and the icon's size all
 * depend on them, and then shows the texts and rewards. The week of the visit is saved under a
 * settings key shared with the weekly calendar, which reads it to decide on its "new" flags. The
 * button closes the calendar, opens or reuses the activity centre, and has it jump to the
 * activity.
 */
#include "app/game/events/activities/activityDetailView.h"

#include <algorithm>

#include "app/common/device/settings.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/rules/gameDefines.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/textSplitting.h"
#include "app/common/widgets/timeTabs.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/world/conquestWarDef.h"
#include "app/constdef/world/famousCityDef.h"
#include "app/facade/items/rewardEventItem.h"
#include "app/game/events/activities/eventUIShowView.h"
#include "app/game/events/activities/weeklyCalendarView.h"
#include "app/state/activities/romeActivityCtrl.h"
#include "app/state/allianceWorks/famousCityCtrl.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/contests/conquestWarCtrl.h"
#include "app/state/schedule/activityCtrl.h"
#include "app/state/schedule/activityShowCtrl.h"
#include "app/state/schedule/activityTimeRead.h"
#include "engine/scene/stage.h"
#include "engine/widgets/scrollView.h"

VIEW_CLASS(activityDetailView);

using namespace gActivityTimeActivityID;

VIEW_SAMPLE(activityDetailView, [] {
  return Args{Table{{"id", KINGDOM_BATTLE}, {"beginTime", weeklyCalendarCtrl::beginOf(1)}}};
});

namespace {

// Activities whose button stays hidden even while they are open. Only the default case of
// getActiState consults this list, so an id that has a case of its own there isn't governed by it.
constexpr int kWithoutGo[] = {
    STRENGTH_OF_WAR,       DAILY_GOALS_KILL_NPC,      DAILY_GOALS_TRAIN_ARMY,
    DAILY_GOALS_COLL_RES,  START_WORK_REAWARD,        BUMPER_ALL,
    TREASURE_MASTER,       KILL_MONSTER_RANK,         HERO_SHARE,
    DEVIL_VALLEY_ACTIVITY, NEW_NEWKING_RISES_ACTIVITY};

std::string line(const char* nameKey, const std::string& text) {
  return i18n_html("common_text_036", {{"name", i18n(nameKey)}, {"num", text}});
}

// Returns "03.05" for 5 March, or "05.03" in languages that write the day first.
std::string dateText(double time) {
  std::string date = gTimeZoneTimeToDate(time);  // "2024/03/05"
  std::string month = date.substr(5, 2), day = date.substr(8, 2);
  const std::string language = GameLanguageCopy;
  bool isDayFirst = language == "de" || language == "it" || language == "fr" || language == "es";
  return isDayFirst ? day + "." + month : month + "." + day;
}

// Only the time before the contest opens counts, and only up to round 1. In the state CLOSE the
// round is taken as one higher: round 0 becomes 1 and passes that test, while round 1 becomes 2
// and fails it.
bool isKingdomBattleOpen() {
  const conquestWarCtrl& war = module<conquestWarCtrl>();
  const activityCtrl& contest = module<activityCtrl>();
  const int round = contest.round() + (contest.state() == gStrongKidState::CLOSE ? 1 : 0);
  return war.getConquestWarState() != gConquestWarState::LOCK && !war.isFortissimoKingdom() &&
         contest.state() < gStrongKidState::OPEN && round <= 1;
}

}  // namespace

void activityDetailView::ctor(const Args&) {
  showTitle(*this, i18n("common_text_779"));
  if (Stage::get().display().height < 960) node().at("Center_Node").setScale(0.9);
  bindClick(*go_, [this] { btnGoClick(); });
}

void activityDetailView::initData(const Args& data) {
  const CalendarEntry entry(data[0]);
  activityId_ = int(entry.id().num());
  childId_ = entry.childId();
  // An activity without a description gets an empty one, which hides the icon and brings up the
  // text for no rewards.
  const CalendarDescription description =
      weeklyCalendarRead::getActivityDesById(entry.id(), entry.actType(), entry.fromClient())
          .description.value_or(CalendarDescription());
  markSeen();
  go_->setVisible(getActiState());
  node().at("Text_jump").setVisible(activityId_ == NEW_NEWKING_RISES_ACTIVITY);
  initActivityInfo(description, entry.beginTime());
  showRewards(description.rewards());
}

// Stores the current week under the activity's id and keeps the entries of the other activities.
// The calendar compares that number with its own current week, so the mark lapses by itself when
// the next week begins.
void activityDetailView::markSeen() {
  Table seen = VornDConfigGet(kSeenActivities, {.byUID = true}).table().copy();
  seen.set(std::to_string(activityId_), module<weeklyCalendarCtrl>().getCurWeek());
  VornDConfigSet(kSeenActivities, seen, {.byUID = true});
}

void activityDetailView::onExitPanel() {
  touchBaseView::onExitPanel();
  // The week has to be stored before the message goes out, because the calendar answers the
  // message by reading the stored weeks again to update its flags.
  markSeen();
  VornDSendMessage("MESSAGE_SERVER_ACTIVITY_WEEKLY_SINGLE");
}

void activityDetailView::initActivityInfo(const CalendarDescription& description,
                                          std::optional<double> beginTime) {
  Text& name = node().at<Text>("Text_name_activity");
  name.setText(i18n(description.name()));
  const bool hasIcon = !description.icon().empty();
  for (const char* part : {"icon_activity", "Image_12"}) node().at(part).setVisible(hasIcon);
  if (hasIcon) node().at("icon_activity").showFrame(description.icon());
  if (!description.des().empty())
    setChildText(node(), "Text_des_value", line("activitydata_text_08", i18n(description.des())));
  if (beginTime) {
    // The weekday names start at text 76: weekday 1 gives new_battlefield_des_76 and weekday 7
    // gives new_battlefield_des_82.
    int weekday = serviceFunctions::getWeekDay(*beginTime);
    setChildText(node(), "Text_time",
                 line("activitydata_text_07",
                      dateText(*beginTime) + " " +
                          i18n("new_battlefield_des_" + std::to_string(75 + weekday))));
  }
  setSpecialAcIconScale();
}

// Shrinks and shifts the icons of two activities, and leaves others as the layout has them. The
// shift is added to the icon's present position, so it adds up if this runs more than once on the
// same view.
void activityDetailView::setSpecialAcIconScale() {
  Node& icon = node().at("icon_activity");
  const bool isPyramid = activityId_ == PYRAMID_WAR,
             isValley = activityId_ == DEVIL_VALLEY_ACTIVITY;
  if (!isPyramid && !isValley) return;
  icon.setScale(isPyramid ? 0.8 : 0.6);
  icon.setY(icon.y() + (isPyramid ? 10 : 13));
}

// Takes item ids separated by semicolons. Old cells are removed before the check for an empty
// text, so that none remain beside the message that there are no rewards.
void activityDetailView::showRewards(const std::string& ids) {
  constexpr double kPitch = 103, kCell = 93, kWidth = 488;
  ScrollView& strip = node().at<ScrollView>("ScrollView_4");
  strip.inner().removeAllChildren();
  node().at("Text_no_reward").setVisible(ids.empty());
  if (ids.empty()) return;
  const std::vector<std::string> items = VornDStringSplit(ids, ";");
  const double width = std::max(kPitch * double(items.size()), kWidth);
  strip.setInnerSize(Size{width, strip.height()});
  // Centres a short row. The 10 is the gap after the last cell (103 - 93), which needs no room:
  // three items start at (498 - 309) / 2 = 94.5 and end at 393.5, which leaves 94.5 on the right
  // as well. Five items need 515, more than 488, so they start at 0 and the strip scrolls.
  double x = std::max(0.0, (kWidth + 10 - kPitch * double(items.size())) / 2);
  for (const std::string& id : items) {
    Handle<rewardEventItem> item = createView<rewardEventItem>();
    item->initData({{"itemID", Value(id).num()}});
    // x keeps counting from the left; only the finished position is mirrored for right-to-left
    // languages, which is why the jump below goes to the right end for them.
    item->node().setPosition({VornDFPosXForRight(x + kCell / 2, width), strip.height() / 2});
    strip.inner().addChild(item.node());
    x += kPitch;
  }
  VornDFIsRA() ? strip.jumpToRight() : strip.jumpToLeft();
}

// Each activity with its own controller is asked there, and the rest go through activityShowCtrl.
// initData uses the result to show the button, and btnGoClick asks again.
bool activityDetailView::getActiState() const {
  const activityCtrl& contest = module<activityCtrl>();
  const int state = contest.activityState();
  switch (activityId_) {
    case ACTIVITY_GOD_BEAST: {
      const int status = askModule("godBeastCtrl", "getCurActivityStatus").integer();
      return status == gGodBeastStatus::OPEN || status == gGodBeastStatus::PREPARE;
    }
    case ROME_ACTIVITY:
      return module<romeActivityCtrl>().activityState() == gRomeActivityState::OPEN;
    case STRONGEST_LORD:
      // This activity and MOSTSTRONG_KINGDOM read the same contest state. getStrongKidState tells
      // which of the two it belongs to, so they are never both open.
      return state == gActivityState::OPEN && !contest.getStrongKidState();
    case KINGDOM_BATTLE:
      return isKingdomBattleOpen();
    case MOSTSTRONG_KINGDOM:
      return (state == gActivityState::OPEN || state == gActivityState::PREPARE) &&
             contest.getStrongKidState();
    case FAMOUS_CITY: {
      const std::optional<Table> war = module<famousCityCtrl>().getFamousCityActivity();
      // -1 stands for no activity at all.
      const int phase = war ? (*war)["curState"].integer() : -1;
      return phase == gFamousCityActivityState::SHOW || phase == gFamousCityActivityState::WAR;
    }
    default:
      // The calendar may list an activity under an id other than the one that opens, so it is
      // enough if either its own id or its child id is open.
      return std::ranges::find(kWithoutGo, activityId_) == std::end(kWithoutGo) &&
             (module<activityShowCtrl>().isActivityOpen(activityId_) ||
              module<activityShowCtrl>().isActivityOpen(childId_.num()));
  }
}

void activityDetailView::btnGoClick() {
  // The activity may have ended since the button was shown, so the state is checked again at the
  // click.
  if (!getActiState()) {
    VornDShowMsgTip(i18n("common_text_2486"));
    return;
  }
  // Held until the end of the method, because the code below still reads activityId_ and closes
  // this panel after the calendar has gone.
  Handle<activityDetailView> alive(this);
  if (basePanel* calendar = VornDSearchPanelFromManagerByName("weeklyCalendarView"))
    calendar->closePanel();
  Handle<basePanel> centre(VornDSearchPanelFromManagerByName("eventUIShowView"));
  if (!centre) {
    centre = VornDCreatePanel("eventUIShowView");
    centre->show();
  }
  // An activity that isn't among the recharge entries narrows the centre to the event list. For
  // the others the filter stays as it was.
  if (!activityTimeRead::getActivityShowInRechargefByID(activityId_))
    centre.as<eventUIShowView>()->setFilterMuduleName("eventListModule");
  centre->initData({activityId_});
  centre.as<eventUIShowView>()->jumpToActivity(activityId_);
  closePanel();
}
