/*
 * Turns bonus data into coloured markup lines and lays them out in a copied panel. The line
 * functions read a dress's bonuses from its static data and pass them through `dressBonusLines`,
 * so worn and owned bonuses look alike. A screen then sizes the panel with `dressBonusHeight` and
 * passes that height and the lines to `makeDressBonuses`, which doesn't check that they fit
 * together.
 */
#include "app/game/items/dress/dressBonuses.h"

#include <algorithm>

#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/language/valueTexts.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/constdef/player/dressDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/state/dress/dressCtrl.h"
#include "app/state/dress/dressltCtrl.h"
#include "app/state/items/buffDesRead.h"

namespace {

constexpr double kStep = 30, kFrame = 28, kTitle = 14, kOrnament = 46;

}  // namespace

std::vector<int> ownedCastles() {
  std::vector<int> owned;
  for (const Value& value : module<dressCtrl>().getWardrobeOf(gDressType::CASTLE).values()) {
    const DressRecord dress = value;
    // Ids that differ only in duration share a skin, so the first one in the wardrobe stands for
    // the look: with ids 11 and 12 of one skin, only 11 is returned.
    const auto isAlike = [skin = dressltCtrl::skinOf(dress.dressID())](int other) {
      return dressltCtrl::skinOf(other) == skin;
    };
    if (dress.dressID() != DEFAULT_CASTLE && !dress.itemID() &&
        std::ranges::none_of(owned, isAlike))
      owned.push_back(dress.dressID());
  }
  return owned;
}

std::vector<std::string> dressBonusLines(const Table& bonuses, const Value& morale,
                                         const DressInk& ink) {
  std::vector<std::string> lines;
  auto add = [&](const std::string& name, const std::string& value) {
    lines.push_back(VornDWrapHtmlTagByStyle(name + " ", inColor(ink.text)) +
                    VornDWrapHtmlTagByStyle(value, inColor(ink.value)));
  };
  for (const Value& bonus : bonuses.values()) {
    const auto [name, value] = buffDesRead::getTitleAndValue(bonus[1], bonus[3]);
    add(name, value);
  }
  // `ownedBonusLines` passes an empty value here, because morale counts only for a worn dress.
  if (morale.isTable())
    for (const Value& effect : morale.table().values())
      add(effect["desc"].text(), leftToRight("+" + effect["value"].text()));
  return lines;
}

std::vector<std::string> wornBonusLines(DressId dressId, const DressInk& ink) {
  return dressBonusLines(dressltCtrl::getUseBuff(dressId), dressltCtrl::getMoraleEffect(dressId),
                         ink);
}
std::vector<std::string> ownedBonusLines(DressId dressId, const DressInk& ink) {
  return dressBonusLines(dressltCtrl::getOwnBuff(dressId), {}, ink);
}

// Three lines give (3 + 1) * 30 + 28 = 148. The step of 30 matches the default `step` of the
// panel, so a caller that changes `step` needs a height of its own.
double dressBonusHeight(int lines) { return (lines + 1) * kStep + kFrame; }

Ref<Node> makeDressBonuses(const DressBonusPanel& how, const std::string& title,
                           const std::vector<std::string>& lines) {
  Ref<Node> panel = how.panel.clone();
  panel->setVisible(true);
  panel->setSize({panel->width(), how.height});
  const double middle = panel->width() / 2;
  Text& heading = panel->at<Text>("Text_useAttribute");
  heading.setText(title);
  heading.setPosition(middle, how.height - kTitle);
  // The heading's width depends on its text, so the ornaments can be placed only after `setText`.
  // A heading 100 wide puts them 96 from the middle.
  const double aside = heading.width() / 2 + kOrnament;
  panel->at("sprint_left").setPosition(middle - aside, heading.y());
  panel->at("sprint_right").setPosition(middle + aside, heading.y());
  // Lines are placed from the top down: with a height of 148 and the defaults, at 108, 78 and 48.
  double y = how.height - how.firstLine;
  auto add = [&](const std::string& markup) {
    Ref<Node> line = how.line.clone();
    line->setVisible(true);
    line->setPosition(middle, y);
    static_cast<Text&>(*line).setText(markup);
    VornDAutoScaleLabel(line.get(), how.width);
    panel->addChild(line);
    y -= how.step;
  };
  for (const std::string& line : lines) add(line);
  if (lines.empty()) add(VornDWrapHtmlTagByStyle(i18n_html("dressup_text_44"), inColor(how.ink)));
  return panel;
}
