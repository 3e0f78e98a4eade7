// Reports players who betrayed their kingdom in the conquest war.
#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/basePanel.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/strings/ascii.h"
#include "app/common/strings/util_utf8.h"
#include "app/common/widgets/lists/dynamicScroll.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/facade/city/buildLevel.h"
#include "app/facade/native/userSDKManager.h"
#include "app/game/wars/kingdomWar/warPlayers.h"
#include "app/state/base/keepAsking.h"
#include "app/state/contests/conquestWarCtrl.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/textField.h"

// Searches for players by name, lists those found and reports one of them, with `conquestWarCtrl`
// making the requests. A search starts from the button or from a name passed in when the panel
// opens, and its result arrives as the REPORTLIST message, which ends the loading and fills the
// list. Rows are clones of a hidden sample, and a successful report changes its row directly. The
// number of reports left is read again from the controller when REPORTBACK arrives. The castle
// level decides both whether that number is shown and whether a report is sent.
class kingdomBattleReportView : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  // A name given here is searched at once without setting `isSearching_`, so an empty result shows
  // a different note from the one after a typed search.
  void initData(const Args& name) override {
    if (name[0].isText()) search(name[0].text());
  }

 private:
  void refreshLeftTime(bool isReported);
  // The limit itself passes: a castle exactly at `CASTLE_LV16_LIMITED` may report.
  bool judgeCastleLv() const { return gGetCastleLv() >= CASTLE_LV16_LIMITED; }
  void btnSearchClick();
  void search(const std::string& name);
  void initView(const Table& found);
  Ref<Node> createRow(const Table& player);
  void report(Table player, Node& row);

  // Copied from the controller by `refreshLeftTime`; at 0 or below `report` sends nothing.
  int leftTimes_ = 0;
  // Set by the search button and cleared by the next empty result, which uses it to pick its note.
  bool isSearching_ = false;
  // The latest name asked for. Repeats of an older search compare their own name with it and stop
  // sending that name.
  std::string searched_;
  Handle<ctGridScroll> list_;
  Child<Node> sample_{this, "Panel_copy"};
  Child<Text> left_{this, "Text_leftTime"}, empty_{this, "Center_Text_noRecord"};
  Child<TextField> name_{this, "TextField_keyName"};
};

VIEW_CLASS(kingdomBattleReportView);
VIEW_SAMPLE(kingdomBattleReportView, [] { return Args{}; });
VIEW_PHASE(kingdomBattleReportView, found, [] { return Args{"a"}; });

namespace {

// Goes out with a row's head as `targetName` and is compared when a lord's info arrives, so that
// this panel leaves alone the replies meant for other screens.
constexpr const char* kAsker = "KingdomBattleReportView";
constexpr double kHeadScale = 0.75;

}  // namespace

void kingdomBattleReportView::ctor(const Args&) {
  isHaveTextField = true;
  showTitle(*this, i18n("common_text_4149"));
  // The sample stays hidden but must stay in the panel: rows are cloned from it, and its size is
  // the size of the list's cells.
  sample_->setVisible(false);
  node().at("Button_search").onClick([this] { btnSearchClick(); });
  node().at("Button_help").onClick([] {
    userSDKManager::showSingleFAQ(userSDKManager::FAQSingleType::KINGDOMBATTLE_TRAITOR);
  });
  node().at("Button_intHelp").onClick([] { VornDShowMsgTip(i18n("common_text_4146")); });
  // Passing false fills in the count without the tip that follows a report.
  refreshLeftTime(false);
}

void kingdomBattleReportView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_WORLD_MAP_CONQUESTWAR_REPORTLIST",
                  [this](const Table& message) { initView(message["data"].table()); });
  VornDAddMessage(this, "MESSAGE_WORLD_MAP_CONQUESTWAR_REPORTBACK",
                  [this](const Table&) { refreshLeftTime(true); });
  VornDAddMessage(this, "MESSAGE_WORLD_MAP_CONQUESTWAR_REPORTTIMEOUT",
                  [this](const Table&) { closePanel(); });
  VornDAddMessage(this, "MESSAGE_LORDINFO_BY_UID", [](const Table& message) {
    if (message["clientData"]["targetName"] == kAsker) openProfile(message);
  });
}

void kingdomBattleReportView::refreshLeftTime(bool isReported) {
  VornDCloseLoading(this);
  if (isReported) VornDShowMsgTip(i18n("common_text_1452"));
  // Taken from the controller instead of being counted down here, so the controller's data decides
  // how many reports remain.
  leftTimes_ = module<conquestWarCtrl>().reportData()["leftTimes"].integer();
  left_->setText(i18n("common_text_4148", {{"num", leftTimes_}}));
  left_->setVisible(judgeCastleLv());
}

