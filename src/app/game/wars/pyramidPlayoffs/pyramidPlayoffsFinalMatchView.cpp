// The playoffs' semi-finals, then the final and the match for the third place.
#include <algorithm>
#include <set>

#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/directionMarks.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/facade/native/userSDKManager.h"
#include "app/facade/progress/screenOpenings.h"
#include "app/facade/world/navigation.h"
#include "app/game/wars/pyramidPlayoffs/playoffsActions.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/keepAsking.h"
#include "app/state/city/queueCtrl.h"
#include "app/state/contests/pyramidWar/pyramidClientModule.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "engine/scene/action.h"
#include "engine/system/clock.h"
#include "engine/widgets/scrollView.h"

namespace {

constexpr const char* kScreen = "pyramidPlayoffsFinalMatchView";
constexpr int kSemifinals = 4, kFinal = 5;  // used both as phases and as rounds
// Two cards and the foot need at least 2 * 333 + 190 = 856 points of content.
constexpr double kCardHeight = 333, kFoot = 190, kManagerAside = 155;
constexpr double kEmptyNameY = -113, kNameY = -5;
constexpr int kMapMiddle = 75;
constexpr Color kOwn{251, 204, 112}, kOther{255, 255, 255};

pyramidWarCtrl& war() { return module<pyramidWarCtrl>(); }

// Runs when the player agrees in the message box about the wounded. While the hospital queue query
// finds an entry, a tip is shown and the hospital stays closed.
void heal() {
  if (module<queueCtrl>().queryQueue(gQueueTypeDef::hostpital_queue))
    return void(VornDShowMsgTip(i18n("common_text_768")));
  openHospital();
}

}  // namespace

// A match: its two alliances, when it begins, and how it ended.
class PyramidPlayoffsFinalMatchSingle : public View {
 public:
  // The watch button stays hidden until a watch list with an open entry for this match arrives.
  void ctor(const Args&) override {
    bindClick(*look_, [this] { watch(); });
    look_->setVisible(false);
  }

  // `match` holds the alliances' ids.
  void initData(const std::string& group, const Table& match, int stage) {
    setChildText(node(), "Text_title", i18n("common_text_4016", {{"rank", group}}));
    // The table counts its alliances from 1 and aids_ from 0. Negative ids become 0, which the
    // rest of the class treats as an empty side.
    for (int i : {0, 1}) aids_[i] = std::max(0LL, (long long)match[i + 1].num());
    // Either alliance can supply the time of the match, so the second one is asked if the first
    // gives no positive time, as when its side is empty. Without a time the label is hidden.
    const double first = war().getBattleTime(aids_[0]);
    const double time = first > 0 ? first : war().getBattleTime(aids_[1]);
    time_->setVisible(time > 0);
    if (time > 0) time_->setText(_pq(formatTime("!%Y-%m-%d %H:%M:%S", time)));
    for (int i : {0, 1}) fillSide(i);
    // This has to come last: fillSide hides the medals that updateWin may show again, and a
    // decided match hides the time that was made visible above.
    updateWin(stage);
  }

  // The last entry about this match decides whether it can be watched. Without an entry the match
  // is over.
  void showWatchButton(const Table& watchList) {
    const double now = serviceFunctions::systemTime();
    bool isOpen = false;
    for (const Value& entry : watchList.values()) {
      const double aid = entry["aInfo1"]["aid"].num();
      // Skipping ids of 0 or less keeps an entry without an alliance from matching an empty side,
      // whose id is also 0.
      if (aid <= 0 || (aid != double(aids_[0]) && aid != double(aids_[1]))) continue;
      // Both ends of the period count as open: with a start of 100 and an end of 200, the match
      // can still be watched at 200. Each matching entry overwrites the result of the one before.
      isOpen = entry["starttime"].num() <= now && now <= entry["endtime"].num() &&
               entry["status"] == gPostSeasonWatchState::OPEN;
      if (isOpen) kid_ = entry["kid"].integer(1);
    }
    // A list can arrive while the button is blinking. Stopping the old action and restoring full
    // opacity keeps blinks from piling up and the button from staying half faded.
    look_->stopActions();
    look_->setOpacity(255);
    look_->setVisible(isOpen);
    if (isOpen) look_->run(repeatForever(sequence({fadeOut(0.5), fadeIn(0.5)})));
  }

 private:
  struct SideNodes {
    const char *name, *king, *power, *flag, *rank, *profile;
  };
  // The index is the same as in aids_: 0 is side A and 1 is side B.
  static constexpr SideNodes kSides[] = {
      {"Text_AName", "Text_AKing", "Text_APower", "Node_flag_A", "Image_ARank", "Button_A"},
      {"Text_BName", "Text_BKing", "Text_BPower", "Node_flag_B", "Image_BRank", "Button_B"},
  };

