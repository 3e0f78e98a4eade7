// Temporary settings that start empty and are discarded at the end. A screen that is opened by its
// name then doesn't depend on earlier runs, and leaves no trace in the player's settings.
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
