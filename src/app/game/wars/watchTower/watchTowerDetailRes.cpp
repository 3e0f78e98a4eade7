/*
 * Lists resources in rows from the top down and then fits both halves of the background to the
 * rows shown. Callers read returnHeigh after initData, since the height is set there.
 */
#include "app/game/wars/watchTower/watchTowerDetailRes.h"

#include <cmath>
#include <map>

#include "app/common/language/i18n.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/rules/wholeAmounts.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/edition.h"
#include "app/state/items/resDesRead.h"

VIEW_CLASS(watchTowerDetailRes, .isPart = true);

namespace {
constexpr double kMargin = 20;  // above the first row and below the last
}

void watchTowerDetailRes::initData(const Table& resourceList, double taxRate) {
  if (resourceList.isEmpty()) return;
  const double rowHeight = gzym() ? 63 : 50;
  // The map sorts the rows by resource id, whatever the order of the list.
  std::map<int, double> amounts;
  for (const Value& res : resourceList.values()) {
    const double num = res["num"].num();
    // With a tax rate of 50, 1000 becomes 1000 * 0.95 = 950. Hidden amounts skip the tax and stay
    // -1.
    amounts[res["id"].integer()] = num < 0 ? -1 : wholeBelow(num * (1 - taxRate / 1000));
  }
  int shown = 0;
  Node* last = nullptr;
  for (const auto& [id, amount] : amounts) {
    Node* row = node().find("Node_res" + std::to_string(id));
    // Skipped resources don't raise `shown`, so they leave no gap.
    if (!row || amount == 0) continue;
    row->setVisible(true);
    row->setY(-kMargin - rowHeight * shown++);
    setChildText(*row, "textValue", amount < 0 ? i18n("common_text_601") : thousandsText(amount));
    setChildText(*row, "textName", resDesRead::getName(id));
    last = row;
  }
  if (last) last->at("imgLine").setVisible(false);
  const Size size{node().at("imgBgLeft").width(), rowHeight * shown + 2 * kMargin};
  for (const char* half : {"imgBgLeft", "FLIP_imgBgRight"}) node().at(half).setSize(size);
}
