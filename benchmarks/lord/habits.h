// What a sensible lord does whenever he looks in: one habit, one function. All of it goes through
// the requests that a player's taps send.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/base/value.h"

struct Lord {
  double away = 0;  // seconds from one visit to the next
  int prey = 8;     // the level of the monsters that he dares to hunt
  int wars = 0;     // of the kingdoms, that he has read about
  // What he saves for: id, count, id, count, …
  Table savings;
  // Why a builder, the college or a barracks stands idle, by its name.
  std::map<std::string, std::string> wants;
  std::map<int, int> lacks;  // how often something was missing, by its id
  struct Goal {
    int reached = 0, tried = 0;
  };
  std::map<std::string, Goal> goals;
  std::map<std::string, int> refusals;  // by habit and reason
  // A founder's; how long the palace of his alliance took him.
  bool isFounder = false;
  double foundingTime = 0, palaceTime = 0;
  double dollars = 0;  // that he means to spend still
};

// The works that should never stand still, by their names: the queues that do them.
struct Work {
  std::string name;
  std::vector<int> queues;
};
std::vector<Work> works();

// The most that any next level of his buildings takes of it; 0 for what none takes.
double priceOf(int resource);

// All habits, one after the other.
void lookAround(Lord& lord);
// What he does last before he goes: his armies gather until he is back.
void takeLeave(Lord& lord);
