#include "app/game/alliance/warHall/allianceWarHistorySingle.h"

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/language/timeText.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/session/gamePlayerHeadManager.h"
#include "app/constdef/chat/chatConst.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/facade/city/buildLevel.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceQuery.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/worldMapDefine.h"

VIEW_CLASS(allianceWarHistorySingle);

namespace {

constexpr const char* kScreen = "allianceWarHistory";

int ownKingdom() {
  const auto base = module<lordInfoCtrl>().getBaseInfo();
  return base.sourceKid() ? base.sourceKid() : base.partition();
}

}  // namespace

void allianceWarHistorySingle::construct() {
  baseView::construct();
  node().setAnchor(0.5, 1);
  node().setTouchEnabled(false);
}

void allianceWarHistorySingle::ctor(const Args&) {
  bindCellTap(node().at("btnOur"), [this] { tapped(our_); });
  bindCellTap(node().at("btnEnemy"), [this] { tapped(enemy_); });
}

long long allianceWarHistorySingle::ownId() const {
  const allianceMgr& alliance = module<allianceMgr>();
  return worldMapDefine::isInTeamStatus() ? alliance.getOwnTeamID() : alliance.getOwnAid();
}

void allianceWarHistorySingle::initData(const BattleRecord& record) {
  const long long own = ownId();
  BattleSide atk = record.atk(), def = record.def();
  for (BattleSide* side : {&atk, &def})
    if (hasTeams() && side->teamId()) side->aid(*side->teamId());
  const long long reference = atk.aid() == own ? atk.uid() : def.uid();
  our_ = def.aid() == own ? def : atk;
  enemy_ = def.aid() != own ? def : atk;
  showResult(record.winner() == reference);
  const bool hasAttacked = atk.uid() == reference;
  constexpr const char *kAttack = "Alliance_Offensive.png", *kDefence = "Alliance_Defender.png";
  node().at<Sprite>("spriteOurFlag").setFrame(hasAttacked ? kAttack : kDefence, true);
  node().at<Sprite>("spriteEnemyFlag").setFrame(hasAttacked ? kDefence : kAttack, true);
  setChildText(
      node(), "textTime",
      VornDConverSecondToDate(serviceFunctions::systemTime() - record.time(), false, true));
  struct Half {
    const char *head, *name;
    const BattleSide& side;
  };
  for (const Half& half : {Half{"spriteOurHeadBg", "textOurName", our_},
                           Half{"spriteEnemyHeadBg", "textEnemyName", enemy_}}) {
    Image& head = node().at(half.head).at<Image>("imgHead");
    head.setVisible(!half.side.objId().isNothing() || !half.side.iconID().isNothing());
    showHead(head, half.side);
    VornDAutoFitLabel(node().at<Text>(half.name))->setAutoFitString(nameOf(half.side));
  }
}

void allianceWarHistorySingle::showResult(bool isWin) {
  node()
      .at<Image>("spriteWin")
      .setFrame(isWin ? "alliance_icon_win.png" : "alliance_icon_lost.png");
}

void allianceWarHistorySingle::showHead(Image& head, const BattleSide& side) {
  const Value build = side.objId();
  if (build.isNothing()) {
    if (!side.iconID().isNothing())
      VornDGetHeadFromManager(&head, side.iconID(), {}, false, side.uid());
    return;
  }
  const bool isFlag = build == gMapAllianceBuildType::subTypeAllianceFlag && side.flag();
  head.setFrame(isFlag ? allianceDesRead::getFlagIcon(side.flag())
                       : allianceDesRead::getBuildIcon(build));
}

std::string allianceWarHistorySingle::nameOf(const BattleSide& side) const {
  std::string name =
      side.objId().isNothing() ? side.nname() : allianceDesRead::getBuildName(side.objId());
  if (!side.abbr().empty()) name = "(" + side.abbr() + ")" + nameBreak() + name;
  if (side.sourcekid() == ownKingdom()) return name;
  return i18n("common_text_342", {{"kid", side.sourcekid()}}) + " " + name;
}

void allianceWarHistorySingle::tapped(const BattleSide& side) {
  if (!side.objId().isNothing() && side.aid() && side.sourcekid() == ownKingdom()) {
    VornDCreatrNewLoading(VornDSearchPanelFromManagerByName(kScreen));
    return void(module<allianceQuery>().reqAllianceByID(side.aid(), Table{{"from", kScreen}}));
  }
  if (!side.uid()) return;  // the side is a place, not a player
  if (side.uid() == ownUid()) {
    openPanel("lordView", {module<lordInfoCtrl>().getLordInfo()});
    return;
  }
  using namespace chatConst::OpId;
  Table operations = Table::list({OpSendEmail, OpViewInfo, OpShield});
  if (gGetCastleLv() >= CASTLE_LV10_LIMITED) operations.push(OpSendFlower);
  openMenu({side.nname(), operations,
            Table{{"playerId", side.uid()},
                  {"nickName", side.nname()},
                  {"allianceAbbr", side.abbr()},
                  {"kid", side.sourcekid()}}});
}

void allianceWarHistorySingle::openMenu(const HistoryMenu& menu) {
  VornDShowPlayerOperatePanel(menu.name, menu.operations, menu.target, {});
}
