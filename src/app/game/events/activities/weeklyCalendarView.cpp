/*
 * Draws the week as a grid with a row for each day and a column for each activity, on a daily page
 * or a page of big activities. Each change of page or data goes through initData, which clears the
 * grid, redraws the day titles, gathers the columns and places them. cells_ keeps the head of each
 * column by activity id, so that updateRedPoint can change the "new" flags without a rebuild. The
 * flags rest on the weeks that the detail screen stores in the settings.
 */
#include "app/game/events/activities/weeklyCalendarView.h"

#include <algorithm>

#include "app/common/device/settings.h"
#include "app/common/language/directionMarks.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/tabMachine/context.h"
#include "app/common/tabMachine/g_t.h"
#include "app/common/widgets/timeTabs.h"
#include "app/constdef/activityDef.h"
#include "app/state/schedule/weeklyCalendarRead.h"
#include "engine/scene/stage.h"

VIEW_CLASS(weeklyCalendarView);
VIEW_SAMPLE(weeklyCalendarView, [] { return Args{}; });
VIEW_PHASE(weeklyCalendarView, big, [] { return Args{true}; });

namespace {

constexpr double kColumn = 119, kRow = 66, kIconBand = 107;
constexpr double kGridTop = 569;  // the top of the icon band, above the list's lower edge
constexpr int kDays = 7;
constexpr const char* kLastVisit = "Game:weeklyCalendarView:firstSeen~string";

// Monday's row starts at 569 - 107 - 66 = 396, and Sunday's at 462 - 7 * 66 = 0, so the seven rows
// end exactly at the list's lower edge.
double rowBottom(int day) { return kGridTop - kIconBand - day * kRow; }

int today() { return serviceFunctions::getWeekDay(serviceFunctions::systemTime()); }

double iconScale(const Value& id) {
  using namespace gActivityTimeActivityID;
  if (id.num() == PYRAMID_WAR) return 0.42;
  if (id.num() == DEVIL_VALLEY_ACTIVITY) return 0.35;
  if (id.num() == NEW_NEWKING_RISES_ACTIVITY) return 0.7;
  return 0.8;
}

Table seen() { return VornDConfigGet(kSeenActivities, {.byUID = true}).table(); }

// Whether the player hasn't looked at the activity this week; nothing if they never have.
std::optional<bool> isUnseenThisWeek(const std::string& id) {
  const Value week = seen()[id];
  // Nothing is kept apart from false, because the callers each choose their own default for an
  // activity that has never been looked at.
  if (week.isNothing()) return {};
  return week.num() < module<weeklyCalendarCtrl>().getCurWeek();
}

std::string currentWeek() { return std::to_string(module<weeklyCalendarCtrl>().getCurWeek()); }

}  // namespace

void weeklyCalendarView::ctor(const Args&) {
  useController = true;
  showTitle(*this, i18n("activitydata_title_01"));
  if (Stage::get().display().height < 960) node().at("Center_Node").setScale(0.8);
  bindClick(*daily_, [this] { switchToDailyAcvitity(); });
  bindClick(*mega_, [this] { switchToBigAcvitity(); });
  // Selects the daily tab and also fills the grid for the first time.
  switchToDailyAcvitity();
}

void weeklyCalendarView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_SERVER_ACTIVITY_WEEKLY_SINGLE",
                  [this](const Table&) { updateRedPoint(); });
  // Rebuilds the page that is open, which also moves the highlight to the new day.
  VornDAddMessage(this, "MESSAGE_GLOBAL_ZERO_REFRESH", [this](const Table&) { initData({}); });
}

// Fills the grid again when the week's data arrives, which may be after the screen has opened.
Tab weeklyCalendarView::tabMain() {
  return {
      {"s1", [](Context& c) { c.call(g_t::waitMessage("MESSAGE_SERVER_ACTIVITY_WEEKLY"), "s2"); }},
      {"s3", [this](Context&) { initData({}); }}};
}

