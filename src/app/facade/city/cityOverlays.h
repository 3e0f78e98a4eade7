// What the screens of city buildings lay over the city: the place where it shows the building they
// speak of, the dark around it, and names.
#pragma once

#include <optional>
#include <string>

#include "engine/scene/node.h"

// Where the middle of the building comes to stand on the screen, while its panel is open and while
// its garrison's is.
Point VornDGetBuildingHightlightCenterWinPos(double designH = 960);
Point VornDGetBuildingHightlightCenterWinPosZYM();
Point VornDGetGarrisonCenterWinPos(double designH = 960);

struct BuildingBg {
  Node* nodeWar = nullptr;  // comes to the window's height
  double designH = 960;
  std::optional<Point> toPosInParent = {};  // in the second edition, another middle
};
// Darkens the screen around the building, down to a panel of that height. A later call adapts it.
void VornDUpdateBuildingBg(Node& self, double bottomHeight, const BuildingBg& how = {});
void VornDUpdateBuildingBg(Node& self, const Node& bottomPanel, const BuildingBg& how = {});
// The same where castles are dressed up.
void VornDUpdateBuildingBg2(Node& self, const Node& bottomPanel, double designH = 960);

struct BuildName {
  std::string name;
  Point pos = {};
  Fn<bool()> isBusy = {};  // whether it trains troops or is built: then it shows no name
};
// The node, a part of a building, shows a name while the city shows those of its buildings.
void VornDShowNameOnTouchEvent(Node& target, const BuildName& param);
