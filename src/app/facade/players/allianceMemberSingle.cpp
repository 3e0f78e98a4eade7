/*
 * Fills a player card from the record that memberRow holds. refresh draws what all cards share,
 * then splits: members get a crown, their online state and a flag by rank, while other players get
 * a plain flag, their language and possibly a status that explains why they can't be chosen. Cards
 * are reused, so each refresh first undoes the darkening and the status of the previous player.
 * initSearchData builds on the normal filling and then overwrites the last line.
 */
#include "app/facade/players/allianceMemberSingle.h"

#include "app/common/effects/effectNodes.h"
#include "app/common/effects/grayNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/language/timeText.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/player/legendLordDef.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceOfficerDesRead.h"
#include "app/state/contests/legendKingRead.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordLocalData.h"

VIEW_CLASS(allianceMemberSingle);
VIEW_SAMPLE(allianceMemberSingle, [] {
  Member lord = module<realmWorld>().lords()[3];
  return Args{nullptr, lord, lord.minfo().aid()};
});

namespace {

constexpr Color kDarkened{123, 123, 123};
constexpr double kLanguageWidth = 100, kLastTimeWidth = 105;
constexpr double kTextWidth = 136;  // space for texts beside the portrait

}  // namespace

void allianceMemberSingle::ctor(const Args&) {
  initCfg();
  // Remembered before anything moves the panel, so that resetPanelPos can return to it.
  panelPlace_ = touchArea_->position();
  bindTap(*touchArea_);
  // The post is read at the time of the tap, so the handler stays right when the card is filled
  // with another player.
  bindClick(*officer_, [this] { showOfficerInfo(officerType_.value_or(0)); });
}

void allianceMemberSingle::setMailCallback(Fn<void()> callback) {
  bindCellTap(*touchArea_, std::move(callback));
}

void allianceMemberSingle::resetPanelPos() { touchArea_->setPosition(panelPlace_); }

void allianceMemberSingle::refresh() {
  // These two lines must come before showPlayer, which may darken the card and show the status
  // again.
  unDark();
  status_->setVisible(false);
  showName();
  portrait_->setFrame(lordLocalData::getBust(get("iconID")));
  power_->setText(thousandsText(get("totalFc")));
  showCastle();
  showOfficer();
  addLeaderEffect(isLeader());
  isMember() ? showMember() : showPlayer();
}

void allianceMemberSingle::showName() { name_->setText(shownName()); }

// Writes the last line of the card. Resets the scale first, because a reused card still has the
// scale of its previous text.
void allianceMemberSingle::showLastLine(const std::string& text, double width) {
  lastTime_->setText(text);
  lastTime_->setScale(1);
  VornDSingleLineScale(*lastTime_, width);
}

// ---- a player without an alliance, or one who was searched for

void allianceMemberSingle::showPlayer() {
  flag_->setFrame(flags_.noAlliance);
  flag_->setGray(false);
  crown_->setVisible(false);
  online_->setVisible(false);
  lastTime_->setVisible(true);
  showLastLine(allianceDesRead::getLanguageName(get("language").integer()), kLanguageWidth);
  // Only the state text and the power change here: showAway leaves the portrait in colour for
  // players who aren't members.
  showAway(!get("mapId").isNothing());
  showStatus();
}

void allianceMemberSingle::initSearchData(const Value& record, const Table& otherData) {
  // Comes first because get must read the new record, and because the kingdom has to be the last
  // text written to the line.
  initData({nullptr, record, nullptr, otherData});
  double kid = get("kid").num(), source = get("sourceKid").num();
  // A player in a legend kingdom is shown with the kingdom they came from. With a sourceKid of 12,
  // the text says 12 and not the legend kingdom's number; without one, it falls back to kid.
  bool isGuest = kid >= LEGENDLORD_KINGDOM_ID_START && source > 0;
  showLastLine(i18n("common_text_342", {{"kid", isGuest ? source : kid}}),
               gzym() ? kTextWidth : kLanguageWidth);
}

