/*
 * Runs a battle from its record to its result. The flow reads the script, opens the battle's
 * screen and waits until that closes; shown then decides from isSkipped_ and isOver_ whether a
 * result follows, and the answer "replay" leads back to open. The steps share the record, the mail
 * and the options that s1 stores. askAfterBattle shows the result sheet within whichever flow is
 * passed to it.
 */
#include "app/facade/battle/battle3d.h"

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/facade/battle/battleReplays.h"
#include "app/facade/battle/battleStage.h"
#include "app/state/battles/battleScript.h"
#include "app/state/battles/mailMgr.h"
#include "app/state/chat/mailFunctions.h"

namespace {

// Hides the towers that the defender doesn't have.
void showTowers(basePanel& view, const BattleScript& script) {
  // A group at plain "10" counts as both towers, so neither is hidden.
  auto has = [&](std::string_view place) {
    for (const BattleScript::Group& group : script.def.groups)
      if (group.place == place || group.place == "10") return true;
    return false;
  };
  if (!has("10-1")) view.call("hideTowerLeft");
  if (!has("10-2")) view.call("hideTowerRight");
}

Value mailOf(const Value& context, const Value& options) {
  // Mail that comes with the context takes precedence over a lookup by id.
  if (context["mail"].isTable()) return context["mail"];
  return module<mailMgr>().query(options["mailId"]);
}

class BattleShow : public Context {
 public:
  const char* className() const override { return "battle3d"; }

 protected:
  Tab steps() override {
    static const Tab tab{{"s1", &BattleShow::s1},
                         {"open1", &BattleShow::open},
                         {"shown2", &BattleShow::shown},
                         {"result2", &BattleShow::answered},
                         {"final", &BattleShow::final}};
    return tab;
  }

 private:
  void s1(const Args& args) {
    info_ = args[0];
    options_ = args[2];
    mail_ = mailOf(args[1], options_);
    if (auto script = BattleScript::read(info_)) {
      script_ = *std::move(script);
    } else {
      VornDShowMsgTip(i18n("Alliance_gift_010"));
      return;
    }
    // Set only once the script has been read, so that final sends the end message only for a
    // battle whose start was announced.
    isShowing_ = true;
    VornDSendMessage("MESSAGE_UI_BATTLE_START");
    registerMsg("MESSAGE_UI_BATTLE_CLOSE_TO_POP_RESULT",
                [this](Context&, const Table&) { isSkipped_ = true; });
    start("open1");
  }

  void open() {
    // A replay comes through here again, so the flags of the previous showing have to be cleared.
    isSkipped_ = isOver_ = false;
    output({true});  // the output if the player leaves, or another battle replaces this one
    view_ = gCreateBattleView(Table{{"battleInfo", info_}});
    battleStage* stage = dynamic_cast<battleStage*>(view_.get());
    if (!stage) return;
    view_->call("initBattleData", {info_});
    if (mail_.isTable()) view_->call("initBattleMailData", {Table{{"mail", mail_}}});
    if (options_["noShowResult"].isTrue()) view_->call("setNoShowResult");
    const Value skip = options_["setSkipPlayAvailible"];
    if (!skip["availible"].isNothing())
      view_->call("setSkipPlayAvailible", {skip["availible"], skip["tip"]});
    if (!options_["wheelWarRound"].isNothing())
      view_->call("setRestTime", {i18n("battle_round", {{"num", options_["wheelWarRound"]}})});
    showTowers(*view_, script_);
    stage->onBattleEnd = view_->own([this, view = view_.get()] {
      // Has to be set before the panel closes, because shown runs after that and would otherwise
      // take the battle for one that the player left.
      isOver_ = true;
      view->closePanel();
    });
    call(view_->tabShow(), "shown1");
  }

  // Called when the battle's screen has closed. If the battle was neither skipped nor over, the
  // player has left it: for the map, which closes all screens, or for another battle.
  void shown() {
    if (!isSkipped_ && !isOver_) return;
    // Replaces the output that open set for a battle that is left early.
    output({});
    // A result flow from the options takes precedence over the sheet for the mail.
    if (const Tab result{options_["tabShowResult"]}) return call(result, "result1", {"answer"});
    // A battle that ran to its end has already called tabShowResult in its own loop, so the sheet
    // is only for skipped battles that have a mail.
    if (!isSkipped_ || options_["noShowResult"].isTrue() || !mail_.isTable()) return;
    askAfterBattle(*this, "result1", Table{{"mail", mail_}}, "answer");
  }

  void answered() {
    if (v["answer"] == "replay") start("open1");
  }

  void final() {
    // The flow can be stopped while the screen is still open.
    if (view_ && view_->isOnStage()) view_->closePanel();
    if (isShowing_) VornDSendMessage("MESSAGE_UI_BATTLE_END");
  }

  Value info_, mail_, options_;
  BattleScript script_;
  Handle<basePanel> view_;
  bool isShowing_ = false, isSkipped_ = false, isOver_ = false;
};

}  // namespace

const Tab& battle3d() {
  static const Tab tab = tabOf<BattleShow>();
  return tab;
}

const Tab& battle3dWheelWar() { return battle3d(); }

// Runs the sheet's result flow as a call of `flow` under `name`, and the player's answer ends up
// in the variable `answer`. The caller handles it in the step after `name`: BattleShow passes
// "result1" and reads the answer in "result2".
void askAfterBattle(Context& flow, Key name, const Value& mailData, Key answer) {
  Handle<basePanel> sheet = VornDCreatePanel("battleResultView");
  const bool isWon = mailFunctions::isOwnSuccess(mailData["mail"]);
  flow.call(Tab(sheet->call("tabShowResult", {mailData, isWon})), name, {answer});
  sheet->show();
}
