// Where an officer signs the alliance up for the playoffs by choosing three match times.
#include <algorithm>
#include <vector>

#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/basePanel.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidWarltCtrl.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

namespace {

// A sign-up needs exactly this many match times: choose() never lets more stay ticked, and
// signUpClick() refuses any other count.
constexpr int kChosen = POST_SEASON_APPLY_TIME_NUMBER;
// Height of one row; each row holds two cells side by side.
constexpr double kRow = 154;

pyramidWarCtrl& war() { return module<pyramidWarCtrl>(); }

// "20:0:0"
std::string clockText(const PyramidMatchTime::Moment& moment) {
  // The numbers aren't padded with zeros, so five past nine reads "9:5:0".
  return std::to_string(moment.hour()) + ":" + std::to_string(moment.min()) + ":" +
         std::to_string(moment.sec());
}

}  // namespace

// A row with a match time that the alliance can choose.
class PyramidPlayoffsSignUpSingle : public View {
 public:
  // Only number_ goes into the sign-up request; the texts are for display. The final select(false)
  // brings the picture in line with the flag.
  void initData(const PyramidMatchTime& time) {
    number_ = time.number();
    setChildText(node(), "Text_num", std::to_string(number_));
    using pyramidWarltCtrl::getDayName;
    setChildText(node(), "Text_rangeTime",
                 i18n("common_text_3326", {{"sWeek", getDayName(time.starttime().week())},
                                           {"sTime", clockText(time.starttime())},
                                           {"eWeek", getDayName(time.endtime().week())},
                                           {"eTime", clockText(time.endtime())}}));
    node().at("Text_allianceCount").setVisible(false);
    select(false);
  }
  // Changes the flag and the picture together. The screen's selectSingle isn't touched, so
  // choose() has to update both.
  void select(bool isSelected) {
    isMeSelect = isSelected;
    node()
        .at("Image_copy")
        .showFrame(isSelected ? "btn_battlefield_red_01.png" : "btn_battlefield_red_02.png");
  }
  bool isSelected() const { return isMeSelect; }
  int number() const { return number_; }

 private:
  int number_ = 0;
  bool isMeSelect = false;
};

