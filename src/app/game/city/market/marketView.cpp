// Sends resources to an ally, and shows how much will arrive and when.
#include <algorithm>
#include <array>
#include <cmath>

#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/language/valueTexts.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/rules/wholeAmounts.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/panelDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/facade/city/cityResources.h"
#include "app/facade/costs/costChecks.h"
#include "app/game/city/market/marketResSingle.h"
#include "app/state/base/awaitContents.h"
#include "app/state/base/keepAsking.h"
#include "app/state/city/buildLogic.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/scene/action.h"

namespace {

// A resource that can be sent. `weight` is the load of one unit, and `name` is a text key, not the
// text itself.
struct Good {
  int id;
  double weight;
  int targetLv;  // the lowest level of a city that can receive the resource
  const char* name;
};
// The order matters: `rows_` uses the same indices. One unit of iron takes as much load as 6 of
// food, and the ally's city needs level 10 for it.
constexpr std::array kGoods{Good{gIDDef::FOOD, 1, 1, "bulidDyf_title_1002"},
                            Good{gIDDef::WOOD, 1, 1, "bulidDyf_title_1003"},
                            Good{gIDDef::IRON, 6, 10, "bulidDyf_title_1004"},
                            Good{gIDDef::MITHRIL, 24, 15, "bulidDyf_title_1005"}};

constexpr Color kLoad{255, 238, 187}, kFullLoad{255, 0, 0}, kGrayTitle{200, 200, 200};
constexpr int kPulse = 1;  // the tag of the pulsing action

}  // namespace

