// The result of a battle, and its rewards. It stays open until the player is home.
#include <cmath>

#include "app/common/device/coreHooks.h"
#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/language/timeText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/edition.h"
#include "app/facade/account/login.h"
#include "app/facade/items/rewardEventItem.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/widgets/button.h"

namespace {

constexpr double kCheckSeconds = 10;
constexpr int kInRow = 4;
constexpr double kPitch = 100;

// Animations for a pyramid battle, the war over a kingdom, and the legend lord's war.
constexpr const char* kStyles[] = {"animationPyramidBattleWin", "animationKingWarWin",
                                   "animationLegendKing"};

}  // namespace

class pyramidBattleWinPopView : public touchBaseView {
 public:
  void ctor(const Args&) override {
    isCantCloseByReturn = true;
    node().at("Node_win").setVisible(false);
    node().at("Node_lose").setVisible(false);
    bindClick(node().at("Button_ok"), [this] { doReLogin(); });
    VornDCreateTimerEx(
        this, [this](double) { doReLogin(); }, kCheckSeconds);
    VornDCreatAnimation("pyramidBattleWinPopView", &node(), false);
  }

  // `style` is a position in `kStyles`, from 1.
  void setStyle(int style) {
    if (style < 1 || style > int(std::size(kStyles))) return;
    Node& holder = node().at("Node_action");
    holder.removeAllChildren();
    holder.add(VornDCreatAnimation(kStyles[style - 1], nullptr, false).node);
  }

  // `args`: the battle's result, {isWin, points, rewards}.
  void initData(const Args& args) override {
    coreHooks().dismissNativeChat();
    const Value result = args[0];
    const bool isWin = result["isWin"].isTrue();
    node().at("Node_win").setVisible(isWin);
    node().at("Node_lose").setVisible(!isWin);
    const char* rest = !gzym() ? "#afafaf" : isWin ? "#fffac8" : "#cbecff";
    Text& text = node().at<Text>("Text_des");
    text.setMarkup(true);
    text.setText(
        i18n_html("new_battlefield_des_47", {{"num", std::floor(result["points"].num())}},
                  {{"num", inColor(gzym() ? rest : "#ffffff")}, {"__default", inColor(rest)}}));
    setReward(result["rewards"].table());
  }

  // `result` is {occupySecs, rank, rewards}.
  void initLegendData(const Table& result) {
    coreHooks().dismissNativeChat();
    enableTouchCloseSelf = false;
    node()
        .at<Text>("Text_des")
        .setText(i18n("common_text_4238",
                      {{"time", VornDConvertSecondToString(result["occupySecs"].num())},
                       {"rank", result["rank"]}}));
    setReward(result["rewards"].table());
  }

  void onMessageListener() override {
    VornDAddMessages(this, {"MESSAGE_MAINSCEN_LOGINFINSH", "MESSAGE_MAINSCEN_LOGINFAIL"},
                     [this](const Table&) { isGoingHome_ = false; });
  }

  // The player can't close the panel. It closes when the player is taken home.
  void closePanel() override {}
  void onExitPanel() override { module<pyramidWarCtrl>().resetPyramidWarEnd(); }

 private:
  // Places the rewards from the top left. The last row is centred.
  void setReward(const Table& rewards) {
    Node& holder = node().at("Node_reward");
    holder.removeAllChildren();
    const double offset = gzym() ? 150 : 0;
    const int count = rewards.size(), inLast = (count - 1) % kInRow + 1;
    for (int i = 0; i < count; ++i) {
      const bool isLast = i / kInRow == (count - 1) / kInRow;
      const double centred = isLast ? (kInRow - inLast) * kPitch / 2 : 0;
      auto item = createView<rewardEventItem>();
      item->initData({{"itemID", rewards[i + 1]["id"]}, {"num", rewards[i + 1]["count"]}});
      item->node().setPosition(i % kInRow * kPitch - offset + centred, -(i / kInRow) * kPitch);
      holder.addChild(item.node());
    }
  }

  // Once the server has sent the player home, logs in again to show their kingdom.
  void doReLogin() {
    if (isGoingHome_ || worldMapDefine::isInPyramid()) return;
    isGoingHome_ = VornDQuickLogin();
  }

  bool isGoingHome_ = false;
};

VIEW_CLASS(pyramidBattleWinPopView);
VIEW_OPERATION(pyramidBattleWinPopView, setStyle);
VIEW_OPERATION(pyramidBattleWinPopView, initLegendData);
VIEW_SAMPLE(pyramidBattleWinPopView, [] {
  Table rewards;
  for (int item : {200106, 300403, 100403, 100104, 200105})
    rewards.push(Table{{"id", item}, {"count", 3}});
  return Args{Table{{"isWin", true}, {"points", 4260.8}, {"rewards", rewards}}};
});
VIEW_PHASE(pyramidBattleWinPopView, lost, [] {
  const Table reward{{"id", 200106}, {"count", 1}};
  return Args{Table{{"isWin", false}, {"points", 812}, {"rewards", Table::list({reward, reward})}}};
});
