// The second edition: other sizes.
#include "app/game/wars/watchTower/watchTowerDetailView.h"

// Replaces only the layout values that watchTowerDetailView gets from initCfg(), such as line
// positions, spacing and the ground picture; the rest of the view's behaviour is inherited.
class zym_watchTowerDetailView : public watchTowerDetailView {
 protected:
  Cfg initCfg() const override {
    return {.line = {0, 110, 170},
            .lineWidth = 3,
            .pitch = 5,
            .panelWidth = 580,
            .panelX = 30,
            .below = 30,
            .noHeroes = -20,
            .ground = "zym_liaowangta_bg02.png",
            .groundWidth = 598,
            .groundInsets = {104, 69, 42, 22},
            .headHeight = 133,
            .headTop = 3,
            .groundMore = 30};
  }
};

VIEW_OVERLAY(watchTowerDetailView);
