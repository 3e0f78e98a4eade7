// The members who have donated most to the alliance's science: today, this week and in total.
#include <algorithm>

#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/basePanel.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/session/gamePlayerHeadManager.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/lists/commonLayout.h"
#include "app/common/widgets/screenTimers.h"
#include "app/common/widgets/timerLabel.h"
#include "app/common/widgets/yellowTab.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/edition.h"
#include "app/facade/chat/rankingsTouchSingle.h"
#include "app/game/alliance/allianceMembers/allianceDonateRankingsSingle.h"
#include "app/state/allianceWorks/allianceRank.h"
#include "app/state/base/keepAsking.h"
#include "app/state/player/lordInfoCtrl.h"
#include "engine/widgets/scrollView.h"

namespace {

constexpr double kWidth = 640, kMenu = 180;
constexpr double kAsksAgain = 5;  // seconds; the server's day may end a little after the client's

struct RankingTab {
  int type;
  const char *button, *title;
};
// ctor and choose both walk this table to set up and switch the buttons. The amounts for each type
// come from donationFields.
constexpr RankingTab kTabs[] = {{gARankType::DAY, "Button_dayly", "common_text_260"},
                                {gARankType::WEEK, "Button_weekly", "common_text_261"},
                                {gARankType::HISTORY, "Button_history", "common_text_262"}};
enum Kind { Row, Menu };

}  // namespace

// One request serves all three tabs: the answer arrives as a message, and updateData then rebuilds
// the rows, the player's own block and the countdown from allianceRank. Switching tabs goes
// through the same updateData without asking the server again.
class allianceDonateRankingsView : public basePanel {
 public:
  void onMessageListener() override {
    VornDAddMessages(this,
                     {"MESSAGE_ALLIACNE_GET_DONATE_RANK_SUCCESS", "MESSAGE_ALLIACNE_MEMBER_UPDATE"},
                     [this](const Table&) {
                       hasRanking_ = true;
                       updateData();
                     });
  }

 protected:
  void ctor(const Args&) override {
    showTitle(*this, i18n("common_text_239"));
    if (gzym()) setChildText(node().at("Node_6"), "Text_rank", i18n("common_text_2193"));
    for (const RankingTab& tab : kTabs) {
      Button& button = node().at<Button>(tab.button);
      button.setTitle(i18n(tab.title));
      bindClick(button, [this, type = tab.type] { choose(type); });
    }
    bindClick(*info_, [] { VornDShowMsgBox(i18n("common_text_1676"), i18n("common_text_054")); });
    time_ = VornDCreateTimerLabel(node().at("Text_time"));
    time_->setTimeEndListener([this] { askAgain(); });
    // Rows and menus share one table, so size, kind and view are chosen for each entry by kindOf.
    // Only refreshCell needs the panel itself, for the current tab and the tap handler.
    layout_ = VornDCreateLayout(
        list_->inner(),
        {.eTable = rows_,
         .scroll = list_.get(),
         .createCell = [](const CellInfo& info) { return createCell(info.getData()); },
         .refreshCell = [this](const CellInfo& info) { fill(*info.cell, info.getData()); },
         .getCellSize =
             [](const Value& row) {
               return Size{kWidth, heightOf(row)};
             },
         .getCellKind = [](const Value& row) { return kindOf(row); },
         .mutableCell = true});
    keepAsking(*this, [] { return module<allianceRank>().reqDonateRank(); });
    // The day tab is set up without waiting for the answer; until a message arrives the list is
    // empty and the player's block is hidden.
    choose(gARankType::DAY);
  }

 private:
  // ---- tabs

  void choose(int type) {
    curType_ = type;
    for (const RankingTab& tab : kTabs) {
      Button& button = node().at<Button>(tab.button);
      // The chosen tab can't be tapped again, which would rebuild the list, close an open menu and
      // scroll back to the top.
      button.setTouchEnabled(tab.type != type);
      button.setBright(tab.type == type);
      showChosenOnYellow(button, tab.type == type);
    }
    info_->setVisible(type == gARankType::WEEK);
    updateData();
  }

