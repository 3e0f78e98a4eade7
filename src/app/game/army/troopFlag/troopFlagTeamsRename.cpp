/*
 * Checks a typed formation name and stores it once it passes. ctor collects the names in use and
 * connects the field and the button, then initData picks the formation and shows its current name
 * as the placeholder. An edit leads to updateView, which gets the verdict from errorOf, keeps it
 * in isValid_ and shows it through the virtual hooks for look, length and button state. A click
 * runs the same check again before the name goes to armyCtrl and the box closes.
 */
#include "app/game/army/troopFlag/troopFlagTeamsRename.h"

#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/language/markupText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/labels/labels.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/services/sound.h"
#include "app/common/strings/util_utf8.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/state/chat/shieldedWordsltCtrl.h"
#include "app/state/city/armyCtrl.h"

VIEW_CLASS(troopFlagTeamsRename, .height = 960);
VIEW_SAMPLE(troopFlagTeamsRename, [] { return Args{1}; });

namespace {

constexpr int kComparedFormations = 4;

}  // namespace

troopFlagTeamsRename::Look troopFlagTeamsRename::look() const {
  return {"common_choose_right.png", "common_choose_wrong.png", {190, 170, 140}, {190, 40, 40}};
}

void troopFlagTeamsRename::ctor(const Args&) {
  isHaveTextField = true;
  // Formations are numbered from 1. One without a name adds an empty string, so the list has an
  // entry for each number.
  for (int i = 1; i <= kComparedFormations; ++i)
    txtTeamNames_.push_back(module<armyCtrl>().getArmyCompileName(i).value_or(""));
  showTitle(*this, i18n("common_text_2149"));
  warning_->setText(i18n("chuzheng_text_02"));
  mark_->setVisible(false);
  rename_->setTitle(i18n("common_text_204"));
  field_->setMaxLength(kLimitCharCount);
  field_->onEdit([this](EditEvent event) {
    if (event == EditEvent::Changed) updateView();
  });
  rename_->onClick([this] { btnRenameClick(); });
}

void troopFlagTeamsRename::initData(const Args& data) {
  troopID_ = data[0].integer();
  defaultName_ = module<armyCtrl>().getArmyCompileName(troopID_);
  showPlaceholder();
}

void troopFlagTeamsRename::showPlaceholder() {
  field_->setPlaceholder(defaultName_.value_or(i18n("common_text_362")));
}

// The first rule that fails decides the message. With the limit of 3, a name that counts as 4 gets
// the length text, unless the shielded word check has caught it before.
std::string troopFlagTeamsRename::errorOf(const std::string& name) const {
  const int length = SubStringGetTotalIndex(name);
  const std::string illegal = i18n("common_text_366");
  if (!name.empty() && shieldedWordsltCtrl::isNameShieldWord(name)) return illegal;
  if (length > kLimitCharCount) return i18n("chuzheng_text_02");
  if (length < MIN_FLAGTEAM_NAME_LEN)
    return i18n("common_text_1442", {{"num", MIN_FLAGTEAM_NAME_LEN}});
  // front() needs a non-empty string, so the check for the minimum length has to stay above this
  // line.
  if (name.front() == '(') return i18n("common_text_367");
  const bool isTaken = std::ranges::find(txtTeamNames_, name) != txtTeamNames_.end();
  const bool isLegal = VornDIsStringStartOrEndWithSpace(name) &&
                       serviceFunctions::isMatchEnNumAndArPerfectly(name) && !isTaken &&
                       VornDIsUtf8String(name);
  return isLegal ? "" : illegal;
}

void troopFlagTeamsRename::updateView() {
  const std::string name = field_->text(), error = errorOf(name);
  const int length = SubStringGetTotalIndex(name);
  isValid_ = error.empty();
  mark_->setVisible(true);
  mark_->showFrame(isValid_ ? look().right : look().wrong);
  // A valid name shows how many characters are left: with length 2 and the limit 3 that is 1.
  // Longer names have failed in errorOf, so the count can't become negative.
  warning_->setText(isValid_ ? i18n("common_text_364", {{"count", kLimitCharCount - length}})
                             : error);
  warning_->setTextColor(isValid_ ? look().rightColor : look().wrongColor);
  showLength(length);
  setSendable(isValid_);
}

void troopFlagTeamsRename::btnRenameClick() {
  // Nothing in ctor disables the button, so a click can come before the first edit. isValid_ is up
  // to date only after this call.
  updateView();
  if (!isValid_) return;
  VornDPlaySound();
  const std::string name = field_->text();
  module<armyCtrl>().setArmyCompileName(troopID_, name);
  closePanel();
}
