// What the cards' taps have in common.
#pragma once

#include "app/common/panels/panelFactory.h"
#include "app/facade/chat/cards/chatCard.h"

namespace cardOpening {

void tip(std::string_view key, const Table& params = {});
// What isn't part of this client yet is told, since nothing else would answer the tap.
void askIfThere(const char* module, const char* operation, const Args& args = {});
// Tells that the account of who shared it is closed.
bool isSealed(const SharedCard& s);
bool isActivityOpen(int activityId);
// The castle's level from which players visit each other.
int unlockLevel();
// Jumps leave the chat, so they wait for the tap to end; a second tap makes no second jump.
void jump(const char* handler, Fn<void()> go);
// Opens the war hall on that rally; on its usual tab when the card tells none.
void openWarHall(const Value& rallyId);
// Rallies stand in the war hall, and aren't for who is on a battlefield.
void onMenuCommonView_rally(const SharedCard&);

}  // namespace cardOpening
