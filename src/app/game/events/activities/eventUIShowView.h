// The activity centre: what runs now and what comes. A tap on an entry leads to its screen.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/common/widgets/lists/pagedList.h"
#include "app/facade/activities/eventDescriptor.h"

class eventUIShowView : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  // Goes on to the event of that id; without one the list stays.
  void initData(const Args& eventId) override;
  void onReveal() override { refresh(); }

  // The same; both may be called for one way.
  void jumpToActivity(int eventId);
  // Lists only what that module lists: "eventListModule" or "rechargeActivityListModule".
  void setFilterMuduleName(const std::string& name);

 private:
  void refresh();
  void openEvent(int eventId, const char* entrance);

  std::string filter_;
  std::vector<EventDescriptor> events_;
  Handle<pagedList> list_;
  Child<Node> empty_{this, "Center_Text_none"};
};
