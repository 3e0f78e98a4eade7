// Records simulated lives and prints them side by side.
#pragma once

#include <cstdio>
#include <map>
#include <string>
#include <vector>

#include "lord/habits.h"

// Writes down a life. Each line has the part, the row and a cell of the printed table, separated by
// tabs.
class Diary {
 public:
  explicit Diary(std::FILE* file) : file_(file) {}
  void arrives(const Lord& lord);
  void leaves(const Lord& lord);
  void endDay(int day, const Lord& lord);
  void endLife(int days, const Lord& lord);

 private:
  void note(const std::string& part, const std::string& row, const std::string& cell);
  void noteStores(const std::string& part);
  void notePrices();

  std::FILE* file_;
  struct Idle {
    double since = 0;
    std::string want;
  };
  std::map<std::string, Idle> idle_;  // for each `Work` in which nothing is done, by its name
  // How long nothing was done in a `Work`, by its name and by what was missing.
  std::map<std::string, double> idleHours_;
  int chests_ = 0;                     // the day's chests that the player has opened
  int bestRank_ = 0, worstSince_ = 0;  // the lord's best rank, and the worst one since then
};

struct Column {
  std::string title;
  std::FILE* diary;
};
void printTable(const std::vector<Column>& lives);