void weeklyCalendarView::onExitPanel() {
  touchBaseView::onExitPanel();
  const std::string week = currentWeek();
  // Writes the setting only when the week has changed since the last visit.
  if (!(VornDConfigGet(kLastVisit, {.byUID = true}) == week))
    VornDConfigSet(kLastVisit, week, {.byUID = true});
  VornDSendMessage("MESSAGE_SERVER_ACTIVITY_WEEKLY_RED");
}

void weeklyCalendarView::switchToDailyAcvitity() { switchToPage(false); }
void weeklyCalendarView::switchToBigAcvitity() { switchToPage(true); }

// Sets isBig_ before the rebuild, because initEventData reads it to choose the table. The chosen
// tab takes no touches, so tapping it again doesn't rebuild the same page.
void weeklyCalendarView::switchToPage(bool isBig) {
  isBig_ = isBig;
  for (auto [tab, isChosen] : {std::pair{daily_.get(), !isBig}, {mega_.get(), isBig}}) {
    tab->setBright(isChosen);
    tab->setTouchEnabled(!isChosen);
  }
  initData({});
}

void weeklyCalendarView::initData(const Args& data) {
  // switchToPage comes back here with empty arguments, so the second pass skips this branch and
  // builds the grid.
  if (data[0].isTrue()) return switchToBigAcvitity();
  clearOld();
  initWeekTitle();
  initWeekList(initEventData());
  VornDFIsRA() ? list_->jumpToRight() : list_->jumpToLeft();
}

// cells_ is emptied together with the nodes, or updateRedPoint would go on changing cells that are
// no longer on the screen.
void weeklyCalendarView::clearOld() {
  cells_.clear();
  list_->inner().removeAllChildren();
  weekTitle_->removeAllChildren();
}

void weeklyCalendarView::initWeekList(const std::vector<Column>& columns) {
  // The width has to be set before columns are added, because put mirrors positions by the
  // parent's width. Three columns need 357; if the list is wider than that, its own width is used.
  list_->setInnerSize(
      Size{std::max(kColumn * double(columns.size()), list_->width()), list_->height()});
  for (int i = 0; i < int(columns.size()); ++i) addColumn(columns[i], i);
}

// Turns the lists by day into columns by activity. An activity listed on days 2, 3 and 5 becomes
// one column with openDay {2, 3, 5}, made from its entry on day 2.
std::vector<weeklyCalendarView::Column> weeklyCalendarView::initEventData() const {
  const weeklyCalendarCtrl& calendar = module<weeklyCalendarCtrl>();
  const Table week = isBig_ ? calendar.getBigActivities() : calendar.getDailyActivities();
  std::vector<Column> columns;
  for (int day = 1; day <= kDays; ++day) {
    Table shown;
    for (const Value& value : week[std::to_string(day)].table().values()) {
      CalendarEntry entry(value);
      if (weeklyCalendarRead::getActivityDesById(entry.id(), entry.actType(), entry.fromClient())
              .isShown)
        shown.push(entry);
    }
    for (const Value& value : calendar.getSortedEventList(shown).values()) {
      CalendarEntry entry(value);
      auto column = std::ranges::find_if(
          columns, [&](const Column& c) { return c.entry.id().text() == entry.id().text(); });
      if (column == columns.end()) column = columns.insert(column, {entry.table.copy(), {}});
      // Days come in rising order, so comparing with the last one is enough to keep an activity
      // that is listed twice on a day from being marked twice.
      if (column->openDay.empty() || column->openDay.back() != day) column->openDay.push_back(day);
    }
  }
  // Lower pow comes first. The sort is stable, so activities with equal pow keep the order in
  // which the days brought them up.
  std::ranges::stable_sort(columns, {}, [](const Column& column) { return column.entry.pow(); });
  return columns;
}

