// An officer's post that nobody holds. Members can apply for it or withdraw their application; the
// leader can fill it. Its layout has a Button_apply and a Button_withdraw.
#pragma once

#include "app/common/panels/basePanel.h"
#include "engine/widgets/button.h"

class vacantPost : public basePanel {
 public:
  // {gAllianceOfficerType, alliance's id}
  void initData(const Args& args) override;

 protected:
  void construct() override;

  int type_ = 0;
  Child<Button> apply_{this, "Button_apply"};
  Child<Button> withdraw_{this, "Button_withdraw"};

 private:
  bool isApply() const;
  void apply();

  Value aid_;
};
