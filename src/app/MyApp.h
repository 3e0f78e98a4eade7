// The running client: brings it to its first screen.
#pragma once

#include <string_view>

class MyApp {
 public:
  static MyApp& get();

  // Begins anew: no panels, no flows, no subscriptions, the realm as it is at the first start.
  void run();
  void enterScene(std::string_view name);
  // Ends the client after this frame.
  void exit() { hasEnded_ = true; }
  bool hasEnded() const { return hasEnded_; }
  // Leaves nothing behind: for the end of the run, and between tests.
  void shutDown();

 private:
  bool hasEnded_ = false;
};
