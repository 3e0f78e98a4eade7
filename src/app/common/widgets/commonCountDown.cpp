// A countdown in a frame of its own.
#include "app/common/widgets/screenTimers.h"
#include "engine/text/text.h"

class commonCountDown : public View {
 public:
  // Both methods ask for the timer of the same label each time they run, so the class stores no
  // handle to it.
  void setTimerCount(double seconds) { VornDCreateTimerLabel(*time_)->beginTime(seconds); }
  void stopActivityTimer() { VornDCreateTimerLabel(*time_)->endTime(); }

 private:
  Child<Text> time_{this, "Text_time"};
};

VIEW_CLASS(commonCountDown);
VIEW_OPERATION(commonCountDown, setTimerCount);
VIEW_OPERATION(commonCountDown, stopActivityTimer);
