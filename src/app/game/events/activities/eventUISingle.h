// A row of the activity centre.
#pragma once

#include "app/common/widgets/timerLabel.h"
#include "app/facade/activities/eventDescriptor.h"
#include "engine/pictures/sprite.h"

class eventUISingle : public View {
 public:
  void ctor(const Args& params) override;
  void showEvent(const EventDescriptor& event);
  void onTap(Fn<void(int eventId)> callback) { tapped_ = std::move(callback); }

 private:
  // The event shown last; taps and the timer lookup use it.
  int eventId_ = 0;
  // Called without a check, so onTap must set it before the row can be tapped.
  Fn<void(int)> tapped_;
  Handle<timerLabel> countdown_;

  Child<Text> name_{this, "Text_name"}, about_{this, "Text_about"}, time_{this, "Text_time"};
};
