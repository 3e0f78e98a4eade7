// Where only the answer got lost, the screen shows what was done and offers it no second time.
#pragma once

#include <vector>

#include "clientTest.h"

struct UnheardOrder {
  const char* screen;
  std::vector<const char*> taps;
  const char* before;  // what reads so no more
};

class UnheardOrderTest : public ClientTest, public testing::WithParamInterface<UnheardOrder> {};
