// What screens borrow from the world map: which way drawn soldiers look, and the ways to its
// marches.
#pragma once

#include <string>

#include "engine/base/fn.h"
#include "engine/base/geometry.h"
#include "engine/base/value.h"

namespace worldMapFunction {

// Soldiers are drawn looking up, down, to the left and between; the others are those mirrored.
struct SoldierLook {
  std::string angle;  // the part of a picture's name: "0" is up, "90" to the left, "180" down
  bool isFlipped = false;
};
SoldierLook getSoliderImgAngelByRotation(double rotation);
SoldierLook getSoliderImgAngel(Point from, Point to);

// Opens the choice of an army for {dispatchType, otherData, toPoint, instanceID}.
void gotoDispatch(const Table& request);
// Takes the player to the alliance's wagon on the map; false when none is under way. Then runs
// `after`.
bool GotoEscort(const Fn<void()>& after);

}  // namespace worldMapFunction

namespace worldMapEscort {
// Moves the map to the alliance's wagon, or shows a tip that there is none.
void req4escort();
}  // namespace worldMapEscort
