// The progress of the player and their alliance in the running war, and the chests of its stages.
#pragma once

#include <vector>

#include "app/common/panels/basePanel.h"
#include "app/game/wars/kingdomWar/kingdomBattleTargetBox.h"

class kingdomBattleTarget : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  void req4Data();

 private:
  struct Half {
    const char *node, *title, *points;
    bool isAlliance;
    Table stages = {};
    std::vector<Handle<kingdomBattleTargetBox>> chests = {};
    double score = 0;
    int rank = 0;
    Table info = {};  // {receiveStatus}, keyed by the stage as text
  };

  void initHalf(Half& half);
  void layChests(Half& half);
  void showHalf(const Half& half);
  void showPoints(const Half& half, double points);
  void showProgress(const Half& half);
  void initData(const Table& data);
  using basePanel::initData;

  bool isMember_ = false;  // whether the player was in an alliance when the node was created
  bool hasAsked_ = false;  // the progress has been requested
  Half own_{"Node_self", "common_text_1469", "common_text_3149", false},
      alliance_{"Node_alliance", "common_text_1231", "common_text_3150", true};
};
