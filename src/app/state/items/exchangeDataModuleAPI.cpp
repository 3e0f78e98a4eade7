#include "app/state/items/exchangeDataModuleAPI.h"

#include "app/state/base/configTable.h"
#include "app/state/base/putOff.h"
#include "app/state/items/playerGoods.h"

PLAYER_MODULE(exchangeDataModuleAPI);

namespace {

const ConfigTable exchanges("itemExchange");

}  // namespace

Table exchangeDataModuleAPI::getExchangeList(const Value& itemID) const {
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

Request exchangeDataModuleAPI::exchange(const Value& exchangeID, double times) {
  return putOff("exchangeDataModuleAPI.exchange", std::tie(exchangeID, times),
                [this](const Value& exchangeID, double times) {
                  auto refused = [this](std::string_view error) {
                    refuse(error);
                    announce("MESSAGE_ITEM_EXCHANGE_REFRESH", {{"err", error}});
                  };
                  if (!exchanges.has(exchangeID) || times < 1)
                    return refused(gErrDef::Err_ILLEGAL_PARAMS);
                  const Table cost = exchanges.value(exchangeID, "cost").table();
                  if (!playerGoods::pay(cost[1], cost[2].num() * times))
                    return refused(gErrDef::Err_ITEM_IS_NOT_ENOUGH);
                  const Table result = exchanges.value(exchangeID, "result").table();
                  const double count = result[2].num() * times;
                  playerGoods::gain(result[1], count);
                  answer("MESSAGE_ITEM_EXCHANGE_REFRESH",
                         {{"err", gErrDef::Err_None},
                          {"result", Table{{"id", result[1]}, {"count", count}}}});
                });
}
