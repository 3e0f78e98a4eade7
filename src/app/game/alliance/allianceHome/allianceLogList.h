// The alliance's log in a scroll view, the newest entry on top.
#pragma once

#include "app/common/widgets/lists/pagedList.h"
#include "app/game/alliance/allianceHome/allianceLogText.h"

// Create it on the scroll view: createView<allianceLogList>(list).
class allianceLogList : public pagedList {
 public:
  using LogHandler = Fn<void(const AllianceLogRecord& log)>;

  // `notice` is the line of text below the list. With a notice, the log is shown page by page.
  void init(const Form& form, LogHandler tapped, Node* notice = nullptr);
  // Shows the log that the controller has now, without moving the visible entries.
  void refresh();

 private:
  Ref<Node> makeRow();
  void showUncovered(int added = 0);

  LogHandler tapped_;
  List<AllianceLogEntry> entries_;
  bool isPaged_ = false;
  int uncovered_ = 0;
};

// Opens the place or screen that the entry is about, if there is one.
void openAllianceLog(const AllianceLogRecord& log);
