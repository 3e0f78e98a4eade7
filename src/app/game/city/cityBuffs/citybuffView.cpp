// Two screens: a list of the effects on the city and of those that items could start, and a screen
// whose tabs show this list and the city's production.
#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/screenFit.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/edition.h"
#include "app/constdef/player/buffDef.h"
#include "app/game/city/cityBuffs/castleAppearance.h"
#include "app/game/city/cityBuffs/citybuffSingle.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/contests/conquestWarCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/overall/cityEffectInfoRead.h"
#include "app/state/overall/itemLogic.h"
#include "app/state/shop/shopCtrl.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/widgets/button.h"

namespace {

constexpr Color kSelected{40, 12, 4}, kOther{167, 147, 126};
constexpr double kProductX = 6;

class citybuffView : public basePanel {
 public:
  void ctor(const Args&) override {
    VornDAdjustFitHeight(*list_);
    VornDAdjustFitPos(*list_);
    initData({});
  }

  void onMessageListener() override {
    VornDAddMessages(
        this,
        {"MESSAGE_MAINCITYVIEW_CITYBUFF_DISAPPEAR", "MESSAGE_MAINCITYVIEW_CITYBUFF_ADD",
         "MESSAGE_ITEM_COUNT_CHANGE_BAG_BACK", "MESSAGE_SERVER_SURPRISE_GIFT_ITEM_USE",
         "MESSAGE_SERVER_DROP_GAIN_ITEM_USE", "MESSAGE_SNOWBALL_FIGHT_APPEARANCE_CHANGED",
         "MESSAGE_MIXIN_ARROW_APPEARANCE_CHANGED", "MESSAGE_MIXIN_ARROW_APPEARANCE_TAB",
         "MESSAGE_CLOWN_PRANK_APPEARANCE_CHANGED", "MESSAGE_CLOWN_PRANK_APPEARANCE_TAB"},
        [this](const Table&) { initData({}); });
  }

  void initData(const Args&) override {
    list_->removeAllChildren();
    rows_.clear();
    addTitles();
    if (module<conquestWarCtrl>().isConquestWarWinBuffActive()) addRow()->initKingBattleData();
    for (const Value& id : cityEffectInfoRead::getList().values()) addBuff(id.integer());
    addCastleAppearance();
    checkMiXinZhiJianAppearance();
    checkClownPrankAppearance();
    const backpackCtrl::DropGain gain = module<backpackCtrl>().getDropGainItemInfos();
    if (gain.hasAny || gain.remainCount > 0) addRow()->initWithDropGain();
    placeRows();
  }

 private:
  using Row = Handle<citybuffSingle>;

  Row addRow() {
    rows_.push_back(createView<citybuffSingle>());
    list_->addChild(rows_.back().node());
    return rows_.back();
  }

  void addTitles() {
    const int own = askModule("legendLordCtrl", "getLordTitleID").integer();
    const int kingdom = askModule("legendLordCtrl", "getKingdomTitleID").integer();
    if (own > 0) addRow()->initLegendPersonalOfficial(own);
    if (kingdom > 0) addRow()->initLegendWorldOfficial(kingdom);
  }

  // Whether the effect has a row even while it isn't active. Most effects have one if the player
  // owns or can buy an item that starts the effect, and may use the item.
  static bool judgeCanShow(int bid) {
    if (bid == gBuffEffect::OVERHEAT) return true;
    return std::ranges::any_of(module<buffCtrl>().getBuffItemArray(bid).values(),
                               [](const Value& item) {
                                 return (module<backpackCtrl>().getItemCount(item) > 0 ||
                                         module<shopCtrl>().getShopItemByItemID(item)) &&
                                        itemLogic::checkUseCond(item);
                               });
  }

  void addBuff(int id) {
    buffCtrl& buffs = module<buffCtrl>();
    if (!judgeCanShow(id) && !buffs.queryCityBuff(id)) return;
    if (id == gBuffEffect::PEACE_SHIELD &&
        buffs.isBuffOpenEx(gBuffSource::CITY, gBuffEffect::SHIELD_CD))
      return;
    if (id == gBuffEffect::MARCH_LIMIT_BOOST && worldMapDefine::isInCloudPeak()) return;
    const Row row = addRow();
    row->showBuff(id);
    if (id == gBuffEffect::OVERHEAT || id == gBuffEffect::SHIELD_CD) row->disableTouch();
    if (id == gBuffEffect::SHIELD_CD) row->switchToCd();
  }

