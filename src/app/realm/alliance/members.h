// The player and his alliance, as its rules need them.
#pragma once

#include <optional>

#include "app/state/others/allianceRecords.h"

Member ownMember();
std::optional<Alliance> ownAlliance();  // nothing without one
std::optional<Member> anyAlly();        // some other member; nothing while there is none
std::optional<Member> anyOfficer();     // who does what the player's rank doesn't allow for
bool isOfOwnKingdom(const Alliance& alliance);
bool isFull(const Alliance& alliance);
// Whether the lord reaches what the alliance asks of newcomers.
bool isGoodEnough(const Member& lord, const AllianceProperty& property);
// Whether a member of that rank may, as the leader has switched it.
bool mayRank(int rank, int permission);
bool mayOwn(int permission);  // a gAPermission that the player's rank holds

// Who has decided by that server time joins, or takes the player in, as of when he did.
void followAnswers(double time);

// Screens read the members again.
void pushMemberUpdate();
