// Shows the player what an order has brought.
#pragma once

#include "app/state/base/request.h"

// No longer needed, since a lost order has changed nothing. `owned` returns how much the player has
// of what is bought. If that has grown, the player isn't told of the loss.
Request showArrived(const Request& order, Fn<double()> owned);
// In that case, also sends the message that the answer would have brought.
Request showArrived(const Request& order, Fn<double()> owned, MessageName message,
                    const Table& data = {});

// For an order whose answer says what it brought, such as the contents of a chest. Calls `show`
// once with that after the screens have received the answer, even if the player has left the screen
// that sent the order.
Request showBrought(const Request& order, Fn<void(const Table& told)> show);
