// Replaces the alliance's chat while the player has no alliance.
#pragma once

#include "app/common/panels/basePanel.h"

class chatJoinAlliance : public basePanel {
 protected:
  void ctor(const Args& params) override;
  // Hooks for the look of an edition.
  virtual void initUi() {}

 private:
  void onBtnJoin();
};
