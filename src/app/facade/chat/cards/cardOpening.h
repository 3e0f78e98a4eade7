// Helpers for opening cards.
#pragma once

#include "app/common/panels/panelFactory.h"
#include "app/facade/chat/cards/chatCard.h"

namespace cardOpening {

void tip(std::string_view key, const Table& params = {});
// Calls an operation. If this client doesn't have it, tells the player so, as the tap would
// otherwise do nothing.
void askIfThere(const char* module, const char* operation, const Args& args = {});
// Whether the account of the player who shared the card is closed; if so, tells the player.
bool isSealed(const SharedCard& s);
bool isActivityOpen(int activityId);
// The castle level from which players can visit each other.
int unlockLevel();
// Calls `go`, which leaves the chat, when the tap has ended. A second tap doesn't call it again.
void jump(const char* handler, Fn<void()> go);
// Joins the devil valley team that the card shows. A member of that team sees the team's screen or
// is asked to start the challenge; a member who has started it only sees the tip `startedKey`.
void openValleyTeam(const Value& card, std::string_view startedKey);
// Opens the war hall.
void onMenuCommonView_rally(const SharedCard&);

}  // namespace cardOpening
