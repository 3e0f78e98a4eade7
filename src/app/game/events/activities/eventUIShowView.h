// The activity centre: the current and the coming events. A tap on an entry opens its screen.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/common/widgets/lists/pagedList.h"
#include "app/facade/activities/eventDescriptor.h"

class eventUIShowView : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  // Opens the event with that id; without an id, only the list is shown.
  void initData(const Args& eventId) override;
  void onReveal() override { refresh(); }

  // Opens the event. If `initData` is called as well, the event is opened only once.
  void jumpToActivity(int eventId);
  // Shows only the entries of that module: "eventListModule" or "rechargeActivityListModule".
  void setFilterMuduleName(const std::string& name);

 private:
  void refresh();
  void openEvent(int eventId, const char* entrance);

  std::string filter_;
  std::vector<EventDescriptor> events_;
  Handle<pagedList> list_;
  Child<Node> empty_{this, "Center_Text_none"};
};
