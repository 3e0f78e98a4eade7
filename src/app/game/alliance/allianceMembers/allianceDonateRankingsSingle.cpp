/*
 * Fills one row of the donation ranking with a member's place, head, badge, name and amounts, and
 * answers a tap on it. initData stores the member that a later tap reads, so it has to run before
 * the row can be used. A tap on the player's own row opens their own view; on another row it
 * builds the permitted operations and shows them in a panel in the first edition, or passes them
 * to the handler from setTouchOpenHandler in the second. donationFields and memberBadge are also
 * used by allianceDonateRankingsView for the player's own block.
 */
#include "app/game/alliance/allianceMembers/allianceDonateRankingsSingle.h"

#include "app/common/dialogs/msgBox.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/styledLabels.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/session/gamePlayerHeadManager.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/chat/chatConst.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/facade/chat/chatFunctions.h"
#include "app/facade/city/buildLevel.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/player/lordInfoCtrl.h"
#include "engine/text/text.h"

VIEW_CLASS(allianceDonateRankingsSingle, .isPart = true);

namespace {

constexpr Color kTopText{255, 255, 255};

// Returns the operations (chatConst::OpId) that the player may use on the member.
Table operationsFor(const Member& member) {
  using namespace chatConst::OpId;
  const int ownRank = allianceDesRead::getOwnRank();
  const Value uid = member.getProperty("uid");
  // The shield entry is a toggle: the list holds either OpShield or OpUnShield, according to the
  // state at the moment of the tap.
  Table operations = Table::list(
      {OpSendEmail, OpViewInfo, chatFunctions::getIsShield(uid) ? OpUnShield : OpShield});
  if (gGetCastleLv() >= CASTLE_LV10_LIMITED) operations.push(OpSendFlower);
  // Removing a member takes at least rank R4 and a strictly lower rank on the other side: an R4
  // player gets the entry for an R3 member, but not for another R4.
  if (ownRank >= gAllianceRank::R4 && member.getProperty("rank").num() < ownRank)
    operations.push(OnKickOutAlliance);
  return operations;
}

}  // namespace

DonationFields donationFields(int rankType) {
  switch (rankType) {
    case gARankType::DAY:
      return {"sciPointDay", "honorDay"};
    case gARankType::WEEK:
      return {"sciPointWeek", "honorWeek"};
  }
  // Any type other than DAY and WEEK falls through to the totals; the HISTORY tab relies on this.
  return {"sciPointTotal", "honorTotal"};
}

std::string memberBadge(const Member& member) {
  // An officer gets the one shared badge whatever their rank; the rank's icon is for everyone
  // else.
  return module<memberMgr>().istOfficer(member.getProperty("uid"))
             ? "common_alliance_r00.png"
             : allianceDesRead::getIcon(member.getProperty("rank").integer());
}

void allianceDonateRankingsSingle::ctor(const Args&) {
  // The tap is bound once and reads curMember_ when it happens, so refilling the row needs no new
  // binding.
  bindCellTap(node().at("Panel_touch"), [this] { btnClickCallBack(); });
}

void allianceDonateRankingsSingle::initData(const Member& member, int place, int rankType) {
  curMember_ = member;
  const Value uid = member.getProperty("uid");
  showPlace(place, uid.num() == module<lordInfoCtrl>().getBaseInfo().uid());
  VornDGetHeadFromManager(&node().at("Image_head"), member.getProperty("iconID"),
                          member.getProperty("avatar"), false, uid);
  node().at("Sprite_rank").showFrame(memberBadge(member));
  Text& name = node().at<Text>("Text_name");
  name.setText(member.getProperty("nickName").text());
  const DonationFields fields = donationFields(rankType);
  auto amount = [&](const char* field) {
    const Value value = member.getProperty(field);
    // The second edition shortens large amounts with a unit, while the first writes out all
    // digits.
    return gzym() ? VornDConvertNumberWithUnit(value).text() : thousandsText(value);
  };
  setChildText(node(), "Text_donate", amount(fields.points));
  setChildText(node(), "Text_honor", amount(fields.honor));
}

// Shows the member's place. The first three places have medals and frames; the second edition
// frames the player's own row, too.
void allianceDonateRankingsSingle::showPlace(int place, bool isOwn) {
  const bool isTop = place <= RANK_TOP_SPECIAL;
  const std::string digit = std::to_string(place);
  Node &medal = node().at("Sprite_index"), &frame = node().at("Image_frm");
  Text& index = node().at<Text>("Text_index");
  index.setText(digit);
  index.setVisible(!isTop);
  medal.showFrame(rankMedal(place));
  if (!gzym()) {
    // Each of the top places has its own background and the rest share number 4: place 2 gives
    // common_Ranking_bg02.png, place 17 gives common_Ranking_bg04.png.
    frame.showFrame("common_Ranking_bg0" + std::to_string(isTop ? place : 4) + ".png");
    return;
  }
  index.setScale(place < 10 ? 1 : place < 100 ? 0.875 : 0.625);  // fits the number into the medal
  // Visibility is set both ways on each call, because the same row may have shown a framed place
  // before.
  frame.setVisible(isTop || isOwn);
  node().at("Image_fgx").setVisible(!isTop && !isOwn);
  // A top place wins over the player's own frame: place 2 ends in "mc2d.png" even for the player,
  // whose row at place 12 ends in "mczzd.png".
  if (isTop || isOwn)
    frame.showFrame("zym_common_icon_phb_mc" + (isTop ? digit + "d" : "zzd") + ".png");
  for (const char* text : {"Text_name", "Text_donate", "Text_honor"}) {
    Text& label = node().at<Text>(text);
    // The colour is read once, before the first change, so that a row that moves from place 1 to
    // place 20 can get it back. It comes from Text_name and then serves all three labels.
    if (!plainColor_) plainColor_ = label.textColor();
    label.setTextColor(isTop ? kTopText : *plainColor_);
  }
}

void allianceDonateRankingsSingle::btnClickCallBack() {
  const LordInfo lord = module<lordInfoCtrl>().getLordInfo();
  const Value uid = curMember_.getProperty("uid"), name = curMember_.getProperty("nickName");
  if (uid.num() == lord.base().uid()) return void(openPanel("lordView", {lord}));
  const Table operations = operationsFor(curMember_);
  const Table other{{"playerId", uid}, {"nickName", name}, {"allianceAbbr", lord.abbr()}};
  if (!gzym()) return void(VornDShowPlayerOperatePanel(name.text(), operations, other, {}));
  // Without a handler, a tap on another member does nothing in the second edition.
  if (openHandler_) openHandler_({{"name", name}, {"data", operations}, {"other", other}});
}
