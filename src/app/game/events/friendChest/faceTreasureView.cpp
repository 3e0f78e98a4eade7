// The chest that the player's friends on the social network help to open.
#include <algorithm>

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/rewardPopUps.h"
#include "app/common/dialogs/tips.h"
#include "app/common/effects/effectNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/basePanel.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/services/sound.h"
#include "app/common/session/debugTools.h"
#include "app/common/widgets/commonFramTitle.h"
#include "app/common/widgets/timerLabel.h"
#include "app/facade/account/sdkAccount.h"
#include "app/facade/native/facebookFriendModule.h"
#include "app/facade/native/userSDKManager.h"
#include "app/game/events/friendChest/faceTreasurePlayer.h"
#include "app/game/events/friendChest/friendLink.h"
#include "app/state/activities/fbTreasureCtrl.h"
#include "app/state/base/keepAsking.h"
#include "app/state/base/soundFileRead.h"
#include "engine/scene/action.h"
#include "engine/widgets/loadingBar.h"
#include "engine/widgets/scrollView.h"

namespace {

constexpr double kSlot = 120;
constexpr int kLeastSlots = 5;
// How long to wait after the social network has failed or hasn't answered.
constexpr double kSecondsToNextTry = 10;

void showGoods(const Table& goods) {
  Table counts;
  for (const Value& item : goods.values()) counts.set(Key::of(item["id"]), item["count"]);
  VornDOpenGiftView(counts);
  VornDPlaySound(soundFileRead::getInnerControlSound(7));
}

class faceTreasureView : public basePanel {
 public:
  void ctor(const Args&) override {
    extendedChild<commonFramTitle>(*this, "Top_CCS_commonFramTitle_faceTitle")
        ->setTitle(i18n("facebook_treasure_title"));
    for (const char* label : {"Text_fbTip", "Text_faceBtn"})
      setChildText(node(), label, i18n("common_text_2240", {{"platform", "Facebook"}}));
    time_ = createView<timerLabel>(&node().at("Text_time"));
    node().at("Center_Image_cd").setVisible(false);
    node().at<LoadingBar>("LoadingBar_pro").setPercent(0);
    for (const char* part :
         {"Node_tipPanel", "Button_facebook", "Button_callHelp", "Top_Button_history"})
      node().at(part).setVisible(false);
    VornDCreateFireEffectNode(&node().at("frame_lace_base_23"), &node().at("frame_lace_base_24"));
    chestShow(false);
    bindClick(node().at("Button_box"), [this] { openChest(); });
    bindClick(node().at("Button_facebook"), [this] { linkToNetwork(); });
    bindClick(node().at("Button_callHelp"), [] {
      openPanel("faceTreasureInviteView");
      userSDKManager::showSingleFAQ(userSDKManager::FAQSingleType::FACETREASURE_HELP);
    });
    bindClick(node().at("Top_Button_help"), [] { openPanel("faceTreasureMask"); });
    bindClick(node().at("Top_Button_history"),
              [this] { openPanel("faceTreasureHistory", {chest_.history()}); });
    if (Button* test = VornDTestButton(node(), [] { askWhomToHelp(); })) {
      test->setSize(Size{50, 30});
      test->setX(130);
    }
    req4Flag();
  }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_FACEBOOK_FLAGBACK_MSGARRIVED", [this](const Table& m) {
      if (std::optional<FriendReply> reply = readFriendReply(m["redata"])) {
        friends_ = *reply;
        if (friends_.flag != FriendLink::Failed) node().cancel(std::exchange(nextTry_, 0));
        askForChest();
      }
    });
    VornDAddMessage(this, "MESSAGE_FACEBOOK_FLAGBACK_OPENVIEWDATA",
                    [this](const Table& m) { receiveGameData(m["retdate"]); });
    VornDAddMessage(this, "MESSAGE_FACEBOOK_FLAGBACK_REFRESHVIEWDATA",
                    [this](const Table& m) { receiveRefreshGameData(m); });
    VornDAddMessage(this, "MESSAGE_FACEBOOK_FLAGBACK_TREASUREERROR", [this](const Table& m) {
      errorRecevive(m["err"]);
      refreshPlayers();
    });
    VornDAddMessage(this, "MESSAGE_FACEBOOK_FLAGBACK_TREASUREREAUTHORIZE",
                    [this](const Table&) { req4Flag(); });
  }

 private:
  void askForChest() {
    keepAsking(*this, [] { return module<fbTreasureCtrl>().sendOpenPage(); });
  }

  // ---- friends

  void req4Flag() {
    listFriends({});
    players_.clear();
    askForFriends();
    VornDCreatrNewLoading(this);
  }

  // Asks for the player's friends until they arrive. If that takes long, the chest is shown without
  // them.
  void askForFriends() {
    node().cancel(nextTry_);
    nextTry_ = node().after(kSecondsToNextTry, [this] {
      if (VornDGetLoading(this)) askForChest();
      askForFriends();
    });
    facebookFriendModule::getJoinedFriends();
  }

  // Adds a place for each friend, and at least one place for inviting another friend.
  void listFriends(const Table& friends) {
    ScrollView& row = node().at<ScrollView>("ScrollView_friends");
    row.inner().removeAllChildren();
    players_.clear();
    for (auto [id, known] : friends) addSlot(row, known.table());
    do addSlot(row, {});
    while (int(players_.size()) < kLeastSlots);
    const double width = std::max(double(players_.size()) * kSlot, row.width());
    row.setInnerSize({width, row.height()});
    for (std::size_t i = 0; i < players_.size(); ++i)
      players_[i]->node().setPosition(VornDFPosXForRight((double(i) + 0.5) * kSlot, width),
                                      row.height() / 2);
    VornDFIsRA() ? row.jumpToRight() : row.jumpToLeft();
  }

  void addSlot(ScrollView& row, const Table& info) {
    Ref<Node> slot = node().at("Image_copy").clone();
    Handle<faceTreasurePlayer> player = createView<faceTreasurePlayer>(slot);
    player->setState([this] { return friends_.flag; });
    player->initData(info);
    row.inner().addChild(slot);
    players_.push_back(player);
  }

  void refreshPlayers() {
    const std::vector<Value> helped = chest_.help().values();
    for (const Handle<faceTreasurePlayer>& player : players_)
      if (!player->isEmpty())
        player->setWarning(std::ranges::none_of(
            helped, [&](const Value& id) { return id.text() == player->returnFID(); }));
  }

  void showLink() {
    const bool isLinked = friends_.flag == FriendLink::Linked;
    const bool isMissing =
        friends_.flag == FriendLink::NotBound || friends_.flag == FriendLink::NotLoggedIn;
    if (!isLinked && !isMissing) return;
    for (const char* part : {"Node_tipPanel", "Button_facebook"})
      node().at(part).setVisible(isMissing);
    for (const char* part : {"Button_callHelp", "Top_Button_history"})
      node().at(part).setVisible(isLinked);
    if (isLinked) return listFriends(friends_.friendList);
    const bool isNotBound = friends_.flag == FriendLink::NotBound;
    setChildText(
        node(), "Text_faceBtn",
        i18n(isNotBound ? "common_text_2241" : "common_text_2242", {{"platform", "Facebook"}}));
  }

  void linkToNetwork() {
    if (friends_.flag == FriendLink::NotLoggedIn) return facebookFriendModule::authorize4FB();
    if (friends_.flag != FriendLink::NotBound) return;
    userSDKManager::showUserCenter();
    const FriendChest chest = module<fbTreasureCtrl>().getData();
    facebookFriendModule::recordInfo({{"type", 1},
                                      {"chestlv", chest.lv()},
                                      {"chestsc", chest.cur()},
                                      {"chestscMax", chest.total()}});
  }

  // ---- the chest

  void receiveGameData(const Value& chest) {
    VornDCloseLoading(this);
    if (chest.isTable()) chest_ = FriendChest(chest);
    showLink();
    initView();
  }

  void receiveRefreshGameData(const Table& message) {
    VornDCloseLoading(this);
    if (message["retdate"].isTable()) chest_ = FriendChest(message["retdate"]);
    if (message["getReward"].isTable()) showGoods(message["getReward"].table());
    initView();
  }

  void initView() {
    if (chest_.table.isEmpty()) return;
    node().at("Center_Image_cd").setVisible(chest_.cdTime() > 0);
    if (chest_.cdTime() > 0) time_->beginTime(chest_.cdTime());
    const double missing = chest_.total() - chest_.cur();
    node()
        .at<LoadingBar>("LoadingBar_pro")
        .setPercent(chest_.total() > 0 ? chest_.cur() / chest_.total() * 100 : 100);
    setChildText(node(), "Text_pro",
                 i18n("common_text_1641", {{"total", chest_.total()}, {"cur", chest_.cur()}}));
    setChildText(node(), "Text_tips", missing > 0 ? missingText() : i18n("common_text_2253"));
    chestShow(missing <= 0);
    setChildText(node(), "Text_boxLv", i18n("common_text_600", {{"level", chest_.lv()}}));
    refreshPlayers();
  }

  std::string missingText() const {
    return i18n("common_text_2244", {{"num", chest_.total() - chest_.cur()}});
  }

  void chestShow(bool isOpen) {
    Node& chest = node().at("Image_box");
    Node& effect = node().at("Node_effect");
    chest.stopActions();
    if (!isOpen) {
      effect.setVisible(false);
      return (void)chest.showFrame("fbchest_01.png");
    }
    chest.run(sequence(
        {animate(numberedFrames("fbchest_%02d.png", 1, 3, 0.2 / 3)), delay(0.2), [&effect] {
           effect.setVisible(true);
           VornDResetEffectNode(&effect);
         }}));
  }

  void openChest() {
    if (chest_.table.isEmpty()) return;
    if (chest_.state() == 1) return void(module<fbTreasureCtrl>().sendGetReward());
    VornDShowMsgTip(chest_.state() == 2 ? i18n("common_text_046") : missingText());
  }

  static void errorRecevive(const Value& err) {
    using namespace gErrDef;
    if (err == Err_FB_TREASURE_STATUS_ERROR) VornDShowMsgTip(i18n("common_text_046"));
    if (err == Err_BACKPACK_IS_FULL) VornDShowMsgTip(i18n("notice_0119"));
    if (err == Err_FB_TREASURE_LTZDID_ERROR) VornDShowMsgTip("could not find the user");
    if (err == Err_FB_TREASURE_HELPED) VornDShowMsgTip(i18n("common_text_2247"));
  }

  static void askWhomToHelp() {
    constexpr int kLongestId = 99;
    VornDInputBox("测试", "700200001", "输入账号", kLongestId,
                  [](const std::string& id) { module<fbTreasureCtrl>().sendHelp(id); });
  }

  FriendReply friends_;
  FriendChest chest_;
  std::vector<Handle<faceTreasurePlayer>> players_;
  Handle<timerLabel> time_;
  TimerId nextTry_ = 0;  // the next attempt to get the friends
};
VIEW_CLASS(faceTreasureView);
VIEW_SAMPLE(faceTreasureView, [] { return Args{}; });

}  // namespace
