// Two buttons of which one is chosen.
#pragma once

#include "engine/scene/view.h"
#include "engine/widgets/button.h"

class commonTypeBtn : public View {
 public:
  Button& getBtnLeft() const { return *left_; }
  Button& getBtnRight() const { return *right_; }

 private:
  Child<Button> left_{this, "Button_left"};
  Child<Button> right_{this, "Button_right"};
};
