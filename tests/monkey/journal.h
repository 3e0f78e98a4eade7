// What the monkey's games report. Each game writes its journal immediately, one entry per line, so
// that the journal survives a crash. The findings of all games are printed together.
#pragma once

#include <cstdio>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "tour/processes.h"

enum class Entry : char {
  Action = 'a',
  Problem = 'p',
  Class = 'c',    // a panel class that exists
  Played = 'r',   // a panel class reached without samples
  Sampled = 's',  // a panel class reached from a sample
  Missing = 'm',  // the name of something that the client asked for, but that doesn't exist
  Warning = 'w',
};

class Journal {
 public:
  explicit Journal(std::FILE* file) : file_(file) {}
  // Writes an action every time, anything else only once.
  void write(Entry kind, std::string text);

 private:
  std::FILE* file_;
  std::set<std::string> told_;
};

class Findings {
 public:
  // `actionsTold` is the number of actions printed before each problem.
  explicit Findings(std::size_t actionsTold) : actionsTold_(actionsTold) {}
  // Reads the journal of a game that has ended. `again` says how to replay that game.
  void add(const Processes::Ended& game, std::FILE* journal, const std::string& again);
  // Prints what was reached and what is missing, and fails the running test for each problem.
  void tell() const;

 private:
  void printNames(const char* title, const std::set<std::string>& names, const char* gap) const;
  std::set<std::string> names(Entry kind) const;

  std::size_t actionsTold_;
  int actions_ = 0;
  std::map<Entry, std::set<std::string>> names_;
  std::map<std::string, std::vector<std::string>> problems_;  // with the places where they occurred
};
