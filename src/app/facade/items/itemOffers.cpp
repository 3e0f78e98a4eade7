#include "app/facade/items/itemOffers.h"

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/backpackDef.h"
#include "app/constdef/player/dressDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/items/backpackltCtrl.h"

std::optional<int> JudgeItemType(ThingId itemId) {
  const double id = itemId.num();
  for (const IdRange& range : ID_RANGE)
    if (id >= range.START && id <= range.END) return range.IDTYPE;
  return {};
}

bool VornDIsResSafe(ResourceId resId) {
  int id = int(resId.num());
  return (id >= gIDDef::FOOD_SAFE && id <= gIDDef::MITHRIL_SAFE) || id == gIDDef::CRYSTAL_SAFE;
}

bool VornDItemShowContent(ItemId itemId) {
  using namespace gItemEffectDef;
  switch (backpackltCtrl::getResultType(itemId)) {
    case ITEM:
      return backpackltCtrl::getResultGroup(itemId).fixed.count() != 1;
    case SCRIPT: {  // most of these do something instead of holding items
      const auto [fixed, random] = backpackltCtrl::getResultGroup(itemId);
      return !fixed.isEmpty() || !random.isEmpty();
    }
    case CHEST:
    case BOXSCRIPT:
    case RANDOM_GIFT:
    case WAR_GEM:
    case CHOISE_GIFT:
    case ALLIANCE_GIFT:
      return true;
    default:
      return false;
  }
}

bool VornDItemShowJump(ItemId itemId) { return !backpackltCtrl::getJumpTargets(itemId).isEmpty(); }

bool VornDItemShowDressShareView(ItemId itemId) {
  return backpackltCtrl::getBackpackTypeEx(itemId) == gBackpackDef::PROPS &&
         askModule("castleSkinRead", "isSkinProp", {itemId.text()}).isTrue();
}

namespace {

// The dress that an item gives, and its gDressType.
struct Dress {
  Value id;
  std::string type;
};

Dress dressOf(ItemId itemId) {
  Value id = backpackltCtrl::getResult(itemId);
  return {id, askModule("dressltCtrl", "getDressType", {id}).text()};
}

}  // namespace

bool VornDItemShowDressInfoView(ItemId itemId) {
  int type = backpackltCtrl::getItemType(itemId);
  bool isDress = type == gItemType::CASTLE_DRESS_UP || type == gItemType::HIGH_CASTLE_DRESS_UP;
  if (!isDress || backpackltCtrl::getResultType(itemId) != gItemEffectDef::DRESS) return false;
  std::string dressType = dressOf(itemId).type;
  return dressType == gDressType::MARCH || dressType == gDressType::CASTLE;
}

void gShowDressInfoView(ItemId itemId) {
  Dress dress = dressOf(itemId);
  Value groups;
  if (dress.type == gDressType::CASTLE) groups = askModule("dressltCtrl", "getAllCastleDress");
  if (dress.type == gDressType::CASTLE_EFFECT)
    groups = askModule("dressltCtrl", "getAllCastleEffectDress");
  if (dress.type == gDressType::MARCH)
    groups = askModule("dressltCtrl", "getDressByType", {dress.type});
  if (!groups.isTable()) return;

  Table own;  // the item's dress alone, in its group
  for (auto [group, dresses] : groups.table())
    for (const Value& candidate : dresses.table().values())
      if (own[group].isNothing() && candidate["dressID"].text() == dress.id.text())
        own.set(group, Table::list({candidate}));
  Handle<basePanel> panel = VornDCreatePanel("castleDressInfo");
  panel->call("hideDayAndSource", {true, itemId});
  panel->initData({1, own});
  panel->show();
}

void VornDShowBuyDivineView() {
  if (askModule("beautyltCtrl", "isPlayerOwnCoffeeItem").isTrue()) {
    VornDCreatePanel("divineBuyView")->show();
    return;
  }
  double most = askModule("beautyltCtrl", "getMaxDivineBuyCount").num();
  if (askModule("beautyCtrl", "getBuyDivineCount").num() >= most) {
    VornDShowMsgTip(i18n("common_text_2632"));
    return;
  }
  Handle<basePanel> panel = VornDCreatePanel("physicalExchangeView");
  panel->initData({gPhysicalExchangeType::coffeeItem});
  panel->show();
}
