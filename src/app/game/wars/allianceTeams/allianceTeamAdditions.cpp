// What a team adds to its army's attack, defence and life: the sum of all bonuses that the player
// has for that army.
#include <cmath>

#include "app/common/device/sdkHooks.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/language/markupText.h"
#include "app/common/language/valueTexts.h"
#include "app/common/rules/wholeAmounts.h"
#include "app/common/session/debugTools.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/edition.h"
#include "app/game/wars/allianceTeams/allianceTeamAttrView.h"
#include "app/game/wars/allianceTeams/teamTexts.h"
#include "app/state/battles/armyAdditions.h"
#include "engine/base/log.h"

namespace {

// `normal` colours the whole label; the other two colour the difference that refreshSkillDes()
// appends.
struct Colors {
  const char *normal, *increase, *decrease;
};
Colors colors() {
  return gzym() ? Colors{"#353230", "#007000", "#BE1400"} : Colors{"#ffeebb", "#00be1e", "#fa2800"};
}

}  // namespace

// Fills curArmyAdds_ with one sum per attribute, in the order of i, so that refreshSkillDes() can
// read entry i. It has to run first after a change of army or heroes. Without a selected army the
// old sums stay, but refreshSkillDes() doesn't read them then.
void allianceTeamAttrView::calAttrAdditionValues() {
  std::string breakdown = "======= 开始计算属性 =======";
  if (curSelectedArmyType_) {
    curArmyAdds_ = {};
    Table heroes;
    // Heroes keep their slot number as key, counted from 1. An id of 0 means an empty slot and is
    // left out, so the table can have gaps.
    for (int slot = 1; slot <= kSlots; ++slot)
      if (const int id = selectedHeroList_[slot - 1]) heroes.set(slot, id);
    for (int i = 1; i <= kAdditions; ++i) {
      breakdown += "\n" + teamTexts::attribute(curSelectedArmyType_, i);
      const auto shares = armyAdditions::sharesOf(curSelectedArmyType_, i, heroes);
      for (const armyAdditions::Share& share : shares)
        breakdown += "\n" + (share.label + VornDAddPercentSign(share.perMille / 10));
      breakdown += "\n";
      curArmyAdds_.push(armyAdditions::sumOf(shares));
    }
  }
  showBreakdown(breakdown);
}

// Logs how the bonuses add up, and shows the same to developers in a message box.
void allianceTeamAttrView::showBreakdown(const std::string& text) const {
  if (VornDIsDebug()) logNote(text);
  if (sdkHooks().isGameDevelop()) VornDShowMsgBox(text);
}

bool allianceTeamAttrView::isSameAddition(const Value& a, const Value& b) {
  // Compares in tenths and tolerates a difference of one, so that rounding doesn't show up as a
  // change: 120 and 121 count as the same, 120 and 122 don't.
  return std::abs(wholeBelow(a.num() * 10) - wholeBelow(b.num() * 10)) <= 1;
}

void allianceTeamAttrView::refreshSkillDes() {
  const Colors color = colors();
  const TeamPage page = stored();
  for (int i = 1; i <= kAdditions; ++i) {
    std::string line;
    if (!curSelectedArmyType_) {
      // The attribute names without an army start at common_text_319, for i = 1.
      line = i18n("common_text_" + std::to_string(318 + i)) + " " +
             leftToRight(VornDAddPercentSign("+0"));
    } else {
      const double value = curArmyAdds_[i].num(), saved = page.armyAdds()[i].num();
      line = teamTexts::attribute(curSelectedArmyType_, i) + " " + teamTexts::addition(value);
      if (page.armyType() != curSelectedArmyType_) {
        // The saved team has another army: there is nothing to compare with.
      } else if (isSameAddition(value, saved)) {
        // Takes over the saved value, so that the tiny difference isn't carried along in
        // curArmyAdds_.
        curArmyAdds_.set(i, saved);
      } else {
        // With 10 saved and 12.5 now, the change of 2.5 is added in the increase colour; a lower
        // value gets a negative change in the decrease colour.
        line +=
            " " + VornDWrapHtmlTagByStyle(teamTexts::change(value - saved),
                                          inColor(value > saved ? color.increase : color.decrease));
      }
    }
    Text& label = node().at<Text>("Text_skill_des_" + std::to_string(i));
    label.setTextColor(gHex2Color(color.normal));
    label.setText(line);
  }
}
