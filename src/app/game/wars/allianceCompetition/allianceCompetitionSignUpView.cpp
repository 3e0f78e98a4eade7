// Where a member chooses one of the alliance's three lanes, and signs up with heroes and troops.
#include <algorithm>
#include <vector>

#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/strings/numberText.h"
#include "app/common/tabMachine/g_t.h"
#include "app/facade/progress/screenOpenings.h"
#include "app/game/wars/allianceCompetition/battleACSelectRoad.h"
#include "app/game/wars/allianceCompetition/competitionParts.h"
#include "app/state/city/buildLogic.h"
#include "app/state/contests/allianceCompetitionCtrl.h"
#include "engine/scene/stage.h"
#include "engine/widgets/button.h"

// `readData` copies the alliance's members and the player's lane from the competition's module,
// and the refresh methods draw from these copies. A tap on a lane goes through `openSelect`, which
// updates the battlefield, the bubble and the cards together. The battlefield runs as a child flow
// of `tabMain`, so it can be absent, and every access goes through `scene`.
class allianceCompetitionSignUpView : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  Tab tabMain() override;

 private:
  // One row of `kLanes`: the lane's number, the names of its nodes, and its two pictures, for when
  // it is chosen and when it isn't.
  struct Lane {
    int lane;
    const char *card, *button, *selected, *other;
    Point bubble;  // position of the lane's details, relative to its button
  };
  static const Lane kLanes[];

  void readData();
  void refreshBranch(const Lane& lane, const Table& members);
  void refreshCards();
  void refreshView();
  void showTip();

  void openSelect(int lane);
  void moveBubble();
  void openDetail(const Value& lane);
  void onSignUp();
  void changeLane();
  void dispatch(const Table& heroes, const Value& armies);
  static Table getArmyList(const Table& armies);

  Tab tabShowBranch();
  Ref<battleACSelectRoad> scene() const;
  void selectRoad(int lane);
  void cheerAction();

  Table branchMember;
  // The lane in which the player has signed up, and the chosen lane. 0: none, -1: not read yet.
  int signUpBranch = 0, curSelectBranch = -1;
  int maxBranchNum = 0;
  // True only while signing up is open; `readData` shows the sign-up button accordingly.
  bool isAdjustType = false;
  Child<Node> lanes_{this, "Center_Button_Select"};
  Child<Node> bubble_{this, "Node_branch_detail"};
  Child<Button> signUp_{this, "Button_sign_up"};
};

// Rows must stay in the order of the lane numbers, which start at 1, because `moveBubble` finds a
// lane's row at `curSelectBranch - 1`.
const allianceCompetitionSignUpView::Lane allianceCompetitionSignUpView::kLanes[] = {
    {gACWarBranchType::TOP,
     "Node_top",
     "Button_top",
     "zym_lianmeng_zuo_01.png",
     "zym_lianmeng_zuo_02.png",
     {-20, 120}},
    {gACWarBranchType::MID,
     "Node_mid",
     "Button_mid",
     "zym_lianmeng_zhong_01.png",
     "zym_lianmeng_zhong_02.png",
     {0, 120}},
    {gACWarBranchType::BOT,
     "Node_bot",
     "Button_bot",
     "zym_lianmeng_you_01.png",
     "zym_lianmeng_you_02.png",
     {30, 120}},
};

VIEW_CLASS(allianceCompetitionSignUpView);
// Neither this sample nor the phase below passes arguments: what they show depends on the state
// set in the competition's module.
VIEW_SAMPLE(allianceCompetitionSignUpView, [] {
  module<allianceCompetitionCtrl>().setState(gAllianceCompetitionState::APPLY);
  return Args{};
});
VIEW_PHASE(allianceCompetitionSignUpView, later, [] {
  module<allianceCompetitionCtrl>().setState(gAllianceCompetitionState::PREPARE_1);
  return Args{};
});

namespace {

constexpr Color kChosen{255, 229, 0}, kOther{255, 250, 199};
constexpr double kGap = 10;
constexpr double kFieldHeight = 1388;  // the screen height at which the lanes have their full size
constexpr double kScreenWidth = 640, kBubbleMargin = 10;
constexpr double kSettling = 0.2;

allianceCompetitionCtrl& league() { return module<allianceCompetitionCtrl>(); }

}  // namespace

