// Lets developers advance the post-season, and tells them when a group fights next.
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/strings/textSplitting.h"
#include "app/constdef/chat/chatDef.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/facade/account/gmCommands.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidSchedule.h"
#include "engine/widgets/button.h"
#include "engine/widgets/textField.h"

namespace {

// Pairs a state value with the text that the developers' view prints for it; describe() searches
// tables of these.
struct Described {
  int value;
  const char* text;
};
constexpr Described ePyramidWarStateDes[] = {
    {ePyramidWarState::NOT_OPEN, "41 未开启"},
    {ePyramidWarState::WAIT_OPEN, "42 设置了时间等待开启"},
    {ePyramidWarState::APPLY_ING, "43 报名中"},
    {ePyramidWarState::DRAW_LOTS, "44 双败赛抽签"},
    {ePyramidWarState::DOUBLE_LOST, "45 双败赛"},
    {ePyramidWarState::CS_DRAW_LOTS, "46 16强抽签"},
    {ePyramidWarState::CHAMPIONSHIP, "47 16强争霸赛"},
    {ePyramidWarState::END, "48 赛季结束"},
};
constexpr Described ePyramidWarCsAStateDes[] = {
    {ePyramidWarCsAState::NOT_OPEN, "50 未参加"},
    {ePyramidWarCsAState::PREPARE, "51 准备下一场"},
    {ePyramidWarCsAState::NOT_MATCH, "52 轮空"},
    {ePyramidWarCsAState::MATCHING, "53 匹配中"},
    {ePyramidWarCsAState::SHOW_ENEMY, "54 展示对手"},
    {ePyramidWarCsAState::RUNNING, "55 进行中"},
    {ePyramidWarCsAState::FINISH, "56 已结束"},
};
constexpr Described gPyramidWarGroupTeamClassifyDes[] = {
    {gPyramidWarGroupTeamClassify::NONE, "初始分组"},
    {gPyramidWarGroupTeamClassify::A_GROUP, "A组"},
    {gPyramidWarGroupTeamClassify::B_GROUP, "B组"},
    {gPyramidWarGroupTeamClassify::C_GROUP, "C组"},
    {gPyramidWarGroupTeamClassify::HC_GROUP, "争霸组"},
};

// Taking the array by reference lets the compiler deduce N, so a table can grow without a separate
// count.
template <std::size_t N>
std::string describe(const Described (&all)[N], int value) {
  // The search goes by value and not by index, so the order of a table is free. A value that isn't
  // in the table ends in the empty string below.
  for (const Described& one : all)
    if (one.value == value) return one.text;
  return {};
}

constexpr double kTrialTitle = 100;  // height of the title with a group's next match

pyramidNewPostSeasonWarCtrl& postSeason() { return module<pyramidNewPostSeasonWarCtrl>(); }

// Parses days, hours, minutes and seconds, separated by dots.
double secondsOf(const std::string& text) {
  // The units match the parts by position, beginning with days, so "1.2" means 1 day and 2 hours:
  // 86400 + 7200 = 93600 seconds.
  constexpr double kUnits[] = {86400, 3600, 60, 1};
  const std::vector<std::string> parts = VornDSplitString(text, ".");
  double seconds = 0;
  // The shorter of the two lengths bounds the loop: absent trailing parts add nothing and parts
  // after the fourth are ignored. A part that doesn't parse counts as 0, so "0.1.30" gives 3600 +
  // 1800 = 5400.
  for (std::size_t i = 0; i < std::min(parts.size(), std::size(kUnits)); ++i)
    seconds += parseNumber(parts[i]).value_or(0) * kUnits[i];
  return seconds;
}

}  // namespace

