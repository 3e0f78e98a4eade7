// What an officer and a fighter can do for their alliance in the playoffs: choose its match times,
// see its team, enter the battle.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/common/widgets/timerLabel.h"
#include "app/constdef/ids.h"
#include "engine/widgets/button.h"

class playoffsActions : public View {
 public:
  struct Form {
    const char* time;    // the label that tells what comes next
    const char* screen;  // that waits for the entry, a panel's class
    // Shown to who has wounded soldiers.
    Fn<void()> tellWounded;
  };
  void init(const Form& form);
  // Shows what the alliance's state allows; nothing unless it takes part here.
  void update(bool takesPart);

  bool hasManagerAlone() const { return manager_->isVisible() && !enter_->isVisible(); }
  Node& manager() { return *manager_; }

 private:
  void enter();

  Form form_;
  Handle<timerLabel> time_;
  Child<Button> selectTime_{this, "Button_selectTime"}, manager_{this, "Button_manager"},
      enter_{this, "Button_enter"};
};

// The open panel of that class waits for an alliance's profile.
void askForAlliance(const char* screen, KingdomId kid, AllianceId aid);
// The answers to it: the mark goes, and whoever asked shows the profile.
void listenForAlliance(basePanel& screen);