void allianceCompetitionSignUpView::ctor(const Args&) {
  useController = true;
  isHideCurrentSceneView = true;
  showTitle(*this, i18n("showdown_tips_034"));
  Button& edit = node().at<Button>("Button_edit");
  edit.setTitle(i18n("showdown_tips_112"));
  // An empty value opens the details without naming a lane; the button below passes the chosen
  // one.
  bindClick(edit, [this] { openDetail({}); });
  bindClick(node().at("Button_edit_branch"), [this] { openDetail(curSelectBranch); });
  bindClick(*signUp_, [this] { onSignUp(); });
  for (const Lane& lane : kLanes) {
    Node& button = node().at(lane.button);
    button.setTag(lane.lane);
    // The lane's button and the panel on its card do the same. The lane number is copied into the
    // handler, as the loop variable is gone by the time of the tap.
    for (Node* tapped : {&button, &node().at(lane.card).at("Panel_5")})
      bindClick(*tapped, [this, chosen = lane.lane] { openSelect(chosen); });
  }
  // The bubble isn't placed yet: `moveBubble` divides by the scale of the lanes, which `tabMain`
  // sets later.
  readData();
}

void allianceCompetitionSignUpView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_ALLIACNE_COMPETITION_STATUS_CHANGE", [this](const Table&) {
    if (!competitionParts::staysOpen(*this)) return;
    readData();
    // After `readData`, because that shows or hides the sign-up button and centres the bubble's
    // children again, and `moveBubble` measures those children.
    moveBubble();
  });
  VornDAddMessage(this, "MESSAGE_ALLIACNE_COMPETITION_SIGN_UP_SUCCESS", [this](const Table&) {
    if (competitionParts::staysOpen(*this)) cheerAction();
  });
}

void allianceCompetitionSignUpView::readData() {
  branchMember = league().getBranchAllMember();
  signUpBranch = league().getOwnSignBranch();
  // Only the first read takes over the lane of the sign-up. A later status message keeps the
  // player's choice: signed up in lane 1 with lane 3 chosen, it stays 3. Without a sign-up the
  // value becomes 0, and no lane is chosen.
  if (curSelectBranch < 0) curSelectBranch = signUpBranch;
  // Without alliance data an empty table stands in, so the lookup of the level below still has
  // something to read.
  const Table alliance = league().getACAllianceData().value_or(Table());
  maxBranchNum = allianceCompetitionRead::getBranchMaxPlayer(alliance["level"].integer());
  isAdjustType = league().getStatusType() == gAllianceCompetitionViewState::signUp;

  showTip();
  Text& edit = node().at<Text>("Text_edit");
  edit.setText(i18n("common_text_016"));
  refreshView();
  signUp_->setVisible(isAdjustType);
  VornDToCenter(&*bubble_, kGap, VornDFIsRA(), false, true);
}

void allianceCompetitionSignUpView::showTip() {
  Text& tip = node().at<Text>("Text_tip");
  tip.setMarkup(true);
  tip.setText(i18n_embed_html(
      "showdown_tips_115", Table{{"s1", inColor("#FFE500")}, {"__default", inColor("#837362")}},
      Table{{"num", Table{{"value", maxBranchNum}, {"color", inColor("#FFE500")}}}}));
}

// Fills one lane's card: the summed power of its members, how many of the places are taken, and
// two independent marks. The colour and picture show the chosen lane, the note after the name the
// lane of the sign-up, so two cards can be marked at once.
void allianceCompetitionSignUpView::refreshBranch(const Lane& lane, const Table& members) {
  const Node& card = node().at(lane.card);
  double power = 0;
  for (const Value& entry : members.values()) power += entry["member"]["power"].num();
  setChildText(card, "Text_power_des", i18n("ZYM_setoff_001"));
  setChildText(card, "Text_power", thousandsText(power));
  setChildText(card, "Text_join_des", i18n("showdown_tips_126"));
  setChildText(card, "Text_join_num",
               i18n("common_text_155", {{"member", members.size()}, {"total", maxBranchNum}}));

  const bool isChosen = lane.lane == curSelectBranch;
  card.at("Image_branch").showFrame(isChosen ? lane.selected : lane.other);
  Text& name = card.at<Text>("Text_branch");
  name.setText(competitionParts::laneName(lane.lane) +
               (lane.lane == signUpBranch ? " (" + i18n("showdown_tips_127") + ")" : ""));
  name.setTextColor(isChosen ? kChosen : kOther);
  card.at("Panel_5").setColor(isChosen ? kChosen : kOther);
}