  void updateData() {
    // Replacing the rows also drops an open menu, so the row it belonged to must be forgotten;
    // otherwise the next tap would look for a row of the old table.
    oldTaget_ = {};
    own_ = {};
    ownRank_ = 0;
    const long long self = module<lordInfoCtrl>().getBaseInfo().uid();
    Table rows;
    const List<Member> ranking =
        hasRanking_ ? module<allianceRank>().getDonateRank(curType_) : List<Member>();
    for (const Member& member : ranking) {
      // The place is the position in the ranking as allianceRank returns it, counted from 1. After
      // the push, the table's size equals the place just given, so a player found as the third
      // member gets ownRank_ 3.
      rows.push(Table{{"member", member}, {"place", rows.size() + 1}});
      if (member.getProperty("uid").num() != self) continue;
      own_ = member;
      ownRank_ = rows.size();
    }
    rows_->replace(rows);
    list_->jumpToTop();
    updateRank();
    showQueue();
  }

  // ---- the player's own place

  void updateRank() {
    // A player who isn't in the list gets a text in the slot where the number would stand.
    const Value place = ownRank_ ? Value(ownRank_) : Value(i18n("common_text_827"));
    Text& rank = node().at("Top_Node_own").at<Text>("Text_rank");
    const bool isCentred = curType_ == gARankType::HISTORY;
    // The total ranking has no countdown, and there the line is centred at 400. Otherwise it is
    // aligned to the side, further left in the second edition.
    rank.setX(VornDFPosX(isCentred ? 400 : gzym() ? 488 : 530, 0));
    rank.setAlign(isCentred ? Align::Center : Align(VornDFLabelR()));
    // Only the second edition's text carries markup, which colours the place white and the words
    // around it differently.
    rank.setMarkup(gzym());
    rank.setText(gzym() ? i18n_html("common_text_825", {{"rank", place}},
                                    {{"rank", Table{{"color", "#ffffff"}}},
                                     {"__default", Table{{"color", "#E6C79E"}}}})
                        : i18n("common_text_825", {{"rank", place}}));
    Node& block = node().at("imgMyRankingBg");
    block.setVisible(ownRank_ != 0);
    // Without a place own_ is an empty record, so the hidden block keeps its old contents rather
    // than being filled from it.
    if (!ownRank_) return;
    setChildText(block, "Text_index", std::to_string(ownRank_));
    Text& name = block.at<Text>("Text_myName");
    name.setText(own_.getProperty("nickName").text());
    block.at("Sprite_myRank").showFrame(memberBadge(own_));
    VornDGetHeadFromManager(&block.at("Image_head"), own_.getProperty("iconID"),
                            own_.getProperty("avatar"), false, own_.getProperty("uid"));
    const DonationFields fields = donationFields(curType_);
    // These amounts are written in full in both editions, even where the second edition's rows
    // shorten theirs.
    setChildText(block, "Text_myDonate", thousandsText(own_.getProperty(fields.points)));
    setChildText(block, "Text_myHonor", thousandsText(own_.getProperty(fields.honor)));
  }

  // ---- the time until the ranking starts over

  void showQueue() {
    const bool isCounted = curType_ != gARankType::HISTORY;
    node().at("Node_time").setVisible(isCounted);
    // The previous tab's countdown is stopped before the new one starts. For the total ranking it
    // simply stays stopped.
    time_->endTime();
    const allianceRank& ranking = module<allianceRank>();
    if (isCounted)
      time_->beginTime(curType_ == gARankType::WEEK ? ranking.getWeekRankLeftTime()
                                                    : ranking.getDayRankLeftTime());
  }

  // Runs when the countdown ends. The answer to the new request leads through updateData to
  // showQueue, which starts the countdown for the next period.
  void askAgain() {
    node().after(kAsksAgain, [this] {
      keepAsking(*this, [] { return module<allianceRank>().reqDonateRank(); });
    });
  }

  // ---- the list; in the second edition the menu of a member lies below the member's row

