// What the screens of buildings draw over the city: the position at which the building is shown,
// the dark area around it, and names.
#pragma once

#include <optional>
#include <string>

#include "engine/scene/node.h"

// The point of the screen to which the city moves the centre of a building while its panel is open.
Point VornDGetBuildingHightlightCenterWinPos(double designH = 960);
Point VornDGetBuildingHightlightCenterWinPosZYM();  // in the second edition
// The point to which the city moves a building while the panel of the building's garrison is open.
Point VornDGetGarrisonCenterWinPos(double designH = 960);

struct BuildingBg {
  Node* nodeWar = nullptr;  // moved to the same height as the clear square
  double designH = 960;
  std::optional<Point> toPosInParent = {};  // overrides the centre, in the second edition only
};
// Darkens the screen around the building, down to a panel `bottomHeight` high. Later calls move the
// dark area.
void VornDUpdateBuildingBg(Node& self, double bottomHeight, const BuildingBg& how = {});
void VornDUpdateBuildingBg(Node& self, const Node& bottomPanel, const BuildingBg& how = {});
// Darkens the screen around the castle while the player dresses it.
void VornDUpdateBuildingBg2(Node& self, const Node& bottomPanel, double designH = 960);

struct BuildName {
  std::string name;
  Point pos = {};
  Fn<bool()> isBusy = {};  // whether the building is at work; its name is then hidden
};
// Makes `target`, a part of a building, show its name while the city shows names.
void VornDShowNameOnTouchEvent(Node& target, const BuildName& param);
