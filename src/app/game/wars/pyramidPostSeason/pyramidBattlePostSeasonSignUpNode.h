// The post-season's first stage: an officer signs the alliance up.
#pragma once

#include "app/common/panels/baseView.h"
#include "app/common/widgets/timerLabel.h"
#include "engine/widgets/button.h"

class pyramidBattlePostSeasonSignUpNode : public baseView {
 public:
  void ctor(const Args&) override;
  void onMessageListener() override;
  void initData() { refreshView(); }
  // Whether the player may sign the alliance up; a tip tells why not.
  static bool checkRight();

 private:
  void refreshView();
  void refreshStateTime();
  void onSignUpSuccess();
  void btnSignUpClickCallBack();

  Handle<timerLabel> end_;
  Child<Button> signUp_{this, "Button_SignUp"};
};
