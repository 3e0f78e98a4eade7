/*
 * Turns the result of a fight into what the player sees and hears: a cell for goods, the ribbon
 * with its words, and the sound.
 */
#include "app/facade/battle/fightOutcome.h"

#include <cmath>

#include "app/common/language/i18n.h"
#include "app/common/services/sound.h"
#include "app/common/strings/numberText.h"
#include "app/state/overall/publicRead.h"
#include "engine/layout/layout.h"

Ref<Node> makeSpoilCell(const Value& goods, bool isOthers) {
  constexpr Color kWon{126, 224, 96}, kLost{255, 112, 88};
  const double num = goods["num"].num();
  Ref<Node> cell = loadLayout("mailSpoil");
  cell->at("Image_icon").showFrame(publicRead::getIcon(goods["id"]));
  Text& amount = cell->at<Text>("Text_amount");
  // Zero counts as a gain, with "+" and in green. The sign is written here and the number
  // formatted from its absolute value, so that -1500 doesn't get two signs.
  const char* sign = isOthers ? "" : num < 0 ? "-" : "+";
  amount.setText(sign + thousandsText(std::abs(num)));
  if (!isOthers) amount.setTextColor(num < 0 ? kLost : kWon);
  cell->setAnchor(0.5, 0.5);
  return cell;
}

// Adds up the direct children and leaves out gaps between them.
double spoilWidth(const Node& cell) {
  double width = 0;
  for (const Ref<Node>& part : cell.children()) width += part->width();
  return width;
}

void showFightOutcome(Node& ribbon, Text& words, bool isWon) {
  ribbon.showFrame(isWon ? "battle_result_win.png" : "battle_result_lose.png");
  words.setText(i18n(isWon ? "battle_won" : "battle_lost"));
}

void playFightOutcome(bool isWon) {
  VornDPlaySound(isWon ? "fight_victory" : "event_battle_failed");
}