// The constructor builds the list, endShow() checks the season and starts the countdown, choose()
// collects the ticks, and signUpClick() asks for confirmation before it sends them. Sending
// doesn't close the screen; the server's success message does.
class pyramidPlayoffsSignUp : public basePanel {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("common_text_3323"));
    setChildText(node(), "Text_content", i18n("common_text_3324"));
    setChildText(node(), "Text_tip", i18n("common_text_4006", {{"count", kChosen}}));
    // Nothing is ticked yet. The click is bound all the same, because signUpClick() answers a
    // wrong count with a tip.
    signUp_->setBright(false);
    bindClick(*signUp_, [this] { signUpClick(); });
    // Only the label and its text format are set up here; checkInTime() starts the countdown.
    time_ = VornDCreateTimerLabel(node().at("Text_time"));
    time_->setTimeLast([](const std::string& time, double) {
      return i18n("common_text_766", {{"time", time}});
    });
    // Clones are made from this hidden node, so fillList() has to make each one visible again.
    template_->setVisible(false);
    fillList();
  }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_SIGNUPSUCCESS", [this](const Table&) {
      VornDShowMsgTip(i18n("common_text_3328"));
      closePanel();
    });
    // After a refusal the state is checked again: the screen closes if signing up is no longer
    // possible, otherwise the countdown restarts and the ticks stay.
    VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_SIGNUPFAIL",
                    [this](const Table&) { checkInTime(); });
    // Only the season's state matters here: the answer to signing up closes the screen itself.
    VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_MAINSTATECHANGE", [this](const Table&) {
      if (war().postSeasonState() != gPostSeasonState::APPLY_ING) closePanel();
    });
  }

  void endShow() override { checkInTime(); }

  // Whether the player may sign the alliance up; a tip tells why not.
  static bool checkRight() {
    // The first condition that holds picks the tip, so the order decides which reason the player
    // sees: membership, rank, then the state of the war, the season and the alliance. A rank must
    // be above RANK_TOP_SPECIAL to pass.
    const char* refusal =
        !module<allianceMgr>().hasJoinAlliance()                                ? "common_text_3329"
        : module<memberMgr>().getOwnMember().minfo().rank() <= RANK_TOP_SPECIAL ? "common_text_4003"
        : war().pyramidWarOpenState() == gPyramidWarOpenState::NOT_OPEN ? "new_battlefield_des_04"
        : war().postSeasonState() != gPostSeasonState::APPLY_ING        ? "new_battlefield_des_67"
        : war().postSeasonAllianceState() == gPostSeasonAllianceState::APPLY_ED ? "common_text_3255"
                                                                                : nullptr;
    if (refusal) VornDShowMsgTip(i18n(refusal));
    return !refusal;
  }

 private:
  using Cell = Handle<PyramidPlayoffsSignUpSingle>;

  void fillList() {
    const List<PyramidMatchTime> times = pyramidWarltCtrl::getMatchtimeList();
    // Rounds up, so an odd last cell gets its own row: 5 times give (5 + 1) / 2 = 3 rows.
    const int rows = (int(times.size()) + 1) / 2;
    // The content is at least as tall as the list, so that a few rows still start at the top edge.
    // In a list 400 high, 3 rows make it 462.
    const double width = list_->width(), height = std::max(list_->height(), rows * kRow);
    list_->setInnerSize({width, height});
    int i = 0;
    for (const PyramidMatchTime& time : times) {
      Ref<Node> node = template_->clone();
      node->setVisible(true);
      // Even cells sit at a quarter of the width and odd ones at three quarters. The integer
      // division i / 2 gives cells 2 and 3 the same row, whose centre is 1.5 * 154 = 231 below the
      // top.
      node->setPosition(VornDFPosXForRight(width * (i % 2 ? 0.75 : 0.25), width),
                        height - (i / 2 + 0.5) * kRow);
      list_->addChild(node);
      Cell cell = createView<PyramidPlayoffsSignUpSingle>(node);
      cell->initData(time);
      bindCellTap(*node, own([this, cell = cell.get()] { choose(*cell); }));
      ++i;
    }
    list_->jumpToTop();
  }

  // Ticks or clears a match time. If too many are ticked, clears the one that was ticked first.
  void choose(PyramidPlayoffsSignUpSingle& cell) {
    cell.select(!cell.isSelected());
    if (cell.isSelected()) {
      selectSingle.insert(selectSingle.begin(), &cell);
      // Choices enter at the front, so the oldest is at the back. With a limit of three, ticking
      // 1, 2, 3 and then 4 gives 4, 3, 2, 1, and 1 is cleared.
      if (int(selectSingle.size()) > kChosen) {
        selectSingle.back()->select(false);
        selectSingle.pop_back();
      }
    } else {
      std::erase(selectSingle, &cell);
    }
    // Runs after the surplus tick is gone, so the button stays lit when one choice replaces
    // another.
    signUp_->setBright(int(selectSingle.size()) == kChosen);
  }

  // Closes the screen if the alliance can't sign up.
  void checkInTime() {
    // The state is read once, so the countdown belongs to the same state that was just checked.
    const int state = war().postSeasonState();
    if (state != gPostSeasonState::APPLY_ING ||
        war().postSeasonAllianceState() != gPostSeasonAllianceState::NOT_APPLY)
      return closePanel();
    time_->beginTime(war().getLeftTime(state));
  }

  void signUpClick() {
    if (int(selectSingle.size()) != kChosen)
      return void(VornDShowMsgTip(i18n("common_text_4004", {{"count", kChosen}})));
    // The numbers are copied in the order of selectSingle, newest choice first.
    Table numbers;
    for (const PyramidPlayoffsSignUpSingle* cell : selectSingle) numbers.push(cell->number());
    // The request uses the copy in numbers, whatever is ticked later. checkRight() runs only on
    // confirmation, because rank or season may have changed while the box was open.
    VornDShowMsgBox(i18n("common_text_3694"), i18n("common_text_204"), {}, onYes(own([numbers] {
                      if (checkRight()) war().postSeasonApplyReq(numbers);
                    })));
  }

  // Plain pointers to cells in the list. They stay valid because the list is filled once and no
  // row is removed; code that rebuilds the rows must empty this first.
  std::vector<PyramidPlayoffsSignUpSingle*> selectSingle;  // the newest choice first
  Handle<timerLabel> time_;
  Child<Button> signUp_{this, "Button_signUp"};
  Child<Node> template_{this, "Panel_item"};
  Child<ScrollView> list_{this, "Top_Size_ScrollView_signUp"};
};

VIEW_CLASS(PyramidPlayoffsSignUpSingle, .isPart = true);
VIEW_CLASS(pyramidPlayoffsSignUp);
VIEW_SAMPLE(pyramidPlayoffsSignUp, [] {
  // Without this state checkInTime() would close the sample as soon as it has been shown.
  war().setPlayoffs(gPostSeasonState::APPLY_ING, gPostSeasonAllianceState::NOT_APPLY, 1);
  return Args{};
});
