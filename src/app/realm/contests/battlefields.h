// The battlefields of the pyramid war. Each change sends MESSAGE_SERVER_PYRAMIDBATTLE_CAMP_DATA.
#pragma once

#include <optional>
#include <vector>

struct Battle {
  int number;           // the number of its PyramidMatchTime
  long long red, blue;  // the alliances
  double begin;         // server time
  bool isPostSeason = false;
  int match = 0;           // position among the battles at the same time
  bool isPlayoff = false;  // a battle of the older playoffs, which have rewards of their own
};
// Opens a battlefield and returns its kingdom. If this battle's field is already open, it stays as
// it is.
int openBattle(const Battle& battle);
// Ends the battle immediately. If the player is fighting in it, they get their reward and are home
// a moment later.
void finishBattle(int kingdom);

// Whether the player's alliance has won its post-season battle that began at `begin`; nothing if
// its battlefield was never opened. Ends the battle if it is still open.
std::optional<bool> isOwnBattleWon(double begin);
// Returns the alliances that advance from `round`. `winners` are those with more points, but for
// the battle of the player's alliance its actual result counts.
std::vector<long long> winnersAsFought(std::vector<long long> winners,
                                       const std::vector<long long>& round, double begin);

// Takes the player to the battlefield, and back home.
void enterBattle(int kingdom);
void leaveBattle();
