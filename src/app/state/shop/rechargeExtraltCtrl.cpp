/*
 * Holds one catalogue for the whole program, which setData replaces as a whole and resetData
 * empties. Lookups see whatever was set last.
 */
#include "app/state/shop/rechargeExtraltCtrl.h"

#include "app/common/rules/gameDefines.h"

namespace {

// Created at the first use and never deleted, so it doesn't depend on the order of static objects.
Table& fed() {
  static auto* catalogue = new Table;
  return *catalogue;
}

}  // namespace

Value rechargeExtraltCtrl::getRechargeClientCfgDataByID(PackId rid) { return fed().byId(rid); }

std::string rechargeExtraltCtrl::getRightLanguage(const Value& multiLanguageName) {
  if (multiLanguageName.isText()) return multiLanguageName.text();
  Value name = multiLanguageName[GameLanguageCopy];
  return name.isNothing() ? multiLanguageName["en"].text() : name.text();
}

void rechargeExtraltCtrl::resetData() { fed() = Table(); }
void rechargeExtraltCtrl::setData(const Table& catalogue) { fed() = catalogue; }
