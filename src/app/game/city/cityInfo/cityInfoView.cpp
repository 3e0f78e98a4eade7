// The city's production: a row for each resource, whose buildings can all be boosted together.
#include <algorithm>
#include <cmath>

#include "app/common/dialogs/msgBox.h"
#include "app/common/effects/grayNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/layoutCells.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/rules/wholeAmounts.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/cityBuildConstDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameIDDef.h"
#include "app/facade/city/buildLevel.h"
#include "app/facade/city/cityBuildings.h"
#include "app/facade/costs/costChecks.h"
#include "app/facade/costs/priceColors.h"
#include "app/facade/items/rewardEventItem.h"
#include "app/game/city/cityInfo/cityProduction.h"
#include "app/state/base/keepAsking.h"
#include "app/state/base/playerBonus.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/cityCtrl.h"
#include "app/state/city/cityltCtrl.h"
#include "app/state/city/kestAttributeCtrl.h"
#include "app/state/city/zym_cityCtrl.h"
#include "app/state/items/itemDesRead.h"

namespace {

constexpr Color kFew{191, 20, 2}, kEnough{255, 250, 150};
constexpr double kButtonEdge = 12, kToolGap = 5, kToolPitch = 55;

struct Resource {
  int id;
  const char* output;
};
constexpr Resource kResources[] = {{gIDDef::FOOD, "ZYM_common_text_4905"},
                                   {gIDDef::WOOD, "ZYM_common_text_4904"},
                                   {gIDDef::IRON, "ZYM_common_text_4907"},
                                   {gIDDef::MITHRIL, "ZYM_common_text_4908"}};

void showRich(Text& label, const char* key, const Table& data, const char* value,
              const char* rest) {
  label.setMarkup(true);
  label.setText(i18n_html(key, data,
                          {{"num", inColor(value)},
                           {"num1", inColor(value)},
                           {"num2", inColor(rest)},
                           {"__default", inColor(rest)}}));
}

class cityInfoSingle : public basePanel {
 public:
  void ctor(const Args&) override {
    node().setTouchEnabled(false);
    boost_->setVisible(false);
    node().at("Node_rice").setVisible(false);
    bindClick(*boost_, [this] { boostAll(); });
    bindClick(node().at("Panel_touch"), [this] {
      if (!isOpen_) return;
      auto details = VornDCreatePanel("cityInfoResView");
      details->call("setInitResId", {resource_.id});
      details->show();
      keepAsking(*details, [] { return module<kestAttributeCtrl>().reqGetNewModuleData(1); });
    });
  }

  void showResource(const Resource& resource) {
    resource_ = resource;
    bid_ = buildLogic::getBuildID(resource.id).value_or(0);
    buildings_ = resBuildings(bid_);
    setChildText(node(), "Text_name", gGetBuildName(bid_));
    showRich(
        node().at<Text>("Text_num"), "build_newadd_03",
        {{"num1", buildings_.size()}, {"num2", cityltCtrl::buildAttr(bid_, BUILD_ATTR::BMAXCOUNT)}},
        gzym() ? "#006400" : "#ffeebb", gzym() ? "#3C3C3C" : "#afafaf");
    node()
        .at("Image_res")
        .showFrame((gzym() ? "ZYM_build_icon_" : "quest_building_") + std::to_string(bid_) +
                   ".png");
    const Value cond = cityltCtrl::buildLvInfo(bid_, 1, BUILD_LVINFO::PRECOND);
    showLock(cond.isTable() ? cond[2].integer() : 0);
    showBoost();
    if (resource.id == gIDDef::FOOD) showUpkeep();
  }

 private:
  void showLock(int castleLv) {
    isOpen_ = gGetCastleLv() >= castleLv;
    node().at("Image_lock").setVisible(!isOpen_);
    for (const char* part : {"Image_seqrch", "Text_num", "Text_count"})
      node().at(part).setVisible(isOpen_);
    // Some layouts have a strip under the count.
    if (Node* strip = node().find("Image_num")) strip->setVisible(isOpen_);
    setChildText(node(), "Text_Lock_State",
                 isOpen_ ? "" : i18n("build_newadd_04", {{"num", castleLv}}));
    VornDSetNodeGray(&node().at("Image_res"), !isOpen_);
    double output = 0;
    for (const ResBuilding& building : buildings_) output += building.output.total;
    showRich(node().at<Text>("Text_count"), resource_.output,
             {{"num", thousandsText(wholeBelow(output))}}, "#006400", "#3C3C3C");
  }

