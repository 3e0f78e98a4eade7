// The player and their alliance, as the alliance's rules need them.
#pragma once

#include <optional>

#include "app/state/others/allianceRecords.h"

Member ownMember();
std::optional<Alliance> ownAlliance();  // nothing if the player has no alliance
std::optional<Member> anyAlly();        // any other member; nothing if there is none
std::optional<Member> anyOfficer();     // another member of rank R4 or higher
bool isOfOwnKingdom(const Alliance& alliance);
bool isFull(const Alliance& alliance);
// Whether the lord meets the alliance's requirements for newcomers.
bool isGoodEnough(const Member& lord, const AllianceProperty& property);
// Whether members of that rank have the permission, as set by the leader.
bool mayRank(int rank, int permission);
bool mayOwn(int permission);  // whether the player's rank has this gAPermission

// Handles the answers that are due until the server time `time`: players join, and alliances admit
// the player, as of the time of each answer.
void followAnswers(double time);

// Makes the screens read the members again.
void pushMemberUpdate();
