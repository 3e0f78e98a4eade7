// Exists while a list reports that it was pulled past its end. What the client does meanwhile
// counts as a reaction to the player, although the finger has already left the list.
#pragma once

class HeardPull {
 public:
  HeardPull() { ++count_; }
  ~HeardPull() { --count_; }
  HeardPull(const HeardPull&) = delete;
  HeardPull& operator=(const HeardPull&) = delete;
  static bool isNow() { return count_ > 0; }

 private:
  inline static int count_ = 0;
};
