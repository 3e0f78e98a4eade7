// Functions queued under a key, which are run one at a time on request.
#pragma once

#include <vector>

#include "engine/base/value.h"

class uiDeque {
 public:
  static uiDeque& getInstance();

  // Appends a function to the queue of its key, and returns the length of that queue.
  int addDeque(Key priorityKey, Function fn, Args args = {});
  // Runs the first function in the queue. Returns false if the queue is empty.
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
