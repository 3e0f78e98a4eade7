// A palace of the alliance in the list of buildings. A palace that is gone can only be rebuilt
// after some time. The second palace also requires that the alliance holds a stronghold, and that
// the kingdom has unlocked its third zone.
#include <algorithm>
#include <cmath>

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/timeText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/facade/native/userSDKManager.h"
#include "app/game/alliance/allianceBuildings/buildingCell.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/allianceWorks/allianceLargeRes.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/world/kingdomCtrl.h"
#include "app/state/world/worldMapDefine.h"

namespace World = gAllianceBuildingWorldState;

namespace {

constexpr int kStrongholdLevel = 2;
constexpr double kPlacingScale = 0.6;
constexpr const char* kGround = "zym_lianmeng_bg003.png";
constexpr const char* kGrayGround = "zym_lianmeng_bg004.png";

bool mayBuild() { return module<permissionCtrl>().hasPlayerPermission(gAPermission::BANDD_PALACE); }

// Whether the alliance holds a stronghold of `kStrongholdLevel`.
bool hasStronghold(const Table& strongholds) {
  // Each key of the table is parsed to a number from which the building's level is derived, and
  // the value names the holding alliance under "leagueID". The ids are compared as doubles, which
  // is exact up to 2^53.
  const long long own = module<allianceMgr>().getOwnAid();
  for (const Table::Entry& e : strongholds)
    if (e.value["leagueID"].num() == double(own) &&
        worldMapDefine::getNeutralBuildingLv(parseNumber(e.key.text())) == kStrongholdLevel)
      return true;
  // An empty list ends here too, so it counts as holding no stronghold, unlike a list that hasn't
  // arrived, which `showMissing` tests for before it calls this.
  return false;
}

}  // namespace

