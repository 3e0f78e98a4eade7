// The result of a battle in one of the city's events: its rewards, or ways to grow stronger.
#include <algorithm>
#include <vector>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameTimerManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/services/sound.h"
#include "app/common/services/soundMgr.h"
#include "app/constdef/city/guideTaskDef.h"
#include "app/constdef/city/zym_buildDef.h"
#include "app/facade/city/cityBuildings.h"
#include "app/facade/guide/mildGuideManager.h"
#include "app/facade/items/rewardEventItem.h"
#include "app/state/city/zym_cityCtrl.h"
#include "engine/scene/secondTap.h"

namespace {

// Fills one of the two halves of a layout, won or lost, for a given event. initData sets the
// flags, removes old tiles and calls the refresh method for the outcome, which asks getPosInfo for
// the places and the frame's height; timers then add the tiles one by one. adaptView comes last
// because it needs the final height, including a banner's. After a defeat the tiles are guides,
// filtered by judgeCondition and ordered by sortDefeatGuide, and a click on one takes the player
// there and closes the screen.
constexpr const char* kTimer = "eventBattleResultView";
constexpr double kReveal = 0.2;  // seconds from one tile to the next
// For this many seconds, a touch beside the victory screen's content closes the screen.
constexpr double kTouchCloses = 1.5;
constexpr double kBannerHeight = 149;
constexpr int kBannerPage = 3;
constexpr int kDrillCastleLevel = 7;
// kRows has entries for 0 to 8 tiles. A larger count gets no places, and placeOf then returns the
// origin.
constexpr int kMostTiles = 8;

struct Guide {
  int kind;
  const char *text, *image;
};
// addGuide uses its search result without a check, so each kind listed in sortDefeatGuide needs an
// entry here.
constexpr Guide kGuides[] = {
    {gEventGuideType::rescue, "common_text_554", "banner/zym_zhandoushibaitanchuang_dkjy.png"},
    {gEventGuideType::train, "limitactivities_sectiontitle_03",
     "banner/zym_zhandoushibaitanchuang_wuqiku.png"},
    {gEventGuideType::upgrade_hero, "daily_reward_name_21",
     "banner/zym_zhandoushibaitanchuang_yxsj.png"},
    {gEventGuideType::upgrade_hero_groups, "fail_guide_text_13",
     "banner/zym_zhandoushibaitanchuang_sjjzy.png"},
    {gEventGuideType::qingbao_task, "ZYM_common_text_4921",
     "banner/zym_zhandoushibaitanchuang_qbrw.png"}};

// How many tiles go into the upper and the lower row, by the number of tiles.
struct Rows {
  int upper, lower;
};
constexpr Rows kRows[kMostTiles + 1] = {{0, 0}, {1, 0}, {2, 0}, {3, 0}, {4, 0},
                                        {3, 2}, {3, 3}, {4, 3}, {4, 4}};
constexpr double kTileGap = 126;

struct Heights {
  double oneRow, upper, lower, frame, tallFrame;
};
constexpr Heights kWon{-170, -160, -298, 216, 335}, kLost{-151, -143, -311, 236, 382};

}  // namespace

class eventBattleResultView : public touchBaseView {
 public:
  using basePanel::initData;
  // {eventId, isSuccess, isArmyFull}
  void initData(const Args& data) override {
    // refreshBanner sets this just when a banner is shown, so a value left from an earlier call
    // would push the tiles down.
    bannerAdOffset = 0;
    eventId = data[0]["eventId"];
    isSuccess = data[0]["isSuccess"].isTrue();
    isArmyFull = data[0]["isArmyFull"].isTrue();
    node().at("Center_Node_win").setVisible(isSuccess);
    node().at("Center_Node_fail").setVisible(!isSuccess);
    // children() picks its half by isSuccess, which therefore has to be set by now.
    children().removeAllChildren();
    isSuccess ? refreshWinView() : refreshFailedView();
    adaptView(frameHeight);
  }

 protected:
  void ctor(const Args&) override {
    bindClick(asCloser(node().at("Center_Button_close")), [this] { closePanel(); });
    // A touch can close the screen from the start. After a victory refreshWinView takes this back
    // later; after a defeat it stays.
    setEnableTouchCloseSelf(true);
    playTimeline(node(), className(), {.isLooped = false});
  }

 private:
  Node& centre() { return node().at(isSuccess ? "Center_Node_win" : "Center_Node_fail"); }
  Node& children() { return centre().at("Node_children"); }

