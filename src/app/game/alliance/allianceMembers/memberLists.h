// What the two lists of an alliance's members have in common.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "app/state/others/allianceRecords.h"
#include "engine/scene/node.h"

namespace memberLists {

// ---- what is listed

// Whether that is the alliance which the player is in.
bool isOwn(AllianceId aid);
// In place: the player first, then those who are online, then by how long ago they were.
void sortMembers(Table members);
// The alliance's posts by their type; in a war the own one has those of the battlefield.
List<OfficerPost> officerPosts(AllianceId aid);

// ---- around the list

// What a proxy king, or who fills the posts of famous cities, is told; empty for all others.
std::string notice();
bool mayInvite();
// The bar with Button_invite, Button_rankInfo and Button_help, each showing for those who can use
// it. Alone, the second stands in the middle; `rankInfoX` is its place in the layout.
void showBottomButtons(const Node& bar, double rankInfoX);

}  // namespace memberLists