class pyramidBattleGMView : public touchBaseView {
 public:
  // Gives each numbered button its title and its action, then fills the state text once so that it
  // is there before the first message arrives.
  void ctor(const Args&) override {
    isHaveTextField = true;
    showTitle(*this, "");
    gChatSendInterval(gChatSendIntervalType::kingdomText) =
        1;  // commands are sent through the chat
    field_->setPlaceholder(i18n("分组赛胜利联盟id，空格键隔开"));
    // The field is read on the click, not here, so the command carries whatever ids have been
    // typed by then. Button 11 reads the same field as a length of time.
    bind(1, "cyzbssllm", [this] { VornDDebugSendGmCmd("/cyzbssllm " + field_->text()); });
    bind(2, "cyzbspp", [] { VornDDebugSendGmCmd("/cyzbspp"); });
    bind(3, "cyzbszd", [] { VornDDebugSendGmCmd("/cyzbszd"); });
    bind(4, "cyzbszdxyl", [] { VornDDebugSendGmCmd("/cyzbszdxyl"); });
    bind(5, "cyzbsjlm 128", [] { VornDDebugSendGmCmd("/cyzbsjlm 128"); });
    bind(6, "cyzbstjwg", [] { VornDDebugSendGmCmd("/cyzbstjwg"); });
    bind(7, "报名", [] { postSeason().reqPwHcApply(); });
    // The alliance state is also fetched on the click, so the command carries the value of that
    // moment.
    bind(8, "/cyzbslmzt", [] {
      VornDDebugSendGmCmd("/cyzbslmzt " + std::to_string(postSeason().getMyAllianceState()));
    });
    bind(9, "/cyzbszt", [] { VornDDebugSendGmCmd("/cyzbszt"); });
    // Each click moves to the next group and wraps after the last: with five entries in the table,
    // 4 is followed by 0. The group's values must therefore stay within 0 to 4, or describe()
    // would find no title for some step.
    bind(10, "分组", [this] {
      group_ = (group_ + 1) % int(std::size(gPyramidWarGroupTeamClassifyDes));
      button(10).setTitle(describe(gPyramidWarGroupTeamClassifyDes, group_));
    });
    // Uses the group last chosen with button 10, so the group has to be set before this click.
    bind(11, "计算时间", [this] { showNextMatch(); });
    refrshState();
  }

  void onMessageListener() override {
    VornDAddMessages(this,
                     {"MESSAGE_SERVER_PYRAMIDBATTLE_HC_WARSTATE_CHANGE",
                      "MESSAGE_SERVER_PYRAMIDBATTLE_HC_ALLIANCE_STATE_CHANGE"},
                     [this](const Table&) { refrshState(); });
  }

 private:
  Button& button(int number) { return node().at<Button>("Button_0_" + std::to_string(number)); }
  // The number must belong to an existing "Button_0_<number>" node of the layout, since button()
  // looks it up by that name.
  void bind(int number, const char* title, Fn<void()> act) {
    button(number).setTitle(title);
    bindClick(button(number), std::move(act));
  }

  void refrshState() {
    // A state that its table doesn't list leaves the label with nothing after it, which shows that
    // the table needs a new entry.
    std::string text =
        "赛制状态：" + describe(ePyramidWarStateDes, postSeason().getPostSeasonWarState()) +
        "\n联盟状态：" + describe(ePyramidWarCsAStateDes, postSeason().getMyAllianceState()) +
        "\n联盟id：" + std::to_string(module<allianceMgr>().getOwnAid()) + "\n出战uid：";
    // The ids are the keys of the entries; their values aren't used.
    for (const Table::Entry& member : postSeason().getOutMemer())
      text += " " + Value(member.key).text();
    setChildText(node(), "Text_State", text);
  }

  // Shows the chosen group's next match after the time entered in the field.
  void showNextMatch() {
    // The entered time is an offset from the beginning of the season, not from now. An offset of 0
    // asks for the first match from the season's beginning on.
    const double begin = postSeason().getCurSeasonBeginTime();
    const double moment = begin + secondsOf(field_->text());
    const auto next = pyramidSchedule::nextMatch(group_, moment);
    // The test is on next, not on the argument, so without a further match all three times stay
    // blank. That is also why the 0 from value_or below never appears as a date.
    auto text = [&](double time) { return next ? pyramidSchedule::dateTimeText(time) : ""; };
    Button& trial = button(11);
    trial.setTitle("下场时间：" + text(next.value_or(0)) + "\n目标时间：" + text(moment) +
                   "\n报名时间：" + text(begin));
    trial.title().setY(kTrialTitle);
  }

  int group_ = gPyramidWarGroupTeamClassify::NONE;
  Child<TextField> field_{this, "editbox_group"};
};

VIEW_CLASS(pyramidBattleGMView, .height = 1136);
// The state is set in the shared controller before the view is built, because the constructor
// already prints it.
VIEW_SAMPLE(pyramidBattleGMView, [] {
  postSeason().setState(ePyramidWarState::DOUBLE_LOST);
  return Args{};
});
