// What is heard and read while a sample is tapped, written down so that two runs of the same client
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

  // What has happened up to here, before the player came, isn't told.
  void beginHere();
  // What has come of a deed of the player: requests, screens that opened, what the log says, and
  // the texts that are new or gone since the last look. Of what lies over the screen, only the new
  // ones are told; where nothing has come of it, nothing.
  // Tells whether the screen reads otherwise now.
  bool write(const std::string& deed, const Node* screen);

 private:
  using Lines = std::vector<std::string>;
  static Answer hear(std::string_view request, const Args& values);
  void tellLog();
  bool tellTexts(const Node* screen);

  std::FILE* file_;
  Lines heard_;
  Lines onScreen_, over_;  // at the last look
  LogRecorder log_;
};
