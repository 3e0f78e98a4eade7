/*
 * Shows a skill's icon, lock and level, and opens a tip while a finger rests on it. initData
 * stores the skill, and OpenTooltip later builds the text from that stored copy, so it has to run
 * first. At most one tip per view is open, tracked by tip_. The awakened variant turns a raw
 * record into a skill and then uses the same display.
 */
#include "app/facade/army/heroDetailSkillSingle.h"

#include "app/common/dialogs/tipPlacement.h"
#include "app/common/language/i18n.h"
#include "app/common/panels/panelFactory.h"
#include "engine/layout/layout.h"
#include "engine/scene/touch.h"

VIEW_CLASS(heroDetailSkillSingle);
VIEW_OPERATION(heroDetailSkillSingle, OpenTooltip);
VIEW_SAMPLE(heroDetailSkillSingle,
            [] { return Args{heroSkillltCtrl::generateFullHeroSkillList(1404, 3)[1]}; });

Ref<Node> heroDetailSkillSingle::makeNode(const ViewTarget& target) {
  return target.node ? target.node : loadLayout("heroDetailSkillSingle");
}

void heroDetailSkillSingle::ctor(const Args& params) {
  // Lets touches pass on, so that a list around the skill can still scroll.
  button_->setSwallowsTouches(false);
  button_->onTouch([this](const Touch& touch) {
    if (touch.phase == TouchPhase::Began) OpenTooltip();
    // Lifting the finger or a cancelled touch closes the tip. A move closes it only once it counts
    // as a drag, so a slight tremble doesn't.
    if (touch.phase != TouchPhase::Began && (touch.phase != TouchPhase::Moved || touch.isDragged))
      closeTooltip();
  });
  if (params[0].isTable()) initData(params[0].table());
}

void heroDetailSkillSingle::initData(const HeroSkill& skill) {
  skill_ = skill;
  picture_->setFrame(heroSkillltCtrl::getSkillIcon(skill.id()));
  picture_->setGray(!skill.isUnlock());
  lock_->setVisible(!skill.isUnlock());
  bool hasLevel = skill.isUnlock() && skill.lv() > 0;
  // The cast gives both pointers one type, which the braced list needs.
  for (Node* part : {&*levelGround_, static_cast<Node*>(&*level_)}) part->setVisible(hasLevel);
  level_->setText(i18n("common_text_lv", {{"lv", skill.lv()}}));
}

// Call it after initData, which decides anew whether the level shows.
void heroDetailSkillSingle::hideLevel() {
  levelGround_->setVisible(false);
  level_->setVisible(false);
}

void heroDetailSkillSingle::OpenTooltip() {
  // Removes a tip that is still open; otherwise tip_ would lose track of it.
  closeTooltip();
  auto [name, value] = heroSkillltCtrl::getSkillEffect(skill_.id(), skill_.lv());
  std::string content = name + " " + value;
  if (!skill_.isUnlock())
    content += "\n" + i18n("hero_skill_locked", {{"star", skill_.unlockStar()}});
  Handle<basePanel> tip = VornDCreatePanel("heroSkillTip");
  tip->initData(
      {Table{{"title", heroSkillltCtrl::getSkillName(skill_.id())}, {"content", content}}});
  // A weak reference, because the tip may be gone before closeTooltip runs.
  tip_ = tip.node().get();
  VornDFAutoAlignCommonItemTipsEx(&node(), *button_, *tip);
}

void heroDetailSkillSingle::closeTooltip() {
  if (tip_) tip_->removeFromParent();
  tip_ = nullptr;
}

// A skill that an awakened hero has in the given slot.
class heroAwakeSingle : public heroDetailSkillSingle {
 public:
  // The hero's id has no effect; slot and record are enough.
  void initData(HeroId heroId, int slot, const Table& record) { showSkill(slot, record); }
  void showSkill(int slot, const Table& record) {
    // Works on a copy, so the slot and lock state set here don't reach the caller's record.
    HeroSkill skill = record.copy();
    skill.slotIdx(slot);
    // Level 0 means not yet unlocked: the icon is grey, with a lock and no level.
    skill.isUnlock(skill.lv() > 0);
    heroDetailSkillSingle::initData(skill);
  }
};
VIEW_CLASS(heroAwakeSingle, .layout = "heroDetailSkillSingle");
VIEW_OPERATION(heroAwakeSingle, initData);
VIEW_OPERATION(heroAwakeSingle, showSkill);