  static int kindOf(const Value& row) { return row["menu"].isTable() ? Menu : Row; }
  // The layout and showMenuWhole both take their heights from here, so the scrolling stays in step
  // with the cells. A row is 90 high in the second edition and 122 in the first.
  static double heightOf(const Value& row) {
    return kindOf(row) == Menu ? kMenu : gzym() ? 90 : 122;
  }

  // fill depends on this structure: a row's cell is the view's own node, while a menu's cell is a
  // plain node with the menu as its first child.
  static Ref<Node> createCell(const Value& row) {
    if (kindOf(row) == Row) return createView<allianceDonateRankingsSingle>().node();
    Ref<Node> cell = make<Node>(), menu = createView<rankingsTouchSingle>().node();
    cell->setSize(kWidth, kMenu);
    menu->setPosition(kWidth / 2, kMenu);  // the menu is narrower than the rows
    cell->addChild(menu);
    return cell;
  }

  void fill(Node& cell, const Value& row) {
    if (kindOf(row) == Menu)
      return cell.children()[0]->as<rankingsTouchSingle>().initData(row["menu"].table());
    auto& single = cell.as<allianceDonateRankingsSingle>();
    single.initData(row["member"], row["place"].integer(), curType_);
    // Each fill sets a new handler with its own copy of the row, so a cell that now shows another
    // member opens the menu below that member.
    single.setTouchOpenHandler([this, row](const Table& menu) { openOperatingInfo(row, menu); });
  }

  // Opens the menu below the row, or closes it on a second tap.
  void openOperatingInfo(const Value& row, const Table& menu) {
    const bool wasOpen = !oldTaget_.isNothing() && rows_->indexOf(oldTaget_) == rows_->indexOf(row);
    // The old menu goes before oldTaget_ changes, because that value tells where the menu lies.
    // With the menu of place 3 open as entry 4, a tap on place 5 removes entry 4, which moves
    // place 5 from entry 6 to 5, and the new menu becomes entry 6.
    if (!oldTaget_.isNothing()) rows_->removeAfter(oldTaget_);
    oldTaget_ = wasOpen ? Value() : row;
    if (wasOpen) return;
    rows_->insertAfter(row, Table{{"menu", menu}});
    showMenuWhole(rows_->indexOf(row));
  }

  // Scrolls until the menu is visible, but never so far that its row isn't.
  void showMenuWhole(int row) {
    // Heights are measured from the bottom of the inner area, and rows count from 1. With ten rows
    // of 90 and a menu of 180 the area is 1080 high; row 6 then has its top at 1080 - 5 * 90 =
    // 630, and its menu ends at 630 - 90 - 180 = 360.
    double top = list_->innerSize().height;
    for (int i = 1; i < row; ++i) top -= heightOf(rows_->getData(i));
    const double bottom = top - heightOf(rows_->getData(row)) - kMenu;
    double y = list_->innerPosition().y;
    // Raises the content until the menu's lower edge is in view. In the example y must be at least
    // -360, so a list 400 high that stands at its top, -680, moves to -360.
    y = std::max(y, -bottom);
    // This limit comes second so that the row wins if the row and its menu don't both fit. In the
    // example it is 400 - 630 = -230, which leaves -360 as it is.
    y = std::min(y, list_->height() - top);
    // Keeps the position between the top of the list, the lowest value, and its end at 0.
    list_->setInnerPosition({0, std::clamp(y, list_->height() - list_->innerSize().height, 0.0)});
  }

  int curType_ = gARankType::DAY;
  bool hasRanking_ = false;  // false until the first answer
  int ownRank_ = 0;          // 0 if not in the list
  Member own_;
  Ref<eventTable> rows_ = make<eventTable>();  // {member, place}, and {menu} below the tapped row
  Value oldTaget_;                             // the row whose menu is open
  Handle<commonLayout> layout_;
  Handle<timerLabel> time_;
  Child<ScrollView> list_{this, "Top_Size_ScrollView_rank"};
  Child<Button> info_{this, "Button_info"};
};

VIEW_CLASS(allianceDonateRankingsView);
VIEW_SAMPLE(allianceDonateRankingsView, [] { return Args{}; });
