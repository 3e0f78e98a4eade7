// The post-season's second stage: alliances are drawn into eight areas, and fight in them.
#pragma once

#include "app/game/wars/pyramidPostSeason/pyramidDrawNode.h"

class pyramidBattlePostSeasonSubMatchGroupNode : public pyramidDrawNode {
 public:
  void ctor(const Args&) override;
  void onMessageListener() override;
  void initData() { refreshView(); }

 private:
  void refreshView();
  void btnDrawClickCallBack();
  void playDrawLotAction();
  void timerLightLoop();
  Node* cell(int area) const;  // null where there is none
  void light(int area);
  bool markOwnArea();

  int tickCount = 0;
  double tickThreholdCount = 1;  // ticks between two steps; it grows, so that the light slows down
};
