// The player who is logged in, and the kingdom where their city stands.
#pragma once

#include "app/state/base/playerModule.h"

class gametop : public PlayerModule {
 public:
  long long getPlayerID() const;
  int getKingdomID() const;
  int getMapID() const { return getKingdomID(); }

  // Enters the game and announces MESSAGE_MAINSCEN_LOGINSUCCESS. There is no game server yet to log
  // in to.
  void StartGame();

  // ---- login; from then on, the player's own settings are stored under their id
  static void EnterGame();
  // Forgets everything known about the player.
  static void Logout();
  static bool isLoggedIn();
};
