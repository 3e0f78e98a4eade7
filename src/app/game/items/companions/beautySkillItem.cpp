/*
 * Fills a skill's card from a slot record. initData() stores the slot and works out the skill's
 * type, which showName() and showDescription() then read, so they must run after it. Each child is
 * looked up by name and skipped if the layout lacks it, which lets one class serve cards with
 * different parts. initData() may be called again to show another skill on the same card.
 */
#include "app/game/items/companions/beautySkillItem.h"

#include "app/common/language/i18n.h"
#include "app/common/language/markupText.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/player/heroDef.h"
#include "app/state/companions/beautyltCtrl.h"
#include "engine/base/log.h"
#include "engine/text/text.h"

VIEW_CLASS(beautySkillItem, .isPart = true);

namespace {

// The description's height under a name, and when it stands alone.
constexpr double kBelowName = 73, kAlone = 95;

// Links a type of skill to the key of its label and to the label's colour.
struct Kind {
  int type;
  const char *text, *color;
};
constexpr const char* kOneColor = "#ffcc00";
constexpr Kind kKinds[] = {{gHeroSkillType::battle, "common_text_4270", "#e62600"},
                           {gHeroSkillType::develop, "common_text_4272", "#00b4e1"},
                           {gHeroSkillType::help, "common_text_4271", "#0fce00"}};

void show(Node& card, const char* name, bool isShown) {
  if (Node* part = card.find(name)) part->setVisible(isShown);
}

}  // namespace

Ref<Node> beautySkillItem::makeNode(const ViewTarget& target) {
  if (target.node) return target.node;
  // The empty node keeps the card usable: the lookups find no children, so nothing is drawn.
  logNote("beautySkillItem is made over a node that stands already");
  return make<Node>();
}

void beautySkillItem::ctor(const Args&) {
  show(node(), "Sprtie_lock", false);
  // The name is built from coloured tags, so markup must be on before any text is set.
  for (const char* name : {"Text_skill_name", "Text_skill_des"})
    if (auto* label = dynamic_cast<Text*>(node().find(name))) label->setMarkup(true);
}

void beautySkillItem::initData(const BeautySkillSlot& param) {
  slot_ = param;
  const bool hasSkill = !slot_.skillId().isNothing();
  const BeautySkill skill =
      hasSkill ? beautyltCtrl::getSkillConfigClient(slot_.skillId()) : BeautySkill();
  skillType_ = skill.skillType();
  // Type 0 alone isn't enough, because a card without a skill may read the same type from its
  // empty record.
  isInitiative_ = hasSkill && skillType_ == 0;

  show(node(), "Sprtie_lock", slot_.isLocked());
  if (Node* frame = node().find("Sprite_skill_frame"))
    frame->showFrame(slot_.isLocked() ? "huanzhuang_jineng02.png" : "huanzhuang_jineng01.png");
  if (Node* icon = node().find("Sprite_skill_icon")) {
    icon->setVisible(hasSkill);
    if (hasSkill) icon->showFrame(skill.skillIcon());
  }
  // A count of 0 hides the number altogether.
  show(node(), "Text_num", slot_.count() > 0);
  if (auto* count = dynamic_cast<Text*>(node().find("Text_num")))
    count->setText(thousandsText(slot_.count()));
  showName();
  showDescription();
  show(node(), "Node_initiative", isInitiative_);
}

// Builds one string from the name in white and a label for the kind in brackets.
void beautySkillItem::showName() {
  auto* label = dynamic_cast<Text*>(node().find("Text_skill_name"));
  if (!label) return;
  label->setVisible(!slot_.skillId().isNothing());
  if (slot_.skillId().isNothing()) return;
  const BeautySkill skill = beautyltCtrl::getSkillConfigClient(slot_.skillId());
  std::string name = VornDWrapHtmlTagByStyle(i18n(skill.skillName()), inColor("#ffffff"));
  auto add = [&name](const char* kind, const char* color) {
    name += VornDWrapHtmlTagByStyle(" (" + i18n(kind) + ")", inColor(color));
  };
  if (isInitiative_) add("common_text_722", kOneColor);
  // With needMultiColor a help skill's label is #0fce00; without it the label is #ffcc00 like the
  // others.
  for (const Kind& kind : kKinds)
    if (skillType_ == kind.type) add(kind.text, slot_.needMultiColor() ? kind.color : kOneColor);
  label->setText(name);
}

void beautySkillItem::showDescription() {
  auto* label = dynamic_cast<Text*>(node().find("Text_skill_des"));
  if (!label) return;
  // The card of a locked slot says when the slot opens.
  const Value shown = isInitiative_ && slot_.isLocked() ? Value() : slot_.skillId();
  // For a locked slot with an initiative skill, nothing is passed instead of the skill; the slot's
  // number still goes along.
  label->setText(
      beautyltCtrl::getSkillDes(slot_.beautyId(), slot_.cote(), shown, slot_.needMultiColor()));
  // Without this flag the description stays where the layout has put it.
  if (!slot_.needFixPosY()) return;
  const bool hasSkill = !slot_.skillId().isNothing();
  // With a name the text hangs from the top at 73; without one it is centred at 95.
  label->setVerticalAlign(hasSkill ? VerticalAlign::Top : VerticalAlign::Center);
  label->setY(hasSkill ? kBelowName : kAlone);
}
