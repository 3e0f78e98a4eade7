#include "app/realm/world/deliveries.h"

#include "app/common/rules/wholeAmounts.h"
#include "app/constdef/chat/mailDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/mails.h"
#include "app/realm/world/marchEnd.h"
#include "app/state/chat/mailFunctions.h"
#include "app/state/player/ownUid.h"

namespace {

std::string nameOf(const Table& side) {
  return mailFunctions::getWrappedName(side["allianceAbb"], side["name"]);
}

// Returns the goods that are left after the tax.
Table goodsOf(const MarchQueue& march) {
  const double share = 1 - march.data()["taxRate"].num() / 1000;
  Table goods;
  for (const Value& res : march.data()["data"]["resourceList"].table().values())
    if (const double num = wholeBelow(res["num"].num() * share); num > 0)
      goods.push(Table{{"id", res["id"]}, {"num", num}});
  return goods;
}

void tellDelivery(const std::string& text, long long sender, const std::string& friendsName,
                  const Table& goods) {
  mails::add(Table{
      {"property", Table{{"sender", sender},
                         {"mailType", gMailType::RESOURCE_HELP_REPORT},
                         {"source", gMailSource::RESOURCE_HELP_REPORT},
                         {"isRead", false},
                         {"data", Table{{"title", Table{{"key", text}, {"name", friendsName}}},
                                        {"content", Table{{"key", text + "_text"}}},
                                        {"goods", goods}}}}}});
}

const FeatureEntry<MarchEnd> delivery({gMapMoveLineServerType::moveLineTypeResourceHelp,
                                       [](MarchQueue march) {
                                         const Table goods = goodsOf(march);
                                         if (march.to()["uid"] == ownUid()) {
                                           bringGifts(march.from(), goods);
                                         } else if (march.uid() == ownUid()) {
                                           tellDelivery("mail_goods_brought", march.uid(),
                                                        nameOf(march.to()), goods);
                                         }
                                       }});

}  // namespace

void bringGifts(const Table& friendsCity, const Table& goods) {
  for (const Value& res : goods.values()) playerGoods::gain(res["id"], res["num"].num());
  tellDelivery("mail_goods_came", (long long)friendsCity["uid"].num(), nameOf(friendsCity), goods);
}
