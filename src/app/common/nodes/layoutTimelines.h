// Plays what the layouts hold as timelines, also on clocks of their own.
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

// Plays the layout's timeline on the node, from that frame on; without a node on a new one made
// from the layout. Nothing without a name.
LayoutAnimation VornDCreatAnimation(std::string_view layout, Node* node = nullptr, bool loop = true,
                                    double speed = 1, int from = 0);

struct AnimationParam {
  std::string cssFileName;
  Node* animationNode = nullptr;
  bool loop = true;
  double speed = 1;
  // The frames to play, which are given together; else the whole timeline.
  std::optional<int> startIndex = {}, endIndex = {};
  Ref<Scheduler> scheduler = {};
  Ref<ActionManager> actionManager = {};
  bool bForceResetScheduler = false;  // also for a node that was given
};
// The same over a range; the node's field `action` holds the timeline.
Ref<Node> VornDCreatAnimationParam(const AnimationParam& param);
Ref<Node> VornDCreatAnimationEx(std::string_view layout, Node* node = nullptr, bool loop = true,
                                double speed = 1, std::optional<int> startIndex = {},
                                std::optional<int> endIndex = {});

struct FrameEvent {
  std::string name;
  Fn<void()> call;
};
// Hears of these events in place of those before.
void VornDSetFrameEventCallBack(Timeline* action, const std::vector<FrameEvent>& params);

// Ends the timeline, and places the target's nodes as that of the named layout begins.
void VornDSetLayout(Node* target, Timeline* layout, std::string_view name);
// The layout that has the node's name is read again when it is next used.
void VornDRemoveLayout(const Node& target);

// Who drives the node's timers and actions; null leaves it as it is.
void VornDSetNodeSchedulerAndManager(Node* node, const Ref<Scheduler>& scheduler,
                                     const Ref<ActionManager>& actionManager);
void VornDSetNodesSchedulerAndManager(const std::vector<Node*>& nodes,
                                      const Ref<Scheduler>& scheduler,
                                      const Ref<ActionManager>& actionManager);

// Opens the title of a pop-up and lets it shine from then on.
void VornDPlayVCommonPopBoxTitleNodeAni(const Node& parentNode, bool hideLianJieDian = false);
