// A row for one of the day's quests: its reward, its progress, and a button that leads to where the
// quest is done.
#pragma once

#include "engine/scene/view.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

// The page's data about a quest.
struct DailyQuest : Record {
  RECORD(DailyQuest)
  FIELD(int, everydayTaskID)
  FIELD(double, point)
  FIELD(double, per)  // the progress; 1 when it is done
  FIELD(double, count)
  FIELD(double, limitTime)
  FIELD(Table, itemInfo)  // {image, name}; set by the row itself
};

class dailyAwardItem : public View {
 public:
  void ctor(const Args& params) override;
  void initWithData(const DailyQuest& record);

 protected:
  virtual void updateProgress();

  DailyQuest record_;

 private:
  void go();
  void jump(const Table& jump);
  bool canGo() const;

  std::optional<Table> jump_;
  Child<Button> go_{this, "Button_go"};
};
