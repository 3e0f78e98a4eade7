// Starts the client, brings it to its first screen, and ends it.
#pragma once

#include <string_view>

class MyApp {
 public:
  static MyApp& get();

  // `Login` takes the player through the login to the city; `EmptyScene` is for looking at a single
  // screen.
  enum class Begin { Login, EmptyScene };
  // Sets up the client, starts the game flow and shows the first scene. A second run has to be
  // preceded by `shutDown`.
  void run(Begin begin = Begin::Login);
  void enterScene(std::string_view name);
  // Ends the client after this frame.
  void exit() { hasEnded_ = true; }
  bool hasEnded() const { return hasEnded_; }
  // Call when the device shows the client, or something else in its place. Screens are told of the
  // change.
  void setInFront(bool isInFront);
  // Discards all state, at the end of a run and between tests.
  void shutDown();

  // ---- for developers, on the desktop only (MyAppReload.cpp)
  // Enables the two functions below, in debug builds on the desktop.
  void quickDevelop_();
  // Reloads changed layouts, texts, tables and pictures and, with `refresh`, shows the screen
  // again.
  void callReloadScripts4Dev(bool refresh = true);
  void returnToMainScene4Dev();

 private:
  void startLogin();

  double lastCheckTime_ = 0;
  bool canReload_ = false;
  bool hasEnded_ = false;
};
