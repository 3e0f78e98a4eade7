// A screen that lists an alliance's members, and follows what happens to them.
#pragma once

#include "app/common/panels/basePanel.h"

class memberListPanel : public basePanel {
 public:
  void onMessageListener() override;

 protected:
  // Shows the members as they are now. A message with `reload` asks for them again.
  virtual void refresh(const Table& message) = 0;
  // The members of the player's alliance have changed, perhaps his own rank too.
  virtual void onMemberUpdate(const Table& message) = 0;

  Value aid_;
  bool isOwnAid_ = false;
};
