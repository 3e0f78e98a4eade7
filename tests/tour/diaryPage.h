// Writes down what happens while a sample is tapped, in such a way that two runs of the same client
// give the same lines.
#pragma once

#include <cstdio>
#include <string>
#include <vector>

#include "app/state/base/request.h"
#include "engine/base/log.h"
#include "engine/scene/node.h"

class DiaryPage {
 public:
  explicit DiaryPage(const std::string& file);
  ~DiaryPage();
  DiaryPage(const DiaryPage&) = delete;
  DiaryPage& operator=(const DiaryPage&) = delete;

  // Discards everything that happened so far, before the player's first action.
  void beginHere();
  // Writes what an action of the player has caused: requests, opened screens, log messages, and the
  // texts that appeared or disappeared. For whatever lies over the screen, only new texts are
  // written. Writes nothing if nothing happened. Returns whether the screen's own texts have
  // changed.
  bool write(const std::string& deed, const Node* screen);

 private:
  using Lines = std::vector<std::string>;
  static Answer hear(std::string_view request, const Args& values);
  void tellLog();
  bool tellTexts(const Node* screen);

  std::FILE* file_;
  Lines heard_;
  Lines onScreen_, over_;  // the texts of the screen and of what lies over it, as last read
  LogRecorder log_;
};
