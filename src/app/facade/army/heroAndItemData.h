// Gone: include what you use of these instead. Stands only until every branch has done so.
#pragma once

#include "app/facade/army/heroRecords.h"
#include "app/facade/items/itemOffers.h"
#include "app/state/player/ownUid.h"
