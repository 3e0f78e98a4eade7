// Stands in the place of the alliance's chat while the player has no alliance.
#pragma once

#include "app/common/panels/basePanel.h"

class chatJoinAlliance : public basePanel {
 protected:
  void ctor(const Args& params) override;
  // For the look of an edition.
  virtual void initUi() {}

 private:
  void onBtnJoin();
};
