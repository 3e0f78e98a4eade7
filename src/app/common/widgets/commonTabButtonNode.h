// A row of tabs, one of them chosen.
#pragma once

#include <vector>

#include "engine/scene/view.h"
#include "engine/widgets/button.h"

struct TabButton {
  std::string textTitle;
  Fn<void(int tag)> callback;
  int tag = 0;
};

class commonTabButtonNode : public View {
 public:
  void initData(const std::vector<TabButton>& tabs);
  // Marks the tab as chosen without calling its callback.
  void updateBtnState(int tag);
  int currentTag() const { return current_; }

 private:
  Child<Button> template_{this, "Button_tab"};
  Child<Button> chosen_{this, "Button_chosen"};  // hidden; the chosen tab gets its picture
  std::vector<Button*> buttons_;
  int current_ = 0;
};
