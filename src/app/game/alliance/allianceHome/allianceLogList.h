// The alliance's log in a scroll view, the newest entry on top.
#pragma once

#include "app/common/widgets/lists/pagedList.h"
#include "app/game/alliance/allianceHome/allianceLogText.h"

// Made over the scroll view: createView<allianceLogList>(list).
class allianceLogList : public pagedList {
 public:
  using LogHandler = Fn<void(const AllianceLogRecord& log)>;

  // With a notice the log is uncovered page by page.
  void init(const Form& form, LogHandler tapped, Node* notice = nullptr);
  // Takes over what the controller has now; what shows stays in its place.
  void refresh();

 private:
  Ref<Node> makeRow();
  void showUncovered(int added = 0);

  LogHandler tapped_;
  List<AllianceLogEntry> entries_;
  bool isPaged_ = false;
  int uncovered_ = 0;
};

// Leads to what an entry speaks of, where there is something to see.
void openAllianceLog(const AllianceLogRecord& log);
