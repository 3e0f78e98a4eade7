/*
 * Builds a scrolling column of soldiers of one kind and passes taps on to the flow. `initData`
 * sets the kind, and `showList` fetches `soldiers_`, makes and places a row for each and binds its
 * taps. Every refresh goes through `refreshRow`, which reads the soldier's state once and hands it
 * to the methods that fill the parts of the row. Rows are found again by army id, so they outlive
 * a newly fetched `soldiers_`. At most one rank tip is open, and `tip_` remembers it.
 */
#include "app/game/army/specialSoldiers/specialSoldierSkillView.h"

#include <algorithm>

#include "app/common/effects/drawingNodes.h"
#include "app/common/effects/grayNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/screenFit.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/constdef/player/specialSoldierDef.h"
#include "app/state/city/armyDesRead.h"
#include "app/state/city/collegeDesRead.h"

VIEW_CLASS(specialSoldierSkillView);
VIEW_SAMPLE(specialSoldierSkillView, [] { return Args{gSpecialSoldierType::infantry}; });
VIEW_PHASE(specialSoldierSkillView, topRank, [] { return Args{gSpecialSoldierType::charists}; });

namespace {

// Margins above the first and below the last row, then the row heights. The last row is lower, as
// it has no lines to a next soldier.
constexpr double kBegin = 20, kEnd = 5, kRow = 370, kLastRow = 350;
constexpr Size kLockedText{267, 53}, kEvolvedText{293, 53}, kRankName{96, 30}, kSkillName{145, 30};
constexpr Color kCurrentRank{162, 43, 1}, kOtherRank{35, 35, 35};
constexpr Color kSkillOpen{75, 25, 5}, kSkillLocked{65, 65, 65}, kUnmet{255, 25, 25};
constexpr Color kTopLevel{88, 255, 22}, kBelow{255, 255, 255}, kLockedLevel{164, 164, 164};
constexpr const char* kRankEffect = "specialSoldier_Effect_2";

// Indexed by rank minus 1, so there must be as many names as `kTopRank`.
const char* const kRankNames[] = {"specialsoldier_text_60", "specialsoldier_text_61",
                                  "specialsoldier_text_62", "specialsoldier_text_63",
                                  "specialsoldier_text_64", "specialsoldier_text_65"};

std::string numbered(const char* name, int number) { return name + std::to_string(number); }

// Each segment holds a lit and an unlit picture, and exactly one of them is shown.
void lightLine(Node& line, bool isLit) {
  for (const Ref<Node>& segment : line.children()) {
    segment->at("Image_line").setVisible(isLit);
    segment->at("Image_base").setVisible(!isLit);
  }
}

}  // namespace

void specialSoldierSkillView::ctor(const Args&) {
  template_->setVisible(false);
  mask_->setVisible(false);
  // A touch that turns into something else ends as canceled, so both phases have to close the tip.
  scroll_->onTouch([this](const Touch& touch) {
    if (touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Canceled) closeRankTip();
  });
}

// Upgrades of the college and of the training buildings unlock more soldiers and skills.
void specialSoldierSkillView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_SERVER_MAINCITYVIEW_BUILDINFO_QUEUE_END",
                  [this](const Table&) { refreshRows(); });
}

// Keeps the list, the positions and the scroll offset; only the contents of the rows change.
void specialSoldierSkillView::refreshRows() {
  for (const SpecialSoldier& soldier : soldiers_) refreshRow(soldier);
}

void specialSoldierSkillView::initData(const Args& data) {
  kind_ = data[0].integer();
  showTitle(*this, specialSoldierRules::kindName(kind_));
  showList();
}

// Rows are placed at negative heights below `rows_`, which is then raised to the top of the inner
// area. Two rows of 370 and a last one of 350 start at 20, 390 and 760 and end at 1110, so the
// inner height is 1115, or that of the view if this is greater.
void specialSoldierSkillView::showList() {
  soldiers_ = sortList(specialSoldierltCtrl::getSpecialListByType(kind_));
  double y = kBegin;
  for (const SpecialSoldier& soldier : soldiers_) {
    const double height = refreshRow(soldier);
    Node& shown = row(soldier);
    shown.setPosition(0, -y);
    bindRow(shown, soldier);
    y += height;
  }
  const double height = std::max(y + kEnd, scroll_->height());
  scroll_->setInnerSize({scroll_->width(), height});
  rows_->setY(height);
  scroll_->jumpToTop();
}

