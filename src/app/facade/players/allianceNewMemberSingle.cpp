/*
 * Fills a list row with a player's head, name, power and castle. refresh works out once whether
 * the player is an absent member of the viewer's own alliance, and passes that on: the head turns
 * gray, the name gets a note and the power gives way to the state text. The post has to be set
 * before the name, whose position depends on the post's width. Members show when they were last
 * online, others their language.
 */
#include "app/facade/players/allianceNewMemberSingle.h"

#include <algorithm>

#include "app/common/effects/grayNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/language/markupText.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/strings/htmlEscape.h"
#include "app/common/strings/numberText.h"
#include "app/facade/players/chatHeadNode.h"
#include "app/facade/players/playerHeads.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceOfficerDesRead.h"
#include "app/state/others/realmWorld.h"

VIEW_CLASS(allianceNewMemberSingle);
VIEW_SAMPLE(allianceNewMemberSingle, [] {
  Member lord = module<realmWorld>().lords()[3];
  return Args{nullptr, lord, lord.minfo().aid()};
});

namespace {

constexpr double kNameEnd = 567, kNameEndRA = 15;
constexpr double kPowerWidth = 134;
constexpr double kAfterPost = 8, kWithoutPost = 4;

}  // namespace

void allianceNewMemberSingle::ctor(const Args&) {
  // writeName passes the name with colour tags, which need markup to take effect.
  name_->setMarkup(true);
  for (const char* name : {"Button_apply", "Button_withdraw", "node_status"})
    node().at(name).setVisible(false);
  bindTap(node().at("Panel_1"));
  bindClick(*post_, [this] { showOfficerInfo(officerType_.value_or(0)); });
}

void allianceNewMemberSingle::initData(const Args& args) {
  // memberRow expects the officer's post in fifth place, after a table of other data that this row
  // doesn't have.
  memberRow::initData({args[0], args[1], args[2], nullptr, args[3]});
}

void allianceNewMemberSingle::ownFlagOffset() { owner_->setY(90); }

void allianceNewMemberSingle::refresh() {
  bool isAwayMember = isOfOwnAlliance() && isAway();
  background_->setFrame(isSelf() ? "zym_lianmeng_chengyuandiban_ziji.png"
                                 : "zym_lianmeng_chengyuandiban.png");
  owner_->setVisible(isSelf());
  post_->setVisible(isMember() && officerType_);
  // Must precede writeName, which measures this text.
  if (officerType_) post_->setText(i18n(allianceOfficerDesRead::getOfficerName(*officerType_)));
  state_->setVisible(isAwayMember);
  showHead(isAwayMember);
  writeName(isAwayMember);
  showPower(!isAwayMember);
  showCastle();
  showLastSeen();
  showLanguage();
}

void allianceNewMemberSingle::showHead(bool isGray) {
  // The fields sit under "base", the layout that chatHeadNode::initWithLordInfo reads.
  Table lord{
      {"base", Table{{"imageId", get("iconID")}, {"avatar", get("avatar")}, {"uid", get("uid")}}}};
  // With the head's own button off, a tap there is left to the row's panel.
  VornDCreatePlayerHeadBox(*head_, 1, &lord)->setBtnTouchEnabled(false);
  VornDSetGray(head_.get(), isGray, true);
}

// Places the name after the officer's post, and shrinks it if it would pass the end of the row.
void allianceNewMemberSingle::writeName(bool isAway) {
  // A shown name that differs from the nickname carries an addition. In lists of non-members, the
  // player's own name turns green only in that case.
  bool hasAbbr = shownName() != get("nickName").text();
  bool isGreen = isSelf() && (isMember() || hasAbbr);
  // The name is escaped before the tags are added, or a "<" in a player's name would be read as
  // markup.
  std::string name = VornDWrapHtmlTagByStyle(VornDHtmlEscape(shownName()),
                                             Table{{"color", isGreen ? "#006400" : "#000000"}});
  if (isAway)
    name += " " + VornDWrapHtmlTagByStyle(i18n("common_text_3385"), Table{{"color", "#FF1919"}});
  name_->setText(name);
  // With a post 60 wide, the name starts 60 + 8 = 68 beside the post's x; without one, 4 beside
  // it.
  double begin = post_->isVisible() ? post_->width() + kAfterPost : kWithoutPost;
  name_->setX(post_->x() + (VornDFIsRA() ? -begin : begin));
  // The space left runs from the name to the row's end: at x = 167 it is 567 - 167 = 400. In
  // mirrored layouts it is measured towards 15 on the left.
  VornDAutoScaleLabel(name_.get(), VornDFIsRA() ? name_->x() - kNameEndRA : kNameEnd - name_->x());
}

void allianceNewMemberSingle::showPower(bool isShown) {
  power_->setVisible(isShown);
  powerIcon_->setVisible(isShown);
  power_->setText(thousandsText(get("totalFc")));
  // The icon takes the scale that the label needed, so both shrink together.
  powerIcon_->setScale(VornDAutoScaleLabel(power_.get(), kPowerWidth));
}

void allianceNewMemberSingle::showCastle() {
  CastleLevel castle = castleLevel();
  castle_->setFrame(castle.isWar ? "zym_lianmeng_icon_cbdj_02.png" : "zym_lianmeng_icon_cbdj_1.png",
                    true);
  castleLv_->setText(std::to_string(castle.lv));
  castleLv_->setTextColor(castle.isWar ? Color{0x98, 0x1A, 0x00} : Color{0x54, 0x32, 0x16});
}

void allianceNewMemberSingle::showLastSeen() {
  bool isKnown = isOfOwnAlliance() && seesOnline();
  double away = get("online").num();
  // Zero seconds away means online now. If the state isn't known, neither text is shown.
  online_->setVisible(isKnown && away == 0);
  lastTime_->setVisible(isKnown && away > 0);
  lastTime_->setText(VornDConverSecondToDate(away, false, true));
}

void allianceNewMemberSingle::showLanguage() {
  node().at("Image_Language").setVisible(!isMember());
  language_->setVisible(!isMember());
  language_->setText(allianceDesRead::getLanguageName(get("language").integer()));
}
