// Describes an order whose answer gets lost after the server has carried it out. The screen must
// then show what was done, and not offer it again.
#pragma once

#include <vector>

#include "clientTest.h"

struct UnheardOrder {
  const char* screen;
  std::vector<const char*> taps;
  const char* before;  // a text that must be gone afterwards
};

class UnheardOrderTest : public ClientTest, public testing::WithParamInterface<UnheardOrder> {};
