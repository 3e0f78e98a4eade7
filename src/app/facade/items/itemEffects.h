// The shine around precious items.
#pragma once

#include "app/constdef/ids.h"
#include "engine/scene/node.h"

// The side length of the frames for which the shines are drawn.
inline constexpr double kQualityFrameSide = 155;

// Shows the shine of the item's quality on `bg` and around `frame`, or removes it if the quality
// has none.
void VornDShowItemeQualityEffect(ThingId itemID, Node* bg, Node* frame = nullptr);

// Replaces the node's previous effect. If `effect` is null, only removes the previous one.
Node* placeItemEffect(Node& holder, const Ref<Node>& effect, Point middle);

// An item's count, short enough for a cell: "12,500", "1.2M".
std::string itemCountText(const Value& count);
