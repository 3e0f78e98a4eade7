// One tap spends no more than a little gold: for a higher price the player is asked first.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "engine/scene/view.h"

constexpr double kDearPrice = 100;  // gold

// Pays at once, or when he has agreed; the question ends with the screen.
void payDearPrice(View& screen, double gold, const std::string& question, Fn<void()> pay);
// For a thing that is of no use to him now he is asked at any price, and told why.
void payForThing(View& screen, ItemId item, double gold, const std::string& question,
                 Fn<void()> pay);
