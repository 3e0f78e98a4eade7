/*
 * Credits prizes to the player's goods and reports them in one mail. givePrizesOfPlace only
 * composes the texts and hands over to givePrizes, which does both the crediting and the mail.
 * Equal goods are merged beforehand, so the mail lists the same amounts that were credited.
 */
#include "app/realm/contests/prizes.h"

#include <algorithm>

#include "app/common/tables/pairsOf.h"
#include "app/constdef/chat/mailDef.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/mails.h"
#include "app/state/others/realmWorld.h"

// A bare key such as "abc" becomes {key: "abc"}, while a table passes through with its values to
// fill in.
static Value told(const Value& text) { return text.isTable() ? text : Table{{"key", text}}; }

// Adds up equal goods, because several stages may bring the same.
static std::vector<Prize> summed(const std::vector<Prize>& prizes) {
  // Keeps the order of first appearance: {5, 2}, {7, 1}, {5, 3} become {5, 5}, {7, 1}.
  std::vector<Prize> sums;
  for (const Prize& prize : prizes) {
    const auto same = std::ranges::find(sums, prize.id, &Prize::id);
    if (same == sums.end())
      sums.push_back(prize);
    else
      same->count += prize.count;
  }
  return sums;
}

void givePrizes(const Value& reason, const std::vector<Prize>& prizes, const Value& title) {
  // Without prizes there is no mail either.
  if (prizes.empty()) return;
  Table goods;
  for (const Prize& prize : summed(prizes)) {
    playerGoods::gain(prize.id, prize.count);
    goods.push(Table{{"id", prize.id}, {"num", prize.count}});
  }
  mails::add(
      Table{{"property", Table{{"sender", 0},
                               {"mailType", gMailType::ACTIVITY_NOTICE},
                               {"isRead", false},
                               {"data", Table{{"title", told(title.isNothing() ? reason : title)},
                                              {"content", told(reason)},
                                              {"goods", goods}}}}}});
}

void givePrizesOfPlace(const Table& place, const std::vector<Prize>& prizes) {
  const realmWorld& world = module<realmWorld>();
  // Names the alliance and not the player, because somebody else may have led the rally.
  givePrizes(Table{{"key", "common_text_3218"},
                   {"name", world.alliance(world.own().minfo().aid())->property().name()},
                   {"build", place}},
             prizes,
             Table{{"key", "common_text_1000"},
                   {"name", place},
                   {"msg", Table{{"key", "AllianceArea_text_39"}}}});
}

std::vector<Prize> prizesOf(const Value& goods) {
  std::vector<Prize> prizes;
  // Equal ids stay separate here, since givePrizes merges them later.
  for (const auto& [id, count] : pairsOf(goods.table())) prizes.push_back({id.num(), count.num()});
  return prizes;
}
