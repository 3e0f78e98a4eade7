// Plays the game from the main screen without knowing any screen by name: seeded taps, drags, keys,
// texts, jumps in time and logins. Its journal reports what no player should meet.
#pragma once

#include <map>
#include <random>
#include <string>
#include <vector>

#include "gameTest.h"
#include "monkey/journal.h"

struct MonkeyGame {
  unsigned seed;
  std::string edition, language;
  bool isUnkind = false;  // replies come late, twice, never or as a refusal
  std::string name() const;
};

class Text;

class Monkey : public GameTest {
 public:
  // `samples` is "1" to open a random screen by its sample now and then, "0" for none, or a choice
  // as for `screensOf`, to come back to those screens again and again.
  Monkey(const MonkeyGame& game, std::FILE* journal, const std::string& samples);
  void go(int actions);
  Fn<void()> afterEach = [] {};  // called after each action

 private:
  struct Place {
    Point at;
    std::string name;
  };
  void TestBody() override {}
  void beginAnew();

  std::size_t below(std::size_t count) { return random_() % count; }
  double between(double from, double to) { return from + (to - from) * below(10000) / 10000; }
  bool chance(double share) { return between(0, 1) < share; }
  template <class T>
  T oneOf(const std::vector<T>& all) {
    return all[below(all.size())];
  }
  Point anywhere();
  Place target();

  // The actions.
  void act();
  void tapOnce();
  void tapAnywhere();
  void tapTwice();
  void tapTwoAtOnce();
  void dragOne();
  void pinch();
  void holdAndDoMore();
  void goBack();
  void typeText();
  void jumpInTime();
  void leaveAndReturn();
  void logInAgain();
  void openSample();

  // Letting time pass, and checking what is shown and logged.
  void pass(double seconds);
  void awaitLogin();
  void awaitMarks();
  void failRequests();
  void look();
  void read(const Text& label);
  void readLog();
  void goHome();

  void tell(const std::string& action);
  void problem(const std::string& text) { journal_.write(Entry::Problem, text); }

  MonkeyGame game_;
  Journal journal_;
  std::mt19937 random_;
  LogRecorder heard_;
  std::map<std::string, int> touched_;
  std::vector<std::string> samples_;
  bool isAtHomeInSamples_ = false;
  bool isInSample_ = false;
};
