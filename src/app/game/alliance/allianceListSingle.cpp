/*
 * Fills one row of an alliance list and lets the player join, apply or open the alliance's profile
 * from it. The constructor puts the row in a neutral state with the optional parts hidden, then
 * initData() or initSearchData() hands over the alliance, and the other methods read from that.
 * Whether the button joins or applies is settled in updateApplyLabel() and kept in joinKind_ for
 * the later tap. Two messages about applications run that step again, so the row follows changes
 * made elsewhere.
 */
#include "app/game/alliance/allianceListSingle.h"

#include "app/common/buttonText.h"
#include "app/common/clicks.h"
#include "app/common/gameMessageManager.h"
#include "app/common/i18n.h"
#include "app/common/msgBox.h"
#include "app/common/numberText.h"
#include "app/common/panelFactory.h"
#include "app/common/tips.h"
#include "app/constdef/allianceDef.h"
#include "app/constdef/buildDef.h"
#include "app/facade/buildLevel.h"
#include "app/game/alliance/allianceScore.h"
#include "app/state/allianceBWList.h"
#include "app/state/allianceDesRead.h"
#include "app/state/allianceMgr.h"
#include "app/state/lordInfoCtrl.h"
#include "app/state/memberMgr.h"

VIEW_CLASS(allianceListSingle);

namespace {

constexpr double kNameWidth = 400;
constexpr double kLanguageWidth = 100;
constexpr double kAppliedWidth = 140;
constexpr double kJoinTitleWidth = 125;
constexpr std::string_view kJoinImage = "zym_common_btn_claim_small.png";

}  // namespace

// Runs before there is an alliance, so nothing here may read alliance_. The button, the applied
// label, the list mark and the gift level stay hidden until a later step knows that they belong.
void allianceListSingle::ctor(const Args&) {
  applied_->setText(i18n("common_text_1051"));
  VornDAutoScaleLabel(applied_.get(), kAppliedWidth);
  applied_->setVisible(false);
  join_->setImages(kJoinImage, kJoinImage, kJoinImage);
  join_->setVisible(false);
  listMark_->setVisible(false);
  setGiftLvView({});
  name_->setDirectionMark(TextDirectionMark::None);
  bindCellTap(*touchArea_, [this] { openProfile(); });
  bindClick(*join_, [this] { join(); });
}

void allianceListSingle::onMessageListener() {
  // The cancel message names one alliance, so the other rows ignore it. The fresh message below
  // names none, and each row that hears it checks itself.
  VornDAddMessage(this, "MESSAGE_ALLIACNE_CANCEL_APPLY_JOIN", [this](const Table& message) {
    if (message["aid"].num() == alliance_.property().aid()) updateApplyLabel();
  });
  VornDAddMessage(this, "MESSAGE_ALLIANCE_APPLY_FRESH",
                  [this](const Table&) { updateApplyLabel(); });
}

// ---- what it shows

void allianceListSingle::initData(const Args& alliance) {
  alliance_ = alliance[0];
  showAlliance();
  updateApplyLabel();
  updateBWList();
  // Must come after showAlliance(), because the points overwrite the name and leader texts set
  // there.
  if (ggg_debugAlliance) showPoints();
}

// Used for a search result, where the label tells the kid instead of an application. initData()
// has to run first: it sets the visibility of the label and of the list mark, which the lines
// after it override.
void allianceListSingle::initSearchData(const Table& entry) {
  kid_ = entry["kid"];
  initData({entry["alliance"]});
  applied_->setText(i18n("common_text_342", {{"kid", kid_}}));
  applied_->setVisible(true);
  listMark_->setVisible(false);
}

void allianceListSingle::showAlliance() {
  AllianceProperty property = alliance_.property();
  name_->setText(i18n("common_text_186", {{"abbr", property.abbr()}, {"name", property.name()}}));
  VornDSingleLineScale(*name_, kNameWidth);
  leader_->setText(i18n("common_text_170", {{"name", property.leaderName()}}));
  power_->setText(thousandsText(property.totalBattle()));
  members_->setText(std::to_string(alliance_.getMemberCount()) + "/" +
                    std::to_string(property.limitCount()));
  language_->setText(allianceDesRead::getLanguageName(property.language()));
  VornDSingleLineScale(*language_, kLanguageWidth);
  // initData() may run again on the same row, and without this the flags would pile up.
  flag_->removeAllChildren();
  flag_->addChild(allianceDesRead::createFlagNode({property.flag(), property.allianceColour()}));
}

