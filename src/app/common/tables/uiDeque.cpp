/*
 * Keeps the waiting functions of all keys in one vector, in the order they were added, so the
 * queue of a key is the entries with that key, the oldest first. The free functions at the end
 * forward to the one shared instance.
 */
#include "app/common/tables/uiDeque.h"

#include <algorithm>

uiDeque& uiDeque::getInstance() {
  static auto* queue = new uiDeque;
  return *queue;
}

int uiDeque::addDeque(Key priorityKey, Function fn, Args args) {
  waiting_.push_back({priorityKey, std::move(fn), std::move(args)});
  return int(std::count_if(waiting_.begin(), waiting_.end(),
                           [&](const Waiting& w) { return w.key == priorityKey; }));
}

bool uiDeque::checkDeque(Key priorityKey) {
  auto first = std::find_if(waiting_.begin(), waiting_.end(),
                            [&](const Waiting& w) { return w.key == priorityKey; });
  if (first == waiting_.end()) return false;
  // The entry is moved out and erased before the call, because the function may itself add or
  // remove entries, which would invalidate first.
  Waiting next = std::move(*first);
  waiting_.erase(first);
  next.fn(next.args);
  return true;
}

void uiDeque::closeDeque(Key priorityKey) {
  std::erase_if(waiting_, [&](const Waiting& w) { return w.key == priorityKey; });
}

int VornDAddFunQueue(Key priorityKey, Function fn, Args args) {
  return uiDeque::getInstance().addDeque(priorityKey, std::move(fn), std::move(args));
}
bool VornDCheckFunQueue(Key priorityKey) { return uiDeque::getInstance().checkDeque(priorityKey); }
void VornDDelFunQueue(Key priorityKey) { uiDeque::getInstance().closeDeque(priorityKey); }
