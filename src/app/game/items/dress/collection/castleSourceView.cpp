// Shows where to get a dress, and leads there.
#include <algorithm>
#include <cmath>

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/nodeScaling.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/player/equipmentDef.h"
#include "app/facade/city/buildLevel.h"
#include "app/facade/costs/ownedAmounts.h"
#include "app/facade/items/itemSources.h"
#include "app/facade/items/rewardEventItem.h"
#include "app/state/base/constantRead.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/dress/castleSkinRead.h"
#include "app/state/overall/publicRead.h"
#include "app/state/schedule/activityCtrl.h"
#include "app/state/schedule/activityShowCtrl.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/widgets/loadingBar.h"
#include "engine/widgets/scrollView.h"

namespace {

constexpr int kLifeWater = 811351;
constexpr double kNeeded = 1;  // how many of the item the player needs to get the dress
constexpr double kRowHeight = 104, kListWidth = 515;
constexpr Size kIconRoom{79, 79};
constexpr const char* kUsualIcon = "icon_dress_laiyuan.png";

// Where a source leads.
enum Jump {
  Nowhere = 0,
  Activity = 1,
  SameActivity = 2,
  HonourWall = 3,
  VipCentre = 5,
  Flowers = 6,
  RemainsWar = 7,
  DesignBag = 8,
  Artifacts = 9,
  Shop = 10
};

struct Source {
  std::string text;
  int jump = Nowhere;
  int activity = 0;  // a gActivityTimeActivityID, the VIP level, or the item in the shop
  // The shop of the mall to open, or the reward that the activity must have to count as open.
  Value rewardType;
  std::string icon = {};
};

void openActivity(int activity, const Value& shop = {}) {
  Handle<basePanel> centre = VornDCreatePanel("eventUIShowView");
  centre->show();
  if (shop.isTrue()) centre->call("fitstIntoShop", {shop});
  centre->initData({activity});
  centre->call("jumpToActivity", {activity});
}

bool hasMallShop(const Value& shopId) {
  if (!shopId.isTrue()) return true;
  const Table shops = askModule("redemptionMallCtrl", "getSortShopsAndDoSort").table();
  return std::ranges::any_of(
      shops.values(), [&](const Value& shop) { return shop["shopId"].num() == shopId.num(); });
}

// Returns a gActivityState. An activity that currently has a different reward counts as closed.
int stateOf(int activity, const Value& rewardType) {
  if (activity == gActivityTimeActivityID::STRONGEST_LORD) {
    const activityCtrl& contest = module<activityCtrl>();
    return contest.season() > 0 ? gActivityState::CLOSE : contest.activityState();
  }
  const int state = module<activityShowCtrl>().getStateByID(activity);
  if (!rewardType.isTrue()) return state;
  Value present = rewardType;
  if (activity == gActivityTimeActivityID::OUTSTANDING)
    present = askModule("outstandingCtrl", "getRewardType");
  if (activity == gActivityTimeActivityID::KINGSECRET)
    present = askModule("kingSecretCtrl", "getKingDataRewrardType");
  return present.num() == rewardType.num() ? state : gActivityState::CLOSE;
}

void openArtifacts() {
  const double limit = constantRead::getValueByKey("ARTIFACT_UNLOCK").num();
  if (gGetCastleLv() < limit)
    return void(VornDShowMsgTip(i18n("Legendary_Equipment_03", {{"level", limit}})));
  if (basePanel* open = VornDSearchPanelFromManagerByName("runePageView"))
    VornDRemoveFromParent(open);
  openPanel("runePageView", {gRunePageType::artifact});
}

}  // namespace

