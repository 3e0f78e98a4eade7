// The habits of a sensible lord, one function for each. They use the same requests that a player's
// taps send.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/base/value.h"

struct Lord {
  double away = 0;  // seconds from one visit to the next
  int prey = 8;     // the highest level of monsters that the lord dares to hunt
  int wars = 0;     // how many kingdom wars the lord has read about
  // The costs that the lord is saving for: id, count, id, count, …
  Table savings;
  // What a builder, a college or a barracks lacks to go on, by the name of its `Work`.
  std::map<std::string, std::string> wants;
  std::map<int, int> lacks;  // how often something was missing, by its id
  struct Goal {
    int reached = 0, tried = 0;
  };
  std::map<std::string, Goal> goals;
  std::map<std::string, int> refusals;  // refused requests, by habit and reason
  // Whether the lord founds an alliance, when that was, and how many seconds later its palace was
  // complete.
  bool isFounder = false;
  double foundingTime = 0, palaceTime = 0;
  double dollars = 0;  // the money that the lord can still spend
};

// Building, research or training, which should never pause, and the queues in which it runs.
struct Work {
  std::string name;
  std::vector<int> queues;
};
std::vector<Work> works();

// The most that the next level of any building costs of a resource; 0 if none needs it.
double priceOf(int resource);

// Runs all habits, one after the other.
void lookAround(Lord& lord);
// Does what comes last in a visit, such as sending armies to gather until the next one.
void takeLeave(Lord& lord);
