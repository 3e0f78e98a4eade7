// Two views of a request for help to revive troops: another player's, to which items can be given,
// and the player's own.
#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/session/gamePlayerHeadManager.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/errDef.h"
#include "app/game/city/revival/lifeSpringsHelp.h"
#include "app/state/base/awaitContents.h"
#include "app/state/base/keepAsking.h"
#include "app/state/player/lordInfoCtrl.h"
#include "engine/widgets/loadingBar.h"

namespace {

constexpr int kMany = 5;

// What both views show of a request.
class helpRecordView : public touchBaseView {
 protected:
  void showRecord(const LifeWaterHelp& help) {
    for (const char* part : {"LoadingBar_1", "Image_6"}) node().at(part).setVisible(true);
    showHelpRate(node().at<Text>("Text_8"), help);
    showHelpCount(node().at<Text>("Text_8_1"), help);
    showHelpedTroops(node().at<Text>("Text_8_0"), help);
    node().at<LoadingBar>("LoadingBar_1").setPercent(100.0 * help.count() / help.maxCount());
  }
  void hide(std::initializer_list<const char*> parts) {
    for (const char* part : parts) node().at(part).setVisible(false);
  }
};

class lifeSpringsHelpSelfView : public helpRecordView {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("revive_text_05"));
    const LordBase lord = module<lordInfoCtrl>().getBaseInfo();
    setChildText(node(), "Text_payer_name", lord.nickName());
    VornDGetHeadFromManager(&node().at("Image_9"), lord.imageId(), lord.avatar(), {}, lord.uid());
    hide({"LoadingBar_1", "Image_6"});
    keepAsking(*this, [] { return module<lifeWaterCtrl>().reqGetHelpPlayerInfo({}); });
  }
  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_SPRINGS_HELP_PLAYER_INFO", [this](const Table& reply) {
      const Value data = reply["data"];
      if (data.isTable() && data["uid"].num() == module<lordInfoCtrl>().getBaseInfo().uid())
        showRecord(data.table());
    });
  }
};
VIEW_CLASS(lifeSpringsHelpSelfView);
VIEW_SAMPLE(lifeSpringsHelpSelfView, [] { return Args{}; });

class lifeSpringsHelpOtherView : public helpRecordView {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("revive_text_05"));
    showGiveText(node().at<Text>("Text_help_one"), 1);
    hide({"Image_9", "Image_8", "Button_help_one", "Button_help_five", "LoadingBar_1", "Image_6",
          "Node_1"});
    bindClick(node().at("Button_add"), &openLifeWaterSources);
    bindClick(*one_, [this] { give(1); });
    bindClick(*five_, [this] { give(kMany); });
  }

  void initData(const Args& data) override {  // the player who asked
    uid_ = data[0];
    askForHelp();
  }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_SPRINGS_HELP_PLAYER_INFO", [this](const Table& reply) {
      const Value data = reply["data"];
      if (data.isTable() && data["uid"].num() == uid_.num()) showHelp(data.table());
    });
    VornDAddMessage(this, "MESSAGE_SPRINGS_HELP_PLAYER_BACK",
                    [this](const Table& reply) { given(reply); });
    VornDAddMessage(this, "MESSAGE_ITEM_COUNT_CHANGE_BAG_BACK", [this](const Table&) {
      if (!help_.table.isEmpty()) showHelp(help_);
    });
    VornDAddMessage(this, "MESSAGE_ALLIACNE_BE_KICKED", [this](const Table&) { closePanel(); });
  }

 private:
  void askForHelp() {
    awaitContents(*this, node().at("Panel_box"), [this] {
      return module<lifeWaterCtrl>().reqGetHelpPlayerInfo(uid_).then(
          // Closes the view if the other player no longer needs help.
          own([this](const Answer& answer) {
            if (answer.error() == gErrDef::Err_CONDITION_NOT_REACH) closePanel();
          }));
    });
  }

  void showHelp(const LifeWaterHelp& help) {
    help_ = help;
    for (const char* part : {"Image_9", "Image_8", "Button_help_one", "Button_help_five", "Node_1"})
      node().at(part).setVisible(true);
    showRecord(help_);
    showOwnLifeWater(node().at<Text>("Text_own_num"), node().at("Node_1"), lifeWaterCount());
    setChildText(node(), "Text_payer_name", help_.name());
    VornDGetHeadFromManager(&node().at("Image_9"), help_.head(), help_.avatar(), {}, help_.uid());
    showGiveText(node().at<Text>("Text_help"), kMany);
    const double owned = lifeWaterCount();
    const bool canGive = !isHelpFull(help_) && owned >= 1 && !help_.relived();
    const bool hasRoom = help_.maxCount() - help_.count() >= kMany;
    one_->setBright(canGive);
    five_->setBright(canGive && owned >= kMany && hasRoom);
    five_->setTouchEnabled(hasRoom);
  }

  void give(int count) {
    const char* refusal = help_.relived()            ? "revive_tips_05"
                          : isHelpFull(help_)        ? "revive_tips_03"
                          : lifeWaterCount() < count ? "revive_tips_04"
                                                     : nullptr;
    if (refusal) return void(VornDShowMsgTip(i18n(refusal)));
    VornDCreatrNewLoading(this);
    module<lifeWaterCtrl>().reqHelpPlayerRelive(uid_, count);
  }

  void given(const Table& reply) {
    VornDCloseLoading(this);
    if (isRefused(reply)) {
      const bool hasNone = reply["err"] == gErrDef::Err_ITEM_NOT_REACH;
      const bool isOpen =
          module<lifeWaterCtrl>().getResurrectionState() == gLifeWaterActivityState::OPEN;
      VornDShowMsgTip(i18n(!isOpen   ? "revive_tips_01"
                           : hasNone ? "revive_tips_04"
                                     : "revive_tips_03"));
      return closePanel();
    }
    if (help_.table.isEmpty() || reply["data"]["uid"].num() != uid_.num()) return;
    const Value now = reply["data"]["helpReliveInfo"];
    help_.count(now["curCount"].integer());
    help_.rate(now["curRate"].num());
    showHelp(help_);
  }

  Child<Button> one_{this, "Button_help_one"}, five_{this, "Button_help_five"};
  Value uid_;
  LifeWaterHelp help_;
};
VIEW_CLASS(lifeSpringsHelpOtherView);
VIEW_SAMPLE(lifeSpringsHelpOtherView, [] { return Args{1200821}; });

}  // namespace
