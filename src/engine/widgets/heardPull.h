// Exists while a list reports that it was pulled past its end. What happens then is what the player
// wanted, even if their finger left the list a moment before.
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
