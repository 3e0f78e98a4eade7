// For purchases whose answer is lost. The order may have been carried out all the same; the player
// then has what they paid for, be it goods or a higher level.
#pragma once

#include "app/state/base/request.h"

// `owned` returns how much the player has of what is bought. If that has grown, the player isn't
// told that the answer was lost.
Request showArrived(const Request& order, Fn<double()> owned);
// In that case, also sends the message that the answer would have brought.
Request showArrived(const Request& order, Fn<double()> owned, MessageName message,
                    const Table& data = {});

// For an order whose answer says what it brought, such as the contents of a chest. Calls `show`
// with that after the screens have received the answer, even if the player has left the screen that
// sent the order. A lost answer is requested again.
Request showBrought(const Request& order, Fn<void(const Table& told)> show);