void allianceCompetitionSignUpView::refreshCards() {
  for (const Lane& lane : kLanes) refreshBranch(lane, branchMember[lane.lane].table());
}

void allianceCompetitionSignUpView::refreshView() {
  refreshCards();
  // The same condition as in `onSignUp`, so that the caption matches what the button does; change
  // both together. Signed up in 1 with 3 chosen is a change; signed up in 1 with 1 chosen edits
  // the sign-up; with no sign-up, the caption offers a first one.
  const bool isChange =
      signUpBranch != 0 && curSelectBranch != 0 && curSelectBranch != signUpBranch;
  Text& caption = node().at<Text>("Text_sign_up");
  caption.setText(i18n(isChange            ? "showdown_tips_162"
                       : signUpBranch != 0 ? "showdown_tips_128"
                                           : "showdown_tips_129"));
  node()
      .at("Image_25")
      .showFrame(isChange ? "zym_lianmeng_zhuanhuan.png" : "zym_lianmeng_paiqian.png");
}

// ---- choosing a lane

void allianceCompetitionSignUpView::openSelect(int lane) {
  // Has to be set first, since `moveBubble` and `refreshView` read the chosen lane from it.
  curSelectBranch = lane;
  selectRoad(lane);
  moveBubble();
  refreshView();
}

// Places the bubble with the details above the chosen lane, but within the edges of the screen.
void allianceCompetitionSignUpView::moveBubble() {
  // With no lane chosen, the index below would be -1.
  if (!curSelectBranch) return;
  const Lane& lane = kLanes[curSelectBranch - 1];
  const Node& button = node().at(lane.button);
  // The farthest distance from the bubble's middle to the edge of a visible child. A child at x =
  // -80 with a width of 100 gives 80 + 50 = 130. Hidden children don't count, so the result
  // changes with the sign-up button.
  double half = 0;
  for (const Ref<Node>& child : bubble_->children())
    if (child->isVisible()) half = std::max(half, std::abs(child->x()) + child->width() / 2);
  // How far the bubble may move from the middle, in the scaled units of the lanes. With half =
  // 130, a scale of 1 gives 320 - 130 - 10 = 180, and a scale of 0.8 gives 400 - 130 - 10 = 260.
  // `std::clamp` needs this to be at least 0.
  const double reach = kScreenWidth / 2 / lanes_->scale() - half - kBubbleMargin;
  // In a mirrored layout the horizontal offset changes its sign: 30 becomes -30.
  const double x = button.x() + (VornDFIsRA() ? -lane.bubble.x : lane.bubble.x);
  bubble_->setPosition(std::clamp(x, -reach, reach), button.y() + lane.bubble.y);
}

void allianceCompetitionSignUpView::openDetail(const Value& lane) {
  if (Ref<Context> flow = c())
    if (!flow->hasSub("open_detail")) flow->call(VornDTabACBranchView(lane), "open_detail");
}

// ---- signing up

void allianceCompetitionSignUpView::onSignUp() {
  // For a player already signed up, another lane means moving there, which needs a confirmation
  // first. Otherwise the dispatch screen opens with the heroes and troops registered so far.
  if (signUpBranch != 0 && curSelectBranch != 0 && curSelectBranch != signUpBranch) {
    VornDShowMsgBox(
        i18n("showdown_tips_068", {{"road", competitionParts::laneName(curSelectBranch)}}),
        i18n("common_text_204"), i18n("common_text_185"), onYes(own([this] { changeLane(); })));
    return;
  }
  const Table player = league().getACPlayerData();
  dispatch(player["heros"].table(), getArmyList(player["armies"].table()));
}

