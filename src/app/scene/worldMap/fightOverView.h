// A fight of the player's on the map is over, and he is looking at the place: the blow, "Victory"
// or "Defeat", and what it has brought or cost him flies up from there.
#pragma once

#include <string>

#include "app/constdef/tile.h"
#include "app/facade/progress/momentView.h"
#include "app/state/city/cityBase.h"

struct FightOnMap {
  CityTile place;
  bool isWon = false;
  std::string title;         // who fought whom
  Table spoils;              // [{id, num}]; below 0 what was lost
  Fn<void()> openReport;     // if the player asks for it
  Fn<void()> tellElsewhere;  // he has gone on before he has seen how it ended
  Fn<void()> seen = {};      // he has
};
// False if the player looks at something else.
bool showFightOnMap(const FightOnMap& fight);

class fightOverView : public momentView {
 public:
  void ctor(const Args& params) override;

 protected:
  bool showNext() override;
  void read() override;
  void putBack() override;
  void forget() override;
  bool isMeant(const Touch& touch) const override;

 private:
  void showSpoils(const Table& spoils, Point from);

  Child<Node> report_{this, "Text_report"};
  FightOnMap shown_;
};
