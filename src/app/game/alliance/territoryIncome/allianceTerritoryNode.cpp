// What the alliance's territory gives the player: bonuses for all members, and an income to claim.
// A page of the alliance buildings screen.
#include <algorithm>
#include <cmath>

#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/rewardPopUps.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/lists/dynamicScroll.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/panelDef.h"
#include "app/constdef/world/mapPlacementDef.h"
#include "app/facade/city/buildLevel.h"
#include "app/facade/progress/redPoints.h"
#include "app/facade/world/navigation.h"
#include "app/game/alliance/territoryIncome/territoryResources.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/allianceWorks/allianceLargeRes.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "app/state/base/keepAsking.h"
#include "app/state/city/kestAttributeltCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/overall/publicRead.h"
#include "engine/scene/secondTap.h"
#include "engine/scene/stage.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

namespace {

// An item that moves a city to another kingdom. A player who has one isn't offered the item that
// moves their city to the alliance.
constexpr int kTransferPass = 301501;
// The title colours for an enabled and a disabled button.
constexpr Color kTitle{255, 255, 255}, kGrayTitle{193, 193, 193};
constexpr double kBuffWidth = 290;
constexpr double kAbovePage = 150;  // the title and the tabs

// Read from the stage on each call. The layout, the fitting and the spacing all compare this
// height with fixed limits.
double screenHeight() { return Stage::get().display().height; }

// Changes only the look. The claim button is also closed to touches separately, while a grey
// transfer button still takes clicks, so that moveCity can tell the player why nothing happens.
void enableButton(Button& button, bool isEnabled) {
  button.setBright(isEnabled);
  button.setTitleColor(isEnabled ? kTitle : kGrayTitle);
}

}  // namespace

// The constructor prepares the page with claiming switched off, and initData then stores the
// income record and draws everything from it. A timer recalculates the amounts, the time and the
// claim button from that record. Messages patch single fields of it or ask for the data again, and
// the next tick shows patched fields.
class allianceTerritoryNode : public basePanel {
 public:
  void initData(const Args& data) override {
    // Stored first, because the bonuses, the transfer panel and updateTime read it.
    record_ = data[0];
    showAlliance();
    initBuffScroll();
    showTransfer();
    // initData can run again with new data, so the timer is made once. The direct call of
    // updateTime below saves waiting for the first tick.
    if (!timer_) timer_ = VorndCreateTimer(this, [this](double) { updateTime(); });
    updateTime();
  }

