// The player's own request for help: asks the alliance for items, and revives troops with them.
#include <algorithm>

#include "app/common/device/settings.h"
#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/effects/grayNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/language/valueTexts.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/edition.h"
#include "app/game/city/revival/lifeSprings.h"
#include "app/game/city/revival/lifeSpringsHelp.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/keepAsking.h"
#include "app/state/player/lordInfoCtrl.h"

namespace {

// Lets a player ask the alliance for help and then revive troops with the help received. Opening
// the view requests the help record, and showHelp() keeps the reply in help_, on which both
// buttons' looks and the tips for refused taps depend. Posting is tracked by post_, and its time
// is stored per player, so the cooldown outlasts the view. A revival is confirmed in a dialog
// first, and its outcome comes back as a message to revived(). Once the record is in, unusable
// buttons are dimmed but can still be tapped, so that a tap can explain why nothing happens.
constexpr double kCooldown = 15;
constexpr const char* kShareTime = "Game:lifeSpringsRequestHelpView:shareTime~integer";

class lifeSpringsRequestHelpView : public touchBaseView {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("common_text_3686"));
    showHelpText(node().at<Text>("Text_1"), "revive_text_02", {{"help", aidLimit()}});
    // Untouchable until showHelp() has filled help_; before that, post() and revive() would judge
    // an empty record.
    for (Button* button : {&*invite_, &*revive_}) button->setTouchEnabled(false);
    bindClick(*invite_, [this] { post(); });
    bindClick(*revive_, [this] { revive(); });
    askForHelp();
  }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_SPRINGS_HELP_PLAYER_INFO", [this](const Table& reply) {
      const Value data = reply["data"];
      // A record with another uid is ignored, or it would replace the player's own numbers in
      // help_.
      if (data.isTable() && data["uid"].num() == module<lordInfoCtrl>().getBaseInfo().uid())
        showHelp(data.table());
    });
    VornDAddMessage(this, "MESSAGE_SPRINGS_HELP_RELIVE_ARMY_BACK",
                    [this](const Table& reply) { revived(reply); });
    VornDAddMessage(this, "MESSAGE_SPRINGS_RESURGENCE_STATE_CHANGE", [this](const Table&) {
      if (module<lifeWaterCtrl>().getResurrectionState() != gLifeWaterActivityState::OPEN)
        closePanel();
    });
  }

 private:
  void askForHelp() {
    keepAsking(*this, [] { return module<lifeWaterCtrl>().reqGetHelpPlayerInfo({}); });
  }

  void showHelp(const LifeWaterHelp& help) {
    help_ = help;
    for (Button* button : {&*invite_, &*revive_}) button->setTouchEnabled(true);
    showHelpRate(node().at<Text>("Text_2"), help_);
    showHelpedTroops(node().at<Text>("Text_3"), help_);
    showPostButton();
    // Has to follow the two calls that fill Text_2 and Text_3, because showRevived() rewrites the
    // first and hides the second.
    if (help_.relived()) showRevived();
    revive_->setBright(!help_.relived() && help_.rate() > 0 && help_.maxArmy() > 0);
  }

  // ---- asking the alliance for help

  double cooldown() const {
    // Gives the time still to wait, or 0 if nothing was ever posted. Posted at 1000 and asked at
    // 1006, it is 15 - 6 = 9; at 1020 the -5 is raised to 0.
    const double posted = VornDConfigGet(kShareTime, {.byUID = true}).num();
    return posted > 0 ? std::max(0.0, kCooldown - (serviceFunctions::systemTime() - posted)) : 0;
  }
  static bool isAlone() { return !module<allianceMgr>().hasJoinAlliance(); }
  bool isEnough() const {
    // Either limit suffices: the rate is at its maximum, or the help already covers all troops
    // that may be helped. With a maxArmy of 0, zero helped troops count as enough too, which is
    // why post() tests maxArmy first and gives the more fitting tip.
    return help_.rate() >= help_.maxRate() || helpedTroops(help_) >= help_.maxArmy();
  }

  void showPostButton() {
    const bool isCooling = cooldown() > 0;
    invite_->setBright(!isCooling && !isEnough() && !isAlone() && help_.maxArmy() > 0 &&
                       !help_.relived());
    // This method runs for each new record and after each post, so a timer that is already polling
    // the cooldown is kept instead of adding a second one.
    if (!isCooling || timer_) return;
    timer_ = VorndCreateTimer(this, [this](double) {
      if (cooldown() > 0) return;
      VornDManagerRemoveTimer(this, std::exchange(timer_, 0));
      invite_->setBright(true);
    });
  }

  void post() {
    // The first reason that applies wins, so a player without an alliance who has already revived
    // sees revive_tips_06. A null refusal means that the request may be sent.
    const char* refusal = help_.relived()        ? "revive_tips_06"
                          : isAlone()            ? "common_text_067"
                          : help_.maxArmy() <= 0 ? "common_text_2504"
                          : isEnough()           ? "revive_tips_03"
                          : cooldown() > 0       ? "common_text_4644"
                                                 : nullptr;
    if (refusal) return void(VornDShowMsgTip(i18n(refusal)));
    // The cooldown starts only after a successful answer, so until then this check is what stops a
    // second tap from posting twice.
    if (post_.isRunning()) return;
    post_ = module<lifeWaterCtrl>().reqSendHelpChat();
    post_.then(own([this](const Answer& answer) {
      // A failed post stores no time, and so the player can try again without waiting.
      if (!answer.isDone()) return;
      // Must be stored before showPostButton(), which reads it through cooldown() to dim the
      // button and start the timer.
      VornDConfigSet(kShareTime, serviceFunctions::systemTime(), {.byUID = true});
      showPostButton();
      VornDShowMsgTip(i18n("common_text_2293"));
    }));
  }

  // ---- reviving troops

  void revive() {
    if (help_.rate() <= 0)  // the tip depends on whether there are troops that can be helped
      return void(
          VornDShowMsgTip(i18n(help_.maxArmy() > 0 ? "common_text_2254" : "common_text_2504")));
    if (help_.relived()) return void(VornDShowMsgTip(i18n("revive_tips_06")));
    const Table number = inColor(gzym() ? "#37df16" : "#00BE1E");
    const std::string question = i18n_html(
        "revive_text_12", {{"percent", helpPercent(help_.rate())}, {"num", helpedTroops(help_)}},
        {{"percent", number},
         {"num", number},
         {"__default", inColor(gzym() ? "#FFF9CB" : "#afafaf")}});
    MsgBoxOptions options;
    options.isRichText = true;
    // The loading opened on confirmation is closed by revived(), when the reply message arrives.
    VornDShowMsgBox(question, i18n("common_text_204"), i18n("common_text_185"), onYes(own([this] {
                      VornDCreatrNewLoading(this);
                      module<lifeWaterCtrl>().reqSendHelpReliveArmy();
                    })),
                    options);
  }

  void revived(const Table& reply) {
    // Closed before the reply is examined, so that a refusal doesn't leave the loading on screen.
    VornDCloseLoading(this);
    if (isRefused(reply)) return;
    // Marks the local record, so that later taps get the "already revived" tip without a new
    // record being fetched.
    help_.relived(true);
    showRevived();
    for (Button* button : {&*invite_, &*revive_}) button->setBright(false);
  }

  void showRevived() {
    // The total is summed over the kinds in the controller's help data, not taken from help_.
    double total = 0;
    for (const Table::Entry& kind : module<lifeWaterCtrl>().getAllianceHelpData())
      total += kind.value.num();
    const Color plain = gzym() ? Color{65, 65, 65} : Color{175, 175, 175};
    Text& notice = node().at<Text>("Text_1");
    // Text_1 becomes plain text with one colour for the whole label, while Text_2 below turns
    // markup on and takes its colours from tags.
    notice.setMarkup(false);
    notice.setText(i18n("common_text_2505"));
    notice.setTextColor(plain);
    Text& sum = node().at<Text>("Text_2");
    sum.setMarkup(true);
    // The caption is escaped before it is wrapped, so that special characters in a translation
    // aren't read as markup.
    sum.setText(VornDWrapHtmlTagByStyle(VornDHtmlEscape(captionText(i18n("revive_text_05"))) + " ",
                                        inColor(gzym() ? "#414141" : "#afafaf")) +
                VornDWrapHtmlTagByStyle(total, inColor(gzym() ? "#006400" : "#00BE1E")));
    node().at("Text_3").setVisible(false);
  }

  Child<Button> invite_{this, "btn_invite"}, revive_{this, "btn_resurgence"};
  LifeWaterHelp help_;
  Request post_;
  // 0 means that no cooldown timer is running.
  TimerId timer_ = 0;
};
VIEW_CLASS(lifeSpringsRequestHelpView);
VIEW_SAMPLE(lifeSpringsRequestHelpView, [] { return Args{}; });

}  // namespace
