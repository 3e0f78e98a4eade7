// The running client: brings it to its first screen.
#pragma once

#include <string_view>

class MyApp {
 public:
  static MyApp& get();

  // A player begins with the login and goes on to his city; a single screen is looked at over an
  // empty scene.
  enum class Begin { Login, EmptyScene };
  // Begins anew: no panels, no flows, no subscriptions, the realm as it is at the first start.
  void run(Begin begin = Begin::Login);
  void enterScene(std::string_view name);
  // Ends the client after this frame.
  void exit() { hasEnded_ = true; }
  bool hasEnded() const { return hasEnded_; }
  // The device shows the client, or something else in its place. Screens hear of the change.
  void setInFront(bool isInFront);
  // Leaves nothing behind: for the end of the run, and between tests.
  void shutDown();

  // ---- for developers, on the desktop only (MyAppReload.cpp)
  // Allows the two below, where they are to exist.
  void quickDevelop_();
  // Reads changed layouts, texts, tables and pictures again, and shows the screen anew.
  void callReloadScripts4Dev(bool refresh = true);
  void returnToMainScene4Dev();

 private:
  void startLogin();

  double lastCheckTime_ = 0;
  bool canReload_ = false;
  bool hasEnded_ = false;
};
