// The player's friends on the social network. Each answer is a message with the JSON text `redata`:
// {flag, friendList = {[id] = {fID, fName, fHead}}}. A flag of 1 is a success; 2: the account isn't
// bound to the network; 3: not logged in there; 4: the request failed.
//
// A desktop has no such network: a few friends of the realm answer there.
#pragma once

#include <string>

#include "engine/base/value.h"

namespace facebookFriendModule {

void init();
void getJoinedFriends();                    // who plays: MESSAGE_FACEBOOK_FLAGBACK_MSGARRIVED
void getFBAllFriends(bool isNext = false);  // …_ALLFRIENDS with the first page, or …_ALLNEXTFRIENDS
// Asks friends for help; their ids are apart by commas.
void call4HelpFB(const std::string& message, const std::string& ids);
void authorize4FB();
// Whoever shows friends asks again: MESSAGE_FACEBOOK_FLAGBACK_TREASUREREAUTHORIZE.
void onEnterForeground();
// An event of the friends' chest: {type, chestlv, chestsc, chestscMax, ouid}.
void recordInfo(const Table& record);

}  // namespace facebookFriendModule
