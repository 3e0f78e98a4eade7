/*
 * Shows a duel as a row and opens its report on a tap. `initData` keeps the duel, works out
 * whether the attacker stands left or right, and fills each side through `showSide`. The tap
 * starts a flow that takes the record's id from the kept duel, requests the report, turns it into
 * a mail and hands that to the mail screen. The row must therefore be filled before it is tapped,
 * and it can be filled again with another duel.
 */
#include "app/game/wars/allianceCompetition/allianceCompetitionBattleResultListSingle.h"

#include <cmath>

#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/chat/mailDef.h"
#include "app/state/battles/dryRunningCtrl.h"
#include "app/state/battles/playerMail.h"
#include "app/state/contests/allianceCompetitionCtrl.h"
#include "app/state/contests/allianceCompetitionRead.h"
#include "app/state/player/ownUid.h"
#include "engine/layout/layout.h"

VIEW_CLASS(allianceCompetitionBattleResultListSingle);

namespace {

// The caller needn't know the side: the uid is looked up in the first group and, if it has no
// entry there, in the second.
Value getIndex(const Table& allMember, PlayerId uid) {
  const Value left = allMember["atk"].table().byId(uid);
  return (left.isTable() ? left : allMember["def"].table().byId(uid))["count"];
}

// Turns a duel's report into a mail, because the screen for battle reports shows only mails.
std::optional<Mail> createMailData(const Table& report) {
  const Table content{{"data", report}};
  module<dryRunningCtrl>().processMailTable(content);
  // Copied after processing, so it has what `processMailTable` did, and before `serverData` is
  // set, so it doesn't contain itself.
  const Table serverData = content.deepCopy();
  Table all = content;
  all.set("serverData", serverData);
  std::optional<Mail> mail = module<mailMgr>().create(all);
  if (!mail) return {};

  const bool isAttackWin = report["isAttackWin"].isTrue();
  Table data = mail->property().data();
  for (auto [player, army] :
       {std::pair{"playerInfo1", "attackArmyInfo"}, {"playerInfo2", "defenceArmyInfo"}}) {
    Table info = data[player].table();
    // The player's details lie with the first army of the side in the battle's data; they are put
    // where the player's info is kept. The alliance info is left an empty table.
    info.set("uinfo", data["battleInfo"][army][1]["uinfo"]);
    info.set("allianceInfo", Table());
  }
  data.set("result", isAttackWin ? 0 : 1);
  data.set("warReportversion", 1);
  // `serverData` is a deep copy, so the result has to be written there as well: 0 if the attacker
  // won, 1 if not.
  serverData["data"].table().set("result", isAttackWin ? 0 : 1);
  Table property = mail->property().table;
  // Adds what a mail needs besides its content. Success or failure in `source` is the attacker's,
  // even if the player stood on the defending side.
  property.merge({{"time", report["time"]},
                  {"mailType", gMailType::BATTLE_REPORT},
                  {"version", "1"},
                  {"source", isAttackWin ? gMailSource::ALLIANCE_COMPETITION_BATTLE_SUCCESS
                                         : gMailSource::ALLIANCE_COMPETITION_BATTLE_FAIL},
                  {"receiver", VornDGetMyUid()}});
  return mail;
}

}  // namespace

Ref<Node> allianceCompetitionBattleResultListSingle::makeNode(const ViewTarget&) {
  return loadLayout("allianceCompetitionBattleResultListSingle");
}

void allianceCompetitionBattleResultListSingle::ctor(const Args&) {
  useController = true;
  bindCellTap(node().at("Button_detail"), [this] {
    // Without a flow nothing happens, and while a report is being fetched further taps are
    // ignored, so it isn't requested twice.
    Ref<Context> flow = c();
    if (flow && !flow->hasSub("open_detail"))
      flow->call(tabOpenDetail(duel_.warRecordId()), "open_detail");
  });
}

void allianceCompetitionBattleResultListSingle::initData(const LeagueDuel& duel,
                                                         const Table& bothAbbr,
                                                         const Table& allMember) {
  duel_ = duel;
  // If the sides are swapped, the left one shows the defender and the right one the attacker. The
  // abbreviations already come by place and are not swapped.
  const bool isTrans =
      allianceCompetitionRead::transformBothAid(duel.atkAid(), duel.defAid()).isTrans;
  showSide("left", !isTrans, bothAbbr["atkAbbr"], allMember);
  showSide("right", isTrans, bothAbbr["defAbbr"], allMember);
}

void allianceCompetitionBattleResultListSingle::showSide(const char* side, bool isAttacker,
                                                         const Value& abbr,
                                                         const Table& allMember) {
  const std::string place = std::string("_") + side;
  const LeagueDuel::Side shown = duel_.side(isAttacker);
  const double power = std::floor(shown.after);
  setChildText(node(), "Text_power" + place,
               i18n("common_text_186", {{"abbr", abbr}, {"name", thousandsText(power)}}));
  setChildText(node(), "Text_name" + place, shown.name);
  // Exactly one side gets the mark: if the attacker lost, it is the one with `isAttacker` false.
  node().at("Image_win" + place).setVisible(duel_.isAttackWin() == isAttacker);
  setChildText(node(), "Text_index" + place, getIndex(allMember, shown.uid).text());
}

// The id is passed by value and the steps don't touch the row, so the row may show another duel
// before the reply comes. The request leaves its result in `reply` for the step after it.
Tab allianceCompetitionBattleResultListSingle::tabOpenDetail(double warRecordId) {
  return {{"s1",
           [warRecordId](Context& c) {
             c.call(tabRequest(allianceCompetitionCtrl::reqWarReport, warRecordId), "s2",
                    {"reply"});
           }},
          {"s3", [](Context& c) {
             const Value reply = c.v["reply"];
             // On an error, or if no mail can be made of the report, the flow ends without opening
             // a screen.
             if (!(reply["err"] == gErrDef::Err_None)) return;
             const auto mail = createMailData(reply["retdata"]["warReportData"].table());
             if (!mail) return;
             module<playerMail>().getMailSet(gMailSetType::ALLIANCE_COMPETITION).addMail(*mail);
             Handle<basePanel> screen = VornDCreatePanel("mailView");
             screen->show();
             screen->call("initWithReport", {*mail});
           }}};
}
