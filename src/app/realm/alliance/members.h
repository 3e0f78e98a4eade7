// Facts about the player, their alliance and its members, for the alliance's rules.
#pragma once

#include <optional>

#include "app/state/base/request.h"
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
Answer notAllowed();          // for a player whose rank lacks the permission

// Handles the answers to invitations and applications that are due by the server time `time`, each
// as of its own time.
void followAnswers(double time);

// Makes the screens read the members again.
void pushMemberUpdate();
