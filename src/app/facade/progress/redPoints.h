// The badges that count what waits for the player.
#pragma once

#include "engine/scene/node.h"
#include "engine/text/text.h"

// Makes the badge as wide as its number needs.
void VornDRedImgContent(Node& img, double count);
// The same, and writes the number into the label: from 100 on "99+".
void VornDResizeNodeEventRedPoint(Node& image, Text& label, double curNum);
// The same for a badge that holds its label. A count of 0 hides the badge.
void VornDShowRedPoint(Node& badge, double count);
// Hangs the layout `styleCCS` on the node, as the badge of that name. `isReverse` mirrors its x.
void VornDCreateRedPoint(const Value& redPointName, std::string_view styleCCS, Node& parentNode,
                         double x = 0, double y = 0, bool isReverse = false);
