// A building of the alliance in the list: its picture and state, and a link to its place on the map
// or a button that builds it.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "engine/pictures/sprite.h"
#include "engine/widgets/button.h"

class buildingCell : public basePanel {
 public:
  void initData(const Args& data) override;  // a TerritoryBuilding

 protected:
  void construct() override;
  void ctor(const Args& params) override;
  virtual void showEntry() = 0;
  virtual void build() = 0;
  bool isPlaced() const { return entry_.status() != gAllianceBuildingWorldState::NONE; }
  void showHP(double points);
  void showPlace();
  // Changes only the button's look: a tap still tells why the building can't be built.
  void setBuildEnabled(bool isEnabled);
  struct Placing {
    Value order;  // the building's number among its kind
    Table layInstanceData = {};
    double toScale = 0;
    const char* noPlace = "";
  };
  // Asks the player to confirm the cost, then opens the map to place the building.
  void askToBuild(const Placing& how);

  TerritoryBuilding entry_;
  Child<Sprite> picture_{this, "Sprite_build"};
  Child<Text> hp_{this, "Text_hp"};
  Child<Text> place_{this, "Text_pos"};
  Child<Button> pos_{this, "Button_pos"};
  Child<Button> build_{this, "Button_build"};
};
