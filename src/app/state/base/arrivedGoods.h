// A purchase without an answer may have been made all the same: then the player has what he paid
// for, be it goods or a higher level.
#pragma once

#include "app/state/base/request.h"

// `owned` tells how much he has of what is bought. Once that is more, a lost answer is no loss to
// him.
Request showArrived(const Request& order, Fn<double()> owned);
// The screens then hear the message that the answer would have brought.
Request showArrived(const Request& order, Fn<double()> owned, MessageName message,
                    const Table& data = {});

// For an order whose answer tells what it brought, such as the content of a chest: the player sees
// it wherever he is by then, once the screens have heard the answer. One that doesn't come is asked
// for again.
Request showBrought(const Request& order, Fn<void(const Table& told)> show);
