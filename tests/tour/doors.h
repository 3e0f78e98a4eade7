// Checks where taps lead: which screens they open, what those show, and what doesn't exist.
//
// A door is a tap that opens a screen. Each visit of the tour runs in its own process and reports
// what it met, one line each. When all have ended, the doors are compared with the samples of the
// screens that they open. A button that says "Go" but changes nothing is reported as a link to
// nothing.
#pragma once

#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "app/common/panels/basePanel.h"
#include "engine/base/log.h"
#include "tour/contents.h"
#include "tour/knownFaults.h"

// Whether a button says "Go", and so has to lead somewhere.
bool saysGo(const Node& button);

// Watches the taps of one visit.
class TapWatch {
 public:
  TapWatch(std::string sample, std::string edition, const LogRecorder& log);
  ~TapWatch();
  // Starts watching. The client must already be running.
  void listen();
  // Reports the screen as its sample shows it. `isGiven` says whether the sample passes it any
  // data.
  void tellSample(basePanel& screen, bool isGiven);
  // Call before a tap, with the button's name and whether it says "Go".
  void beforeTap(const std::string& tapped, bool saysGo);
  // Reports what the tap has opened. Call this before closing the opened screens. `wait` lets a
  // second pass.
  void afterTap(const Fn<void()>& wait);

 private:
  void tellDoor(basePanel& panel);
  void tellParts(const Node& screen);
  void tellPlace(const Table& jump);
  void tellLink(const std::string& where);

  struct Ear : Object {};
  std::string sample_, edition_, tapped_;
  const LogRecorder& log_;
  std::size_t linesRead_ = 0;
  Weak<basePanel> screen_;
  std::vector<Weak<basePanel>> shown_;
  std::vector<Weak<basePanel>> given_;  // the panels that were passed data
  std::map<std::string, int> seen_;
  std::set<std::string> parts_;
  std::optional<Contents> before_;  // the texts before a tap that has to change something
  Ref<Ear> ear_ = make<Ear>();
};

// Collects what all visits have reported.
class DoorBook {
 public:
  void add(const std::vector<std::string>& words);
  // "screen from other" if `other` opens the screen with less on it than its samples show. After
  // visits to all screens, also "screen without a door" if no tap has opened it.
  Faults faults(bool isWhole) const;

 private:
  using Labels = std::set<std::string>;
  struct Sample {
    bool isGiven;
    Labels labels;
  };
  struct Door {
    std::string edition, screen, from;
    bool isGiven;
    Labels labels;
  };
  static std::string lackOf(const Labels& usual, const Labels& shown, bool lacksData);

  std::map<std::string, std::vector<Sample>> samples_;  // by edition and class
  std::vector<Door> doors_;
  std::set<std::string> parts_;  // parts of other screens, which need no door
};