  void addCastleAppearance() {
    const CastleAppearance castle = checkCastleAppearance();
    if (!castle.itemId.isNothing())
      addRow()->initCastleAppearanceView(castle.itemId, castle.remain, castle.allTime);
  }

  // Adds a row for each look that this event's items have given the castle. Stops at the first look
  // that has expired, even if later ones still last.
  void checkMiXinZhiJianAppearance() {
    for (const Value& entry : askModule("mixinzhijianCtrl", "getEffectInfo").table().values()) {
      const double remain = entry["endtime"].num() - serviceFunctions::systemTime();
      if (remain <= 0) break;
      const Value item = askModule("mixinzhijianRead", "getItemIdBySkinEffect", {entry["id"]});
      addRow()->initCastleAppearanceView(
          item, remain, askModule("mixinzhijianRead", "getSkinLastTime", {item}).num());
    }
  }

  void checkClownPrankAppearance() {
    const Value kind = askModule("clownPrankCtrl", "getCurSubType");
    for (const Value& entry : askModule("clownPrankCtrl", "getEffectInfo").table().values()) {
      const double remain = entry["endtime"].num() - serviceFunctions::systemTime();
      if (remain <= 0) continue;
      const Value item =
          askModule("clownPrankRead", "getItemIdBySkinEffect", {kind, entry["effectId"]});
      addRow()->initCastleAppearanceView(
          item, remain, askModule("clownPrankRead", "getSkinLastTime", {kind, item}).num());
    }
  }

  void placeRows() {
    const double pitch = gzym() ? 164 : 145;
    const double height = std::max(list_->height(), rows_.size() * pitch);
    list_->setInnerSize({list_->width(), height});
    for (std::size_t i = 0; i < rows_.size(); ++i) {
      rows_[i].node()->setAnchor(VornDFAPForRight(0, 1));
      rows_[i].node()->setPosition(VornDFPosXForRight(0), height - i * pitch);
    }
  }

  Child<ScrollView> list_{this, "Size_ScrollView_bufflist"};
  std::vector<Row> rows_;
};
VIEW_CLASS(citybuffView, .isPart = true);

class citybuffAndinfoView : public basePanel {
 public:
  void ctor(const Args&) override {
    isHideCurrentSceneView = true;
    showTitle(*this, i18n("common_text_014"));
    for (Button* tab : {&*buffs_, &*product_}) {
      bindClick(*tab, [this, tab] { initShowBtn(tab == &*buffs_); });
    }
    initShowBtn(true);
  }

  // Selects the tab for the effects or the one for the production, and shows its page.
  void initShowBtn(bool isBuffs) {
    for (Button* tab : {&*buffs_, &*product_}) {
      const bool isSelected = (tab == &*buffs_) == isBuffs;
      tab->setGraysItself(false);
      tab->setEnabled(!isSelected);
      tab->setTitleColor(isSelected ? kSelected : kOther);
    }
    Handle<basePanel>& page = isBuffs ? buffView_ : productView_;
    if (!page.get()) {
      page = VornDCreatePanel(isBuffs ? "citybuffView" : "cityInfoView");
      page.node()->setAnchor(0.5, 0);
      const double x = isBuffs ? 0 : VornDFIsRA() ? kProductX : -kProductX;
      page.node()->setPosition(x, 0);
      node().at("Node_Content").addChild(page.node(), -1);
    }
    if (buffView_.get()) buffView_.node()->setVisible(isBuffs);
    if (productView_.get()) productView_.node()->setVisible(!isBuffs);
  }

 private:
  Child<Button> buffs_{this, "Button_Buff"}, product_{this, "Button_Product"};
  Handle<basePanel> buffView_, productView_;
};
VIEW_CLASS(citybuffAndinfoView);
VIEW_SAMPLE(citybuffAndinfoView, [] {
  askModule("cityBuffs", "add", {gBuffEffect::ANTI_SCOUT, 30000, 0});
  return Args{};
});

}  // namespace
