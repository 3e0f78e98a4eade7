// Tabs that wait for messages, taps, actions and skeleton animations.
#include "app/common/messages/gameMessageManager.h"
#include "app/common/services/sound.h"
#include "app/common/tabMachine/context.h"
#include "app/common/tabMachine/g_t.h"
#include "engine/base/error.h"
#include "engine/effects/skeleton.h"
#include "engine/scene/action.h"
#include "engine/scene/node.h"
#include "engine/scene/touch.h"

namespace {

constexpr int kNoSound = -1;

void nameIt(Context& c, const char* nickName) {
  if (g_t::debug) c.setNickName(nickName);
}

// Ends the context with the first record that passes the filter; a rejected one leaves it waiting.
// Anything but a function as the filter accepts every record. If the name isn't a known message,
// nothing is registered, so no message ends the wait.
void waitFor(Context& c, const Value& name, const Value& filter) {
  MessageName message = MessageName::known(name.text());
  if (!message) return;
  c.registerMsg(message, [filter](Context& c, const Table& record) {
    if (filter.isFunction() && !filter.call({record}).isTrue()) return;
    c.output({record});
    c.thenStop();
  });
}

// Ends with the output true when a touch on the node is released. It uses the touch handler of the
// node, which final() replaces with an empty one however the wait ended.
class Click : public Context {
  Tab steps() override {
    static const Tab tab{{"s1", &Click::s1}, {"event", g_t::empty_event}, {"final", &Click::final}};
    return tab;
  }
  void s1(const Args& args) {
    nameIt(*this, "click");
    widget_ = Weak<Node>(args[0].object<Node>());
    if (!widget_) throw Error("click: there is no node to tap");
    widget_->onTouch([end = ending(), sound = args[1]](const Touch& touch) {
      if (touch.phase != TouchPhase::Ended) return;
      // The caller passes -1 instead of a name for a silent tap.
      if (!(sound == kNoSound)) VornDPlaySound(sound.text());
      end({true});
    });
  }
  void final() {
    if (widget_) widget_->onTouch(g_t::empty_touch);
  }
  Weak<Node> widget_;
};

class PlaySpineAnimation : public Context {
  Tab steps() override {
    static const Tab tab{{"s1", &PlaySpineAnimation::s1},
                         {"event", g_t::empty_event},
                         {"final", &PlaySpineAnimation::final}};
    return tab;
  }
  void s1(const Args& args) {
    figure_ = Weak<Skeleton>(args[0].object<Skeleton>());
    if (!figure_) throw Error("playSpineAnimation: there is no figure");
    // Set before the animation starts, so that its completion can't be missed. The name is
    // compared because the figure may also report other animations that end.
    figure_->onComplete([name = args[1].text(), end = ending()](const std::string& ended) {
      if (ended == name) end();
    });
    figure_->setAnimation(0, args[1].text(), false);
  }
  void final() {
    // The callback belongs to this context, so it is removed with it, provided that the figure
    // still exists.
    if (figure_) figure_->onComplete({});
  }
  Weak<Skeleton> figure_;
};

}  // namespace

namespace g_t {

const Tab& waitMessageTab() {
  static const Tab tab{{"s1",
                        [](Context& c, const Args& args) {
                          nameIt(c, "waitMessage");
                          waitFor(c, args[0], {});
                        }},
                       {"event", empty_event}};
  return tab;
}

const Tab& waitMessageWithFilterTab() {
  static const Tab tab{{"s1",
                        [](Context& c, const Args& args) {
                          nameIt(c, "waitMessageWithFilter");
                          waitFor(c, args[0], args[1]);
                        }},
                       {"event", empty_event}};
  return tab;
}

const Tab& clickTab() {
  static const Tab tab = tabOf<Click>();
  return tab;
}

const Tab& playSpineAnimationTab() {
  static const Tab tab = tabOf<PlaySpineAnimation>();
  return tab;
}

// Waits in two ways, and the first to finish ends the tab: the callback at the end of the
// sequence, or a delay as long as the action, followed by s3. The delay ends the wait even if the
// node never completes the sequence, for example because its actions were stopped.
const Tab& waitForActTab() {
  static const Tab tab{{"s1",
                        [](Context& c, const Args& args) {
                          nameIt(c, "waitForAct");
                          Ref<Node> node = args[0].object<Node>();
                          Action action(args[1].object<Motion>());
                          if (!node || !action.motion()) throw Error("waitForAct: nothing to run");
                          node->run(::sequence({action, c.ending()}));
                          c.thenCall(delay(action.duration()), "s2");
                        }},
                       {"s3", [](Context& c) { c.thenStop(); }},
                       {"event", empty_event}};
  return tab;
}

// Passes on the motion inside the action, since arguments travel as objects; s1 builds an action
// from it again.
TabCall WaitForAct::operator()(Node& node, const Action& action) const {
  return ReadyTab::operator()(&node, action.motion());
}

}  // namespace g_t