void allianceCompetitionSignUpView::changeLane() {
  // Checked again because the status can change while the confirmation is open.
  if (league().getStatusType() != gAllianceCompetitionViewState::signUp)
    return (void)VornDShowMsgTip(i18n("showdown_tips_184"));
  const Table player = league().getACPlayerData();
  const Table heroes = player["heros"].table();
  // Sums the registered troops to compare them with what the heroes can lead. Troops with a number
  // of 0 are left out of the request, but those without a number are kept.
  double registered = 0;
  Table troops;
  for (const Value& troop : player["armies"].table().values()) {
    registered += troop["num"].num();
    if (troop["num"].isNothing() || troop["num"].num() > 0) troops.push(troop);
  }
  // If the heroes can still lead all the registered troops, the move is requested at once. With
  // room for 5000 and 4000 + 1500 registered, it isn't, and the player is asked whether to open
  // the dispatch screen, with the same heroes but no troops preset.
  if (buildLogic::getExpArmyCount(heroes).total >= registered)
    return void(league().reqSignUp(curSelectBranch, heroes, troops));
  VornDShowMsgBox(i18n("ZYM_common_text_4996"), i18n("common_text_204"), i18n("common_text_185"),
                  onYes(own([this, heroes] { dispatch(heroes, {}); })));
}

// Opens the dispatch screen for the chosen lane. `armies` may be empty; then no troop list is
// preset.
void allianceCompetitionSignUpView::dispatch(const Table& heroes, const Value& armies) {
  Handle<basePanel> screen = VornDCreatePanel("worldDispatchArmyView");
  screen->initData({Table{{"isACMode", true},
                          {"targetName", "showdown_tips_001"},
                          {"branchIndex", curSelectBranch},
                          {"selectHero", heroes}}});
  // Between `initData` and `show`, so the screen has its heroes and lane first and its troops
  // before it appears.
  if (armies.isTable()) screen->call("setInitArmyList", {armies});
  screen->show();
}

// Returns the troops, highest level first.
Table allianceCompetitionSignUpView::getArmyList(const Table& armies) {
  std::vector<Value> troops = armies.values();
  // The last two digits of the ID decide first, and the whole ID breaks ties, both descending:
  // 1105, 1203, 1103.
  std::ranges::stable_sort(troops, std::greater(), [](const Value& troop) {
    const int id = troop["id"].integer();
    return std::pair(id % 100, id);
  });
  Table list;
  for (const Value& troop : troops)
    list.push(Table{{"armyId", troop["id"]}, {"num", troop["num"]}});
  return list;
}

// ---- the lanes on the battlefield

Tab allianceCompetitionSignUpView::tabMain() {
  return {
      {"s1",
       [this](Context& c) {
         // Fits the lanes to the height of the screen: 1280 / 1388 gives about 0.92. `moveBubble`
         // uses this scale.
         lanes_->setScale(Stage::get().display().height / kFieldHeight);
         const Ref<Node> field(&node().at("Node_scene"));
         // `scene` looks the battlefield up under this flow's name, so both have to change
         // together.
         c.call(tabOfClass([field] { return new battleACSelectRoad(field); }), "battleACSelectRoad",
                {}, Args{curSelectBranch});
       }},
      {"event",
       [this](Context& c, const Table& event) {
         // The battlefield is ready. Other events are reported as not handled.
         if (!(event["name"] == "prepare_end")) return false;
         c.call(tabShowBranch(), "show_branch");
         return true;
       }},
  };
}

Tab allianceCompetitionSignUpView::tabShowBranch() {
  // Waits a moment before the bubble is placed and the lane is marked.
  return {{"s1", [](Context& c) { c.call(g_t::delay(kSettling), "s2"); }},
          {"s3", [this](Context&) {
             moveBubble();
             // `selectRoad` does nothing while the battlefield is absent, so the current choice is
             // passed on once more here.
             selectRoad(curSelectBranch);
           }}};
}

// Returns null while this view has no flow or the battlefield isn't running, so callers must test
// the result.
Ref<battleACSelectRoad> allianceCompetitionSignUpView::scene() const {
  const Ref<Context> flow = c();
  return Ref<battleACSelectRoad>(dynamic_cast<battleACSelectRoad*>(
      flow ? flow->getObject("main.battleACSelectRoad").get() : nullptr));
}

void allianceCompetitionSignUpView::selectRoad(int lane) {
  if (Ref<battleACSelectRoad> field = scene()) field->selectIndex(lane);
}

void allianceCompetitionSignUpView::cheerAction() {
  // Cheers in the chosen lane, which is the one that the sign-up request was sent with.
  if (Ref<battleACSelectRoad> field = scene()) field->cheerByIndex(curSelectBranch);
}
