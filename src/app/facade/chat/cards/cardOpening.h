#pragma once

#include "app/common/panels/panelFactory.h"
#include "app/facade/chat/cards/chatCard.h"

namespace cardOpening {

void tip(std::string_view key, const Table& params = {});
// Calls an operation of a module. If this client has no such operation, tells the player that the
// feature isn't available.
void askIfThere(const char* module, const char* operation, const Args& args = {});
// Whether the account of the player who shared the card is closed; if so, tells the player.
bool isSealed(const SharedCard& s);
bool isActivityOpen(int activityId);
// The castle level from which players can visit each other.
int unlockLevel();
// Calls `go`, which leaves the chat, after the tap has been handled. Tapping again before then
// doesn't call `go` twice.
void jump(const char* handler, Fn<void()> go);
// Joins the devil valley team that the card shows. A member of that team sees the team's screen or
// is asked to start the challenge; a member who has started it only sees the tip `startedKey`.
void openValleyTeam(const Value& card, std::string_view startedKey);
// Opens the war hall.
void onMenuCommonView_rally(const SharedCard&);

}  // namespace cardOpening