class marketView : public basePanel {
 public:
  void ctor(const Args&) override {
    // Must come first, because the tax label below is fitted to `taxWidth_`, which is 0 until
    // then.
    initCfg();
    showTitle(*this, i18n("common_text_221"));
    Text& tax = node().at<Text>("Text_tax");
    tax.setText(i18n("bulidDyf_title_1122") + "：");
    VornDSingleLineScale(tax, taxWidth_);
    // The value stands right after the label, so the width as drawn counts: a label 300 wide at
    // scale 0.5 moves it by 150, to the left in a mirrored layout.
    const double width = tax.width() * tax.scaleX();
    taxValue_->setX(tax.x() + (VornDFIsRA() ? -width : width));
    bindClick(*send_, [this] { send(); });
    enableSend(false);
  }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_RESOURCE_UPDATE", [this](const Table&) { refreshStock(); });
    // An upgrade of the market may have changed the tax and the load.
    VornDAddMessage(this, "MESSAGE_SERVER_MAINCITYVIEW_BUILDINFO_QUEUE_END", [this](const Table&) {
      // `showTerms` writes a load of 0, so `refreshStock` has to follow: through the rows'
      // callbacks it leads to `recompute`, which writes the real load again.
      showTerms();
      refreshStock();
    });
    VornDAddMessage(this, "MESSAGE_MARKET_GETUSERINFO", [this](const Table& m) {
      if (!isOfAnother(m)) showTarget(m);
    });
    VornDAddMessage(this, "MESSAGE_MARKET_REQ_OTHERINFO_BACK", [this](const Table& m) {
      if (m["err"] == gErrDef::Err_None && !isOfAnother(m)) leftCanGetRes_ = m["leftCanGetRes"];
    });
    VornDAddMessage(this, "MESSAGE_ALLIACNE_BE_KICKED", [this](const Table&) { closePanel(); });
  }

  void initData(const Args& data) override { initView(data[0].table()); }

  // {uid} of the ally.
  void initView(const Table& target) {
    if (target.isEmpty()) return;
    marketData_ = target.copy();
    showTerms();
    makeRows();
    refreshStock();
    const Value uid = target["uid"];
    awaitContents(*this, node(),
                  [uid] { return module<kingdomMapCtrl>().reqGetCastleMapInfo(uid); });
    keepAsking(*this, [uid] { return gSendLeftCanGetResByUid(uid); });
  }

 private:
  // Whether the message answers a request about another ally, for whom the market was opened
  // earlier.
  bool isOfAnother(const Table& m) const {
    // A message without "clientData" is accepted as one about the current ally.
    const Value uid = m["clientData"];
    return !uid.isNothing() && uid.num() != marketData_["uid"].num();
  }

  void initCfg() {
    taxWidth_ = gzym() ? 200 : 230;
    rowPitch_ = gzym() ? 130 : 120;
    rowRoom_ = gzym() ? 135 : 125;
  }

  void showTerms() {
    tax_ = buildLogic::getMarketRate().total;
    overWeight_ = buildLogic::getMarketWeight().total;
    // Rounds the percentage to four decimals: a tax of 0.123456789 becomes 123457 and then
    // 12.3457.
    taxValue_->setText(percentText(std::round(tax_ * 1e6) / 1e4));
    load_->setText("0/" + thousandsText(overWeight_));
  }

  void makeRows() {
    list_->holder().removeAllChildren();
    // Despite its name, `VornDResIsLock` is taken here as true for a resource that is open to the
    // player.
    const auto open =
        std::ranges::count_if(kGoods, [](const Good& good) { return VornDResIsLock(good.id); });
    list_->setInnerSize({list_->width(), double(open) * rowRoom_});
    for (size_t i = 0; i < kGoods.size(); ++i) {
      const Good& good = kGoods[i];
      // An empty handle marks a resource without a row. The other loops test for it before they
      // use a row.
      rows_[i] = {};
      const bool isOpen = VornDResIsLock(good.id);
      item("Image_res", good).setVisible(isOpen);
      item("Node_res", good).setVisible(isOpen);
      if (!isOpen) continue;
      // The stock is converted to load before it is compared: 3000 iron weigh 18000, so a limit of
      // 10000 wins. Both limits of the slider start at this value, and `refreshStock` then sets
      // `max` to the load of the whole stock.
      const double most = std::min(gGetNormalRes(good.id) * good.weight, overWeight_);
      rows_[i] = createView<marketResSingle>();
      list_->addChild(rows_[i].node());
      rows_[i].node()->setPosition(list_->width() / 2,
                                   list_->innerSize().height - double(i) * rowPitch_);
      // The row starts locked, since the level of the ally's city isn't known before `showTarget`.
      rows_[i]->initData({good.id, most, most, good.weight}, false);
      rows_[i]->setResName(good.name);
      // Hides the reason for a lock until the ally's city is known.
      rows_[i].node()->at("Text_lock").setVisible(false);
      rows_[i]->setSliderCallBack([this](bool isReleased) { recompute(isReleased); });
    }
  }

  Node& item(const char* name, const Good& good) {
    return node().at(name + std::to_string(good.id));
  }

  // Shows the stocks and passes them to the rows. `setMax` lowers a choice that the stock no
  // longer covers; `correctSlider` then reports the change, which makes `recompute` run for each
  // row.
  void refreshStock() {
    for (size_t i = 0; i < kGoods.size(); ++i) {
      const double stock = gGetNormalRes(kGoods[i].id);
      setChildText(item("Image_res", kGoods[i]), "Text_count",
                   VornDConvertNumberWithUnit(std::floor(stock)).text());
      if (!rows_[i].get()) continue;
      rows_[i]->setMax(stock * kGoods[i].weight);
      rows_[i]->correctSlider();
    }
  }

  void showTarget(const Table& m) {
    // A missing "err" counts as success; a real error closes the market, as there is no city to
    // send to.
    if (const Value error = m["err"]; !error.isNothing() && error != gErrDef::Err_None)
      return closePanel();
    if (!m["data"].isTable()) return;
    const Table city = m["data"].table();
    setChildText(node(), "Text_target", city["nickName"].text());
    // Merging keeps the "uid", which `isOfAnother` still compares with, and adds what `dispatch`
    // needs.
    marketData_.merge({{"uPos", Table{{"x", city["x"]}, {"y", city["y"]}}},
                       {"instanceID", city["id"]},
                       {"level", city["level"]}});
    const double seconds = module<kingdomMapCtrl>().getArmyMoveTime(
        gMapObjTypeDef::mapObjTypePlayer, worldMapDefine::worldMapTipButtonType_ziyuanYuanzhu, {},
        {city["x"].integer(), city["y"].integer()});
    setChildText(node(), "Text_time", VornDConvertSecondToString(seconds));
    for (size_t i = 0; i < kGoods.size(); ++i) {
      if (!rows_[i].get()) continue;
      // The lowest level itself is enough: a city of level 9 leaves iron locked, one of level 10
      // opens it.
      rows_[i]->meLock(city["level"].num() < kGoods[i].targetLv);
      // The text is a child of the lock panel, so in an open row it stays hidden along with its
      // parent.
      rows_[i].node()->at("Text_lock").setVisible(true);
    }
  }

  // ---- the load

  double received(size_t i) const {
    // What is left after the tax, in whole units: 1000 sent at a tax of 0.1 arrive as 900. A
    // resource without a row gives 0.
    return rows_[i].get() ? wholeBelow(rows_[i]->getFinalCount() * (1 - tax_)) : 0;
  }

  // Shares one load limit among all rows. Each may grow by what the others leave free: with a
  // limit of 10000, 4000 of food and 3000 of iron, 3000 are left, so food may reach 7000, iron
  // 6000 and wood 3000.
  void recompute(bool isReleased) {
    double left = overWeight_;
    for (const auto& row : rows_)
      if (row.get()) left -= row->getFinalWeight();
    bool arrives = false;
    for (size_t i = 0; i < kGoods.size(); ++i) {
      if (!rows_[i].get()) continue;
      setChildText(item("Node_res", kGoods[i]), "Text_count", thousandsText(received(i)));
      rows_[i]->setCanMax(rows_[i]->getFinalWeight() + left);
      // Counts what arrives, not what is sent, so the button stays off if the tax would take
      // everything.
      arrives |= received(i) > 0;
    }
    load_->setText(thousandsText(std::floor(overWeight_ - left)) + "/" +
                   thousandsText(overWeight_));
    enableSend(arrives);
    // A pulse may be cut off halfway, so it is stopped before its scale and colours are reset.
    load_->stopActionsByTag(kPulse);
    load_->setScale(1);
    load_->setColor({});
    load_->setTextColor(kLoad);
    // Only letting go of the slider starts the pulse, not dragging or typing, and only when the
    // limit is used up exactly.
    if (isReleased && left == 0) pulse();
  }

  void pulse() {
    load_->setTextColor({255, 255, 255});
    // Growing and shrinking take 0.2 seconds each, as do both tints, so the two halves end
    // together after 0.4 seconds.
    load_->run(parallel({sequence({scaleTo(0.2, 1.2), scaleTo(0.2, 1)}),
                         repeat(2, tintTo(0.2, kFullLoad))})
                   .tagged(kPulse));
  }

  void enableSend(bool isEnabled) {
    send_->setEnabled(isEnabled);
    if (gzym()) caption_->setTextColor(isEnabled ? Color{255, 255, 255} : kGrayTitle);
  }

  // ---- sending goods

  void send() {
    if (!VornDEnoughTroops()) return;
    Table resources;
    bool isTooMuch = false;
    for (size_t i = 0; i < kGoods.size(); ++i) {
      // The chosen count can have a fraction, because a row may hold the player's exact stock.
      const double count = rows_[i].get() ? std::floor(rows_[i]->getFinalCount()) : 0;
      if (count <= 0) continue;
      resources.push(Table{{"id", kGoods[i].id}, {"num", count}});
      // Nothing is found while the ally's limits haven't arrived or don't list the resource; the
      // player isn't asked then.
      const Value room = leftCanGetRes_.table().byId(kGoods[i].id);
      // The limit applies to what arrives, rounded up: 1000 at a tax of 0.1 are 900, too many for
      // a room of 850. One such resource is enough for the question, and a yes sends the full
      // amounts.
      isTooMuch |= !room.isNothing() && wholeAbove(count * (1 - tax_)) > room.num();
    }
    if (!isTooMuch) return dispatch(marketData_, resources);
    VornDShowMsgBox(i18n("common_text_3502"), i18n("common_text_204"), i18n("common_text_185"),
                    onYes(own([this, resources] { dispatch(marketData_, resources); })));
  }

  // Opens the choice of troops with the goods and the ally's city. The panels are removed last,
  // since `target` can refer to a member of this view.
  static void dispatch(const Table& target, const Table& resources) {
    VornDCreatePanel("worldDispatchArmyView")
        ->call("gotoDispatch",
               {Table{{"dispatchType", worldMapDefine::worldMapTipButtonType_ziyuanYuanzhu},
                      {"otherData", Table{{"resourceList", resources}}},
                      {"toPoint", target["uPos"]},
                      {"instanceID", target["instanceID"]}},
                true});
    VornDRemoveAllPanelFromManager();
  }

  Table marketData_;  // {uid, uPos, instanceID, level} of the ally's city
  // `overWeight_` is the load that all resources share, not a limit for each.
  double tax_ = 0, overWeight_ = 0;
  Value leftCanGetRes_;  // how much the ally can still take, by the resource's id as text
  // Parallel to `kGoods`; empty where the resource isn't open.
  std::array<Handle<marketResSingle>, kGoods.size()> rows_;
  double taxWidth_ = 0, rowPitch_ = 0, rowRoom_ = 0;
  Child<ScrollView> list_{this, "Top_Size_ScrollView_res"};
  Child<Text> load_{this, "Text_loadValue"}, taxValue_{this, "Text_taxValue"};
  Child<Text> caption_{this, "Text_trade"};
  Child<Button> send_{this, "Button_trade"};
};

VIEW_CLASS(marketView);
VIEW_OPERATION(marketView, initView);
VIEW_SAMPLE(marketView, [] { return Args{Table{{"uid", 1200173}}}; });
