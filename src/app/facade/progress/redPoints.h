// The badges that count what needs the player's attention.
#pragma once

#include "engine/scene/node.h"
#include "engine/text/text.h"

// Makes the badge as wide as its number needs.
void VornDRedImgContent(Node& img, double count);
// Writes the number into the label, as "99+" from 100 on, and makes the badge as wide as needed.
void VornDResizeNodeEventRedPoint(Node& image, Text& label, double curNum);
// Shows the number on a badge that contains its label. Hides the badge if `count` is 0.
void VornDShowRedPoint(Node& badge, double count);
// Adds the layout `styleCCS` to the node as the badge called `redPointName`. `isReverse` negates
// `x`.
void VornDCreateRedPoint(const Value& redPointName, std::string_view styleCCS, Node& parentNode,
                         double x = 0, double y = 0, bool isReverse = false);
