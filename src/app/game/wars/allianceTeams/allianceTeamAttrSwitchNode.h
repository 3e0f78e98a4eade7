// A group of buttons, one of which is chosen. The chosen button isn't bright, but still takes taps.
#pragma once

#include <string>
#include <vector>

#include "engine/scene/view.h"
#include "engine/widgets/button.h"

class allianceTeamAttrSwitchNode : public View {
 public:
  using Clicked = Fn<void(Button& button)>;

  void initData(std::vector<Button*> buttons);
  // Sets what is called for every click, even on the button that is already chosen.
  void setClickedHandle(Clicked clicked) { clicked_ = std::move(clicked); }
  // Acts like a tap on the button at `index`, from 1. The very first click makes no sound.
  void clickCustom(int index = 1);
  static void setBtnState(Button* button, bool isBright);

 private:
  std::vector<Button*> buttons_;
  Clicked clicked_;
  bool isFirstClick_ = true;
};

// Groups the buttons <prefix><first>, … below `parent`, one for each title. Each button's tag is
// its number.
Handle<allianceTeamAttrSwitchNode> switchGroup(Node& parent, const std::string& prefix, int first,
                                               const std::vector<std::string>& titles,
                                               Fn<void(int number)> chosen);