// Shows why a player can't be chosen.
void allianceMemberSingle::showStatus() {
  Value limit = other_["limitListMap"].table().byId(get("uid"));
  int type = other_["showStatusType"].integer();
  bool isGift = type == SHOW_STATUS_TYPE::gift_package;
  // Leaves the card bright if the player isn't in the limit list or the list is of another type.
  // The status is already hidden by refresh.
  if (limit.isNothing() || (!isGift && type != SHOW_STATUS_TYPE::legend_official)) return;
  std::string text =
      isGift ? i18n("legendaryking_text_09")
             : legendKingRead::getOfficialName(gLegendBuffType::PLAYER, limit["titleID"]);
  setChildText(*status_, "lbl_status", text);
  status_->setVisible(true);
  dark();
}

// ---- a member

void allianceMemberSingle::showMember() {
  int rank = get("rank").integer();
  bool isOfficer = officerType_.has_value();
  crown_->setVisible(!isOfficer && rank >= gAllianceRank::R2);
  crown_->setFrame(allianceDesRead::getCrown(rank), true);

  // For members of other alliances, or if the viewer may not see who is online, both the online
  // mark and the last time stay hidden.
  bool isKnown = isOfOwnAlliance() && seesOnline();
  // Seconds since the member was last online. Zero means online now.
  double away = get("online").num();
  bool isOffline = isKnown && away > 0;
  online_->setVisible(isKnown && !isOffline);
  lastTime_->setVisible(isOffline);
  showLastLine(VornDConverSecondToDate(away, false, true), gzym() ? kTextWidth : kLastTimeWidth);

  bool isOwnCard = isSelf() && rank <= gAllianceRank::R4;
  // The first match wins: being offline hides a post, and a post hides the own card's flag. Own
  // cards above R4 keep the flag of their rank. The default pictures for offline and officer are
  // the same, so setGray below is what tells them apart.
  flag_->setFrame(isOffline   ? flags_.gray
                  : isOfficer ? flags_.officer
                  : isOwnCard ? flags_.own
                              : allianceDesRead::getFlg(rank));
  flag_->setGray(isOffline);
  showAway(isOfOwnAlliance() && isAway());
}

bool allianceMemberSingle::isLeader() const {
  return isMember() && get("rank").num() == gAllianceRank::R6;
}

void allianceMemberSingle::showOfficer() {
  bool isOfficer = isMember() && officerType_;
  officer_->setVisible(isOfficer);
  officerName_->setVisible(isOfficer);
  // officerType_ may be empty, so it is read only behind the check.
  if (isOfficer) officerName_->setText(i18n(allianceOfficerDesRead::getOfficerName(*officerType_)));
}

void allianceMemberSingle::showAway(bool isAway) {
  portrait_->setGray(isAway && isMember());
  node().at("Text_state").setVisible(isAway);
  power_->setVisible(!isAway);
  node().at("Text_powerLab").setVisible(!isAway);
}

void allianceMemberSingle::showCastle() {
  CastleLevel castle = castleLevel();
  castle_->setFrame(castle.isWar ? "301101.png" : "quest_building_210.png", true);
  setChildText(node(), "Text_castleLv", std::to_string(castle.lv));
}

void allianceMemberSingle::addLeaderEffect(bool isLeader) {
  // The effect is found by its name and removed first. Otherwise a reused card would keep the
  // effect of a former leader, or collect a second one.
  if (Node* before = flag_->child("LeaderEffect")) before->removeFromParent();
  if (!isLeader) return;
  Ref<Node> effect = VornDCreateEffectNode(
      {{"Effect/AllianceLeader_effect/et_alliance_leader_01.plist", Point{72, 133}},
       {"Effect/AllianceLeader_effect/et_alliance_leader_02.plist", Point{72, 133}}});
  effect->setName("LeaderEffect");
  flag_->addChild(effect, 1);
}

// ---- darkened cards keep their status bright

void allianceMemberSingle::dark() { tint(kDarkened); }
void allianceMemberSingle::unDark() { tint({}); }

void allianceMemberSingle::tint(Color color) {
  // The pointer comparison spares status_ only while it is a direct child of touchArea_, as deeper
  // nodes aren't visited.
  for (const Ref<Node>& part : touchArea_->children())
    if (part.get() != status_.get()) part->setColor(color);
}
