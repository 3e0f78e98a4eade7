/*
 * Fills one row of the alliance list and keeps it current. The same row can be given another
 * alliance at any time, so initData sets the button, the label and the mark anew from alliance_,
 * and messages about applications or the black and white list repeat just the part they affect.
 * The kind worked out for the button's title is also the one a tap acts on.
 */
#include "app/game/alliance/allianceHome/allianceListSingle.h"

#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/game/alliance/allianceHome/allianceJoining.h"
#include "app/game/alliance/allianceHome/allianceScore.h"
#include "app/state/alliance/allianceBWList.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/others/realmWorld.h"
#include "engine/scene/secondTap.h"

VIEW_CLASS(allianceListSingle);
VIEW_SAMPLE(allianceListSingle, [] { return Args{module<realmWorld>().alliances()[1]}; });

namespace {

constexpr std::string_view kJoinImage = "zym_common_btn_claim_small.png";

}  // namespace

void allianceListSingle::ctor(const Args&) {
  // Nothing is known about the alliance before initData, so whatever depends on it starts hidden.
  applied_->setVisible(false);
  join_->setImages(kJoinImage, kJoinImage, kJoinImage);
  join_->setVisible(false);
  listMark_->setVisible(false);
  setGiftLvView({});
  bindCellTap(*touchArea_, [this] {
    if (!isSecondTap()) openProfile();  // the tap may have been meant for the join button
  });
  bindClick(*join_, [this] { joinAlliance(alliance_, joinKind_); });
}

void allianceListSingle::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_ALLIACNE_CANCEL_APPLY_JOIN", [this](const Table& message) {
    // A withdrawn application concerns one alliance, so the other rows skip the update.
    if (message["aid"].num() == alliance_.property().aid()) updateApplyLabel();
  });
  VornDAddMessage(this, "MESSAGE_ALLIANCE_APPLY_FRESH",
                  [this](const Table&) { updateApplyLabel(); });
  VornDAddMessage(this, "MESSAGE_ALLIACNE_ADD_BWLIST_SUCCESS",
                  [this](const Table&) { updateBWList(); });
}

// ---- contents of the row

void allianceListSingle::initData(const Args& alliance) {
  // Has to be set first, as the updates below read alliance_ and not the argument.
  alliance_ = alliance[0];
  head_.show(alliance_);
  updateApplyLabel();
  updateBWList();
  // Comes after head_.show, because it overwrites the name and leader that were just set.
  if (ggg_debugAlliance) showPoints();
}

void allianceListSingle::initSearchData(const Table& entry) {
  kid_ = entry["kid"];
  initData({entry["alliance"]});
  // The label for applications shows the kingdom here. This must follow initData, which sets the
  // label's visibility by whether the player has applied.
  applied_->setText(i18n("common_text_342", {{"kid", kid_}}));
  applied_->setVisible(true);
  listMark_->setVisible(false);
}

void allianceListSingle::showPoints() {
  // The labels read abbreviation, language, application points, condition points and activity
  // points.
  AllianceScore score = allianceScore(alliance_);
  head_.name->setText("简称:" + alliance_.property().abbr() +
                      "  语言:" + numberText(score.language) +
                      "  申请分:" + numberText(score.apply) + "  条件分:" + numberText(score.sure));
  head_.leader->setText("活跃分:" + numberText(alliance_.activePoints()));
}

// Members see neither the button to join nor their old applications.
void allianceListSingle::updateApplyLabel() {
  bool isMember = module<allianceMgr>().hasJoinAlliance();
  joinKind_ = allianceJoinKind(alliance_);
  bool hasApplied = joinKind_ == gAJoinBtnType::CANCEL;
  applied_->setVisible(!isMember && hasApplied);
  join_->setVisible(!isMember && !hasApplied);
  // CANCEL would get the title for joining, but the button is hidden then.
  join_->setTitle(i18n(joinKind_ == gAJoinBtnType::APPLY ? "common_text_182" : "common_text_068"));
}

void allianceListSingle::updateBWList() {
  // Without an alliance there is no list to look in, and the mark is left as it is; ctor starts it
  // hidden.
  if (!module<allianceMgr>().hasJoinAlliance()) return;
  std::optional<int> kind = module<allianceBWList>().isInBWList(alliance_.property().aid());
  listMark_->setVisible(kind.has_value());
  if (!kind) return;
  bool isBlack = *kind == gAllianceBWListType::BLACK;
  listMark_->setFrame(isBlack ? "icon_alliance_blacklist.png" : "icon_alliance_whitelist.png",
                      true);
}

void allianceListSingle::openProfile() { openPanel("allianceInfoView", {alliance_, kid_}); }
