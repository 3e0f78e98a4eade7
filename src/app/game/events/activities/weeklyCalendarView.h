// The activities of the week: a row for each day, a column for each activity, and a mark where it
// runs.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "app/common/panels/touchBaseView.h"
#include "app/state/schedule/weeklyCalendarCtrl.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

// The settings key of a table with the week in which the player last looked at each activity, by
// the activity's id as text.
inline constexpr const char* kSeenActivities = "Game:weeklyCalendarView:curActIsSeenNew~table";

class weeklyCalendarView : public touchBaseView {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  // Rebuilds the grid. If `data` is `true`, switches to the big activities first.
  void initData(const Args& data) override;
  void onExitPanel() override;
  Tab tabMain() override;

 private:
  struct Column {
    CalendarEntry entry;
    std::vector<int> openDay;  // weekdays from Monday 1 to Sunday 7
  };

  void switchToDailyAcvitity();
  void switchToBigAcvitity();
  void switchToPage(bool isBig);
  void clearOld();
  std::vector<Column> initEventData() const;
  void initWeekTitle();
  void initWeekList(const std::vector<Column>& columns);
  void addColumn(const Column& column, int place);
  void updateRedPoint();
  // Adds a copy of the template to `parent`. `at` is its lower left corner; right-to-left languages
  // mirror it.
  Node& put(const char* templateName, Node& parent, Point at);

  bool isBig_ = false;
  std::map<std::string, Ref<Node>> cells_;  // by the activity's id

  Child<ScrollView> list_{this, "ScrollView_week"};
  Child<Node> weekTitle_{this, "Node_weekTitle"};
  Child<Button> daily_{this, "Button_daily"}, mega_{this, "Button_mega"};
};
