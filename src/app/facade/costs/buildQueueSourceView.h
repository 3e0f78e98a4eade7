// Where to get a second builder: in the VIP centre, with a contract, or for gold.
#pragma once

#include "app/common/panels/touchBaseView.h"
#include "app/state/base/request.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"

class buildQueueSourceView : public touchBaseView {
 public:
  // Called with MSGBOX_CALLBACK_YES when the builder has come, with NO when the player went to the
  // VIP centre, and with nothing when the window was closed otherwise.
  void setHandle(const Function& handle) { handle_ = handle; }
  void onMessageListener() override;
  void onExitPanel() override;

 protected:
  void ctor(const Args& params) override;

 private:
  void showSecondWay();
  void goToVip();
  void hire();
  // Disables the button until the order is answered, and enables it again if the order failed.
  void waitFor(const Request& order);
  void builderCame();
  void answer(const Args& result);

  Child<Text> title_{this, "Text_name"};
  Child<Text> description_{this, "Text_info"};
  Child<Text> heading_{this, "Text_title"};
  Child<Image> vipPicture_{this, "img_source_1"};
  Child<Text> vipText_{this, "Text_des_1"};
  Child<Button> vip_{this, "Button_go_1"};
  Child<Image> picture_{this, "img_source_2"};
  Child<Text> hireText_{this, "Text_des_2"};
  Child<Button> hire_{this, "Button_go_2"};
  Function handle_;
};
