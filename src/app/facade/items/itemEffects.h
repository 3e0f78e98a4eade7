// The shine around precious items.
#pragma once

#include "app/constdef/ids.h"
#include "engine/scene/node.h"

// The side of the frame for which the shines around frames are made.
inline constexpr double kQualityFrameSide = 155;

// Shows the shine of the item's quality on the picture's background and around its frame, or none.
void VornDShowItemeQualityEffect(ThingId itemID, Node* bg, Node* frame = nullptr);

// Puts an effect into the node in place of the former one; null only takes that away.
Node* placeItemEffect(Node& holder, const Ref<Node>& effect, Point middle);

// How many of an item, in the room of a cell: "12,500", "1.2M".
std::string itemCountText(const Value& count);
