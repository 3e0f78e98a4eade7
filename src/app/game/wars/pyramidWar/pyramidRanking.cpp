/*
 * Builds an alliance ranking out of a hidden template row that is cloned for each entry of a
 * scrolling list. A derived ranking calls initForm() first, which creates the list, and then
 * showRows() with its data; the first call starts the list and later ones replace its contents.
 * Tapping an alliance's flag requests its profile with the ranking's tag, and the answer comes
 * back as a message that is matched by that tag. The player's own rank is kept in myRank, which
 * both the highlighting of rows and the label for the rank read.
 */
#include "app/game/wars/pyramidWar/pyramidRanking.h"

#include <algorithm>

#include "app/common/dialogs/loading.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/services/sound.h"
#include "app/common/widgets/allianceFlag.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/game/wars/pyramidWar/winRate.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceQuery.h"

namespace {

constexpr Size kRow{640, 125};
constexpr double kPressed = 1.1;

}  // namespace

// Returns a window of 50 places around `place`, moved to fit at either end. In a ranking of 200,
// place 10 gives 1 to 50, place 60 gives 36 to 85, and place 180 gives 151 to 200. The first case
// doesn't look at `last`, so its end can lie beyond a short ranking. A place of 0 or less also
// gets the first window.
RankRange rangFactory(int place, int last) {
  constexpr int kWindow = 50, kHalf = kWindow / 2;
  if (place <= kHalf) return {1, kWindow};
  if (place + kHalf >= last) return {std::max(1, last - kWindow + 1), last};
  return {place - kHalf + 1, place + kHalf};
}

void pyramidRanking::initForm(const Form& form) {
  form_ = form;
  showTitle(*this, i18n(form.title));
  setChildText(node(), "Text_integral", i18n("common_text_3414"));
  setChildText(node(), "Text_victory", i18n("common_text_3403"));
  setChildText(node(), "Text_name", i18n("common_text_2037"));
  noRecord_->setText(i18n("common_text_1464"));
  noRecord_->setVisible(false);
  // The template only serves for cloning and must not show up as a row itself.
  template_->setVisible(false);
  list_ = createView<ctGridScroll>(&node().at(form.list));
}

void pyramidRanking::onMessageListener() {
  // A failed search only closes the loading sign; the rows stay as they are.
  VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_SEARCHINFOERR",
                  [this](const Table&) { VornDCloseLoading(this); });
  VornDAddMessage(this, "MESSAGE_ALLIANCE_REQ_INFO_BACK",
                  [this](const Table& m) { sMsgReqInfoBack(m); });
}

// ---- the list

void pyramidRanking::showRows(const Table& rows) {
  Table items;
  // Each row is wrapped under "data", the key through which jumpTo() finds the rank.
  for (const Value& row : rows.values()) items.push(Table{{"data", row}});
  if (isShown_) {
    list_->setNewTable(items);
  } else {
    // Set even if there are no rows, since showMyRank() takes it to mean that the ranking has been
    // loaded.
    isShown_ = true;
    list_->init(
        items, [this](const Value& row, int) { return createSingle(row); }, kRow);
    list_->begin2Run();
  }
  checkNoRecord(rows.isEmpty());
}

void pyramidRanking::checkNoRecord(bool isEmpty) { noRecord_->setVisible(isEmpty); }

void pyramidRanking::jumpTo(int rank) {
  // Searches by rank and not by position, because the loaded rows may begin in the middle of the
  // ranking, such as at place 36.
  list_->ctJumpToByRule([rank](const Value& item) { return item["data"]["rank"] == rank; });
}

Ref<Node> pyramidRanking::createSingle(const PyramidRankRow& row) {
  Ref<Node> cell = template_->clone();
  // The clone is hidden like its template until this call.
  cell->setVisible(true);
  const int rank = row.rank();
  const bool isTop = rank <= RANK_TOP_SPECIAL, isOwn = form_.marksOwn && rank == myRank;
  Text& number = cell->at<Text>("Text_num");
  number.setVisible(!isTop);
  number.setText(std::to_string(rank));
  Node& medal = cell->at("Image_num");
  medal.setVisible(isTop);
  if (isTop) medal.showFrame("icon_ranking_" + std::to_string(rank) + ".png");
  Node& glow = cell->at("Image_itemBg");
  glow.setVisible(isTop || isOwn);
  // The player's own row takes frame 01 even when it is among the top places. Otherwise rank 1
  // takes 02, rank 2 takes 03, and so on.
  if (isTop || isOwn) glow.showFrame("glow_red1_0" + std::to_string(isOwn ? 1 : rank + 1) + ".png");

  setChildText(*cell, "Text_itemName",
               i18n("common_text_186", {{"abbr", row.abbr()}, {"name", row.name()}}));
  setChildText(*cell, "Text_rankIntegral", std::to_string(row.honor()));
  setChildText(*cell, "Text_itemVictory", winRateText(row.winrate()));
  setChildText(*cell, "Text_itemKing", i18n(form_.kingdom, {{form_.place, row.kid()}}));

  Node& holder = cell->at("Image_alliance");
  holder.showFrame(resbw("bg_transparent.png"));
  Ref<Node> flag = VornDGetAllianceFlagByFid(
      row.flag().value_or(1), false, allianceDesRead::getNewFlagColor(row.allianceColour()));
  // Fits the flag to the holder's height and keeps its proportions: a flag 120 high in a holder 60
  // high is scaled by 0.5.
  flag->setScale(holder.height() / flag->height());
  flag->setAnchor(0.5, 0.5);
  flag->setPosition(holder.width() / 2, holder.height() / 2);
  holder.addChild(flag);
  // The row is copied into the handler because the tap comes after this method has returned.
  bindCellTap(
      holder, own([this, row] {
        module<allianceQuery>().reqAllianceInfo(row.kid(), row.aid(), Table{{"from", form_.tag}});
      }));
  return cell;
}

// Every open ranking receives the answer, but only the ranking that requested the profile opens it.
void pyramidRanking::sMsgReqInfoBack(const Table& message) {
  // `from` is the tag that createSingle() sent along with its request. An answer without an
  // alliance is dropped.
  if (message["clientData"]["from"] != form_.tag || !message["alliance"].isTable()) return;
  const Alliance alliance = message["alliance"];
  openPanel("allianceInfoView", {alliance, alliance.getProperty("sourceKid")});
}

// ---- the player's alliance

void pyramidRanking::showMyRank() {
  // Call it again after showRows() and after a change of myRank, since the label doesn't follow
  // them by itself. Being in no alliance is tested first, because that text is right even before
  // the ranking has loaded.
  Text& label = node().at<Text>("Text_myRank");
  if (!module<allianceMgr>().hasJoinAlliance()) return label.setText(i18n("common_text_826"));
  if (!isShown_) return label.setText("");  // the rank isn't known yet
  const Value rank = myRank > 0 ? Value(myRank) : Value(i18n("common_text_827"));
  label.setText(i18n("common_text_3342", {{"rank", rank}}));
}

void pyramidRanking::bindMyRank(Fn<void()> act) {
  Node* label = &node().at("Text_myRank");
  node().at("Button_jump").onTouch(own([label, act = std::move(act)](const Touch& touch) {
    // Moving the finger changes nothing, so the text stays enlarged until the touch ends. A
    // canceled touch restores the size but doesn't call `act`.
    if (touch.phase == TouchPhase::Moved) return;
    label->setScale(touch.phase == TouchPhase::Began ? kPressed : 1);
    if (touch.phase != TouchPhase::Ended) return;
    VornDPlaySound();
    act();
  }));
}
