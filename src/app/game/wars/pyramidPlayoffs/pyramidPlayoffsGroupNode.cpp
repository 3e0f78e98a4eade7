/*
 * Draws one knockout group: eight alliances, the lines that light up as winners advance, and the
 * winner of the group. fillBlockInfo stores the sides and calls updateView, which can be called
 * again whenever results change. From the results in the war module, begin2Run works out which
 * chains of lines are lit, and restarts the animation only if they differ from the last ones.
 * runRound and runChain then pass control from line to line through end handlers, one round after
 * another.
 */
#include "app/game/wars/pyramidPlayoffs/pyramidPlayoffsGroupNode.h"

#include <algorithm>

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/widgets/allianceFlag.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "engine/pictures/sprite.h"

VIEW_CLASS(PyramidPlayoffsLine, .isPart = true);
VIEW_CLASS(pyramidPlayoffsGroupNode, .isPart = true);

namespace {

constexpr const char* kScreen = "pyramidPlayoffsView";
constexpr double kGrowth = 5;  // how many points a line grows per frame
constexpr Color kGray{130, 130, 130};

pyramidWarCtrl& war() { return module<pyramidWarCtrl>(); }

std::string nameOf(long long aid) {
  const Table info = war().getPostSeasonAllianceInfo(aid);
  return i18n("common_text_186", {{"abbr", info["abbr"]}, {"name", info["name"]}}) + "#" +
         info["kid"].text();
}

void showName(Text& label, const std::string& name) {
  VornDAutoFitLabel(label)->setAutoFitString(name);
}

// Returns the numbers of the lines that lead from a slot of the bracket to the next round.
std::vector<int> chainOf(int round, int slot) {
  // Neighbouring slots share a pair, counted from 0: slots 1 and 2 give 0, slots 7 and 8 give 3.
  const int pair = (slot - 1) / 2;
  if (round == 1) return {slot, slot + 8, 17 + pair};
  if (round == 2) return {20 + slot, 25 + pair};
  return {26 + slot, 29};
}

}  // namespace

// ---- a line

void PyramidPlayoffsLine::ctor(const Args&) {
  // The full length has to be read before reset sets the width to 0.
  length_ = node().width();
  reset();
}

// Cancelling the timer also keeps the end handler from being called, so a chain that is
// interrupted here does not go on.
void PyramidPlayoffsLine::reset() {
  node().cancel(timer_);
  node().setSize(0, node().height());
}

void PyramidPlayoffsLine::run() {
  reset();
  timer_ = node().every(0, [this](double) {
    // The width is capped so that the line ends exactly at its length: a line of 12 points grows
    // to 5, 10 and 12, and the third step ends it.
    node().setSize(std::min(length_, node().width() + kGrowth), node().height());
    if (node().width() < length_) return;
    // The timer goes first, so that the end handler runs once per run.
    node().cancel(timer_);
    ended_();
  });
}

// ---- the blocks

void pyramidPlayoffsGroupNode::ctor(const Args&) {
  // The layout counts the lines from 1 and the array from 0; line() does the same conversion for
  // the chains.
  for (int i = 1; i <= kLines; ++i)
    lineOcx[std::size_t(i - 1)] =
        createView<PyramidPlayoffsLine>(&node().at("Light_line_" + std::to_string(i)));
  node().at("Sprite_crown").setVisible(false);
  node().at("Node_flag_king").setVisible(false);
  Text& king = node().at<Text>("Text_name_king");
  // Keeps the position from the layout before the name is centred, since showKing puts the name
  // back there beside the flag.
  kingNameX_ = king.x();
  king.setX(king.parent()->width() / 2);  // centred while there is no flag beside it
  showName(king, i18n("common_text_4001"));
  actions_ = createView<playoffsActions>(&node().at("Node_btns"));
  actions_->init({.time = "Text_state", .screen = kScreen, .tellWounded = [] {
                    VornDShowMsgTip(i18n("common_text_3261"));
                  }});
}

void pyramidPlayoffsGroupNode::fillBlockInfo(const Table& info, const std::string& key) {
  groupKey = key;
  for (int i = 0; i < kSides; ++i) {
    // Turns the flat index into a pair and a member, both counted from 1: index 5 is info[3][2].
    // Neighbours in sides_ therefore meet in the first round, which begin2Run relies on.
    const Value side = info[i / 2 + 1][i % 2 + 1];
    sides_[std::size_t(i)] = {std::max(0LL, (long long)side["aid"].num()), side["kid"]};
  }
  isInit = true;
  updateView();
}

void pyramidPlayoffsGroupNode::updateView() {
  // Makes an early call harmless: before fillBlockInfo there are no sides to show.
  if (!isInit) return;
  setChildText(node(), "Text_gruopName", i18n("common_text_4016", {{"rank", groupKey}}));
  for (int i = 0; i < kSides; ++i)
    initSingleData(node().at("Image_root_" + std::to_string(i + 1)), sides_[std::size_t(i)]);
  const long long own = module<allianceMgr>().getOwnAid();
  actions_->update(own && war().findPostSeasonKnockoutGroup(own) == groupKey);
  begin2Run();
}

