// The skill screen's animations for a new soldier or skill.
#include <algorithm>

#include "app/common/nodes/nodeLookup.h"
#include "app/common/tabMachine/g_t.h"
#include "app/game/army/specialSoldiers/specialSoldierSkillView.h"

namespace {

// The duration follows from the length: a segment 125 wide takes half a second, so long and short
// ones grow at the same pace.
constexpr double kLineSpeed = 250;  // points per second
constexpr double kFillTime = 0.5;
constexpr int kStages = 6;

// Shows the node and widens it to its full width.
Tab widen(Node& node, double fullWidth, double seconds) {
  // The tween is called under the name s2, and no step s3 follows, so the animation is over when
  // the full width is reached.
  return {{"s1", [node = Ref<Node>(&node), fullWidth, seconds](Context& c) {
             node->setVisible(true);
             c.call(g_t::tween([node](double width) { node->setSize(width, node->height()); }, 0,
                               fullWidth, seconds),
                    "s2");
           }}};
}

}  // namespace

Tab specialSoldierSkillView::tabLineAnimation(Node& line) {
  g_t::Entries segments;
  // Segments are numbered from 1, and the first missing number ends the search. Their bases are
  // all shown at once, while the lines on them grow one after another.
  for (int i = 1; Node* segment = line.child("Node_" + std::to_string(i)); ++i) {
    Node& base = segment->at("Image_base");
    base.setVisible(true);
    segments.push_back(widen(segment->at("Image_line"), base.width(), base.width() / kLineSpeed));
  }
  return g_t::seqWithArray(std::move(segments));
}

Tab specialSoldierSkillView::animation(const SpecialSoldier& soldier, const Tab& steps) {
  // The animation can end after its screen is gone, so the last step checks the weak reference
  // before it touches any member.
  const Weak<View> self(this);
  return steps.with({{"final", [this, self, soldier](Context&) {
                        if (!self) return;
                        // The row is refreshed only at the end, so that it doesn't show the final
                        // state before the animation has reached it.
                        refreshSpecialInfo(soldier);
                        mask_->setVisible(false);
                      }}});
}

Tab specialSoldierSkillView::tabEvolveAnimation(const SpecialSoldier& soldier) {
  const auto line = [this, soldier](int index) -> Tab {
    Node* shown = findRow(soldier);
    const int tid = soldier.skill(index);
    // A missing row or a locked skill gives an empty step, so that the lines joined with it can
    // still finish.
    if (!shown || !tid || !specialSoldierRules::isUnlocked(tid)) return {{"s1", g_t::empty_fun}};
    return tabLineAnimation(shown->at("Node_special_" + std::to_string(index)));
  };
  return animation(soldier, {{"s1",
                              [this, soldier, line](Context& c) {
                                // Stops before the mask is shown if the soldier has no row on the
                                // screen.
                                if (!findRow(soldier)) return c.thenStop();
                                mask_->setVisible(true);
                                // The line of skill 2 runs alone; those of skills 1 and 3 follow
                                // together. Each looks up its row only when it starts.
                                c.call(line(2), "s2");
                              }},
                             {"s3", [line](Context& c) {
                                c.call(g_t::joinWithArray({line(1), line(3)}), "s4");
                              }}});
}

Tab specialSoldierSkillView::fillStage(Node& mask) {
  return widen(mask, mask.at("Image_stage").width(), kFillTime);
}

Tab specialSoldierSkillView::tabUpgradeAnimation(const SpecialSoldier& soldier, int asked) {
  // Keeps the index within the skills that have nodes: 0 becomes 1, and anything above kSkills
  // becomes kSkills.
  const int index = std::clamp(asked, 1, kSkills);
  const Tab steps{
      {"s1",
       [this, soldier](Context& c) {
         Node* shown = findRow(soldier);
         const State state = stateOf(soldier);
         if (!shown || !state.info) return c.thenStop();
         mask_->setVisible(true);
         // Filling the last stage raises the rank, which resets the stage to 0.
         const int stage = state.info->getStage() ? state.info->getStage() : kStages;
         c.call(fillStage(shown->at("Node_stage_" + std::to_string(stage)).at("Panel_mask")), "s2");
       }},
      {"s3",
       [this, soldier, index](Context& c) {
         // Row and state are looked up again, because both may have changed while the stage was
         // filling.
         Node* shown = findRow(soldier);
         const State state = stateOf(soldier);
         if (!shown || !state.info) return c.thenStop();
         // Stage 0 means that the rank has just risen, so its icon and text change now, ahead of
         // the full refresh in the last step.
         if (state.info->getStage() == 0) {
           Node& rank = shown->at("Node_progress");
           rank.at("Image_star").showFrame(specialSoldierRules::rankIcon(state.info->getStar()));
           setChildText(rank, "Text_progress",
                        specialSoldierRules::rankText(state.info->getStar()));
         }
         // The line to a skill is drawn only if this upgrade newly unlocked it; otherwise the
         // animation ends with the filled stage.
         if (!isNewUnLockSkill(soldier, index) || !state.isUnlocked) return c.thenStop();
         c.call(tabLineAnimation(shown->at("Node_unLock_" + std::to_string(index))), "s4");
       }},
      {"isUnLockNew", [this, soldier, index](Context&) {
         const std::optional<SpecialSoldier> following = next(soldier);
         return isNewUnLockSkill(soldier, index) && following &&
                stateOf(*following).technology.isOpened();
       }}};
  return animation(soldier, steps);
}
