#include "app/state/items/exchangeDataModuleAPI.h"

#include "app/state/base/configTable.h"
#include "app/state/items/playerGoods.h"

PLAYER_MODULE(exchangeDataModuleAPI);

namespace {

const ConfigTable exchanges("itemExchange");

}  // namespace

Table exchangeDataModuleAPI::getExchangeList(ItemId itemID) const {
  Table list;
  for (const Table::Entry& e : exchanges.rows()) {
    const Table cost = e.value["cost"].table();
    if (cost[1].num() != itemID.num()) continue;
    list.push(Table{{"exchangeID", parseNumber(e.key.text())},
                    {"useItem", playerGoods::records(cost)},
                    {"result", playerGoods::records(e.value["result"].table())}});
  }
  return list;
}
