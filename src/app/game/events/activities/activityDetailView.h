// Details of a calendar activity: what it is, when it begins and what it brings, with a button that
// leads to the activity.
#pragma once

#include <optional>
#include <string>

#include "app/common/panels/touchBaseView.h"
#include "app/state/schedule/weeklyCalendarCtrl.h"
#include "app/state/schedule/weeklyCalendarRead.h"
#include "engine/scene/node.h"

class activityDetailView : public touchBaseView {
 public:
  void ctor(const Args& params) override;
  void initData(const Args& entry) override;  // a CalendarEntry
  void onExitPanel() override;

 private:
  // Whether the player can go to the activity now.
  bool getActiState() const;
  void initActivityInfo(const CalendarDescription& description, std::optional<double> beginTime);
  void setSpecialAcIconScale();
  void showRewards(const std::string& ids);
  void btnGoClick();
  void markSeen();

  int activityId_ = 0;
  Value childId_;
  Child<Node> go_{this, "Button_go"};
};