// The handlers hold their own copy of the soldier, because `soldiers_` is replaced when the list
// is fetched again. They change nothing here: the flow receives the message and decides what to
// open.
void specialSoldierSkillView::bindRow(Node& row, const SpecialSoldier& soldier) {
  bindCellTap(row.at("Button_special"), [this, soldier] {
    tell({{"name", "special_soldier"}, {"info", soldier}});
  });
  for (int i = 1; i <= kSkills; ++i)
    bindCellTap(row.at(numbered("Node_skill_", i)).at("Image_bg"), [this, soldier, i] {
      tell({{"name", "upgrade_skill"}, {"info", soldier}, {"index", i}});
    });
  // Taps on the star don't reach the list, which would close the tip immediately.
  Node& star = row.at("Node_progress").at("Image_star");
  // Closes the tip of another row first, since `tip_` can remember only one.
  bindCellTap(star, [this, &row] {
    closeRankTip();
    Node& tip = row.at("Node_star_tip");
    tip.setVisible(true);
    tip_ = Weak<Node>(&tip);
  });
  star.setSwallowsTouches(true);
}

// `tip_` is weak, so a tip whose row has been removed is simply skipped. Calling this with no open
// tip does nothing.
void specialSoldierSkillView::closeRankTip() {
  if (tip_) tip_->setVisible(false);
  tip_ = {};
}

// ---- states of soldiers and skills

specialSoldierSkillView::State specialSoldierSkillView::stateOf(
    const SpecialSoldier& soldier) const {
  return {module<armyCtrl>().getArmySpecialInfo(soldier.armyID()),
          specialSoldierRules::isUnlocked(soldier.technologyID()),
          specialSoldierRules::technology(soldier.technologyID(), soldier.technologyType())};
}

// Compares army ids and not objects, because the caller's soldier may come from an earlier fetch
// of the list.
std::optional<SpecialSoldier> specialSoldierSkillView::next(const SpecialSoldier& soldier) const {
  for (int i = 1; i < soldiers_.size(); ++i)
    if (soldiers_[i].armyID() == soldier.armyID()) return soldiers_[i + 1];
  return {};
}

// A skill id of 0 means that the soldier has no skill at this index; the first skill then stands
// in for it.
int specialSoldierSkillView::skillOf(const SpecialSoldier& soldier, int index) {
  return soldier.skill(index) ? soldier.skill(index) : soldier.skill(1);
}

// True at level 1 only. At level 2 this is false, while `isUnLockSkill` still holds.
bool specialSoldierSkillView::isNewUnLockSkill(const SpecialSoldier& soldier, int index) const {
  return specialSoldierRules::technology(skillOf(soldier, index), soldier.technologyType())
             .currentLevel() == 1;
}

bool specialSoldierSkillView::isUnLockSkill(const SpecialSoldier& soldier, int index) const {
  return specialSoldierRules::technology(skillOf(soldier, index), soldier.technologyType())
             .currentLevel() >= 1;
}

// Fetches the list again before looking for the soldier, so the row shows its new data. The next
// soldier is refreshed too, as its own state may have changed with this one. If the soldier isn't
// in the list, no row changes.
void specialSoldierSkillView::refreshSpecialInfo(const SpecialSoldier& soldier, int) {
  soldiers_ = sortList(specialSoldierltCtrl::getSpecialListByType(kind_));
  for (const SpecialSoldier& current : soldiers_) {
    if (current.armyID() != soldier.armyID()) continue;
    refreshRow(current, true);
    if (const std::optional<SpecialSoldier> following = next(current)) refreshRow(*following);
    return;
  }
}

// ---- a row

Node* specialSoldierSkillView::findRow(const SpecialSoldier& soldier) const {
  return rows_->child(numbered("Node_single_", soldier.armyID()));
}

Node& specialSoldierSkillView::row(const SpecialSoldier& soldier) {
  if (Node* made = findRow(soldier)) return *made;
  Node* made = rows_->add(template_->clone());
  // This name is how `findRow` recognises the row later, so both must build it in the same way.
  made->setName(numbered("Node_single_", soldier.armyID()));
  VornDCreatAnimation("specialSoldierSkillSingle", made);
  setTiled(made->at("Image_info_bg"));
  return *made;
}

// Fills the whole row and returns the height it takes, which `showList` adds up. The row is a
// clone of the hidden template, so it has to be made visible.
double specialSoldierSkillView::refreshRow(const SpecialSoldier& soldier, bool hasEffect) {
  Node& shown = row(soldier);
  shown.setVisible(true);
  const State state = stateOf(soldier);
  const bool hasNext = next(soldier).has_value();
  showSoldier(shown, soldier, state);
  showRank(shown, state);
  showRankTip(shown, state);
  for (int i = 1; i <= kSkills; ++i)
    showSkill(shown.at(numbered("Node_skill_", i)), soldier, i, state);
  if (hasEffect) playRankEffect(shown, state);
  showLines(shown, soldier, state, hasNext);
  return hasNext ? kRow : kLastRow;
}

