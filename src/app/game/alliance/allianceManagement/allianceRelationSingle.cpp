/*
 * Fills a row from one record and turns its button into the request that fits it. The record's
 * inviteType alone decides between ending a relation, withdrawing an invitation and accepting one,
 * and the button's look and its request both come from action(), so they agree. The row doesn't
 * change itself after a request; it shows new data when initData() is called again.
 */
#include "app/game/alliance/allianceManagement/allianceRelationSingle.h"

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceQuery.h"
#include "app/state/alliance/allianceRelationCtrl.h"
#include "engine/scene/secondTap.h"

VIEW_CLASS(allianceRelationSingle, .isPart = true);
VIEW_SAMPLE(allianceRelationSingle, [] {
  return Args{(*module<allianceRelationCtrl>().getAR().data().relationMap().begin()).value};
});

void allianceRelationSingle::ctor(const Args&) {
  bindCellTap(node().at("Panel_touch"), [this] { showAlliance(); });
  bindCellTap(*button_, [this] {
    if (!isSecondTap()) act();  // the first tap may have moved another row here
  });
  button_->setSwallowsTouches(true);  // a tap on the rest of the row shows the alliance
}

void allianceRelationSingle::initData(const Args& args) {
  // Kept because a later tap reads it, both to choose the request and to find the alliance's id.
  record_ = args[0];
  const Value alliance = record_["aInfo"];
  name_->setText(i18n("common_text_186", {{"abbr", alliance["abbr"]}, {"name", alliance["name"]}}));
  setChildText(node(), "Text_leader", i18n("common_text_170", {{"name", alliance["leaderName"]}}));
  setChildText(node(), "Text_member",
               alliance["memberCount"].text() + "/" + alliance["limitCount"].text());
  setChildText(node(), "Text_power", thousandsText(alliance["totalPower"]));
  setChildText(node(), "Text_language",
               allianceDesRead::getLanguageName(alliance["language"].integer()));
  Node& flag = node().at("Node_flag");
  // A row may be filled again with another record, so the old flag must go first or the two would
  // overlap.
  flag.removeAllChildren();
  flag.addChild(allianceDesRead::createFlagNode(
      {alliance["flag"].integer(), alliance["allianceColour"].integer()}));
  setChildText(node(), "Text_apply", i18n("common_text_1051"));
  node().at("Text_apply").setVisible(action() == Cancel);
  updateBtn(action());
  // Only the look depends on the rank here. act() checks the rank itself and answers with a tip.
  button_->setBright(allianceDesRead::checkRank(gAllianceRank::R4));
}

allianceRelationSingle::Action allianceRelationSingle::action() const {
  const std::string direction = record_["inviteType"].text();
  // The list sets inviteType on invitations only, so a record with neither value is taken as a
  // relation, and its button removes it.
  return direction == "send" ? Cancel : direction == "recv" ? Accept : Remove;
}

void allianceRelationSingle::updateBtn(Action action) {
  // Both arrays are indexed by Action, so their order must stay Remove, Cancel, Accept.
  constexpr const char* kTitles[] = {"common_text_3081", "common_text_184", "common_text_140"};
  constexpr const char* kFrames[] = {"common_btn_red_small.png", "common_btn_brown_small.png",
                                     "common_btn_green_small.png"};
  button_->setImages(kFrames[action], kFrames[action], "common_btn_gray_small.png");
  button_->setTitle(i18n(kTitles[action]));
}

void allianceRelationSingle::act() {
  if (!allianceDesRead::checkRank(gAllianceRank::R4)) {
    VornDShowMsgTip(i18n("common_text_203"));
    return;
  }
  const auto aid = as<long long>(record_["aInfo"]["aid"]);
  allianceRelationCtrl& relations = module<allianceRelationCtrl>();
  switch (action()) {
    case Remove:
      return void(relations.reqDelRelation(aid));
    case Cancel:
      return void(relations.reqCancelInviteAllyAlliance(aid));
    case Accept:
      return void(relations.reqAcceptAllyAllianceInvite(aid));
  }
}

void allianceRelationSingle::showAlliance() {
  // The loading sign goes on the top panel, not on this row, because allianceRelationView takes it
  // down from its own node when the reply comes.
  if (basePanel* list = VornDCurrentTopPanelFromManager()) VornDShowLoading(&list->node());
  // The "from" value comes back in the reply's clientData, where the list compares it to know that
  // the reply is its own.
  module<allianceQuery>().reqAllianceByID(record_["aInfo"]["aid"],
                                          Table{{"from", "allianceRelationView"}});
}