  // Fills one side from its id and can be called again for another alliance, so it resets what an
  // earlier call may have left: visibility, medal, name position, colour and flag.
  void fillSide(int i) {
    const SideNodes& side = kSides[i];
    const long long aid = aids_[i];
    // Id 0 is not looked up. An id whose info comes back empty is drawn just like an empty side,
    // with the placeholder name.
    const Table info = aid ? war().getPostSeasonAllianceInfo(aid) : Table();
    const bool isThere = !info.isEmpty();
    for (const char* part : {side.king, side.power, side.flag, side.profile})
      node().at(part).setVisible(isThere);
    node().at(side.rank).setVisible(false);
    Text& name = node().at<Text>(side.name);
    // With the king, power and flag hidden, the name moves down from -5 to -113.
    name.setY(isThere ? kNameY : kEmptyNameY);
    name.setText(isThere ? i18n("common_text_186", {{"abbr", info["abbr"]}, {"name", info["name"]}})
                         : i18n("common_text_927"));
    // The check for a nonzero id keeps an empty side from being highlighted when the player's own
    // alliance id is 0 too.
    const bool isOwn = aid && aid == module<allianceMgr>().getOwnAid();
    name.setTextColor(isOwn ? kOwn : kOther);
    // The texts of the previous alliance may remain in the nodes below, but the loop above has
    // hidden them.
    if (!isThere) return;
    Text& king = node().at<Text>(side.king);
    king.setText(info["kname"].text());
    king.setTextColor(isOwn ? kOwn : kOther);
    setChildText(node(), side.power, thousandsText(info["power"]));
    Node& flag = node().at(side.flag);
    // The side is filled again at each refresh, and without this the flags would pile up.
    flag.removeAllChildren();
    allianceDesRead::getFlagWithParticle(info["flag"].integer(1), Ref<Node>(&flag),
                                         info["allianceColour"].integer());
    bindClick(node().at(side.profile),
              [kid = info["kid"], aid] { askForAlliance(kScreen, kid, aid); });
  }

  // Marks the result of the match. In the semi-finals one shared image moves to the flag of the
  // side that advanced; in the last round each side has its own medal. A match with a result hides
  // its time.
  void updateWin(int stage) {
    Node& win = node().at("Image_win");
    win.setVisible(false);
    for (int i : {1, 0}) {
      if (!aids_[i]) continue;
      if (stage == kSemifinals && war().getIsPromote(kSemifinals, aids_[i])) {
        win.setX(node().at(kSides[i].flag).x());
        win.setVisible(true);
        time_->setVisible(false);
      }
      // In the semi-finals the place is 0, so the medal part below is skipped.
      const int place = stage == kFinal ? war().getPostSeasonTop3Rank(aids_[i]) : 0;
      if (place < 1) continue;
      constexpr const char* kMedals[] = {"icon_battlefield_playoff_gold.png",
                                         "icon_battlefield_playoff_silver.png",
                                         "icon_battlefield_playoff_cuprum.png"};
      Node& medal = node().at(kSides[i].rank);
      // Place 3 takes kMedals[2]. A place beyond 3 has no medal and gets a transparent picture,
      // but its match still counts as decided and the time is hidden.
      medal.showFrame(place <= 3 ? kMedals[place - 1] : resbw("bg_transparent.png"));
      medal.setVisible(true);
      time_->setVisible(false);
    }
  }

  void watch() {
    // kid_ is 0 until an open entry of the watch list has set it, so there is nowhere to go before
    // that.
    if (!kid_) return;
    VornDGotoWorldMapPoint({.point = Table{{"x", kMapMiddle}, {"y", kMapMiddle}},
                            .kingdomID = kid_,
                            .isSearch = true,
                            .inPyramid = true});
    VornDRemoveAllPanelFromManager();
  }

  long long aids_[2] = {};  // 0: nobody
  int kid_ = 0;             // the kingdom in which the match can be watched
  Child<Text> time_{this, "Text_time"};
  Child<Node> look_{this, "Button_look"};
};

