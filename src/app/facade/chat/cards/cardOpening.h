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
// Calls `go` when the tap has ended, since it leaves the chat. A second tap doesn't call it again.
void jump(const char* handler, Fn<void()> go);
// Joins the team of the devil valley that the card shows, or goes on with it if the player is in it
// already. The tip `startedKey` tells that the player has started.
void openValleyTeam(const Value& card, std::string_view startedKey);
// Opens the war hall.
void onMenuCommonView_rally(const SharedCard&);

}  // namespace cardOpening
