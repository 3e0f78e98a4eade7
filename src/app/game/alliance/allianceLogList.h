// The alliance's log in a scroll view, the newest entry on top.
#pragma once

#include "app/common/widgets/nextPageNotice.h"
#include "app/game/alliance/allianceLogText.h"
#include "engine/view.h"
#include "engine/widgets/windowedList.h"

// Made over the scroll view: createView<allianceLogList>(list).
class allianceLogList : public View {
 public:
  using LogHandler = Fn<void(const AllianceLogRecord& log)>;

  struct Form {
    double rowHeight = 0;
    double foot = 0;         // free space below the last entry
    Text* notice = nullptr;  // with it the log is uncovered page by page
  };
  void init(const Form& form, LogHandler tapped);
  // Takes over what the controller has now; what shows stays in its place.
  void refresh();
  // Leaves the scroll view to others.
  void clear();

 private:
  ScrollView& scroll() const { return static_cast<ScrollView&>(node()); }
  Ref<Node> makeRow();
  void place();

  Form form_;
  LogHandler tapped_;
  List<AllianceLogEntry> entries_;
  int uncovered_ = 0;
  Handle<nextPageNotice> more_;
  Ref<WindowedList> rows_;
};

// Leads to what an entry speaks of, where there is something to see.
void openAllianceLog(const AllianceLogRecord& log);
