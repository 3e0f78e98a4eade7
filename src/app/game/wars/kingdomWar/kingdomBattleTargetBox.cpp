/*
 * Draws one stage's chest and opens its details on a tap. `initWithData` keeps the record that it
 * draws, and `open` later uses that copy, so the data must be set before a tap can show the right
 * chest.
 */
#include "app/game/wars/kingdomWar/kingdomBattleTargetBox.h"

#include <algorithm>

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/edition.h"
#include "app/constdef/world/conquestWarDef.h"

VIEW_CLASS(kingdomBattleTargetBox);

namespace {

constexpr Color kReached{255, 238, 187}, kGray{175, 175, 175};
constexpr int kPictures = 4;

bool isForOthers(const StageChest& chest) {
  return chest.alliance() && chest.isReceived() == gAllianceReceiveStatus::CANNOT_RECEIVE;
}

}  // namespace

std::string chestPicture(int stage, bool isReached) {
  // This edition has one picture for both states and uses number 3 for a stage outside 1 to 4. The
  // other edition takes the nearest number, so stage 7 gets box 4.
  if (!gzym())
    return "shenshouzhinu" + std::to_string(stage >= 1 && stage <= kPictures ? stage : 3) + ".png";
  return "monsterpalace_box" + std::to_string(std::clamp(stage, 1, kPictures)) +
         (isReached ? ".png" : "_close.png");
}

void kingdomBattleTargetBox::ctor(const Args&) {
  setIsShowEffect(false);
  bindCellTap(node().at("btn_box"), [this] { open(); });
}

void kingdomBattleTargetBox::setIsShowEffect(bool isShown) {
  for (const char* effect : {"Node_effect_bg", "Node_effect_top", "Node_effect_mid"})
    node().at(effect).setVisible(isShown);
}

void kingdomBattleTargetBox::initWithData(const StageChest& chest) {
  chest_ = chest;
  // A chest without `curGoal` counts as reached, and so does a score equal to the goal.
  const bool isReached = !chest.curGoal() || *chest.curGoal() >= chest.goal();
  score_->setText(thousandsText(chest.goal()));
  // An alliance chest that the player cannot receive stays gray even when reached, though its tick
  // is still shown.
  if (!gzym()) score_->setTextColor(isReached && !isForOthers(chest) ? kReached : kGray);
  node().at("icon_yes").setVisible(isReached);
  node().at("img_box").showFrame(chestPicture(chest.index(), isReached));
}

void kingdomBattleTargetBox::open() {
  if (isForOthers(chest_)) return void(VornDShowMsgTip(i18n("common_text_3152")));
  openPanel("kingdomBattleTargetBoxDetail", {chest_});
}
