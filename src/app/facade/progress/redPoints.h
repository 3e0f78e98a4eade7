// The badges that count what waits for the player.
#pragma once

#include "engine/scene/node.h"
#include "engine/text/text.h"

// As wide as the number needs.
void VornDRedImgContent(Node& img, double count);
// With the number in its label; from 100 on it reads "99+".
void VornDResizeNodeEventRedPoint(Node& image, Text& label, double curNum);
// The same for a badge that holds its label. It hides when there is nothing.
void VornDShowRedPoint(Node& badge, double count);
// Hangs the layout `styleCCS` on the node, as the badge of that name. `isReverse` mirrors its x.
void VornDCreateRedPoint(const Value& redPointName, std::string_view styleCCS, Node& parentNode,
                         double x = 0, double y = 0, bool isReverse = false);