  void showUpkeep() {
    node().at("Node_rice").setVisible(true);
    showRich(node().at<Text>("Text_rice"), "ZYM_common_text_4906",
             {{"num", thousandsText(-std::ceil(module<armyCtrl>().getTotalArmyCostFood()))}},
             "#BE1400", "#3C3C3C");
  }

  double tools() const { return playerCity().boostTools(bid_); }

  void showBoost() {
    const int all = buildings_.size();
    const int boosted = std::ranges::count_if(
        buildings_, [](const ResBuilding& b) { return b.isBoosted && !b.isBusy; });
    const int busy = std::ranges::count_if(buildings_, &ResBuilding::isBusy);
    const bool isUnlocked = VornDResIsLock(resource_.id);
    const bool isDone = boosted + busy == all;
    Text& note = node().at<Text>("Text_addtion");
    note.setText(i18n("hero_assign_des_17"));
    note.setVisible(isUnlocked && boosted > 0 && isDone);
    boost_->setVisible(isUnlocked && all > 0 && !isDone);
    node().at("Sprite_icon").showFrame(itemDesRead::getIcon(cityBase::boostTool(bid_)));
    setChildText(node(), "Text_btnTitle", i18n("hero_assign_title_16"));
    VornDAutoScaleLabel(&node().at("Text_btnTitle"), boost_->width() - 2 * kButtonEdge);
    Text& count = node().at<Text>("Text_btnCount");
    count.setText(std::to_string(plain().size()));
    const bool isEnough = tools() >= double(plain().size());
    count.setTextColor(isEnough ? kEnough : kFew);
    outlinePrice(count, isEnough);
    VornDToCenterEx({&node().at("Sprite_icon"), &count}, boost_->width() / 2, VornDFIsRA(),
                    kToolGap, true);
  }

  // ---- boosting all buildings of a kind: with tools first, then for gold

  std::vector<ResBuilding> plain() const {
    std::vector<ResBuilding> found;
    for (const ResBuilding& building : buildings_)
      if (!building.isBoosted && !building.isBusy) found.push_back(building);
    return found;
  }

  double price() const {
    double gold = 0, left = tools();
    for (const ResBuilding& building : plain())
      if (--left < 0) gold += cityBase::boostGold(bid_, building.level);
    return gold;
  }

  // Orders the boosts if they still cost `asked`, the price in the question; otherwise asks again.
  // Tools may have been used up or boosts may have ended while the question was open.
  void pay(double asked) {
    if (plain().empty()) return;  // an earlier order has already boosted all buildings
    if (price() != asked) return boostAll();
    if (VornDEnoughGold(asked)) send();
  }

  void boostAll() {
    const double missing = plain().size() - tools();
    if (missing <= 0)
      return void(VornDShowMsgBox(i18n("hero_assign_des_18"), i18n("common_text_204"),
                                  i18n("common_text_185"), onYes(own([this] { pay(0); }))));
    const Table figures{
        {"gold", thousandsText(price())}, {"num", missing}, {"buildID", gGetBuildName(bid_)}};
    const double asked = price();
    if (gzym()) {
      auto tip = VornDCreatePanel("cityInfoResTip");
      tip->show();
      Table data = figures.copy();
      data.set("tool", cityBase::boostTool(bid_));
      data.set("confirmBack", Value(own([this, asked](const Args&) { pay(asked); })));
      return tip->initData({data});
    }
    MsgBoxOptions options;
    options.isRichText = true;
    const Table yellow = inColor("#FFFF00");
    VornDShowMsgBox(i18n_html("hero_assign_des_16", figures,
                              {{"gold", yellow}, {"num", yellow}, {"buildID", yellow}}),
                    i18n("common_text_204"), i18n("common_text_185"),
                    onYes(own([this, asked] { pay(asked); })), options);
  }

