// Where the player chooses the heroes and soldiers of one of the arena's teams.
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowAlignment.h"
#include "app/common/nodes/screenFit.h"
#include "app/common/panels/basePanel.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/services/sound.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/facade/army/commonArmyInfo.h"
#include "app/state/arena/arenaCtrl.h"
#include "app/state/city/armyDesRead.h"

namespace {

constexpr Point kFirstHero{-165, 417};  // the first hero's position on the shortest screen
constexpr Color kInk{60, 20, 0};
constexpr double kMiddle = 320, kGap = 5;

// Lists which troops are strong against which others.
std::string strengths() {
  // Each kind of troops is paired with the key of its name. The loop puts a line break before
  // every line but the first, so the text doesn't end with an empty one.
  constexpr std::pair<const char*, int> kArms[] = {{"common_text_143", gArmyType::infantryAk},
                                                   {"common_text_144", gArmyType::cavalry},
                                                   {"common_text_145", gArmyType::archer}};
  std::string lines;
  for (auto [name, type] : kArms)
    lines += (lines.empty() ? "" : "\n") +
             i18n("common_text_1000",
                  {{"name", i18n(name)}, {"msg", armyDesRead::getTip(gHightLvArmyId[type])}});
  return lines;
}

}  // namespace

// Wraps the shared picker of heroes and soldiers for one team. initData() hands it the team and
// the heroes that the other teams already use. From then on the picker holds the state, and this
// class reads the numbers back from it for the labels and buttons. Saving sends the chosen army as
// a message and closes the panel; whoever opened it has to listen for that message to take the
// army over.
class arenaDispatchView : public basePanel {
 public:
  void ctor(const Args&) override {
    useController = true;
    showTitle(*this, i18n("Trial_new_text_31"));
    picker_ = extendedChild<commonArmyInfo>(*this, "Bottom_CCS_commonArmyInfo");
    // Taller screens push the first hero up by the extra height.
    picker_->setAdjustPosition(kFirstHero.x, kFirstHero.y + VornDGetDeltaFitHeight());
    picker_->setBaseColor(kInk);
    picker_->setNameColor({}, kInk);
    // The picker calls this after changes to the army, which keeps the power, the count and the
    // title of the clear button up to date.
    picker_->onSetArmyInfoChangBack([this] { processArmyInfo(); });
    VornDAddNoMoveClick(*save_, own([this] { onSaveArmyClick(); }));
    VornDAddNoMoveClick(*clear_, own([this] { onClearArmyClick(); }));
    VornDAddNoMoveClick(node().at("Button_help"),
                        [] { VornDShowHelpMsgTip(strengths(), {.align = Align(VornDFLabelR())}); });
    VornDAddNoMoveClick(*tip_, [] { VornDShowMsgBox(i18n("Trial_new_text_69")); });
  }

  // `data` holds the team, and the board that the team belongs to.
  void initData(const Args& data) override {
    const arenaTeam team = data[0];
    const arenaTeamBoard board = data[1];
    Table limitHeros, heroes, army;
    for (int i = 1; i <= arenaTeamBoard::kTeams; ++i) {
      const arenaTeam other = board.team(i);
      // Skips the team being edited. Otherwise its own heroes would land in limitHeros, among
      // those taken by the other teams.
      if (other.table == team.table) continue;
      for (int place : {1, 2})
        if (other.hero(place).isTable()) limitHeros.setById(other.hero(place)["id"], true);
    }
    // Stored by place and not pushed one after the other, so a hero in place 2 stays there even if
    // place 1 is empty.
    for (int place : {1, 2}) heroes.set(place, team.hero(place)["id"]);
    // Passes on the values alone, without their keys.
    for (const Table::Entry& e : team.armies()) army.push(e.value);
    picker_->initData(Table{{"expType", gMapExpeditionType::arena},
                            {"heros", heroes},
                            {"army", army},
                            {"limitHeros", limitHeros}});
    // Shows the numbers of the team just loaded, without waiting for the player's first change.
    processArmyInfo();
  }

 private:
  void processArmyInfo() {
    const auto [count, most] = picker_->getCurCountAndMaxCount();
    power_->setText(i18n("common_text_4400", {{"num", thousandsText(picker_->getCurPower())}}));
    setChildText(node(), "Text_count", thousandsText(count) + "/" + thousandsText(most));
    // The button has two tasks: with no soldiers chosen it fills the team, otherwise it clears it.
    // onClearArmyClick() makes the same test, so the two have to change together.
    clear_->setTitle(i18n(count <= 0 ? "common_text_852" : "common_text_4419"));
    // Comes after the new text of the power, whose width decides where both nodes stand.
    VornDAlignNodeArrayOnCenterX(kMiddle, {power_.get(), tip_.get()}, VornDFIsRA(), {kGap});
  }

  void onSaveArmyClick() {
    VornDPlaySound();
    // Soldiers are checked before heroes, so a team that lacks both gets just the first tip. In
    // either case the panel stays open and nothing is sent.
    if (picker_->getCurCountAndMaxCount().count <= 0)
      return void(VornDShowMsgTip(i18n("notice_0158")));
    if (picker_->heroIds().isEmpty()) return void(VornDShowMsgTip(i18n("pet_text_66")));
    // Sent before closing, while the picker still holds the army.
    VornDSendMessage("MESSAGE_UI_ARENA_SAVE_ARMY", {{"data", picker_->getArmyData()}});
    closePanel();
  }

  void onClearArmyClick() {
    if (picker_->getCurCountAndMaxCount().count <= 0) {
      picker_->autoSelectArmy();
    } else {
      picker_->clearArmyInfo();
    }
  }

  Handle<commonArmyInfo> picker_;
  Child<Button> save_{this, "Button_save"};
  Child<Button> clear_{this, "Button_clear"};
  Child<Button> tip_{this, "Button_detail_tip"};
  Child<Text> power_{this, "Text_power"};
};

VIEW_CLASS(arenaDispatchView);
VIEW_SAMPLE(arenaDispatchView, [] {
  const arenaTeamBoard board = module<arenaCtrl>().getFightData();
  return Args{board.team(1), board};
});
VIEW_PHASE(arenaDispatchView, empty, [] { return Args{Table(), Table()}; });
