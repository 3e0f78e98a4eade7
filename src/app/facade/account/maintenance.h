// Whether the player's kingdom is being repaired, as a service beside the game server tells.
#pragma once

#include <optional>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

// Asks the service, which wants to know the moment; without a kingdom for the one chosen at the
// login. Players of a kingdom under repair go back to the login and read why; for others
// MESSAGE_NO_MAINTAIN is sent and the function called. A failed request tells nothing. Always
// false.
bool VornDPostCheckMaintain(KingdomId kid = {}, std::optional<double> time = {},
                            Fn<void()> noMaintainCallback = {});
// Shows the notice when there is one.
void VornDHttpMaintainReq(KingdomId kid = {}, std::optional<double> time = {});
