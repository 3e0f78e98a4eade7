#include "app/realm/contests/prizes.h"

#include "app/constdef/chat/mailDef.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/mails.h"

void givePrizes(const Value& reason, const std::vector<Prize>& prizes) {
  if (prizes.empty()) return;
  const Value told = reason.isTable() ? reason : Table{{"key", reason}};
  Table goods;
  for (const Prize& prize : prizes) {
    playerGoods::gain(prize.id, prize.count);
    goods.push(Table{{"id", prize.id}, {"num", prize.count}});
  }
  mails::add(Table{
      {"property", Table{{"sender", 0},
                         {"mailType", gMailType::ACTIVITY_NOTICE},
                         {"isRead", false},
                         {"data", Table{{"title", told}, {"content", told}, {"goods", goods}}}}}});
}
