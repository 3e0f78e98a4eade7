// Settings that begin empty and are gone afterwards: what a screen shows when it is opened by its
// name doesn't hang on earlier runs, and leaves no trace in the player's own.
#pragma once

#include <string>

class OwnSettings {
 public:
  OwnSettings();
  ~OwnSettings();
  OwnSettings(const OwnSettings&) = delete;
  OwnSettings& operator=(const OwnSettings&) = delete;

 private:
  std::string folder_;
  std::string before_;
};
