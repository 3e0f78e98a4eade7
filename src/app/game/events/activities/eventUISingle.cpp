/*
 * Fills a row with one event's pictures, name, remaining time and marks, and reports taps on it.
 * The same row may be given another event later, so showEvent replaces everything that the
 * previous one left behind.
 */
#include "app/game/events/activities/eventUISingle.h"

#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/widgets/screenTimers.h"
#include "app/facade/activities/clientEventMgr.h"
#include "app/facade/progress/redPoints.h"

VIEW_CLASS(eventUISingle);

void eventUISingle::ctor(const Args&) {
  countdown_ = VornDCreateTimerLabel(*time_);
  bindCellTap(node().at("Image_page_FLIP"), [this] { tapped_(eventId_); });
}

void eventUISingle::showEvent(const EventDescriptor& event) {
  eventId_ = event.eventID;
  node().at("Image_page_FLIP").showFrame(event.pageBg);
  node().at("Image_flag").showFrame(event.flagIcon);
  name_->setText(event.eventName);
  VornDAutoScaleLabel(name_.get(), about_->width());
  // Common events show no description. Others show it unless it only repeats the name.
  about_->setText(event.eventType || event.eventDes == event.eventName ? "" : event.eventDes);

  // Stops the previous event's countdown and clears its text first, since neither callback below
  // is certain to write a new time.
  countdown_->endTime();
  time_->setText("");
  clientEventMgr::getEventTimeString(
      event.eventLeftTime,
      [this](const clientEventMgr::Formatter& format) {
        // Without a timer the time stays blank.
        std::optional<EventQueue> queue = clientEventMgr::getEventTimer(eventId_);
        if (!queue) return;
        // An empty formatter leaves the plain time as it is.
        countdown_->setTimeLast(
            [format](const std::string& time, double) { return format ? format(time) : time; });
        // The timer node is kept inside the callback, because queue is gone once this function
        // returns.
        countdown_->beginTimeNode([end = queue->timerNode()] { return end.getRemainTime(); });
      },
      [this](const std::string& message) { time_->setText(message); }, {});

  NewAndRedPointInfo marks = module<clientEventMgr>().getNewAndRedPointInfo(eventId_);
  node().at("Image_new").setVisible(marks.isNew);
  VornDShowRedPoint(node().at("Image_count"), marks.redPoint);
}
