// What the player can do on a rally's screen, depending on their part in the rally.
#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/facade/army/armyAttributes.h"
#include "app/facade/army/warBonusUser.h"
#include "app/facade/world/navigation.h"
#include "app/game/alliance/warHall/allianceWarRallyView.h"
#include "app/game/alliance/warHall/rallyJoining.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/world/kingdomMapCtrl.h"

using namespace gAWarViewMemberType;

namespace {

// Taken from the list's height while the bar is shown.
constexpr double kBar = 77;  // the bottom bar's height

}  // namespace

// Fits the bottom bar to the player's part in the rally and gives the list the space that is left.
// The action behind the button is chosen by the same viewType in btnClickCallBack, so titles and
// actions must be changed together.
void allianceWarRallyView::updateBottomBtn() {
  struct Look {
    const char *title, *frame;
  };
  // Indexed by viewType, so the order must follow the values of the constants. Entry 0 has no
  // title, which hides the bar.
  const Look looks[] = {{nullptr, nullptr},
                        {"common_text_301", redBtnPng},    // ATTACKER
                        {"common_text_916", redBtnPng},    // DEFENDER
                        {"common_text_006", redBtnPng},    // HELPER
                        {"common_text_010", blueBtnPng}};  // ALLY
  const Look& look = looks[viewType];
  // A helper's button calls back the march ownId_, so without that id there is nothing to offer.
  const bool isShown = look.title && (viewType != HELPER || !ownId_.isNothing());
  bottom_->setVisible(isShown);
  // A negative offsetScroll makes the list shorter: with -60 and the list at y = 800, its height
  // is 800 - (77 + 60) = 663. With the bar hidden it is 800.
  list_->setSize({list_->width(), list_->y() - (isShown ? kBar - offsetScroll : 0)});
  if (isShown) {
    const bool hasHelp =
        module<kingdomMapCtrl>().kingdomMapCell.getMassQueuesDefendQueues(main_).size() > 1;
    dissolve_->setImages(look.frame);
    dissolve_->setTitle(i18n(look.title));
    // A defender can only send helpers home, so the button needs more than one march in the
    // defence: one march disables it, two enable it.
    dissolve_->setEnabled(viewType != DEFENDER || hasHelp);
  }
  initVisitBtnState();
}

// Does nothing in this class; a subclass that has an invite button overrides it.
void allianceWarRallyView::initVisitBtnState() {}

void allianceWarRallyView::btnClickCallBack() {
  if (viewType == ALLY) {
    // Never negative: with a limit of 500 and 620 soldiers the room is 0. Without a known limit it
    // stays empty instead of becoming 0.
    const std::optional<double> room =
        maxMassNum_ ? std::optional(std::max(0.0, *maxMassNum_ - massNum_)) : std::nullopt;
    return reinforceTarget(main_, room);
  }
  // The part is fixed when the question is asked, so the answer carries out what the text said
  // even if viewType changes meanwhile. main_ and ownId_ are read at the time of the answer, which
  // is why ownId_ is checked again.
  const int asked = viewType;
  auto act = own([this, asked] {
    kingdomMapCtrl& map = module<kingdomMapCtrl>();
    if (asked == ATTACKER && checkGathers(main_)) map.reqBackQueueById(main_.id());
    if (asked == HELPER && !ownId_.isNothing()) map.reqBackQueueById(ownId_);
    if (asked == DEFENDER) sendHelpHome(main_);
  });
  VornDShowMsgBox(i18n(viewType == HELPER ? "notice_0025" : "ZYM_common_text_4974"),
                  i18n("common_text_054"), i18n("common_text_185"), onYes(act));
}

void allianceWarRallyView::goToLeader() {
  VornDGotoWorldMapPoint(leaderPos_, true);
  VornDRemoveAllPanelFromManager();
}

// Shows the leader's bonuses, and the soldiers and the power of the whole rally.
Tab allianceWarRallyView::tabOpenDetail() {
  // The first step requests the leader's bonuses and keeps the reply as retData; the last step
  // reads it from there.
  return {{"s1",
           [this](Context& c) {
             c.call(tabRequest(lordInfoCtrl::reqCaptainWarPlus, main_.from()["uid"], main_.id()),
                    "s2", {"retData"});
           }},
          {"s3", [this](Context& c) {
             const Value reply = c.v["retData"];
             if (reply["err"] != gErrDef::Err_None) return;  // `err` is missing if no reply came
             double soldiers = 0, power = 0;
             for (const MarchQueue& march :
                  module<kingdomMapCtrl>().kingdomMapCell.getMassQueuesAttackQueues(main_)) {
               // Soldiers come from each march's own total, while power is summed over its troops:
               // 100 soldiers of power 3 add 300.
               soldiers += march.totalNum();
               for (const Value& troop : march.from()["army"].table().values())
                 power += gGetArmyAttrAndSp(troop["id"], ARMY_ATTR::POWER) * troop["num"].num();
             }
             const Table from = main_.from();
             Handle<basePanel> detail = VornDCreatePanel("dispatchArmyDetailInfo");
             detail->show();
             detail->call("initMassData",
                          {soldiers, power, WarBonusUser::parseWarData(reply["rspData"].table()),
                           from["heros"].table().byId(from["uid"]).table()});
           }}};
}

// Keeps the screen's flow alive, because its requests run on it.
Tab allianceWarRallyView::tabMain() {
  // The call is repeated inside the flow, because an override may need c() for a countdown, which
  // a call made before the flow exists can't start.
  return {{"s1", [this](Context&) { initVisitBtnState(); }}, {"event", g_t::empty_event}};
}