  void send() {
    Table entries;
    double left = tools();
    for (const ResBuilding& building : plain()) {
      const int mode = left > 0 ? BUILD_EXCHANGE_MODE::TOOLS : BUILD_EXCHANGE_MODE::GOLD;
      left -= 1;
      entries.push(gzym() ? Table{{"nType", bid_}, {"nDynID", building.dynamicId}, {"nMode", mode}}
                          : Table{{"bid", bid_}, {"iid", building.iid}, {"mode", mode}});
    }
    gzym() ? module<zym_cityCtrl>().requestSpeedUpRes(entries)
           : module<cityCtrl>().speedUpResReq({{"allData", entries}});
  }

  Child<Button> boost_{this, "Button_addtion"};
  Resource resource_ = kResources[0];
  int bid_ = 0;
  bool isOpen_ = false;
  std::vector<ResBuilding> buildings_;
};
VIEW_CLASS(cityInfoSingle, .isPart = true);

class cityInfoView : public basePanel {
 public:
  void ctor(const Args&) override {
    isHideCurrentSceneView = true;
    showTitle(*this, i18n("build_newadd_02"));
    showFrame(false);
    const double pitch = gzym() ? 140 : 100, x = gzym() ? 0 : 10;
    double y = 0;
    for (const Resource& resource : kResources) {
      rows_.push_back(createView<cityInfoSingle>());
      rows_.back().node()->setAnchor(VornDFAPForRight(0, 1));
      rows_.back().node()->setPosition(VornDFPosXForRight(x), y);
      node().at("Top_Size_Container").addChild(rows_.back().node());
      rows_.back()->showResource(resource);
      y -= pitch;
    }
  }
  // The panel has a frame of its own only when it isn't a page of another screen.
  bool show(Node* parent, int zOrder) override {
    showFrame(true);
    return basePanel::show(parent, zOrder);
  }
  void initData(const Args&) override {
    for (std::size_t i = 0; i < rows_.size(); ++i) rows_[i]->showResource(kResources[i]);
  }
  void onMessageListener() override {
    followBonuses(*this, [this] { initData({}); });
    VornDAddMessages(
        this, {"MESSAGE_SERVER_MAINCITYVIEW_BUILDINFO_QUEUE_END", "MESSAGE_ARMY_TOOL_UPDATE"},
        [this](const Table&) { initData({}); });
  }

 private:
  void showFrame(bool isShown) {
    for (const char* part : {"Image_bg", "Top_CCS_commonFramTitle_title"})
      node().at(part).setVisible(isShown);
  }

  std::vector<Handle<cityInfoSingle>> rows_;
};
VIEW_CLASS(cityInfoView);
VIEW_SAMPLE(cityInfoView, [] { return Args{}; });

// The second edition's question before gold is spent on boosts.
class cityInfoResTip : public touchBaseView {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("common_text_204"));
    bindClick(node().at("Button_now"), [this] {
      if (Function confirm = data_["confirmBack"].function()) confirm({});
      closePanel();
    });
  }
  void initData(const Args& data) override {  // {gold, num, buildID, tool, confirmBack}
    data_ = data[0].table();
    Text& des = node().at<Text>("Text_des");
    des.setMarkup(true);
    const Table figure = inColor("#C05028");
    des.setText(i18n_html("hero_assign_des_16", data_,
                          {{"gold", figure},
                           {"num", figure},
                           {"buildID", figure},
                           {"__default", inColor("#291A07")}}));
    Handle<rewardEventItem> tool = cellChild<rewardEventItem>(node(), "CCS_rewardEventItem");
    tool->initData({{"itemID", data_["tool"]}, {"num", 1}});
    tool->hideItemCount();
    tool->hideItemBottomName();
    tool->setTouchOn(false);
    const std::string count = data_["num"].text();
    setChildText(node(), "BitmapFontLabel_Res", VornDFIsRA() ? count + "x" : "x" + count);
    VornDToCenterEx({&tool->node(), &node().at("BitmapFontLabel_Res")},
                    VornDFSign(data_["num"].num() < 10 ? -30 : -40), VornDFIsRA(), kToolPitch);
    setChildText(node(), "Text_value", data_["gold"].text());
    VornDToCenter(&node().at("Node_center_gold"), kToolGap, VornDFIsRA(), true);
  }

 private:
  Table data_;
};
VIEW_CLASS(cityInfoResTip);
VIEW_SAMPLE(cityInfoResTip, [] {
  return Args{Table{
      {"gold", "300"}, {"num", 3}, {"buildID", gGetBuildName(BUILDID::FARM)}, {"tool", 501501}}};
});

}  // namespace
