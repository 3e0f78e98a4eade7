// Purchase confirmations whose price may change while they are open.
#pragma once

#include "app/common/panels/basePanel.h"

// Keeps the price in a VornDShowBuyBox up to date. The box closes once there is nothing left to
// pay, or when the screen that owns `price` has closed.
void followPrice(const Handle<basePanel>& buyBox, Fn<double()> price);