class pyramidPlayoffsFinalMatchView : public basePanel {
 public:
  // Builds the two cards and the button bar once; refresh only fills them afterwards. It is called
  // at the end because it needs both the cards and actions_.
  void ctor(const Args&) override {
    template_->setVisible(false);
    Node& bar = node().at("Node_btns");
    actions_ = createView<playoffsActions>(&bar);
    actions_->init({.time = "Text_time", .screen = kScreen, .tellWounded = [] {
                      VornDShowMsgBox(i18n("common_text_3261"), i18n("common_text_402"), {},
                                      onYes(&heal));
                    }});
    Button &rule = bar.at<Button>("Button_rule"), &price = bar.at<Button>("Button_price");
    rule.setTitle(i18n("common_text_2694"));
    price.setTitle(i18n("common_text_2078"));
    bindClick(rule, [] {
      userSDKManager::showFAQSection(userSDKManager::FAQSectionType::PYRAMID_BATTLE);
    });
    bindClick(price, [] { openPanel("pyramidPlayoffsPriceView"); });
    const double width = list_->width();
    const double height = std::max(list_->height(), 2 * kCardHeight + kFoot);
    // y runs down from the top of the content. With the smallest height of 856, the cards hang
    // from 856 and 523, and the bar is placed at 856 - 666 = 190, which is kFoot.
    double y = height;
    for (auto& card : tableSingle) {
      Ref<Node> made = template_->clone();
      made->setVisible(true);
      made->setAnchor(0.5, 1);
      made->setPosition(width / 2, y);
      list_->addChild(made);
      card = createView<PyramidPlayoffsFinalMatchSingle>(made);
      y -= kCardHeight;
    }
    bar.setPosition(width / 2, y);
    list_->setInnerSize({width, height});
    list_->jumpToTop();
    refresh();
  }

  void onMessageListener() override {
    // Joining an alliance matters as much as a new phase, because the player's own alliance
    // decides which actions are offered and which name is highlighted.
    VornDAddMessages(
        this, {"MESSAGE_SERVER_PYRAMIDBATTLE_MAINSTATECHANGE", "MESSAGE_ALLIANCE_JOIN_FRESH"},
        [this](const Table&) { refresh(); });
    VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDPOSTSEASON_WATCHLIST", [this](const Table& m) {
      // Each card gets the whole list and picks out the entries about its own match.
      for (auto& card : tableSingle) card->showWatchButton(m["redata"].table());
    });
    listenForAlliance(*this);
  }

 private:
  // Once both rounds are over, the last round remains on the screen.
  void refresh() {
    const int stage = pyramidClientModule::getPostSeasonShowState().phase;
    // Other phases leave curMatchType alone: after 4 and 5, any further phase keeps showing 5. A
    // panel opened outside both rounds starts with the semi-finals.
    if (stage == kSemifinals || stage == kFinal) curMatchType = stage;
    const bool isFinal = curMatchType == kFinal;
    showTitle(*this, i18n(isFinal ? "common_text_4067" : "common_text_4014"));
    const Table matches = isFinal ? war().getFinal() : war().getSemifinals();
    // Gathers the ids of both matches, to tell whether the player's alliance takes part in this
    // round.
    std::set<long long> aidList;
    for (int i : {0, 1}) {
      const std::string group = i ? "B" : "A";
      const Table match = matches[group].table();
      for (const Value& aid : match.values()) aidList.insert((long long)aid.num());
      tableSingle[i]->initData(group, match, curMatchType);
    }
    const long long own = module<allianceMgr>().getOwnAid();
    // An empty side may have put 0 into the set, so a player without an alliance must be ruled out
    // before the lookup.
    actions_->update(own && aidList.count(own));
    // The manager button is centred when it stands alone, and otherwise moved aside by managerX_.
    actions_->manager().setX(actions_->hasManagerAlone() ? 0 : managerX_);
    keepAsking(*this, [] { return war().getWatchList(); });
  }

  // Serves both as the choice between the two tables of matches and as the stage that the cards
  // use in updateWin.
  int curMatchType = kSemifinals;
  Handle<PyramidPlayoffsFinalMatchSingle> tableSingle[2];
  Handle<playoffsActions> actions_;
  Child<ScrollView> list_{this, "Top_Size_ScrollView_main"};
  Child<Node> template_{this, "Image_copy"};
  // The offset changes its sign in the mirrored layout, so that the button moves to the other
  // side.
  double managerX_ = VornDFIsRA() ? -kManagerAside : kManagerAside;
};

VIEW_CLASS(PyramidPlayoffsFinalMatchSingle, .isPart = true);
VIEW_CLASS(pyramidPlayoffsFinalMatchView);

namespace {

// Puts the playoffs into the wanted state before the panel is built. The panel reads everything
// from the war module, so its arguments can stay empty.
Args in(int allianceState, int round) {
  war().setPlayoffs(gPostSeasonState::WAIT_APPLY_NEXT, allianceState, round);
  return {};
}

}  // namespace

VIEW_SAMPLE(pyramidPlayoffsFinalMatchView,
            [] { return in(gPostSeasonAllianceState::RUNNING, kSemifinals); });
VIEW_PHASE(pyramidPlayoffsFinalMatchView, semifinalsOver,
           [] { return in(gPostSeasonAllianceState::FINISH, kSemifinals); });
VIEW_PHASE(pyramidPlayoffsFinalMatchView, final,
           [] { return in(gPostSeasonAllianceState::PREPARE, kFinal); });
VIEW_PHASE(pyramidPlayoffsFinalMatchView, over,
           [] { return in(gPostSeasonAllianceState::FINISH, kFinal); });