void pyramidPlayoffsGroupNode::initSingleData(Node& block, const Side& side) {
  Text& name = block.at<Text>("Text_name");
  Node& flag = block.at("Node_flag");
  // An empty slot is drawn like an alliance that has been knocked out.
  const bool isOut = !side.aid || war().getPostSeasonAidIsKnockout(side.aid);
  const Table info = war().getPostSeasonAllianceInfo(side.aid);
  const int fid = info["flag"].integer(1);
  showName(name, side.aid ? nameOf(side.aid) : i18n("common_text_927"));
  flag.setVisible(side.aid);
  // This must come before the coloured flag is added, because it empties the flag node.
  changeBlock(block, fid, isOut);
  if (!isOut)
    allianceDesRead::getFlagWithParticle(fid, Ref<Node>(&flag), info["allianceColour"].integer());
  if (!isOut) light(block, side);
  Node& profile = block.at("Button_showAlliance");
  // Switching the touch off for an empty slot also silences a handler bound for an earlier
  // alliance.
  profile.setTouchEnabled(side.aid);
  if (side.aid) bindClick(profile, [side] { askForAlliance(kScreen, side.kid, side.aid); });
}

// Shows an alliance's block in grey, with a grey flag, or in colour. The caller adds the coloured
// flag.
void pyramidPlayoffsGroupNode::changeBlock(Node& block, int fid, bool isGray) {
  // The block must be an Image, because the cast is not checked.
  static_cast<Image&>(block).setGray(isGray);
  Node& flag = block.at("Node_flag");
  flag.removeAllChildren();
  if (isGray) {
    Ref<Node> gray = VornDGetAllianceFlagByFid(fid, true);
    gray->setAnchor(0.5, 0.5);
    flag.addChild(gray);
  }
  block.at<Text>("Text_name").setTextColor(isGray ? kGray : Color{255, 255, 255});
}

// Shows the winner of the group, who stays there whatever happens in later rounds.
void pyramidPlayoffsGroupNode::showKing(const Side& side) {
  Text& king = node().at<Text>("Text_name_king");
  king.setX(kingNameX_);
  showName(king, nameOf(side.aid));
  Node& flag = node().at("Node_flag_king");
  flag.removeAllChildren();
  flag.setVisible(true);
  const Table info = war().getPostSeasonAllianceInfo(side.aid);
  allianceDesRead::getFlagWithParticle(info["flag"].integer(1), Ref<Node>(&flag),
                                       info["allianceColour"].integer());
  node().at("Sprite_crown").setVisible(true);
  light(node().at("Image_rootKing"), side);
}

// Marks the block if it is the player's alliance. The mark is never removed.
void pyramidPlayoffsGroupNode::light(const Node& block, const Side& side) {
  if (side.aid == module<allianceMgr>().getOwnAid()) block.at("Image_light").setVisible(true);
}

// ---- the lines

void pyramidPlayoffsGroupNode::reset() {
  for (const auto& line : lineOcx) line->reset();
}

// Lights the lines of the winners so far. The winner from slot s moves to slot (s + 1) / 2 of the
// next round.
void pyramidPlayoffsGroupNode::begin2Run() {
  std::array<std::vector<Chain>, kRounds> lit;
  // The sides still in the bracket: eight at first, then four, two and one. An undecided slot
  // keeps id 0 and is skipped in the next round.
  std::vector<Side> left(sides_.begin(), sides_.end());
  for (int round = 1; round <= std::min(war().postCurRound(), kRounds); ++round) {
    std::vector<Side> winners(left.size() / 2);
    for (std::size_t i = 0; i < left.size(); ++i) {
      if (!left[i].aid || !war().getIsPromote(round, left[i].aid)) continue;
      lit[std::size_t(round - 1)].push_back(chainOf(round, int(i) + 1));
      // With indices from 0, the winner at index 5 goes to index 2, which is slot 6 moving to slot
      // 3.
      winners[i / 2] = left[i];
    }
    // Without a winner in this round, left keeps more than one side, so no king is shown below.
    if (lit[std::size_t(round - 1)].empty()) break;
    left = winners;
  }
  if (left.size() == 1 && left[0].aid) showKing(left[0]);
  // updateView can be called often; with unchanged results the lines stay as they are, whether
  // complete or still growing. A first call without any winners also ends here, as both arrays are
  // empty.
  if (lit == oldActArray) return;
  oldActArray = lit;
  // Stops chains that are still running from the previous results before round 1 starts again.
  reset();
  runRound(1);
}

// The lines of a round grow at the same time. The next round starts when those of the last slot are
// complete.
void pyramidPlayoffsGroupNode::runRound(int round) {
  // The last chain of round 3 asks for round 4, which ends the sequence. A round without chains
  // ends it too, since there is no last chain to call the next.
  if (round > kRounds) return;
  const std::vector<Chain>& chains = oldActArray[std::size_t(round - 1)];
  for (const Chain& chain : chains) {
    // Comparing addresses works because the loop variable is a reference into the vector.
    const bool isLast = &chain == &chains.back();
    runChain(chain, 0, isLast ? Fn<void()>([this, round] { runRound(round + 1); }) : Fn<void()>());
  }
}

void pyramidPlayoffsGroupNode::runChain(const Chain& chain, std::size_t from,
                                        const Fn<void()>& ended) {
  if (from == chain.size()) return ended();
  PyramidPlayoffsLine& next = line(chain[from]);
  // The handler runs after this call has returned, so it holds copies of the chain and of ended.
  // It is set before each run, replacing any handler left from an earlier animation.
  next.setHandle([this, chain, from, ended] { runChain(chain, from + 1, ended); });
  next.run();
}
