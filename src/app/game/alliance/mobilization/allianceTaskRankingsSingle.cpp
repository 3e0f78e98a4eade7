/*
 * Fills one row of a rankings list from a record and answers a tap on it. The row is set up once
 * by ctor and can then be filled again and again: init stores the record and the rank type, shows
 * one of two sub-nodes and hides the other. Both kinds of row finish in showRank, and a tap acts
 * on whichever record was stored last.
 */
#include "app/game/alliance/mobilization/allianceTaskRankingsSingle.h"

#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/alliance/mobilizationDef.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/game/alliance/mobilization/mobilizationShare.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceQuery.h"
#include "app/state/chat/mailFunctions.h"
#include "app/state/contests/playerMobilizationCtrl.h"
#include "app/state/player/ownUid.h"

VIEW_CLASS(allianceTaskRankingsSingle, .isPart = true);
VIEW_OPERATION(allianceTaskRankingsSingle, init);

namespace {

constexpr double kTopScale = 0.8;
constexpr double kNoScoreSize = 20;

}  // namespace

// With these values rank 1 gets common_alliance_icon06.png and rank 2 common_alliance_icon07.png.
// A derived class can replace them, as ctor calls this before any row is filled.
void allianceTaskRankingsSingle::initCfg() {
  rankImg = "common_alliance_icon0";
  otherImg = "common_alliance_icon09.png";
  firstImg = 6;
  flagScale = 0.25;
}

void allianceTaskRankingsSingle::ctor(const Args&) {
  initCfg();
  bindCellTap(node().at("Panel_touch"), [this] { open(); }, {.alwaysSounds = true});
}

void allianceTaskRankingsSingle::init(const Table& data, int, int type) {
  itemData = data;
  rankType = type;
  // Striping follows the rank in the record, not the position in the list, and a layout without
  // the stripe is accepted.
  if (Node* stripe = node().find("Image_12")) stripe->setVisible(data["rank"].integer() % 2 == 0);
  const bool isUser = type == gMobilizationRankType::PLAYER;
  Node &user = node().at("node_user"), &alliance = node().at("node_alliance");
  user.setVisible(isUser);
  alliance.setVisible(!isUser);
  isUser ? initUser(user) : initAlliance(alliance);
}

void allianceTaskRankingsSingle::initUser(Node& row) {
  setChildText(row, "Text_name", itemData["uInfo"]["nickName"].text());
  setChildText(row, "Text_score", thousandsText(itemData["score"]));
  setChildText(row, "Text_Proportion", mobilizationShareText(itemData["score"].num()));
  showRank(row, scalesUserImg);
}

void allianceTaskRankingsSingle::initAlliance(Node& row) {
  const Table info = itemData["aInfo"].table();
  Node& place = row.at("Node_flag");
  // A reused row still holds the flag of its previous alliance, so it is emptied first.
  place.removeAllChildren();
  place.addChild(allianceDesRead::createSmallFlag(
      {info["allianceFlag"].integer(), info["allianceColour"].integer()}));
  place.setScale(flagScale);
  Text &name = row.at<Text>("Text_name"), &score = row.at<Text>("Text_score");
  name.setDirectionMark(TextDirectionMark::None);
  name.setText(mailFunctions::getWrappedName(info["allianceAbbr"], info["allianceName"]) + "#" +
               info["kid"].text());
  // Read once, before the size is ever changed. Reading it on a later fill could return the 20 set
  // for a row without a score.
  if (!scoreSize_) scoreSize_ = score.fontSize();
  const bool hasScore = itemData["score"].num() != 0;
  score.setFontSize(hasScore ? scoreSize_ : kNoScoreSize);
  score.setText(hasScore ? thousandsText(itemData["score"]) : i18n("common_text_3404"));
  showRank(row, true);
}

void allianceTaskRankingsSingle::showRank(Node& row, bool isScaled) {
  const int rank = itemData["rank"].integer();
  const bool isTop = rank >= 1 && rank <= RANK_TOP_SPECIAL;
  Node& image = row.at("Image_rank_bg");
  image.showFrame(isTop ? rankImg + std::to_string(firstImg + rank - 1) + ".png" : otherImg);
  // Set in both cases, because a reused row may still carry the smaller scale.
  image.setScale(isTop && isScaled ? kTopScale : 1);
  row.at("Text_index").setVisible(!isTop);
  setChildText(row, "Text_index", std::to_string(rank));
}

// The "from" tag lets the rankings view recognize the answer to its own request. A player's row
// does nothing for uid 0 or for the player themselves.
void allianceTaskRankingsSingle::open() {
  if (rankType == gMobilizationRankType::ALLIANCE)
    return void(module<allianceQuery>().reqAllianceInfo(
        itemData["aInfo"]["kid"], itemData["aid"], Table{{"from", "allianceTaskRankingsView"}}));
  const double uid = itemData["uid"].num();
  if (uid != 0 && uid != VornDGetMyUid().num())
    VornDSendMessage("MESSAGE_CHAT_REQUEST_LORD_INFO", {{"playerID", itemData["uid"]}});
}
