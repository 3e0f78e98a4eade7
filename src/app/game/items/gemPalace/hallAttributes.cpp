/*
 * Turns attributes and a sub-hall's rate into display text, and writes attributes into the
 * numbered lines of a layout.
 */
#include "app/game/items/gemPalace/hallAttributes.h"

#include "app/common/language/i18n.h"
#include "app/common/language/valueTexts.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/strings/numberText.h"
#include "app/state/city/kestAttributeltCtrl.h"
#include "app/state/warGems/wargemResRead.h"

std::string hallAttributeName(const HallAttribute& attribute) {
  const std::string name = kestAttributeltCtrl::getAttrDesc(attribute.attrId());
  return i18n(name.empty() ? "???" : name);
}

std::string hallAttributeValue(const HallAttribute& attribute) {
  return leftToRight("+" + wargemResRead::convertToPercent(attribute.attrValue()));
}

void showHallAttributes(Node& node, const List<HallAttribute>& attributes, int lines) {
  for (int i = 1; i <= lines; ++i) {
    Node& line = node.at("Node_Attri_" + std::to_string(i));
    line.setVisible(i <= attributes.size());
    if (i > attributes.size()) continue;
    setChildText(line, "Text_Attr_Name", hallAttributeName(attributes[i]));
    setChildText(line, "Text_Attr_Value", hallAttributeValue(attributes[i]));
  }
}

// The rate is a fraction: 0.3 becomes 30 and then "30%".
std::string hallRateText(int subHallType) {
  return leftToRight(
      VornDAddPercentSign(module<warGemCtrl>().getHallConversionRate(subHallType) * 100));
}
