/*
 * Finds or loads a node, starts a layout's timeline on it and hands back both.
 * VornDCreatAnimationEx only packs its arguments for VornDCreatAnimationParam, which can also
 * limit the frames and set what drives the node; VornDCreatAnimation is the shorter path without
 * these. A missing name or a layout that can't be loaded gives an empty result instead of an
 * error, so callers have to check it before they use the node or the timeline.
 */
#include "app/common/nodes/layoutTimelines.h"

#include "app/common/nodes/nodeLookup.h"
#include "engine/layout/layout.h"
#include "engine/scene/node.h"

namespace {

// A given node wins, and nothing is loaded then; the name still tells the callers which timeline
// to play on it.
Ref<Node> nodeToPlayOn(std::string_view layout, Node* given) {
  return given ? Ref<Node>(given) : tryLoadLayout(layout);
}

}  // namespace

LayoutAnimation VornDCreatAnimation(std::string_view layout, Node* node, bool loop, double speed,
                                    int from) {
  if (layout.empty()) return {};
  Ref<Node> target = nodeToPlayOn(layout, node);
  if (!target) return {};
  TimelineRange range{.from = from, .isLooped = loop, .speed = speed};
  return {target, playTimeline(*target, layout, range)};
}

Ref<Node> VornDCreatAnimationParam(const AnimationParam& param) {
  if (param.cssFileName.empty()) return nullptr;
  Ref<Node> node = nodeToPlayOn(param.cssFileName, param.animationNode);
  if (!node) return nullptr;
  // Done before the timeline starts below, so that it starts on a node that already has its final
  // scheduler and action manager.
  if (!param.animationNode || param.bForceResetScheduler)
    VornDSetNodeSchedulerAndManager(node.get(), param.scheduler, param.actionManager);
  TimelineRange range{.isLooped = param.loop, .speed = param.speed};
  // A single end is ignored: with only `startIndex` 30, the range keeps its default frames.
  if (param.startIndex && param.endIndex) {
    range.from = *param.startIndex;
    range.to = *param.endIndex;
  }
  Ref<Timeline> action = playTimeline(*node, param.cssFileName, range);
  // Only the node is returned, so this field is the caller's way to the timeline, for instance to
  // pass it to VornDSetFrameEventCallBack.
  node->fields().set("action", Value(action));
  return node;
}

Ref<Node> VornDCreatAnimationEx(std::string_view layout, Node* node, bool loop, double speed,
                                std::optional<int> startIndex, std::optional<int> endIndex) {
  return VornDCreatAnimationParam({.cssFileName = std::string(layout),
                                   .animationNode = node,
                                   .loop = loop,
                                   .speed = speed,
                                   .startIndex = startIndex,
                                   .endIndex = endIndex});
}

void VornDSetFrameEventCallBack(Timeline* action, const std::vector<FrameEvent>& params) {
  // An empty list leaves the present handlers in place, so it can't be used to remove them. A list
  // with one event, however, drops the handlers of all the others.
  if (!action || params.empty()) return;
  action->clearEvents();
  for (const FrameEvent& event : params) action->onEvent(event.name, event.call);
}

void VornDSetLayout(Node* target, Timeline* layout, std::string_view name) {
  if (!target || !layout || name.empty()) return;
  // The running timeline has to stop first, or it would go on moving the nodes away from the frame
  // set next.
  layout->stop();
  make<Timeline>(*target, name)->hold(0);
}

void VornDRemoveLayout(const Node& target) { clearLayout(target.name()); }

void VornDSetNodeSchedulerAndManager(Node* node, const Ref<Scheduler>& scheduler,
                                     const Ref<ActionManager>& actionManager) {
  if (!node) return;
  if (scheduler) node->setScheduler(scheduler);
  if (actionManager) node->setActionManager(actionManager);
}

void VornDSetNodesSchedulerAndManager(const std::vector<Node*>& nodes,
                                      const Ref<Scheduler>& scheduler,
                                      const Ref<ActionManager>& actionManager) {
  for (Node* node : nodes) VornDSetNodeSchedulerAndManager(node, scheduler, actionManager);
}

// The title's name is also the name of the layout that holds its timeline, so the two must be
// renamed together. Without the title nothing is played; without the joint the title still plays.
void VornDPlayVCommonPopBoxTitleNodeAni(const Node& parentNode, bool hideLianJieDian) {
  constexpr const char* kTitle = "commonPopBoxTitleNode_1";
  constexpr int kShine = 90;  // the frame from which the shine repeats
  Node* title = VornDGetChildByName(&parentNode, kTitle);
  if (!title) return;
  Node* joint = VornDGetChildByName(title, "Node_lianjiedian");
  if (joint && hideLianJieDian) joint->setVisible(false);
  Ref<Timeline> opening = VornDCreatAnimation(kTitle, title, false).action;
  // The handler is stored in the timeline itself, so a strong reference here would make the
  // timeline keep itself alive. The opening is played without a loop, and this event moves it on
  // to the shine.
  opening->onEvent("openwhite", [timeline = Weak<Timeline>(opening)] {
    if (timeline) timeline->play({.from = kShine});
  });
}
