/*
 * Runs the skill screen, its pop-ups, the research request and the closing animations as one state
 * machine. Screens report button presses as messages to hear, which opens a panel or asks for the
 * research. A part that is called under a name ending in 1 leads, when it finishes, to the step
 * with the same name ending in 2. What was asked for is copied before the request starts, because
 * the pop-up may be closed or replaced before the answer comes.
 */
#include "app/game/army/specialSoldiers/specialSoldierFlow.h"

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/city/technologyDef.h"
#include "app/game/army/specialSoldiers/specialSoldierNeeds.h"
#include "app/game/army/specialSoldiers/specialSoldierSkillView.h"

namespace {

constexpr const char *kDiscount = "discount", *kAnimation = "animation";

class soldierFlow : public Context {
 public:
  soldierFlow(Fn<void(Context&)> begun, Fn<void()> changed)
      : begun_(std::move(begun)), changed_(std::move(changed)) {}

 protected:
  Tab steps() override {
    static const Tab tab{{"s1", &soldierFlow::begin},
                         {"event", &soldierFlow::hear},
                         {"skills2", &soldierFlow::skillsClosed},
                         {"popup2", &soldierFlow::popupClosed},
                         {"request2", &soldierFlow::answered},
                         {"success2", &soldierFlow::showEvolution}};
    return tab;
  }

 private:
  void begin() {
    // A change of the discount matters only while a pop-up is open, and its countdown then has to
    // start afresh.
    registerMsg("MESSAGE_SERVER_LUCKY_DAY_UPDATE", [this](Context&, const Table&) {
      if (!popup_) return;
      popup_->updateLuckyState();
      runDiscount();
    });
    registerMsg("MESSAGE_UPDATE_TECHNOLOGY", [this](Context&, const Table&) { learnt(); });
    begun_(*this);
  }

  // Refreshes the screens when a technology has changed without a request of this flow, such as by
  // an earlier order that was carried out late.
  void learnt() {
    // After its own request, answered does the refreshing, and a running animation refreshes the
    // row when it ends.
    if (hasSub("request1") || hasSub(kAnimation)) return;
    // A level other than the one at opening means that the pop-up offers something already done.
    if (popup_ && levelOf(popup_->technologyId()) != shownLevel_) popup_->closePanel();
    changed_();
    if (hasSub("skills1")) skills_->refreshRows();
  }

  bool hear(const Table& message) {
    const Value what = message["name"];
    if (what == "select_soldier") {
      openSkills(message["type"].integer());
    } else if (what == "special_soldier") {
      openPopup("specialSoldierEvolveView", {message["info"]});
    } else if (what == "upgrade_skill") {
      openPopup("specialSoldierUpgradeView", {message["info"], message["index"]});
    } else if (what == "Evolve_Soldier" || what == "upgrade_technology") {
      ask();
    } else {
      // Tells the caller that the message isn't one of this flow's.
      return false;
    }
    return true;
  }

  void openSkills(int kind) {
    if (hasSub("skills1")) return;
    skills_ = VornDCreatePanel("specialSoldierSkillView").as<specialSoldierSkillView>();
    skills_->setMachine(*this);
    skills_->initData({kind});
    call(skills_->tabShow(), "skills1");
  }

  // The animation ends with its screen.
  void skillsClosed() { abort(kAnimation); }

  // ---- the pop-up for an evolution or a skill

  void openPopup(const char* name, const Args& data) {
    // Only one pop-up can be open, so a second press before it closes has no effect.
    if (popup_) return;
    popup_ = VornDCreatePanel(name).as<specialSoldierNeeds>();
    popup_->setMachine(*this);
    popup_->initData(Args(data));
    // Read after initData, which is what gives the pop-up its technology.
    shownLevel_ = levelOf(popup_->technologyId());
    runDiscount();
    call(popup_->tabShow(), "popup1");
  }

  void popupClosed() {
    // An empty handle lets the next pop-up open and makes late messages skip this one.
    popup_ = {};
    abort(kDiscount);
  }

  void runDiscount() {
    // Ends the previous countdown first, so that at most one runs.
    abort(kDiscount);
    if (popup_->isLucky()) call(popup_->tabCountDown(), kDiscount);
  }

  void ask() {
    if (!popup_) return;
    // The request is still running, but the player has closed its loading mark.
    if (hasSub("request1")) return void(VornDCreatrNewLoading());
    // The conditions come before the resources, so the player isn't sent to buy resources for
    // something that is still barred.
    if (!popup_->getCanEvolve(popup_->details()))
      return void(VornDShowMsgTip(i18n("special_soldier_unmet")));
    if (const Value resource = popup_->missingResource(); !resource.isNothing())
      return void(openPanel("resourceBuyView", {resource, popup_->needs()}));
    // From here on the answer is handled with these copies and not with the pop-up.
    asked_ = popup_->soldier();
    skill_ = popup_->skill();
    technologyId_ = popup_->technologyId();
    VornDCreatrNewLoading();
    const Tab request = PlayerModule::tabRequest([id = technologyId_](const Args&) {
      return module<technologyCtrl>().research(id, UPGRADE_CONDITION::RESOURCES_ENOUGH);
    });
    call(request, "request1", {"reply"});
  }

  void answered() {
    VornDCloseLoading();
    // After an error the pop-up stays open, so the player can try again.
    if (v["reply"]["err"] != gErrDef::Err_None) return;
    // The player may have opened another skill meanwhile.
    if (popup_ && popup_->technologyId() == technologyId_) popup_->closePanel();
    changed_();
    // An upgrade is animated at once if the skill screen is still open. An evolution first shows
    // its success panel, and showEvolution plays the animation when that has closed.
    if (skill_ > 0) {
      if (hasSub("skills1")) call(skills_->tabUpgradeAnimation(asked_, skill_), kAnimation);
      return;
    }
    Handle<basePanel> success = VornDCreatePanel("specialSoldierSuccess");
    success->initData({asked_.armyID()});
    call(success->tabShow(), "success1");
  }

  static int levelOf(int technologyId) {
    // A technology without a record counts as level 0.
    const auto technology = module<technologyCtrl>().getTechnoDataByID(technologyId);
    return technology ? technology->currentLevel() : 0;
  }

  void showEvolution() {
    if (hasSub("skills1")) call(skills_->tabEvolveAnimation(asked_), kAnimation);
  }

  Fn<void(Context&)> begun_;
  Fn<void()> changed_;
  Handle<specialSoldierSkillView> skills_;
  Handle<specialSoldierNeeds> popup_;
  int shownLevel_ = 0;  // the technology's level when `popup_` was opened
  SpecialSoldier asked_;
  int skill_ = 0;  // the requested skill; 0 for the evolution
  int technologyId_ = 0;
};

}  // namespace

Tab specialSoldierFlow(Fn<void(Context&)> begun, Fn<void()> changed) {
  return tabOfWith<soldierFlow>(std::move(begun), std::move(changed));
}
