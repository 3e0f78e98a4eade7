// The battlefields of the pyramid war. Each change sends MESSAGE_SERVER_PYRAMIDBATTLE_CAMP_DATA.
#pragma once

#include <optional>
#include <vector>

struct Battle {
  int number;           // the match time
  long long red, blue;  // the alliances
  double begin;         // server time
  bool isPostSeason = false;
  int match = 0;           // its place among those of the same time
  bool isPlayoff = false;  // of the older form, which has rewards of its own
};
// Opens a battlefield and answers its kingdom. One that is open already stays as it is.
int openBattle(const Battle& battle);
// Ends the battle at once. Who fights in it gets his reward, and is home a moment later.
void finishBattle(int kingdom);

// How the own alliance's battle of the post-season that began then has ended; nothing when nobody
// has seen it.
std::optional<bool> isOwnBattleWon(double begin);
// Who goes on from a round: `winners` have more points, but the own alliance's battle counts as it
// ended.
std::vector<long long> winnersAsFought(std::vector<long long> winners,
                                       const std::vector<long long>& round, double begin);

// The player's way there and back.
void enterBattle(int kingdom);
void leaveBattle();
