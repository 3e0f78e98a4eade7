// The player's friends on the social network. Each answer is a message with the JSON text `redata`:
// {flag, friendList = {[id] = {fID, fName, fHead}}}. A flag of 1 is a success; 2: the account isn't
// bound to the network; 3: not logged in there; 4: the request failed.
//
// The desktop has no such network. There, the answers list a few friends from the realm's data.
#pragma once

#include <string>

#include "engine/base/value.h"

namespace facebookFriendModule {

void init();
void getJoinedFriends();  // friends who play; MESSAGE_FACEBOOK_FLAGBACK_MSGARRIVED follows
// The first page comes with MESSAGE_FACEBOOK_FLAGBACK_ALLFRIENDS. With `isNext`, the next page
// comes with MESSAGE_FACEBOOK_FLAGBACK_ALLNEXTFRIENDS.
void getFBAllFriends(bool isNext = false);
// Asks friends for help. `ids` is a list separated by commas.
void call4HelpFB(const std::string& message, const std::string& ids);
void authorize4FB();
// Sends MESSAGE_FACEBOOK_FLAGBACK_TREASUREREAUTHORIZE, so that screens ask for the friends again.
void onEnterForeground();
// Logs an event of the friends' chest: {type, chestlv, chestsc, chestscMax, ouid}.
void recordInfo(const Table& record);

}  // namespace facebookFriendModule