void specialSoldierSkillView::showSoldier(Node& row, const SpecialSoldier& soldier,
                                          const State& state) {
  const int armyId = soldier.armyID();
  const bool isOpened = state.technology.isOpened();
  Node& body = row.at("FLIP_Sprite_body");
  if (auto* icon = specialArmyTypeIcon.find(armyDesRead::getArmyType(armyId)))
    body.showFrame(*icon);
  // An evolved soldier keeps its colours even if its technology isn't opened.
  VornDSetNodeGray(&body, !isOpened && !state.isEvolved(), true);
  row.at("Image_level").showFrame(armyDesRead::getLvImg(armyId));
  setChildText(row.at("Node_info"), "Text_name", collegeDesRead::getName(soldier.technologyID()));

  const bool isTop = state.info && state.info->getStar() >= kTopRank;
  Text& about = row.at<Text>("Text_des");
  const Size room = state.isEvolved() ? kEvolvedText : kLockedText;
  about.setText("");
  auto fitted = VornDAutoFitLabel(about, room.width, room.height);
  fitted->setAutoFitString(i18n(!state.isEvolved() ? "specialsoldier_text_66"
                                : isTop            ? "specialsoldier_text_68"
                                                   : "specialsoldier_text_67"));

  Button& evolve = row.at<Button>("Button_special");
  evolve.setVisible(!state.isEvolved());
  // Evolving needs both answers: the technology is opened, and its first level is unlocked. If one
  // is missing, the button is dim.
  evolve.setBright(isOpened && state.isUnlocked);
  evolve.setTag(soldier.technologyID());
  evolve.setTitle(i18n("specialsoldier_text_26"));
}

void specialSoldierSkillView::showRank(Node& row, const State& state) {
  Node& rank = row.at("Node_progress");
  rank.setVisible(state.isEvolved());
  // Without an evolution `info` is empty, so nothing below may read it.
  if (!state.isEvolved()) return;
  const int star = state.info->getStar();
  rank.at("Image_star").showFrame(specialSoldierRules::rankIcon(star));
  setChildText(rank, "Text_progress", specialSoldierRules::rankText(star));
  Node& stages = rank.at("FNoChange_Node_stage");
  Node& lights = rank.at("FNoChange_Node_stage_ef");
  // At the top rank there is no further rank to fill, so the stages and their lights disappear.
  for (Node* part : {&stages, &lights}) part->setVisible(star < kTopRank);
  for (int i = 1; i <= int(stages.children().size()); ++i) {
    // Stages count from 1: at stage 2, the first two are filled.
    const bool isFilled = i <= state.info->getStage();
    stages.at(numbered("Node_stage_", i)).at("Panel_mask").setVisible(isFilled);
    lights.at(numbered("Sprite_stage_ef_", i)).setVisible(isFilled);
  }
}

// Marks the soldier's own rank among all ranks; one that hasn't evolved is treated as rank 1. The
// tip ends up hidden, so refreshing a row also closes its tip.
void specialSoldierSkillView::showRankTip(Node& row, const State& state) {
  Node& tip = row.at("Node_star_tip");
  setChildText(tip, "Text_star_title", i18n("specialsoldier_text_69"));
  const int own = state.isEvolved() ? state.info->getStar() : 1;
  for (int i = 1; i <= kTopRank; ++i) {
    Node& rank = tip.at(numbered("Node_star_", i));
    Text& name = rank.at<Text>("Text_name");
    VornDAutoFitLabel(name, kRankName.width, kRankName.height)
        ->setAutoFitString(i18n(kRankNames[i - 1]));
    name.setTextColor(i == own ? kCurrentRank : kOtherRank);
    rank.at("Image_icon").showFrame(specialSoldierRules::rankIcon(i));
    for (const char* mark : {"Image_bg", "Image_select"}) rank.at(mark).setVisible(i == own);
  }
  tip.setVisible(false);
}