  // Shows a badge while the income has reached its maximum.
  void onshowRp() {
    VornDShowRedPoint(node().at("Node_Claim_rp"), module<allianceLargeRes>().isAccumulaMax());
  }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_ALLIANCE_ALLIANCE_PLAYER_RES_UPDATE", [this](const Table& m) {
      // Before the first initData there is no record to patch; that call will bring all fields.
      if (!hasRecord()) return;
      // A message may carry just some of these fields. The absent ones keep their old values.
      for (const char* field : {"cumuTime", "outputSpeed", "speedChangeTime", "output"})
        if (const Value changed = m["data"][field]; !changed.isNothing())
          record_.table.set(field, changed);
    });
    // The bonuses and the income depend on the buildings in the territory.
    VornDAddMessage(this, "MESSAGE_ALLIANCE_BUILDING_CHANGE", [this](const Table& m) {
      // Changes of the type "update" are passed over, and so is everything that comes before the
      // page has a record.
      if (m["notifyType"] == "update" || !hasRecord()) return;
      keepAsking(*this, [] {
        return module<allianceLargeRes>().reqAllianceLargeRes(module<allianceMgr>().getOwnAid(),
                                                              false);
      });
    });
    VornDAddMessage(this, "MESSAGE_ALLIANCE_ALLIANCE_SHOW_GAIN_ITEMS", [](const Table& claimed) {
      VornDMailGainItems(claimed["items"].table(), true);
    });
  }

 protected:
  // Shorter screens have their own layouts.
  Ref<Node> makeNode(const ViewTarget& target) override {
    // A layout that was asked for by name wins over the choice by height.
    if (!target.isEmpty()) return basePanel::makeNode(target);
    // The limits themselves belong to the shorter layout: 961 takes the full one, 960 takes
    // "_ipad320", and 900 takes "_ipad".
    const double height = screenHeight();
    return basePanel::makeNode(height > 960   ? "allianceTerritoryNode"
                               : height > 900 ? "allianceTerritoryNode_ipad320"
                                              : "allianceTerritoryNode_ipad");
  }

  void ctor(const Args&) override {
    Node& transfer = node().at("Panel_TransferCity");
    // Stays hidden until showTransfer knows whether the city is outside the territory.
    transfer.setVisible(false);
    transfer.setTouchEnabled(false);
    // Holds on to the row before it is removed, since initBuffScroll clones it and uses its size.
    template_ = Ref<Node>(&node().at("Node_Single_Buff"));
    template_->removeFromParent();
    setChildText(node(), "Text_Title_Detail", i18n("AllianceArea_text_14"));
    setChildText(node(), "Text_Resource_Title", i18n("AllianceArea_text_17"));
    setChildText(node(), "Text_Resource_Tip", i18n("AllianceArea_text_119"));
    claim_->setTitle(i18n("AllianceArea_text_21"));
    showAlliance();
    // Must run once per page: it adds to the present positions and sizes, so a second run would
    // start from values already moved.
    fitHeight();
    territoryResources::showUnlocked(node().at("Node_res"), screenHeight() > 960 ? 118 : 110);
    // Grey here and closed to touches below, until updateTime finds that there is something to
    // claim.
    enableButton(*claim_, false);
    bindClick(*claim_, own([] {
      // A quick second tap is dropped, so it doesn't send a second claim.
      if (isSecondTap()) return;
      module<allianceTerritoryAPI>().reqAllianceGetTerritoryIncome();
    }));
    claim_->setTouchEnabled(false);
    bindClick(*transfer_, own([this] { moveCity(); }));
    // Passes the speeds of the module's current income, not those of the record that this page
    // holds.
    bindClick(node().at("Button_help"), [] {
      openPanel("alliancePersonResSpeedView",
                {module<allianceLargeRes>().getIncome().outputSpeed()});
    });
  }

 private:
  // Fits the list of bonuses to the height of the screen.
  void fitHeight() {
    // What is left of the screen after the title, the tabs and the page. A screen of 1136 and a
    // page of 900 give 86. The value can be negative, and the list then shrinks.
    const double extra = screenHeight() - kAbovePage - node().height();
    // Screens up to 900 keep their layout as it is.
    if (screenHeight() <= 900 || extra == 0) return;
    for (const char* part : {"Node_Alliance_Flag", "Text_TerritoruNum", "Text_Title_Detail"})
      node().at(part).setY(node().at(part).y() + extra);
    for (const char* part : {"Image_buffs", "ScrollView_Buff"}) {
      Node& list = node().at(part);
      list.setSize(list.width(), list.height() + extra);
      // Moving by the anchor's share keeps the lower edge in place, so the list grows upwards.
      // With an anchor of 0.5 and 86 extra, y rises by 43 while the height rises by 86.
      list.setY(list.y() + list.anchor().y * extra);
    }
    // Comes last, so the page's own height matches the parts that were moved.
    node().setSize(node().width(), node().height() + extra);
  }

  // The table is empty until initData has run, which is what the message handlers check.
  bool hasRecord() const { return !record_.table.isEmpty(); }

  void showAlliance() {
    Node& flag = node().at("Node_Alliance_Flag");
    // The constructor and each initData call this, so the old flag has to go or the flags would
    // pile up.
    flag.removeAllChildren();
    flag.addChild(allianceDesRead::createFlagNode());
    // The layouts of short screens lack this text.
    if (node().find("Text_TerritoruNum"))
      setChildText(node(), "Text_TerritoruNum",
                   i18n_html("alliance_new_05",
                             {{"num", thousandsText(module<allianceTerritoryAPI>().getScore())}}));
  }

  // ---- bonuses

  void initBuffScroll() {
    // Turns the bonuses into a list sorted by numeric type. The keys are text and are parsed
    // first, so type 9 comes before type 10.
    std::vector<Value> buffs;
    for (const Table::Entry& e : record_.buffs())
      buffs.push_back(Table{{"type", parseNumber(e.key.text())}, {"value", e.value}});
    std::ranges::sort(buffs, {}, [](const Value& buff) { return buff["type"].num(); });
    const Table list = Table::listOf(buffs);
    if (buffs_) {
      // On a refresh the scroll position is read before the list changes and put back afterwards,
      // so the player doesn't lose their place. The list is updated last, with the position
      // already restored.
      const Point place = buffs_->getInnerContainer().position();
      buffs_->setList(list);
      buffs_->scroll().setInnerPosition(place);
      return buffs_->updateScroll();
    }
    buffs_ = createView<dynamicScroll>(&node().at("ScrollView_Buff"));
    buffs_->init(
        list,
        [this](int, const Value& buff, Node* reused) {
          // A row that is handed back gets new texts; a clone is made only when there is none to
          // reuse.
          const Ref<Node> row = reused ? Ref<Node>(reused) : template_->clone();
          showBuff(*row, buff);
          return row;
        },
        template_->size(), screenHeight() < 1100 ? 5 : 0);
  }

  static void showBuff(Node& row, const Value& buff) {
    Text& name = row.at<Text>("Text_buff_name");
    Text& value = row.at<Text>("Text_buff_value");
    name.setText(i18n(kestAttributeltCtrl::getAttrDesc(buff["type"].integer())));
    value.setText(
        kestAttributeltCtrl::getAttrEffectValueByIdStr(buff["type"].integer(), buff["value"]));
    // Both texts have to be set by now, since the scaling depends on their widths.
    VornDAutoScaleLabelTab({&name, &value}, kBuffWidth);
  }

  // ---- the income

  double getRealOutput(int id) const { return record_.getRealOutput(id, gGetCastleLv()); }
  // The castle's level is read on each call, so an upgrade counts from the next tick without new
  // data.
  bool isCumutime() const { return record_.isCumutime(gGetCastleLv()); }

  // Runs on each tick and calculates from the record alone, without asking the server.
  void updateTime() {
    for (const auto& [id, name] : territoryResources::kAll)
      setChildText(node(), "Text_" + std::string(name) + "_num",
                   VornDConvertNumberWithUnit(getRealOutput(id)).text());
    const double seconds = record_.getGatheredTime();
    const bool isGathering = isCumutime();
    Text& time = node().at<Text>("Text_Claim_Time");
    // While the income still grows this shows how long it has been gathering; after that a fixed
    // text takes its place.
    time.setText(isGathering
                     ? i18n("AllianceArea_text_20") + VornDConvertSecondToStringNoDay(seconds)
                     : i18n("AllianceArea_text_129"));
    const bool canClaim = record_.canBeClaimed(gGetCastleLv());
    // Look and touch are switched together here, since enableButton doesn't stop clicks.
    enableButton(*claim_, canClaim);
    claim_->setTouchEnabled(canClaim);
  }

  // ---- the way into the territory

  // Returns the tile of the alliance's main building. If there are several, the last one counts.
  static std::optional<CityTile> isMainPalaceBuilt() {
    const auto buildings = module<allianceTerritoryAPI>().getAllianceMainBuildingInfo();
    // The list counts from 1 and is searched from the end, skipping buildings that aren't placed.
    // With three buildings of which 1 and 2 are placed, the tile of 2 is returned.
    for (int i = buildings.size(); i >= 1; --i)
      if (buildings[i].isPlaced()) return buildings[i].getPos();
    return {};
  }

  void showTransfer() {
    // The offer to move is shown only while the city is outside the territory.
    node().at("Panel_TransferCity").setVisible(!record_.isInTerr());
    const bool hasLand = isMainPalaceBuilt().has_value();
    setChildText(node(), "Text_Transfer_tip", i18n("AllianceArea_text_15"));
    transfer_->setTitle(i18n("AllianceArea_text_16"));
    // Grey if no main building stands on the map, but still clickable; moveCity then answers with
    // a tip.
    enableButton(*transfer_, hasLand);
  }

  // Shows the palace on the map. With an `item` the player can use it there to place their city.
  static void jumpTo(CityTile palace, int item = 0) {
    MapJump jump{.point = Table{{"x", palace.x}, {"y", palace.y}}};
    // Without an item, which is 0, the jump only shows the place.
    if (item) {
      jump.layInstance = worldMapLayInstanceTypeDef::layInstanceCity;
      jump.layInstanceData = Table{{"itemID", item}};
    }
    VornDGotoWorldMapPoint(jump);
    // Removes the panels after the jump, so the map is free for placing the city.
    VornDRemoveAllPanelFromManager();
  }

  // Decides in a fixed order: no palace gives a tip, the alliance item starts placing the city, a
  // transfer pass only shows the palace, and with neither the player is asked whether to go to the
  // shop.
  void moveCity() {
    const auto palace = isMainPalaceBuilt();
    if (!palace) return void(VornDShowMsgTip(i18n("common_text_3065")));
    const backpackCtrl& bag = module<backpackCtrl>();
    // Checked before the pass, so a player with both items can place the city.
    if (bag.getItemCount(gMoveToAllianceItem) > 0) return jumpTo(*palace, gMoveToAllianceItem);
    if (bag.getItemCount(kTransferPass) > 0) return jumpTo(*palace);
    // The palace is captured by value, because the answer comes after moveCity has returned.
    auto answered = [palace](int answer) {
      if (answer == MSGBOX_CALLBACK_NO) return jumpTo(*palace);
      // Answers other than yes and no change nothing; the player stays on the page.
      if (answer != MSGBOX_CALLBACK_YES) return;
      openPanel("allianceShopView");
      VornDSendMessage("MESSAGE_ALLIANCE_ALLIANCE_BUILD_VIEW_CLOSE");
    };
    auto box = VornDShowMsgBox(
        i18n("common_text_4813", {{"item", i18n(publicRead::getName(gMoveToAllianceItem))}}),
        i18n("common_text_204"), i18n("common_text_382"), own(answered));
    // The cast gives null if the node is missing or isn't a button, and the box then keeps its
    // usual look.
    if (auto* no = dynamic_cast<Button*>(box.node()->find("Button_no")))
      no->setFrame("zym_common_btn_green_long.png");
  }

  TerritoryIncome record_;
  Child<Button> claim_{this, "Button_Claim"}, transfer_{this, "Button_Transfer"};
  Ref<Node> template_;
  // Empty until the first initBuffScroll, which uses this to tell building the list from
  // refreshing it.
  Handle<dynamicScroll> buffs_;
  TimerId timer_ = 0;
};

VIEW_CLASS(allianceTerritoryNode, .isPart = true);
VIEW_OPERATION(allianceTerritoryNode, onshowRp);
VIEW_SAMPLE(allianceTerritoryNode, [] { return Args{module<allianceLargeRes>().getIncome()}; });
VIEW_PHASE(allianceTerritoryNode, outside, [] {
  TerritoryIncome income = module<allianceLargeRes>().getIncome();
  // Puts the city outside the territory, so this phase shows the transfer panel that the plain
  // sample may hide.
  income.isInTerr(false);
  return Args{income};
});
