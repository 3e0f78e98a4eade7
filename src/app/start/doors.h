// Where taps lead: which screens they open, what those show, and what isn't there.
//
// Each visit of the tour tells what it met, a line each, in its own process; when all have ended,
// the doors are held against the samples of the screens behind them. A button that says "Go" and
// changes nothing is a link to nothing.
#pragma once

#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "app/common/panels/basePanel.h"
#include "app/start/contents.h"
#include "app/start/knownFaults.h"
#include "engine/base/log.h"

// Whether a button promises to lead somewhere.
bool saysGo(const Node& button);

// Watches the taps of one visit.
class TapWatch {
 public:
  TapWatch(std::string sample, std::string edition, const LogRecorder& log);
  ~TapWatch();
  // From now on, in a run that has begun.
  void listen();
  // The screen itself, as its sample shows it; whether the sample hands it any data.
  void tellSample(basePanel& screen, bool isGiven);
  // On a button of that name, which may promise to lead somewhere.
  void beforeTap(const std::string& tapped, bool saysGo);
  // What the tap has brought, before others close it; `wait` lets a second pass.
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
  std::vector<Weak<basePanel>> given_;  // to whom data was handed
  std::map<std::string, int> seen_;
  std::set<std::string> parts_;
  std::optional<Contents> before_;  // all that was read, where something has to change
  Ref<Ear> ear_ = make<Ear>();
};

// What all visits have told.
class DoorBook {
 public:
  void add(const std::vector<std::string>& words);
  // "screen from other" where the door shows less than the sample; after visits to all screens also
  // "screen without a door" where no tap has opened it.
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
  std::set<std::string> parts_;  // what stands inside other screens needs no door
};
