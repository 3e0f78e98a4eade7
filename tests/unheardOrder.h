// If only the answer to an order was lost, the screen must show what was done and not offer it
// again.
#pragma once

#include <vector>

#include "clientTest.h"

struct UnheardOrder {
  const char* screen;
  std::vector<const char*> taps;
  const char* before;  // a text that must be gone afterwards
};

class UnheardOrderTest : public ClientTest, public testing::WithParamInterface<UnheardOrder> {};
