// What a member did with a task of the mobilization, on one line.
#pragma once

#include "app/common/panels/basePanel.h"
#include "engine/text/text.h"

class allianceTaskLogItem : public basePanel {
 public:
  static constexpr double kWidth = 590, kHeight = 45;

  void ctor(const Args&) override { node().setTouchEnabled(false); }
  // {logData = {operateType, tasktypeid, name}}; without `logData`, says that nothing has happened
  // yet.
  void init(const Table& row);

 private:
  Child<Text> text_{this, "txt_content"}, score_{this, "txt_time"};
};
