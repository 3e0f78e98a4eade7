// Functions of the world map for other screens: which way drawn soldiers look, and how to get to
// marches.
#pragma once

#include <string>

#include "engine/base/fn.h"
#include "engine/base/geometry.h"
#include "engine/base/value.h"

namespace worldMapFunction {

// Soldiers are drawn looking up, down, to the left and diagonally between these. Those who look to
// the right are mirrored.
struct SoldierLook {
  std::string angle;  // the part of a picture's name: "0" is up, "90" to the left, "180" down
  bool isFlipped = false;
};
SoldierLook getSoliderImgAngelByRotation(double rotation);
SoldierLook getSoliderImgAngel(Point from, Point to);

// Opens the screen where the player chooses an army, for {dispatchType, otherData, toPoint,
// instanceID}.
void gotoDispatch(const Table& request);
// Moves the map to the alliance's wagon, then runs `after`. Returns false when no wagon is under
// way.
bool GotoEscort(const Fn<void()>& after);

}  // namespace worldMapFunction

namespace worldMapEscort {
// Moves the map to the alliance's wagon, or shows a tip that there is none.
void req4escort();
}  // namespace worldMapEscort
