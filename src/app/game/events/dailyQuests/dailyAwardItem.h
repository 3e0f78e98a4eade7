// A row of the day's quests: what it gives, how far it is, and the way there.
#pragma once

#include "engine/scene/view.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

// What the page knows of a quest.
struct DailyQuest : Record {
  RECORD(DailyQuest)
  FIELD(int, everydayTaskID)
  FIELD(double, point)
  FIELD(double, per)  // 1 when it is done
  FIELD(double, count)
  FIELD(double, limitTime)
  FIELD(Table, itemInfo)  // {image, name}, which the row adds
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
