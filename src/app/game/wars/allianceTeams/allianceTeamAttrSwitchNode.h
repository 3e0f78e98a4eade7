// Buttons of which one is chosen. That one isn't bright, and still takes taps.
#pragma once

#include <string>
#include <vector>

#include "engine/scene/view.h"
#include "engine/widgets/button.h"

class allianceTeamAttrSwitchNode : public View {
 public:
  using Clicked = Fn<void(Button& button)>;

  void initData(std::vector<Button*> buttons);
  // Hears of every click, also on the button that is chosen already.
  void setClickedHandle(Clicked clicked) { clicked_ = std::move(clicked); }
  // As a tap on the button at that place. The first click of all is silent.
  void clickCustom(int index = 1);
  static void setBtnState(Button* button, bool isBright);

 private:
  std::vector<Button*> buttons_;
  Clicked clicked_;
  bool isFirstClick_ = true;
};

// Makes the buttons <prefix><first>, … below `parent`, one for each title, such a group. Each
// button's tag is its number.
Handle<allianceTeamAttrSwitchNode> switchGroup(Node& parent, const std::string& prefix, int first,
                                               const std::vector<std::string>& titles,
                                               Fn<void(int number)> chosen);
