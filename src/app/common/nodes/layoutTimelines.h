// Plays the timelines of layouts. The caller may give the played nodes a scheduler of their own.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/layout/timeline.h"

class Node;
class Scheduler;

struct LayoutAnimation {
  Ref<Node> node;
  Ref<Timeline> action;
};

// Plays the layout's timeline from the frame `from`: on the given node, or on a new one made from
// the layout. Does nothing without a layout name.
LayoutAnimation VornDCreatAnimation(std::string_view layout, Node* node = nullptr, bool loop = true,
                                    double speed = 1, int from = 0);

struct AnimationParam {
  std::string cssFileName;
  Node* animationNode = nullptr;
  bool loop = true;
  double speed = 1;
  // The frames to play; the whole timeline unless both are given.
  std::optional<int> startIndex = {}, endIndex = {};
  Ref<Scheduler> scheduler = {};
  Ref<ActionManager> actionManager = {};
  // Also sets the scheduler and the action manager of a given `animationNode`, not only of a new
  // node.
  bool bForceResetScheduler = false;
};
// Plays a layout's timeline, or a range of its frames. The returned node's field `action` holds the
// timeline.
Ref<Node> VornDCreatAnimationParam(const AnimationParam& param);
Ref<Node> VornDCreatAnimationEx(std::string_view layout, Node* node = nullptr, bool loop = true,
                                double speed = 1, std::optional<int> startIndex = {},
                                std::optional<int> endIndex = {});

struct FrameEvent {
  std::string name;
  Fn<void()> call;
};
// Replaces the handlers of the timeline's events.
void VornDSetFrameEventCallBack(Timeline* action, const std::vector<FrameEvent>& params);

// Stops the timeline, and puts the target's nodes where they are in the first frame of the named
// layout's timeline.
void VornDSetLayout(Node* target, Timeline* layout, std::string_view name);
// Drops the cached layout with the node's name, so that it is read again when it is next used.
void VornDRemoveLayout(const Node& target);

// Sets what drives the node's timers and actions; null changes nothing.
void VornDSetNodeSchedulerAndManager(Node* node, const Ref<Scheduler>& scheduler,
                                     const Ref<ActionManager>& actionManager);
void VornDSetNodesSchedulerAndManager(const std::vector<Node*>& nodes,
                                      const Ref<Scheduler>& scheduler,
                                      const Ref<ActionManager>& actionManager);

// Plays the opening of a pop-up's title, then repeats its shine.
void VornDPlayVCommonPopBoxTitleNodeAni(const Node& parentNode, bool hideLianJieDian = false);