// ---- the search

void kingdomBattleReportView::btnSearchClick() {
  // Trimmed before the length check, so spaces around a name don't help it to reach the minimum. A
  // name that is too short stays in the field to be corrected.
  const std::string text(ascii::trimmed(name_->text()));
  if (SubStringGetTotalIndex(text) < SEARCH_MIN_LEN)
    return void(VornDShowMsgBox(i18n("common_text_961"), i18n("common_text_054")));
  name_->setText("");
  search(text);
  isSearching_ = true;
}

void kingdomBattleReportView::search(const std::string& name) {
  VornDCreatrNewLoading(this);
  empty_->setVisible(false);  // the note was about the previous search
  searched_ = name;
  // The name is captured by value because the request may be repeated after `searched_` has
  // changed. If "a" is still being repeated when "b" is searched, its next turn returns an empty
  // `Request`.
  keepAsking(*this, [this, name] {
    return name == searched_ ? module<conquestWarCtrl>().reqSearch(name) : Request();
  });
}

void kingdomBattleReportView::initView(const Table& found) {
  VornDCloseLoading(this);
  empty_->setVisible(found.isEmpty());
  if (found.isEmpty())
    empty_->setText(
        i18n(std::exchange(isSearching_, false) ? "common_text_963" : "common_text_4145"));
  left_->setVisible(judgeCastleLv());
  Table entries;
  for (const Value& player : found.values()) entries.push(Table{{"data", player}});
  // The list is built once, on the first result, even an empty one; later results replace its
  // table.
  if (list_) return list_->setNewTable(entries);
  list_ = createView<ctGridScroll>(node().find("Top_Size_ScrollView_search"));
  list_->init(
      entries, [this](const Value& player, int) { return createRow(player.table()); },
      sample_->size());
  list_->begin2Run();
}

// ---- a player who was found

Ref<Node> kingdomBattleReportView::createRow(const Table& player) {
  Ref<Node> row = sample_->clone();
  row->setVisible(true);
  // A player can be reported only while neither flag is set; otherwise the label takes the
  // button's place.
  const bool isReported = player["isReported"].isTrue(), isBetrayer = player["isBetrayer"].isTrue();
  Button& button = row->at<Button>("Button_report");
  button.setTitle(i18n("common_text_1451"));
  button.setVisible(!isReported && !isBetrayer);
  row->at("Text_reported").setVisible(isReported || isBetrayer);
  // Being reported wins over being a betrayer: with both flags set the label is common_text_4150,
  // and common_text_4184 is for a betrayer who wasn't reported.
  setChildText(*row, "Text_reported",
               i18n(isBetrayer && !isReported ? "common_text_4184" : "common_text_4150"));
  setChildText(*row, "Text_int", player["diffScore"].text());
  const std::string name = player["nickName"].text(), abbr = player["abbr"].text();
  setChildText(*row, "Text_name",
               abbr.empty() ? name : i18n("common_text_186", {{"abbr", abbr}, {"name", name}}));
  showWarHead(row->at("Node_head"), kHeadScale, player, player["kid"],
              Table{{"targetName", kAsker}}, {});
  // The row is captured as a plain pointer, since its own button holds this handler and a `Ref`
  // here would make the row keep itself alive.
  button.onClick([this, player, shown = row.get()] { report(player, *shown); });
  return row;
}

void kingdomBattleReportView::report(Table player, Node& row) {
  // Both refusals come before the loading is shown, as nothing would arrive to close it. With no
  // reports left and a low castle, the player sees the first tip.
  if (leftTimes_ <= 0) return void(VornDShowMsgTip(i18n("common_text_4151")));
  if (!judgeCastleLv())
    return void(VornDShowMsgTip(i18n("common_text_2417", {{"level", CASTLE_LV16_LIMITED}})));
  VornDCreatrNewLoading(this);
  // The `Ref` keeps the row alive until the answer comes, even if the list has dropped it by then.
  // The answer touches just the row; the loading is closed by `refreshLeftTime`, on the REPORTBACK
  // message.
  module<conquestWarCtrl>()
      .reqReport((long long)player["uid"].num())
      .then(own([player, row = Ref<Node>(&row)](const Answer& answer) {
        if (!answer.isDone()) return;
        Table shown = player;
        shown.set("isReported", true);  // the row may be recreated when it scrolls back into view
        row->at("Button_report").setVisible(false);
        row->at("Text_reported").setVisible(true);
      }));
}
