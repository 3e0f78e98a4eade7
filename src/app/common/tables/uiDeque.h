// Functions that wait in line under a key, and run when their turn is asked for.
#pragma once

#include <vector>

#include "engine/base/value.h"

class uiDeque {
 public:
  static uiDeque& getInstance();

  // Puts a function at the end of its line; gives the line's length.
  int addDeque(Key priorityKey, Function fn, Args args = {});
  // Runs the first in line. False when nobody waits.
  bool checkDeque(Key priorityKey);
  void closeDeque(Key priorityKey);

 private:
  struct Waiting {
    Key key;
    Function fn;
    Args args;
  };
  std::vector<Waiting> waiting_;
};

int VornDAddFunQueue(Key priorityKey, Function fn, Args args = {});
bool VornDCheckFunQueue(Key priorityKey);
void VornDDelFunQueue(Key priorityKey);
