// Gone: include what you use of these instead. Stands only until every branch has done so.
#pragma once

#include "app/common/panels/gamePanelManager.h"
#include "app/common/rules/calendar.h"
#include "app/common/tables/utilTables.h"
#include "app/facade/army/armyAttributes.h"
#include "app/facade/city/buildLevel.h"
#include "app/facade/city/cityBuildings.h"
#include "app/facade/city/gamePlay.h"
#include "app/facade/costs/giftOffers.h"
#include "app/facade/items/itemOffers.h"
#include "app/facade/players/playerFacts.h"
#include "app/facade/progress/mainScreenConditions.h"
#include "app/facade/progress/screenOpenings.h"
#include "app/facade/progress/unlocks.h"
#include "app/facade/rewards/dropItem.h"
#include "app/facade/world/mapQuestions.h"
