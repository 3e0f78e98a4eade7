// The soft guide: leads players to what they asked for, with a finger that points at the next thing
// to press. It blocks nothing, and ends when the player goes elsewhere.
#pragma once

#include <string_view>

#include "engine/base/value.h"
#include "engine/scene/node.h"

namespace mildGuideManager {

// Begins an errand, a gNewPLayerTaskType with the parameters {bid, lv, condition, technologyId,
// armyId, …}. Closes all screens first, or with `isNotExit` continues from the topmost screen on
// the next tick.
void starMildByNewPlayerQuestID(int kind, const Table& parameters = {});
// Ends the errand, and removes its finger and its variables.
void clean();

// The parameters that the errand passes to the screens on its way, by screen class.
void setVariate(std::string_view panel, const Table& record);
Table getVariate(std::string_view panel);
Value getVariate(std::string_view panel, std::string_view name);

// Moves the finger to the node and returns it. Without a target, removes it and returns null.
Node* drawFingerToTarget(Node* target);
void deleteRunEffect(Node& widget);
// Called when a screen opens: moves the finger to what the errand needs there. The buttons around a
// building report themselves as "mainCityView".
void updatePanelShow(std::string_view className);

}  // namespace mildGuideManager