void specialSoldierSkillView::showSkill(Node& skill, const SpecialSoldier& soldier, int index,
                                        const State& state) {
  const int tid = soldier.skill(index);
  skill.setVisible(tid != 0);
  if (!tid) return;
  // `gameGuide_getTarget` finds the skill by this tag.
  skill.setTag(tid);
  const Technology technology = specialSoldierRules::technology(tid, soldier.technologyType());
  // A skill counts as open only if the soldier has evolved as well; an unlocked technology alone
  // isn't enough.
  const bool isOpen = state.isEvolved() && specialSoldierRules::isUnlocked(tid);
  const int level = technology.currentLevel(), most = technology.maxLevel();
  Text& levels = skill.at<Text>("Text_progress");
  Text& name = skill.at<Text>("Text_name");
  levels.setText(std::to_string(level) + "/" + std::to_string(most));
  VornDAutoFitLabel(name, kSkillName.width, kSkillName.height)
      ->setAutoFitString(collegeDesRead::getName(tid));
  Node& icon = skill.at("Sprite_icon");
  icon.showFrame(VornDCheckPNG(collegeDesRead::getIcon(tid), "science_def_a_1.png"));
  VornDSetNodeGray(&icon, !isOpen, true);

  // Requirements matter only for an open skill that can still rise. At 2/5 with an unmet building,
  // name and level both turn to `kUnmet`; at 5/5 the details aren't even requested, and the level
  // gets `kTopLevel`. A lack of resources alone doesn't count as unmet.
  const bool isUnmet =
      isOpen && level < most &&
      !getCanEvolve(module<technologyCtrl>().getTechnologyDetails(tid, level, true));
  name.setTextColor(isUnmet ? kUnmet : isOpen ? kSkillOpen : kSkillLocked);
  levels.setTextColor(isUnmet         ? kUnmet
                      : !isOpen       ? kLockedLevel
                      : level >= most ? kTopLevel
                                      : kBelow);
  skill.at("Image_bg")
      .showFrame(isOpen ? "zym_lingzhu_lzjn_jnk_dl.png" : "zym_lingzhu_lzjn_jnk.png");
  skill.at("Image_48")
      .showFrame(isOpen ? "zym_tezhong_common_di.png" : "zym_tezhong_common_di2.png");
}

// The two sets of lines follow different rules. Those to the soldier's skills are lit once it has
// evolved and the skill is unlocked. Those onwards need the skill to be learnt, at level 1 or
// above, and are hidden if no soldier follows. `tid` is tested first, so the fallback to the first
// skill in `isUnLockSkill` can't light the line of a missing skill.
void specialSoldierSkillView::showLines(Node& row, const SpecialSoldier& soldier,
                                        const State& state, bool hasNext) {
  for (int i = 1; i <= kSkills; ++i) {
    const int tid = soldier.skill(i);
    lightLine(row.at(numbered("Node_special_", i)),
              state.info && tid && specialSoldierRules::isUnlocked(tid));
    Node& onwards = row.at(numbered("Node_unLock_", i));
    onwards.setVisible(hasNext);
    lightLine(onwards, state.isUnlocked && tid && isUnLockSkill(soldier, i));
  }
  row.at("Image_base_0").setVisible(hasNext);
}

// The effect node is made once and kept under its name. A run that is still playing is stopped
// before the next begins.
void specialSoldierSkillView::playRankEffect(Node& row, const State& state) {
  Node& holder = row.at("Node_effect");
  Node* effect = holder.child(kRankEffect);
  if (!effect) {
    effect = holder.add(VornDCreateCSBNode(kRankEffect));
    effect->setName(kRankEffect);
  }
  effect->stopActions();
  VornDCreatAnimation(kRankEffect, effect, false);
  effect->at("Sprite_star_ef")
      .showFrame(specialSoldierRules::rankIcon(state.info ? state.info->getStar() : 1));
}

// ---- the guide

Node* specialSoldierSkillView::gameGuide_getTarget(std::string_view itemName,
                                                   const Table& parameters) {
  // Answers only for this item name and with a `tid`, which may belong to a soldier or to one of
  // its skills. Other requests, and soldiers without a row, give null.
  if (itemName != "collegeScrollSingle" || parameters["tid"].isNothing()) return nullptr;
  const int tid = parameters["tid"].integer();
  const std::optional<SpecialSoldier> soldier =
      specialSoldierltCtrl::getSpecialInfoByTechnologyId(tid);
  Node* shown = soldier ? findRow(*soldier) : nullptr;
  if (!shown) return nullptr;
  Node* target = nullptr;
  if (tid == soldier->technologyID()) {
    target = &shown->at("Button_special");
  } else if (Node* skill = shown->at("FNoChange_Node_skill").childByTag(tid)) {
    target = &skill->at("Image_bg");
  }
  if (!target) return nullptr;

  // `room` is how far the list can scroll. The target should land in the middle of the view, and 0
  // percent is the top. With a view of 800 and `rows_` at 1200, `room` is 400; a target at 700
  // gives an offset of 300, so (400 - 300) / 400 = 25 percent. Near the ends the value would leave
  // the range, so it is clamped; a list that fits isn't moved.
  const double view = scroll_->height(), room = rows_->y() - view;
  if (room > 0) {
    const double inRow = shown->toNode(target->toWorldFromAnchor({0, 0})).y;
    const double offset = shown->y() + rows_->y() + inRow - view / 2;
    scroll_->jumpToPercent(std::clamp((room - offset) / room * 100, 0.0, 100.0));
  }
  return target;
}