Node& weeklyCalendarView::put(const char* templateName, Node& parent, Point at) {
  Ref<Node> copy = node().at(templateName).clone();
  copy->setVisible(true);
  copy->setAnchor(0, 0);
  // Mirrors the left edge and not the centre: in a parent 500 wide, a copy 119 wide meant for x =
  // 119 lands at 500 - 119 - 119 = 262.
  copy->setPosition({VornDFIsRA() ? parent.width() - at.x - copy->width() : at.x, at.y});
  parent.addChild(copy);
  return *copy;
}

void weeklyCalendarView::initWeekTitle() {
  for (int day = 1; day <= kDays; ++day) {
    // Uses the same rowBottom as the marks in addColumn, which keeps the titles level with their
    // rows.
    Node& row = put("Node_titleSingle", *weekTitle_, {0, rowBottom(day)});
    const bool isToday = day == today();
    row.at("Image_light_week").setVisible(isToday);
    row.at("Image_dark_week").setVisible(!isToday);
    std::string date = gTimeZoneTimeToDate(weeklyCalendarCtrl::beginOf(day));  // "2024/05/01"
    // The texts for the weekdays run from 76 for Monday to 82 for Sunday.
    const std::string texts[] = {i18n("new_battlefield_des_" + std::to_string(75 + day)),
                                 _pq(date.substr(5, 2) + "-" + date.substr(8, 2))};
    const char* labels[] = {"Text_weekday", "Text_curDate"};
    for (int i = 0; i < 2; ++i) {
      Text& label = row.at<Text>(labels[i]);
      label.setText(texts[i]);
      label.setOpacity(isToday ? 255 : 170);
    }
  }
}

// place counts columns from 0 and sets the left edge, so place 2 starts at 238. The entry must
// have a description, since it is read without a check.
void weeklyCalendarView::addColumn(const Column& column, int place) {
  const CalendarEntry& entry = column.entry;
  const std::string id = entry.id().text();
  const double x = place * kColumn;
  CalendarDescription description =
      *weeklyCalendarRead::getActivityDesById(entry.id(), entry.actType(), entry.fromClient())
           .description;

  Node& cell = put("Node_activity", list_->inner(), {x, kGridTop - kIconBand});
  cells_[id] = Ref<Node>(&cell);
  Node& icon = cell.at("Sprite_icon");
  icon.showFrame(description.icon());
  icon.setScale(iconScale(entry.id()));
  setChildText(cell, "Text_activity_name", i18n(description.name()));
  std::optional<Table> order = weeklyCalendarRead::getActivityOrder(entry.id());
  cell.at("Sprite_newFlag")
      .setVisible(isUnseenThisWeek(id).value_or(order && (*order)["tips"] == 1));
  // Captures a copy of the entry, because the columns exist only while the grid is being built and
  // the tap comes later.
  bindCellTap(cell.at("Button_touch"), [entry] { openPanel("activityDetailView", {entry}); });

  // The line takes the last unit of the column's width, at x + 118, just before the next column
  // begins.
  put("Image_line_vertical", list_->inner(), {x + kColumn - 1, 0});
  for (int day : column.openDay) {
    Node& mark = put("Node_bg_single", list_->inner(), {x, rowBottom(day)});
    mark.at("Image_bg_light").setVisible(day == today());
    mark.at("Image_bg_dark").setVisible(day != today());
  }
}

// Runs when a detail screen has closed and stored the current week for its activity. That activity
// then no longer counts as unseen, so its flag goes out while the grid and its scroll position
// stay.
void weeklyCalendarView::updateRedPoint() {
  for (const auto& [id, cell] : cells_) {
    std::optional<Table> order = weeklyCalendarRead::getActivityOrder(Value(id));
    const bool mayBeNew = !order || !((*order)["tips"] == 0);
    cell->at("Sprite_newFlag").setVisible(mayBeNew && isUnseenThisWeek(id).value_or(true));
  }
}
