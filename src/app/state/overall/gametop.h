// The player who is logged in, and the kingdom where their city stands.
#pragma once

#include "app/state/base/playerModule.h"

class gametop : public PlayerModule {
 public:
  long long getPlayerID() const;
  int getKingdomID() const;  // the kingdom in which the player's city stands
  int getMapID() const { return getKingdomID(); }

  // Logs in to the game server with the token of `serverproxy`. MESSAGE_MAINSCEN_LOGINSUCCESS
  // follows.
  void StartGame();

  // ---- login; from then on, the player's own settings are stored under their id
  static void EnterGame();
  // Forgets everything known about the player.
  static void Logout();
  static bool isLoggedIn();
};