class castleSourceView : public touchBaseView {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("equip_text_get_2"));
    row_ = &node().at("Panel_source");
    row_->removeFromParent();
  }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_ITEM_COUNT_CHANGE_BAG_BACK",
                    [this](const Table&) { showOwned(); });
  }

  // `data`: the skin, and the item that gives the dress.
  void initData(const Args& data) override {
    const Value skin = skin_ = data[0];
    VornDSetTextWidthHeight(info_.get(), {300, 36});
    const Table texts = castleSkinRead::getDressSource(skin),
                jumps = castleSkinRead::getDressJumpType(skin),
                activities = castleSkinRead::getDressJumpActivity(skin),
                rewards = castleSkinRead::getDressJumpRewardType(skin),
                icons = castleSkinRead::getDressJumpActivityIcon(skin);
    std::vector<Source> sources;
    for (int i = 1; i <= texts.size(); ++i)
      sources.push_back({texts[i].text(), jumps[i].integer(), activities[i].integer(), rewards[i],
                         icons[i].text()});
    item_ = data[1];
    showOwned();
    showSources(sources);
  }

  void initLifeSpringData() {
    item_ = kLifeWater;
    VornDSetTextWidthHeight(info_.get(), {300, 68});
    showOwned();
    node().at("Node_count").setVisible(false);
    std::vector<Source> sources{{"common_text_270", Shop, kLifeWater}};
    const Source mall{"exchange_store_name_03", Activity, gActivityTimeActivityID::REDEMPTION_MALL};
    // The mall is left out while it has no screen.
    if (leadsSomewhere(mall)) sources.push_back(mall);
    showSources(sources);
  }

 private:
  void showOwned() {
    const double count = VornDGetResCount(item_).value_or(0);
    Node& place = node().at("Node_item");
    place.removeAllChildren();
    Handle<rewardEventItem> item = createView<rewardEventItem>();
    item->initData({{"itemID", item_}, {"num", count}});
    item->hideItemCount(true);
    place.addChild(item.node());
    const std::string name = publicRead::getName(item_);
    info_->setText(skin_.isNothing()
                       ? name + "\n" +
                             i18n("WesternGunslinger_text_31", {{"num", thousandsText(count)}})
                       : name);
    bar_->setPercent(std::clamp(std::floor(count / kNeeded * 100), 0.0, 100.0));
    count_->setText(i18n("common_text_1641",
                         {{"cur", thousandsText(count)}, {"total", thousandsText(kNeeded)}}));
  }

  void showSources(const std::vector<Source>& sources) {
    list_->holder().removeAllChildren();
    const double height = std::max(list_->height(), kRowHeight * double(sources.size()));
    list_->setInnerSize({list_->width(), height});
    for (size_t i = 0; i < sources.size(); ++i) {
      Ref<Node> row = row_->clone();
      fill(*row, sources[i]);
      row->setAnchor(VornDFAPForRight(0, 1));
      row->setPosition(VornDFPosXForRight(0, kListWidth), height - kRowHeight * double(i));
      list_->addChild(row);
    }
  }

  void fill(Node& row, const Source& source) {
    Text& text = row.at<Text>("Text_way");
    VornDAutoFitLabel(text)->setAutoFitString(i18n(source.text));
    Sprite& icon = row.at<Sprite>("Sprite_way");
    icon.setFrame(source.icon.empty() ? kUsualIcon : source.icon);
    icon.setScale(VornDGetBestSize(icon.size(), kIconRoom).scale);
    Button& go = row.at<Button>("Button_go");
    go.setTitle(i18n("common_text_477"));
    go.setVisible(leadsSomewhere(source));
    bindCellTap(go, own([this, source] {
                  if (worldMapDefine::isInWar())
                    return void(VornDShowMsgTip(i18n("common_text_3302")));
                  jumpToPanel(source.jump, source.activity, source.rewardType);
                }));
  }

  // Whether the source leads to a screen, and that screen exists.
  static bool leadsSomewhere(const Source& source) {
    if (source.activity == gActivityTimeActivityID::REDEMPTION_MALL)
      return hasOperation("redemptionMallCtrl", "getSortShopsAndDoSort");
    const int jump = source.jump;
    const char* screen = jump == HonourWall  ? "honourWallView"
                         : jump == Flowers   ? "flowerOwnView"
                         : jump == DesignBag ? "zym_designBagView"
                         : jump == Artifacts ? "runePageView"
                                             : nullptr;
    return jump != Nowhere && (!screen || ViewClass::find(screen));
  }

  void jumpToPanel(int jump, int activity, const Value& rewardType) {
    switch (jump) {
      case Activity:
      case SameActivity:
        return jumpToActivity(activity, rewardType);
      case HonourWall: {
        Handle<basePanel> wall = VornDCreatePanel("honourWallView");
        wall->call("switchScroll", {false});
        wall->show();
        return;
      }
      case VipCentre: {
        Handle<basePanel> vip = VornDCreatePanel("vipCenterViewV2");
        vip->show();
        vip->call("setDefaultShowVipLevel", {activity});
        return;
      }
      case Flowers:
        VornDCreatePanel("flowerOwnView")->show();
        return;
      case RemainsWar:
        return jumpToRemainsWar();
      case DesignBag:
        VornDCreatePanel("zym_designBagView")->show();
        return;
      case Artifacts:
        return openArtifacts();
      case Shop:
        closePanel();
        return VornDJumpBagShopByItem(activity);
    }
  }

  void jumpToActivity(int activity, const Value& rewardType) {
    if (activity == gActivityTimeActivityID::REDEMPTION_MALL) {
      if (!hasMallShop(rewardType)) return void(VornDShowMsgTip(i18n("common_text_699")));
      openActivity(activity, rewardType);
    } else if (stateOf(activity, rewardType) == gActivityState::OPEN) {
      openActivity(activity);
    } else {
      VornDShowMsgTip(i18n("common_text_2486"));
    }
    closePanel();
  }

  void jumpToRemainsWar() {
    if (worldMapDefine::inInCrossWar()) return void(VornDShowMsgTip(i18n("common_text_3302")));
    Handle<basePanel> hub = VornDCreatePanel("battleActivityMain");
    hub->call("setDataList", {askModule("battleActivityListModule", "getBattleActivityDataList")});
    hub->initData(Args{});
    hub->call("btnSwithToRemainsWar");
    hub->show();
  }

  Value skin_, item_;  // `skin_` is empty if the item is the water of life
  Ref<Node> row_;
  Child<Text> info_{this, "Text_info"}, count_{this, "Text_count"};
  Child<LoadingBar> bar_{this, "LoadingBar_count"};
  Child<ScrollView> list_{this, "ScrollView_list"};
};

VIEW_CLASS(castleSourceView);
VIEW_OPERATION(castleSourceView, initLifeSpringData);
VIEW_SAMPLE(castleSourceView, [] { return Args{8051025, 830019}; });
