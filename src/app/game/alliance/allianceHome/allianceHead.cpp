/*
 * Writes an alliance's name, leader, power, member count, language and flag into the nodes of the
 * view that owns the head. The gift level is set by a separate call, so a screen without that icon
 * can leave it out.
 */
#include "app/game/alliance/allianceHome/allianceHead.h"

#include <cmath>

#include "app/common/language/i18n.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/strings/numberText.h"
#include "app/state/alliance/allianceDesRead.h"

static constexpr double kGap = 5;

std::string allianceName(const AllianceProperty& alliance) {
  return i18n("common_text_186", {{"abbr", alliance.abbr()}, {"name", alliance.name()}});
}

void AllianceHead::show(const Alliance& alliance) {
  AllianceProperty property = alliance.property();
  name->setDirectionMark(TextDirectionMark::None);
  name->setText(allianceName(property));
  leader->setText(i18n("common_text_170", {{"name", property.leaderName()}}));
  power->setText(thousandsText(property.totalBattle()));
  // The text may reach as far as the members' icon, in either reading direction.
  const Node& next = view_->node().at("Image_member");
  // The room is the distance between the two nodes, less half the icon and the gap. With x at 100
  // and 300 and an icon 40 wide, that is 200 - 20 - 5 = 175.
  VornDAutoScaleLabel(power.get(), std::abs(next.x() - power->x()) - next.width() / 2 - kGap);
  members->setText(std::to_string(alliance.getMemberCount()) + "/" +
                   std::to_string(property.limitCount()));
  language->setText(allianceDesRead::getLanguageName(property.language()));
  // show may run again for the same view, so the old flag goes first or flags would pile up.
  flag->removeAllChildren();
  flag->addChild(allianceDesRead::createFlagNode({property.flag(), property.allianceColour()}));
}

void AllianceHead::showGiftLevel(std::optional<int> level) {
  view_->node().at("Image_gift").setVisible(level.has_value());
  setChildText(view_->node(), "Text_gift",
               level ? i18n("alliance_gift_level", {{"lv", *level}}) : "");
}
