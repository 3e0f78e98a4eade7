// The running game as a player finds it after the login: his city, and the main screen over it.
#pragma once

#include "app/scene/cityView.h"
#include "clientTest.h"

class GameTest : public ClientTest {
 protected:
  void SetUp() override { play(); }

  // Logs in as another client: play({.edition = "zym"}).
  void play(ClientRun run = {});
  // Until the login has led into the game.
  void waitForGame();
  // The city while it is shown; missing fails.
  cityView& city();
  using ClientTest::tap;
  // In the middle of its picture: bars and plates hang over its plot.
  void tap(const cityBuilding& building);
};
