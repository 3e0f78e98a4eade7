/*
 * Ends when its timeline calls back at the last frame, and turns timeline events into keyFrame
 * messages that it sends to itself. tabProxyKeyFrame() switches on the handler for all events,
 * starts a sub-context named after the event, which ends on the matching message, and returns its
 * proxy. An event can arrive both through its own handler and through the general one, and
 * toldByName_ keeps it from being told twice.
 */
#include "app/common/tabMachine/waitForLastFrame.h"

#include "app/common/tabMachine/g_t.h"

const Tab& g_t::waitForLastFrameTab() {
  static const Tab tab = tabOf<::waitForLastFrame>();
  return tab;
}

Tab waitForLastFrame::steps() {
  static const Tab tab{{"s1", &waitForLastFrame::s1},
                       {"event", g_t::empty_event},
                       {"final", &waitForLastFrame::final}};
  return tab;
}

void waitForLastFrame::s1(const Args& args) {
  if (g_t::debug) setNickName("waitForLastFrame");
  timeline_ = Weak<Timeline>(args[0].object<Timeline>());
  if (!timeline_) return thenStop();
  timeline_->onLastFrame(ending());
}

void waitForLastFrame::final() {
  if (!timeline_) return;
  timeline_->onLastFrame(g_t::empty_frame);
  // Leaves the timeline's event handlers alone if _setFrameEventCall() hasn't set one.
  if (hearsEvents_) timeline_->clearEvents();
}

void waitForLastFrame::_setFrameEventCall() {
  if (hearsEvents_ || !timeline_) return;
  hearsEvents_ = true;
  timeline_->onEvents([self = Weak<waitForLastFrame>(this)](const std::string& event, Node&) {
    // Takes the mark and clears it in one go, so it suppresses a single report and the same event
    // can be told again later.
    if (self && std::exchange(self->toldByName_, "") != event) self->tellKeyFrame(event);
  });
}

void waitForLastFrame::tellKeyFrame(const std::string& event) {
  notify(Table{{"name", "keyFrame"}, {"frame", Table{{"event", event}}}});
}

Tab waitForLastFrame::tabProxyKeyFrame(std::string_view keyFrame) {
  _setFrameEventCall();
  Key name(keyFrame);
  // Callers that wait for the same event share one sub-context.
  if (!hasSub(name)) call(tabKeyFrame(keyFrame), name);
  return tabProxy(name);
}

Tab waitForLastFrame::tabKeyFrame(std::string_view keyFrame) {
  // A timeline that lacks this event reports it at its end, and only to the handler set here. If
  // the timeline has the event, this handler is called first, then the one set with `onEvents`.
  if (timeline_) {
    timeline_->onEvent(keyFrame,
                       [self = Weak<waitForLastFrame>(this), name = std::string(keyFrame)] {
                         if (!self) return;
                         self->toldByName_ = name;
                         self->tellKeyFrame(name);
                       });
  }
  return {{"s1", g_t::empty_fun},
          {"event", [name = std::string(keyFrame)](Context& c, const Value& message) {
             if (message["name"] == "keyFrame" && message["frame"]["event"] == name) c.thenStop();
           }}};
}
