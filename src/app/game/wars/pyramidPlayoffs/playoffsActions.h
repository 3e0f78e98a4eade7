// What officers and fighters can do for their alliance in the playoffs: choose its match times, see
// its team, enter the battle.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/common/widgets/timerLabel.h"
#include "app/constdef/ids.h"
#include "engine/widgets/button.h"

class playoffsActions : public View {
 public:
  struct Form {
    const char* time;    // name of the label for the countdown
    const char* screen;  // class of the panel that shows the loading mark
    // Called if wounded soldiers keep the player from entering.
    Fn<void()> tellWounded;
  };
  void init(const Form& form);
  // Shows the buttons that the alliance's state allows, or none if the alliance doesn't take part.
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

// Requests an alliance's profile, with a loading mark on the open panel of class `screen`.
void askForAlliance(const char* screen, KingdomId kid, AllianceId aid);
// Handles the answers: removes the loading mark, and opens the profile if `screen` requested it.
void listenForAlliance(basePanel& screen);
