#include "app/game/army/troops/soldierAttributes.h"

#include <string>
#include <string_view>

#include "app/common/language/i18n.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/player/armyDef.h"
#include "app/facade/army/armyAttributes.h"
#include "app/state/city/armyltCtrl.h"
#include "engine/widgets/loadingBar.h"

namespace {

struct Attribute {
  std::string_view key;
  const char* name;
  double (*highest)() = nullptr;  // the value of a full bar, for attributes that are shown as bars
  bool ofTraps = false;
};
constexpr Attribute kAttributes[] = {
    {ARMY_ATTR::ATTACK, "common_text_319", armyltCtrl::armyAttcakMax, true},
    {ARMY_ATTR::DEFENSE, "common_text_320", armyltCtrl::armyDeffenMax},
    {ARMY_ATTR::LIFE, "common_text_321", armyltCtrl::armyBloodMax},
    {ARMY_ATTR::ATK_DISTANCE, "common_text_322", nullptr, true},
    {ARMY_ATTR::SPEED, "common_text_323"},
    {ARMY_ATTR::FREE_WEIGHT, "common_text_324"},
    {ARMY_ATTR::COSTFOOD, "common_text_325"},
};
constexpr double kBarHeight = 35, kTextHeight = 30, kSeparatorRise = 12, kSeparatorRoom = 14;
constexpr int kFirstText = 4;

}  // namespace

double showSoldierAttributes(Node& view, int armyId, const AttributeRows& rows) {
  const bool isTrap = serviceFunctions::isTrapID(armyId);
  double y = rows.top;
  view.at(rows.separator).setVisible(!isTrap);
  for (int i = 1; i <= rows.count; ++i) {
    const Attribute& attribute = kAttributes[i - 1];
    if (i == kFirstText && !isTrap) {
      view.at(rows.separator).setY(y + kSeparatorRise);
      y -= kSeparatorRoom;
    }
    Node& row = view.at("Node_" + std::to_string(i));
    row.setVisible(!isTrap || attribute.ofTraps);
    if (!row.isVisible()) continue;
    row.setY(y);
    const double value = gGetArmyAttrAndSp(armyId, attribute.key, true);
    setChildText(row, rows.valueLabel, thousandsText(value));
    setChildText(row, "textName", i18n(attribute.name));
    if (attribute.highest) {
      row.at<LoadingBar>("loadingbarValue").setPercent(value / attribute.highest() * 100);
    } else {
      row.at("Image_bg").setVisible(i % 2 == 0);
    }
    y -= attribute.highest ? kBarHeight : kTextHeight;
  }
  return y;
}
