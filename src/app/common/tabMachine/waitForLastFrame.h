// Waits for the end of a timeline, and for events along the way.
//
//   c.call(g_t::waitForLastFrame(timeline), "s2");
//   c.call(c.getSub<waitForLastFrame>("s2")->tabProxyKeyFrame("reward"), "k1");  // then k2
#pragma once

#include "app/common/tabMachine/context.h"
#include "engine/layout/timeline.h"

class waitForLastFrame : public Context {
 public:
  // A tab that ends when the timeline reaches the event of that name.
  Tab tabProxyKeyFrame(std::string_view keyFrame);
  // Like `tabProxyKeyFrame`, but has to run as a sub-context of this one.
  Tab tabKeyFrame(std::string_view keyFrame);
  // From now on, notifies this context of every event as {name = "keyFrame", frame}.
  void _setFrameEventCall();

 protected:
  Tab steps() override;

 private:
  void s1(const Args& args);
  void final();
  void tellKeyFrame(const std::string& event);

  Weak<Timeline> timeline_;
  bool hearsEvents_ = false;
  // The event that its own handler has just reported, and that the handler for all events skips.
  std::string toldByName_;
};
