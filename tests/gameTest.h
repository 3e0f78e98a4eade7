// The running game as a player finds it after the login: the city, with the main screen over it.
#pragma once

#include "app/scene/cityView.h"
#include "clientTest.h"

class GameTest : public ClientTest {
 protected:
  void SetUp() override { play(); }

  // Logs in as another client: play({.edition = "zym"}).
  void play(ClientRun run = {});
  // Waits until the login has led into the game.
  void waitForGame();
  // Returns the city that is shown. Fails the test if none is.
  cityView& city();
  using ClientTest::tap;
  // Taps the middle of the building's picture, because bars and signs cover its plot.
  void tap(const cityBuilding& building);
};
