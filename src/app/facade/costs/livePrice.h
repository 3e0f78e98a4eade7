// Questions that may stay open while their price changes.
#pragma once

#include "app/common/panels/basePanel.h"

// Shows what the price has become, from a VornDShowBuyBox on. The question ends once there is
// nothing to pay any more, or the screen that asked has closed.
void followPrice(const Handle<basePanel>& buyBox, Fn<double()> price);
