// Functions shared by the screens that list an alliance's members.
#pragma once

#include <string>
#include <string_view>

#include "app/constdef/ids.h"
#include "app/state/others/allianceRecords.h"
#include "engine/scene/node.h"

namespace memberLists {

// ---- contents of the lists

// Whether the player is in that alliance.
bool isOwn(AllianceId aid);
// Whether the member's name contains the text. Ignores upper and lower case, but only for the
// letters A to Z.
bool isNamed(const Member& member, std::string_view text);
// The alliance's posts by their type. During a war, the player's own alliance has the posts of the
// battlefield.
List<OfficerPost> officerPosts(AllianceId aid);

// ---- around the list

// The notice for a proxy king, or for a player who fills the posts of famous cities; empty for all
// others.
std::string notice();
bool mayInvite();
// Shows those of Button_invite, Button_rankInfo and Button_help that the player can use. Without
// Button_invite, Button_rankInfo moves to the middle; `rankInfoX` is its position in the layout.
void showBottomButtons(const Node& bar, double rankInfoX);

}  // namespace memberLists
