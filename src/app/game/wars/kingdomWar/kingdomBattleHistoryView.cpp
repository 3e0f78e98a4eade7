// The conquest wars of the player's kingdom, and the honour board of all kingdoms.
#include <cmath>

#include "app/common/dialogs/loading.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/basePanel.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/lists/dynamicScroll.h"
#include "app/constdef/edition.h"
#include "app/game/wars/kingdomWar/kingdomBattleHonourBoard.h"
#include "app/game/wars/kingdomWar/warResultPicture.h"
#include "app/state/base/keepAsking.h"
#include "app/state/contests/conquestWarCtrl.h"
#include "engine/system/clock.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

// Two tabs share one way of loading: showTab() sets tabType and calls request(), the answer
// arrives as a message, and takes() decides whether it is shown. Each tab is filled once and keeps
// its contents while the other is visible.
class kingdomBattleHistoryView : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  // The constructor has already opened the history, so only a wish for the honour board needs a
  // switch.
  void initData(const Args& tab) override {
    if (tab[0].integer() == Honour) showTab(Honour);
  }

 private:
  enum Tab { History = 1, Honour = 2 };

  void showTab(Tab tab);
  void request();
  // Whether the answer belongs to the visible tab and is the first one for it.
  bool takes(Tab tab, const Table& message);
  void showHistory(const Table& wars);
  Ref<Node> createRow(const Table& war);

  Tab tabType = History;
  // Indexed by Tab, whose values start at 1, hence three elements.
  bool isLoaded_[3] = {};
  // Remembered so that showTab() can bring back the "no record" text without a new answer.
  bool hasNoWars_ = false;
  Handle<ctGridScroll> list_;
  Handle<kingdomBattleHonourBoard> board_;
  Child<Node> head_{this, "Top_Node_head"}, empty_{this, "Text_no_record"},
      sample_{this, "Image_singleCopy"};
  Child<ScrollView> scroll_{this, "Top_Size_ScrollView_content"};
  Child<Button> left_{this, "Button_left"}, right_{this, "Button_right"};
};

VIEW_CLASS(kingdomBattleHistoryView);
VIEW_SAMPLE(kingdomBattleHistoryView, [] { return Args{}; });
VIEW_PHASE(kingdomBattleHistoryView, honour, [] { return Args{2}; });

void kingdomBattleHistoryView::ctor(const Args&) {
  isHideCurrentSceneView = true;
  showTitle(*this, i18n("common_text_3032"));
  for (auto [label, key] : {std::pair{"Text_me", "common_text_3033"},
                            {"Text_other", "common_text_3034"},
                            {"Text_no_record", "elite_boss_text_04"}})
    setChildText(node(), label, i18n(key));
  // Has to be fetched before the first showTab(), which hides the board.
  board_ =
      VornDGetExtendChildFromCCSByName(&node(), "CCS_kingdomBattleHonourBoard", {.isFitted = true})
          .as<kingdomBattleHonourBoard>();
  empty_->setVisible(false);
  sample_->setVisible(false);
  bindClick(*left_, [this] { showTab(History); });
  bindClick(*right_, [this] { showTab(Honour); });
  showTab(History);
}

void kingdomBattleHistoryView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_SERVER_EVENTCENTER_KINGDOMBATTLE_HISTORY",
                  [this](const Table& message) {
                    if (takes(History, message)) showHistory(message["data"].table());
                  });
  VornDAddMessage(this, "MESSAGE_SERVER_EVENTCENTER_KINGDOMBATTLE_HONOURDATA",
                  [this](const Table& message) {
                    if (takes(Honour, message)) board_->initData(message["data"].table());
                  });
}

