// Where taps lead: which screens they open, what those show, and what isn't there.
//
// Each visit of the tour tells what it met, a line each, in its own process; when all have ended,
// the doors are held against the samples of the screens behind them.
#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "app/common/panels/basePanel.h"
#include "app/start/knownFaults.h"
#include "app/start/seclusion.h"
#include "engine/base/log.h"

// Watches the taps of one visit.
class TapWatch {
 public:
  TapWatch(std::string sample, std::string edition, const LogRecorder& log);
  ~TapWatch();
  // From now on, in a run that has begun.
  void listen();
  // The screen itself, as its sample shows it.
  void tellSample(const basePanel& screen);
  // What the tap on a node of that name has brought, before others close it.
  void afterTap(const std::string& tapped, Seclusion& world);

 private:
  void tellDoor(basePanel& panel);
  void tellPlace(const Table& jump);
  void tellLink(const std::string& where);

  struct Ear : Object {};
  std::string sample_, edition_, tapped_;
  const LogRecorder& log_;
  std::size_t linesRead_ = 0;
  std::vector<Weak<basePanel>> shown_;
  std::map<std::string, int> seen_;
  Ref<Ear> ear_ = make<Ear>();
};

// What all visits have told.
class DoorBook {
 public:
  void add(const std::vector<std::string>& words);
  // "screen from other" where the door shows less than the sample, and "screen without a door"
  // where no tap has opened it.
  Faults faults() const;

 private:
  using Labels = std::set<std::string>;
  struct Door {
    std::string edition, screen, from;
    Labels labels;
  };
  static std::string lackOf(const Labels& usual, const Labels& shown);

  std::map<std::string, std::vector<Labels>> samples_;  // by edition and class
  std::vector<Door> doors_;
};
