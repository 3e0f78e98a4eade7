// Texts for the attributes that the halls of the gem palace add.
#pragma once

#include <string>

#include "app/state/warGems/warGemCtrl.h"
#include "engine/scene/node.h"

std::string hallAttributeName(const HallAttribute& attribute);
std::string hallAttributeValue(const HallAttribute& attribute);  // "+3.5%"
// Fills the lines Node_Attri_1, Node_Attri_2, … below the node and hides those without an
// attribute.
void showHallAttributes(Node& node, const List<HallAttribute>& attributes, int lines);
// Returns how much of a hero's strength counts in the sub-hall, such as "30%".
std::string hallRateText(int subHallType);