bool kingdomBattleHistoryView::takes(Tab tab, const Table& message) {
  // Closes the loading sign for every answer, including those that are turned down below.
  VornDCloseLoading(this);
  // An answer for the hidden tab is dropped without marking that tab as loaded, so opening the tab
  // asks again.
  if (tabType != tab || !message["data"].isTable()) return false;
  // Marks the tab as loaded and returns whether it wasn't before: the first answer yields true, a
  // second one false.
  return !std::exchange(isLoaded_[tab], true);
}

void kingdomBattleHistoryView::showTab(Tab tab) {
  constexpr Color kChosen{80, 52, 0}, kOther{184, 172, 157};
  tabType = tab;
  const bool isHistory = tab == History;
  board_->node().setVisible(!isHistory);
  scroll_->setVisible(isHistory);
  head_->setVisible(isHistory);
  empty_->setVisible(isHistory && hasNoWars_);
  for (Button* button : {left_.get(), right_.get()}) {
    // True for the left button with the history and for the right one with the honour board, where
    // both sides of the comparison are false.
    const bool isChosen = (button == left_.get()) == isHistory;
    // The chosen tab's button takes no touches, so it can't open its own tab again.
    button->setTouchEnabled(!isChosen);
    button->setBright(isChosen);
    button->setTitleColor(isChosen ? kChosen : kOther);
  }
  // Comes after tabType is set, since request() loads whatever tab that names.
  request();
}

void kingdomBattleHistoryView::request() {
  if (isLoaded_[tabType]) return;
  VornDCreatrNewLoading(this);
  // Keeps the tab it was started for, but reads tabType afresh at each call. Once the tab is
  // loaded or the player has switched, it returns an empty Request instead of asking for data
  // nobody is looking at.
  keepAsking(*this, [this, tab = tabType] {
    conquestWarCtrl& war = module<conquestWarCtrl>();
    if (isLoaded_[tab] || tab != tabType) return Request();
    return tab == History ? war.reqGetConquestWarBattleResult() : war.getHonorRankReq();
  });
}

// ---- the history

void kingdomBattleHistoryView::showHistory(const Table& wars) {
  Table entries;
  // Tables count from 1, so three wars are pushed in the order 3, 2, 1.
  for (int i = wars.size(); i > 0; --i) entries.push(Table{{"data", wars[i]}});  // the latest first
  hasNoWars_ = entries.isEmpty();
  empty_->setVisible(hasNoWars_);
  // Runs once for each view, because takes() lets only the first history through; the list
  // therefore needs no replacing.
  list_ = createView<ctGridScroll>(scroll_.get());
  list_->init(
      entries, [this](const Value& war, int) { return createRow(war.table()); }, sample_->size());
  list_->begin2Run();
}

Ref<Node> kingdomBattleHistoryView::createRow(const Table& war) {
  Ref<Node> row = sample_->clone();
  // The constructor hid the sample, so its copy has to be made visible.
  row->setVisible(true);
  const Value own = war["sk"], enemy = war["tk"];
  // The lower result is the better one: 1 against 2 is a win. Equal results count as not won.
  const bool isWon = own["result"].num() < enemy["result"].num();
  // Fractions are rounded up, so a score of 1234.2 is shown as 1235 points.
  auto points = [](const Value& side) { return thousandsText(std::ceil(side["score"].num())); };
  setChildText(*row, "Text_dateTime", formatTime("%x", war["time"].num()));
  setChildText(*row, "Text_lName", own["kname"].text());
  setChildText(*row, "Text_lPoint", points(own));
  setChildText(*row, "Text_rName", enemy["kname"].text());
  setChildText(*row, "Text_rPoint", points(enemy));
  setChildText(*row, "Text_Point_Des", i18n("common_text_1764"));
  Node& result = row->at("Image_result");
  if (gzym()) result.setSize(88, 54);  // a trophy or a broken shield, without words
  result.showFrame(!gzym() ? warResultPicture(isWon)
                   : isWon ? "zym_kgyz_shengli_icon01.png"
                           : "zym_kgyz_shibaibg_icon01.png");
  return row;
}