  void refreshWinView() {
    VornDDelayCallOnce(kTimer, own([this] { setEnableTouchCloseSelf(false); }), kTouchCloses);
    VornDPlayShortSfx(getAudioFileNameByPlatform("ui_levelup", "Sound"), false, true);
    setChildText(centre(), "Text_des", i18n("mail_title_559"));
    const Table rewards = serviceFunctions::tableFormat(
        gCityltCtrl::getEventData(eventId)["eventReward"].table(), {"itemID", "num"});
    // Has to come before the tiles, which look up their places when their timers fire.
    getPosInfo(rewards.size());
    for (int i = 1; i <= rewards.size(); ++i)
      reveal(i, [this, i, reward = rewards[i].table()] {
        LayoutAnimation tile = VornDCreatAnimation("eventBattleEffect_1", nullptr, false);
        if (!tile.node) return;
        tile.node->setPosition(placeOf(i));
        children().addChild(tile.node);
        VornDGetExtendChildFromCCSByName(tile.node.get(), "CCS_rewardEventItem")
            .as<rewardEventItem>()
            ->initData(reward);
      });
  }

  void refreshFailedView() {
    VornDPlaySound("event_battle_failed");
    setChildText(centre(), "Text_des", i18n("fail_guide_text_3"));
    const std::vector<int> guides = sortDefeatGuide(
        judgeCondition(gCityltCtrl::getEventData(eventId)["defeatGuide"].table()), isArmyFull);
    getPosInfo(int(guides.size()));
    refreshBanner();
    // getPosInfo has just set the height, so the banner's is added after it. Three guides with a
    // banner give 236 + 149 = 385, and addGuide lowers their tiles from -151 to -300.
    frameHeight += bannerAdOffset;
    for (int i = 1; i <= int(guides.size()); ++i)
      reveal(i, [this, i, kind = guides[std::size_t(i - 1)]] { addGuide(i, kind); });
  }

  void refreshBanner() {
    Handle<View> gift = VornDGetExtendChildFromCCSByName(&node(), "CCS_battleFailedRecomandGift");
    const bool isShown = gift && gift->call("checkVisible", {kBannerPage}).isTrue();
    node().at("Node_banner").setVisible(isShown);
    if (!isShown) return;
    gift->call("init", {kBannerPage});
    bannerAdOffset = kBannerHeight;
  }

  void addGuide(int place, int kind) {
    const Guide& guide = *std::ranges::find(kGuides, kind, &Guide::kind);
    LayoutAnimation tile = VornDCreatAnimation("eventBattleEffect_2", nullptr, false);
    if (!tile.node) return;
    tile.node->setPosition(placeOf(place) - Point{0, bannerAdOffset});
    children().addChild(tile.node);
    Node& icon = tile.node->at("Image_icon");
    icon.showFrame(guide.image);
    Node& mark = tile.node->at("Image_zan");
    mark.setVisible(false);
    // The guides are sorted, so the first is the preferred one and gets the effect. The layout's
    // own mark stays hidden and just lends its position.
    if (place == 1) {
      LayoutAnimation effect = VornDCreatAnimation("battleFailedRecommonEffect");
      effect.node->setPosition(mark.position());
      tile.node->addChild(effect.node);
    }
    setChildText(*tile.node, "Text_name", i18n(guide.text));
    bindClick(icon, [this, kind] {
      jumpToHandle(kind);
      closePanel();
    });
  }

  void reveal(int place, Fn<void()> show) {
    // The place is part of the timer's name, so that the tiles don't share one timer. Tile 1 comes
    // without delay, tile 4 after 0.6 seconds.
    VornDDelayCallOnce(kTimer + std::to_string(place), own(std::move(show)), (place - 1) * kReveal);
  }

  // ---- ways to grow stronger

  static std::vector<int> judgeCondition(const Table& guideList) {
    // Guides that make no sense at the moment are dropped; the rest keep their order.
    std::vector<int> kept;
    for (const Value& guide : guideList.values()) {
      const int kind = guide.integer();
      if (kind == gEventGuideType::rescue && gCityCtrl().getRescueEventId().isNothing()) continue;
      if (kind == gEventGuideType::upgrade_hero_groups && gGetCastleLv() < kDrillCastleLevel)
        continue;
      if (kind == gEventGuideType::qingbao_task && isStationBusy()) continue;
      kept.push_back(kind);
    }
    return kept;
  }

  static bool isStationBusy() {
    auto station = module<zym_cityCtrl>().getBuildDataByBuildId(ZYM_BUILDID::QINGBAO_STATION);
    // A missing station, or one without an event, counts as not busy.
    const Value event = station ? Value(station->getEventId()) : Value();
    return !event.isNothing() && !gCityCtrl().isEventCompleted(event);
  }