void allianceListSingle::showPoints() {
  AllianceScore score = allianceScore(alliance_);
  name_->setText("简称:" + alliance_.property().abbr() + "  语言:" + numberText(score.language) +
                 "  申请分:" + numberText(score.apply) + "  条件分:" + numberText(score.sure));
  leader_->setText("活跃分:" + numberText(alliance_.activePoints()));
}

// Without a level both the picture and its text are hidden; with 3 the text reads "Lv.3".
void allianceListSingle::setGiftLvView(std::optional<int> level) {
  gift_->setVisible(level.has_value());
  giftLevel_->setVisible(level.has_value());
  if (level) giftLevel_->setText("Lv." + std::to_string(*level));
}

// Members see neither the way in nor that they applied once.
void allianceListSingle::updateApplyLabel() {
  if (module<allianceMgr>().hasJoinAlliance()) {
    applied_->setVisible(false);
    join_->setVisible(false);
    return;
  }
  // An invitation overrides private recruitment. A private alliance gives APPLY to a stranger but
  // JOIN to an invited player, and one with another recruit type gives JOIN to both.
  bool mustApply = alliance_.property().recruitType() == gARecruit::private_ &&
                   !alliance_.hasInvitation(module<lordInfoCtrl>().getBaseInfo().uid());
  joinKind_ = mustApply ? gAJoinBtnType::APPLY : gAJoinBtnType::JOIN;
  join_->setTitle(i18n(mustApply ? "common_text_182" : "common_text_068"));
  VornDAutoScaleButtonText(join_.get(), kJoinTitleWidth);
  // Label and button exclude each other: once the application is in the player's list, the button
  // gives way to the label.
  applied_->setVisible(hasApplied());
  join_->setVisible(!hasApplied());
}

void allianceListSingle::updateBWList() {
  // The mark matters only to a player who has an alliance; for others it stays hidden as the
  // constructor left it.
  if (!module<allianceMgr>().hasJoinAlliance()) return;
  std::optional<int> kind = module<allianceBWList>().isInBWList(alliance_.property().aid());
  listMark_->setVisible(kind.has_value());
  if (!kind) return;
  bool isBlack = *kind == gAllianceBWListType::BLACK;
  listMark_->setFrame(isBlack ? "icon_alliance_blacklist.png" : "icon_alliance_whitelist.png",
                      true);
}

bool allianceListSingle::hasApplied() const {
  Member own = module<memberMgr>().getOwnMember();
  // The list is read afresh on each call, so the answer follows the member data without a copy in
  // the row. A place of 0 means that the alliance isn't in it.
  return placeOfId(own.curApplyList(), alliance_.property().aid()) > 0;
}

// ---- what the player does

bool allianceListSingle::meetsRequirements() const {
  AllianceProperty property = alliance_.property();
  LordInfo lord = module<lordInfoCtrl>().getLordInfo();
  // An invited player skips both limits. Others need the castle level and the total power
  // together, and a value equal to the limit is enough.
  return alliance_.hasInvitation(lord.base().uid()) ||
         (gGetBuildMaxLv(BUILDID::CASTLE) >= property.joinLevel() &&
          lord.fcInfo().totalFc() >= property.joinPower());
}

// The checks go from the alliance to the player: one that is migrating takes nobody, whatever the
// player's level. Only then does joinKind_ choose the request.
void allianceListSingle::join() {
  if (alliance_.property().isMigration()) {
    VornDShowMsgBox(i18n("common_text_2168"), i18n("common_text_204"));
    return;
  }
  if (!meetsRequirements()) {
    VornDShowMsgTip(i18n("common_text_1159"), "#icon_alliance_no.png");
    return;
  }
  long long aid = alliance_.property().aid();
  if (joinKind_ == gAJoinBtnType::JOIN) return module<allianceMgr>().reqJoinAlliance(aid);
  // Checked again at the tap, so that a second application isn't sent for the same alliance.
  if (!hasApplied()) module<allianceMgr>().reqApplyJion(aid);
}

void allianceListSingle::openProfile() {
  Handle<basePanel> profile = VornDCreatePanel("allianceInfoView");
  profile->initData({alliance_, kid_});
  profile->show();
}
