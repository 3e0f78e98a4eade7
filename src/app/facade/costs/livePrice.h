// Questions that may stay open while their price changes.
#pragma once

#include "app/common/panels/basePanel.h"

// Shows what the price has become, from a VornDShowBuyBox on.
void followPrice(const Handle<basePanel>& buyBox, Fn<double()> price);