  static std::vector<int> sortDefeatGuide(const std::vector<int>& guideList, bool isFull) {
    // The result follows these lists, so duplicates in guideList collapse and other kinds drop
    // out. From {4, 1, 3} the usual order makes 1, 3, 4, and the one for a full army 3, 4, 1.
    constexpr int kUsual[] = {1, 2, 5, 3, 4}, kWithFullArmy[] = {3, 4, 1, 2, 5};
    std::vector<int> sorted;
    for (int kind : isFull ? kWithFullArmy : kUsual)
      if (std::ranges::count(guideList, kind)) sorted.push_back(kind);
    return sorted;
  }

  static void jumpToHandle(int guideType) {
    using namespace gNewPLayerTaskType;
    using mildGuideManager::starMildByNewPlayerQuestID;
    switch (guideType) {
      case gEventGuideType::rescue:
        // Asked again on the click, because the event may have ended since the tile was shown.
        if (const Value event = gCityCtrl().getRescueEventId(); !event.isNothing())
          starMildByNewPlayerQuestID(JUMP_TO_CITY_EVENT, {{"condition", Table::list({event})}});
        break;
      case gEventGuideType::train: {
        using namespace ZYM_BUILDID;
        constexpr int kTraining[] = {CHARIOT_PLANT, STABLES, RANGE, BARRACKS};
        // Picks the building with the highest level. On a tie the earlier one in kTraining wins,
        // as max_element returns the first maximum.
        const int best =
            *std::ranges::max_element(kTraining, {}, [](int b) { return gGetBuildLv(b); });
        starMildByNewPlayerQuestID(TRAIN_ARMY_CLICK, {{"bid", best}});
        break;
      }
      case gEventGuideType::upgrade_hero:
        starMildByNewPlayerQuestID(HERO_LEVEL_UPGRADE, {{"onlyOpenView", true}});
        break;
      case gEventGuideType::upgrade_hero_groups:
        starMildByNewPlayerQuestID(BUILD_UPGRADE,
                                   {{"bid", ZYM_BUILDID::DRILL_GROUDS},
                                    {"lv", gGetBuildLv(ZYM_BUILDID::DRILL_GROUDS) + 1}});
        break;
      case gEventGuideType::qingbao_task:
        starMildByNewPlayerQuestID(CLICK_QINGBAO_STATION);
        break;
    }
  }

  // ---- places

  void getPosInfo(int count) {
    const Heights& heights = isSuccess ? kWon : kLost;
    const Rows rows = count <= kMostTiles ? kRows[count] : Rows{};
    itemPos.clear();
    // Centres a row around x = 0: three tiles get 126, 0 and -126, two get 63 and -63, before
    // VornDFSign adapts the sign.
    auto addRow = [this](int tiles, double y) {
      for (int i = 0; i < tiles; ++i)
        itemPos.push_back({VornDFSign(-(i - (tiles - 1) / 2.0) * kTileGap), y});
    };
    // The upper row goes in first, so the tile numbers run on into the lower one: of five tiles, 4
    // and 5 are below.
    addRow(rows.upper, rows.lower ? heights.upper : heights.oneRow);
    addRow(rows.lower, heights.lower);
    frameHeight = rows.lower ? heights.tallFrame : heights.frame;
  }

  Point placeOf(int tile) const {
    return tile <= int(itemPos.size()) ? itemPos[std::size_t(tile - 1)] : Point{};
  }

  void adaptView(double frameH) {
    Node& shown = centre();
    Node& frame = shown.at("Image_frame_1");
    // Goes down from the frame's y by its height and 2 more. With y at 0 and a height of 216 this
    // is -218, which puts FNoChange_Node_2 at 109 and makes the ray 368 high.
    const double totalH = frame.y() - frameH - 2;
    frame.setSize(320, frameH);
    shown.at("Image_frame_2").setSize(320, frameH);
    shown.at("Image_line").setY(totalH);
    shown.at("FNoChange_Node_2").setY(-totalH * 0.5);
    shown.at("Image_ray").setSize(640, 150 - totalH);
  }

  Value eventId;
  bool isSuccess = false, isArmyFull = false;
  // Filled by getPosInfo, with tile 1 at index 0.
  std::vector<Point> itemPos;
  double frameHeight = 0, bannerAdOffset = 0;
};

VIEW_CLASS(eventBattleResultView, .height = 1136);
VIEW_SAMPLE(eventBattleResultView, [] {
  return Args{Table{{"eventId", 42004}, {"isSuccess", true}}};
});
VIEW_PHASE(eventBattleResultView, lost, [] {
  return Args{Table{{"eventId", 42004}, {"isSuccess", false}}};
});