// One cell that shows one of two faces, chosen by `state_`: a palace that is not on the map offers
// a build button, a countdown or a reason why it can't be built, and a standing one shows its
// place and hit points. `reset` hides everything first, because the methods that show a face only
// switch parts on.
class allianceBuildMainSingle : public buildingCell {
 public:
  // The list of strongholds decides what `showMissing` shows for the second palace, so that cell
  // is drawn again when the list arrives. Cells of other buildings don't depend on it and ignore
  // the message.
  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_ALLIANCE_TERRITORY_NEUTRAL", [this](const Table&) {
      if (entry_.bid() != gAllianceBuilding::LOW_PALACE) return;
      reset();
      showState();
    });
  }

 protected:
  void ctor(const Args& params) override {
    buildingCell::ctor(params);
    build_->setTitle(i18n("common_text_042"));
    bindCellTap(*build_, [this] { build(); });
    // The remaining time is told only while the countdown runs. `reset` sets `waitTimer_` to 0, so
    // a tap outside a countdown does nothing.
    bindCellTap(*wait_, [this] {
      if (waitTimer_ && entry_.remainCDTime() > 0)
        VornDShowMsgTip(i18n("common_text_2999") +
                        VornDConvertSecondToString(entry_.remainCDTime()));
    });
  }

  // The order matters. `unlocks_` must be filled before `showState`, because `showMissing` reads
  // it through `isKingdomReady`. `showHP` also comes first, so that `showBar` can clear the number
  // again and `tickHP` can replace it with a computed one.
  void showEntry() override {
    entry_.update();
    state_ = entry_.status();
    reset();
    // Uses the player's own kingdom, not the kingdom that the map showed last.
    unlocks_ = module<kingdomCtrl>().getKingdomLocked(module<lordInfoCtrl>().getMapSourceKid());
    showHP(entry_.currentHP());
    showState();
  }

  // The tap is logged before the checks, so refused taps count as well. The permission is tested
  // first, and the kingdom's zone only for the second palace.
  void build() override {
    userSDKManager::logEvent(TDonEvent::click_alliance_build_btn, Table{{"bid", entry_.bid()}});
    if (!mayBuild()) return void(VornDShowMsgTip(i18n(module<permissionCtrl>().refusal())));
    if (entry_.bid() == gAllianceBuilding::LOW_PALACE && !isKingdomReady())
      return void(
          VornDShowMsgTip(i18n("quest_unlockland_49", {{"name", i18n("AllianceArea_text_124")}})));
    askToBuild({.layInstanceData = Table{{"buildClassID", entry_.bid()}},
                .toScale = kPlacingScale,
                .noPlace = "common_text_2173"});
  }

 private:
  // The timer's id is set to 0 as it is cancelled, so a second call has nothing to cancel.
  // `hpTimer_` isn't touched here, and `showStanding` relies on its id to avoid starting a second
  // one.
  void reset() {
    wait_->setVisible(false);
    pos_->setVisible(false);
    build_->setVisible(false);
    tip_->setVisible(false);
    setGray(false);
    if (waitTimer_) node().cancel(std::exchange(waitTimer_, 0));
  }

  void setGray(bool isGray) {
    picture_->setGray(isGray);
    node().at<Image>("Image_bg").setFrame(isGray ? kGrayGround : kGround);
  }

  // The keys of `unlocks_` are texts, so the zone's number is converted before the lookup.
  bool isKingdomReady() const {
    return unlocks_[std::to_string(gServerQuestUnLockDef::MapZoneMid)].isTrue();
  }

  void showState() {
    if (state_ == World::NONE) {
      showMissing();
    } else {
      showStanding();
    }
  }

  // ---- not on the map

  void showMissing() {
    // Without a list the stronghold can't be judged yet, so that test is skipped and the message
    // handler repeats the whole choice when the list comes. A missing stronghold is reported
    // before a locked zone if both apply.
    if (entry_.bid() == gAllianceBuilding::LOW_PALACE) {
      const auto strongholds = module<allianceLargeRes>().getNeutralBuildList();
      if (strongholds && !hasStronghold(*strongholds)) return showBar("Empiretask_text_59");
      if (!isKingdomReady()) return showBar("Empiretask_text_58");
    }
    setBuildEnabled(mayBuild());
    // The timer's id is stored before the first `tickWait`, because that call can already find the
    // time used up and start the cell anew through `initData`. The direct call also fills in the
    // title at once instead of after a second.
    if (entry_.remainCDTime() > 0) {
      wait_->setVisible(true);
      setGray(true);
      waitTimer_ = node().every(1, [this](double) { tickWait(); });
      tickWait();
    } else {
      build_->setVisible(true);
      hp_->setText("");
    }
  }

  // Both buttons stay hidden, as `reset` left them, so the reason is shown in their place.
  void showBar(const char* reason) {
    tip_->setText(i18n(reason));
    tip_->setVisible(true);
    hp_->setText("");
  }

  // The entry is updated before its time is read. When nothing remains, the cell is initialized
  // again from the same entry, so that the countdown can give way to the build button.
  void tickWait() {
    entry_.update();
    wait_->setTitle(VornDConvertSecondToString(entry_.remainCDTime()));
    if (entry_.remainCDTime() <= 0) initData(Args{entry_});
  }

  // ---- on the map

  void showStanding() {
    showPlace();
    // From here on `state_` holds the building state, which `tickHP` needs to tell building from
    // dismantling, and no longer the status that `showEntry` stored.
    state_ = entry_.buildingState();
    speed_ = entry_.buildSpeed();
    // A speed of 0 gives an end of 0, which lies in the past, so the next line returns and the hit
    // points stay as `showEntry` set them. A timer that already runs is kept, because each tick
    // reads `end_` and `speed_` afresh.
    end_ = speed_ > 0 ? entry_.buildStateTime() : 0;
    if (hpTimer_ || end_ <= serviceFunctions::systemTime()) return;
    hpTimer_ = node().every(1, [this](double) { tickHP(); });
    tickHP();
  }

  // Derives the hit points from the time left instead of counting them. With 1.3 seconds left at
  // 2.5 points a second, 3.25 points remain: dismantling shows 4, and building towards 1000 shows
  // 996. The rounding keeps either from showing its final value before the time is up.
  void tickHP() {
    const double left = end_ - serviceFunctions::systemTime();
    // The id becomes 0 along with the cancelling, so that `showStanding` can start a timer for a
    // later state. The last number shown stays.
    if (left <= 0) return node().cancel(std::exchange(hpTimer_, 0));
    const double points = left * speed_;
    if (state_ == World::dismantle) showHP(std::ceil(points));
    if (state_ == World::build || state_ == World::recovering)
      showHP(std::floor(entry_.HPMax() - points));
  }

  Child<Text> tip_{this, "Text_tip"};
  Child<Button> wait_{this, "Button_cd"};
  Table unlocks_;
  int state_ = World::NONE;
  // An id of 0 means that the timer isn't running.
  TimerId waitTimer_ = 0, hpTimer_ = 0;
  double end_ = 0, speed_ = 0;  // the end of the current state, and hit points a second
};

VIEW_CLASS(allianceBuildMainSingle, .isPart = true);
VIEW_SAMPLE(allianceBuildMainSingle,
            [] { return Args{module<allianceTerritoryAPI>().getAllianceMainBuildingInfo()[1]}; });
