// The soft guide: leads a player to what he asked for, with a finger on the next thing to press. It
// never bars the way; whoever goes elsewhere loses it.
#pragma once

#include <string_view>

#include "engine/base/value.h"
#include "engine/scene/node.h"

namespace mildGuideManager {

// Begins an errand of gNewPLayerTaskType: {bid, lv, condition, technologyId, armyId, …}.
// All screens close first; with `isNotExit` it goes on from the one that is topmost a tick later.
void starMildByNewPlayerQuestID(int kind, const Table& parameters = {});
// The errand is over; its finger and its variables go.
void clean();

// What the errand tells the screens on its way, by the screen's class.
void setVariate(std::string_view panel, const Table& record);
Table getVariate(std::string_view panel);
Value getVariate(std::string_view panel, std::string_view name);

// Points at the node in place of the finger before. Gives the finger; null without a target.
Node* drawFingerToTarget(Node* target);
void deleteRunEffect(Node& widget);
// A screen came up: the finger goes on to what the errand needs there. The ring of a
// building tells that it is open as "mainCityView".
void updatePanelShow(std::string_view className);

}  // namespace mildGuideManager
