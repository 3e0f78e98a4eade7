// Red packets whose giver chose their words.
#pragma once

#include "engine/base/value.h"

namespace rechargeRedEnvelopesltCtrl {

// {orderDes}, the text key of the words, by the order's id.
Table getRechargeSecret();

}  // namespace rechargeRedEnvelopesltCtrl
