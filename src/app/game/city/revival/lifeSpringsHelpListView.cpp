// The alliance's open requests for help to revive troops.
#include <algorithm>

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/session/gamePlayerHeadManager.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/edition.h"
#include "app/game/city/revival/lifeSpringsHelp.h"
#include "app/state/base/awaitContents.h"
#include "app/state/base/tellLoss.h"
#include "app/state/player/lordInfoCtrl.h"
#include "engine/widgets/loadingBar.h"
#include "engine/widgets/scrollView.h"

namespace {

constexpr double kListWidth = 549, kBelow = 0.8, kAbove = 1.2;  // of the view's height

class lifeSpringsHelpListView : public touchBaseView {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("revive_text_04"));
    node().at("Text_tip").setVisible(false);
    template_->setVisible(false);
    bindClick(node().at("Button_2"), &openLifeWaterSources);
    list_->onScroll([this](ScrollEvent) { placeRows(false); });
    showOwned(lifeWaterCount());
    askForAll();
  }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_SPRINGS_HELP_PLAYER_LIST_INFO", [this](const Table& reply) {
      if (reply["data"].isTable()) fill(reply["data"]["list"].table());
    });
    VornDAddMessage(this, "MESSAGE_SPRINGS_HELP_PLAYER_BACK",
                    [this](const Table& reply) { given(reply); });
    VornDAddMessage(this, "MESSAGE_ITEM_COUNT_CHANGE_BAG_BACK", [this](const Table&) {
      showOwned(lifeWaterCount());
      placeRows(true);
    });
    VornDAddMessage(this, "MESSAGE_SPRINGS_RESURGENCE_STATE_CHANGE",
                    [this](const Table&) { askForAll(); });
    VornDAddMessage(this, "MESSAGE_ALLIACNE_BE_KICKED", [this](const Table&) { closePanel(); });
  }

 private:
  void askForAll() {
    awaitContents(*this, *list_, [] { return module<lifeWaterCtrl>().reqGetHelpListInfo(); });
  }

  struct Row {
    LifeWaterHelp help;
    double y;
    Ref<Node> node;
  };

  void showOwned(double count) {
    owned_ = count;
    showOwnLifeWater(node().at<Text>("Text_item_num"), node().at("Node1"), owned_);
  }

  void fill(const Table& requests) {
    VornDCloseLoading(this);
    for (Row& row : rows_)
      if (row.node) spare(row);
    rows_.clear();
    for (const Value& request : requests.values())
      if (request["uid"].num() != module<lordInfoCtrl>().getBaseInfo().uid())
        rows_.push_back({request.table(), 0, {}});
    std::ranges::stable_sort(rows_, std::greater(),
                             [](const Row& row) { return row.help.demandTime(); });
    showOwned(lifeWaterCount());
    const double pitch = gzym() ? 130 : 90;
    const double height = std::max(list_->height(), rows_.size() * pitch);
    list_->setInnerSize({kListWidth, height});
    for (std::size_t i = 0; i < rows_.size(); ++i) rows_[i].y = height - i * pitch;
    node().at("Text_tip").setVisible(rows_.empty());
    placeRows(false);
  }

  void spare(Row& row) {
    row.node->setVisible(false);
    spare_.push_back(std::exchange(row.node, {}));
  }

  void placeRows(bool isRefresh) {
    const double offset = -list_->innerPosition().y, view = list_->height();
    const double from = std::max(0.0, offset - kBelow * view), to = offset + kAbove * view;
    const auto isNear = [&](const Row& row) { return row.y >= from && row.y <= to; };
    for (Row& row : rows_)
      if (row.node && !isNear(row)) spare(row);
    for (std::size_t i = 0; i < rows_.size(); ++i) {
      Row& row = rows_[i];
      if (!isNear(row) || (row.node && !isRefresh)) continue;
      if (!row.node) {
        row.node = takeNode();
        row.node->setPosition(VornDFPosXForRight(0, kListWidth), row.y);
      }
      fillRow(row, (rows_.size() - i) % 2 == 0);
    }
  }

  Ref<Node> takeNode() {
    if (!spare_.empty()) {
      Ref<Node> node = spare_.back();
      spare_.pop_back();
      node->setVisible(true);
      return node;
    }
    Ref<Node> made = template_->clone();
    made->setVisible(true);
    made->at<Button>("Button_1").setTitle(i18n("common_text_037"));
    list_->addChild(made);
    return made;
  }

  void fillRow(const Row& row, bool hasStripe) {
    Node& shown = *row.node;
    const LifeWaterHelp& help = row.help;
    setChildText(shown, "Text_1", help.name());
    shown.at("Panel_2").setVisible(hasStripe);
    showHelpCount(shown.at<Text>("Text_6_0"), help);
    showHelpedTroops(shown.at<Text>("Text_6"), help);
    shown.at<LoadingBar>("LoadingBar_1").setPercent(100.0 * help.count() / help.maxCount());
    VornDGetHeadFromManager(&shown.at("Image_9"), help.head(), help.avatar(), {}, help.uid());
    Button& button = shown.at<Button>("Button_1");
    button.setBright(help.count() < help.maxCount() && owned_ > 0);
    bindCellTap(button, [this, uid = help.uid()] { give(uid); });
  }

  Row* rowOf(PlayerId uid) {
    const auto found = std::ranges::find_if(
        rows_, [&](const Row& row) { return row.help.uid().num() == uid.num(); });
    return found == rows_.end() ? nullptr : &*found;
  }

  void give(PlayerId uid) {
    if (module<lifeWaterCtrl>().getResurrectionState() != gLifeWaterActivityState::OPEN) {
      VornDShowMsgTip(i18n("revive_tips_01"));
      return closePanel();
    }
    const Row* row = rowOf(uid);
    if (!row) return;
    if (owned_ < 1) return void(VornDShowMsgTip(i18n("revive_tips_04")));
    if (isHelpFull(row->help)) return void(VornDShowMsgTip(i18n("revive_tips_03")));
    VornDCreatrNewLoading(this);
    tellLoss(module<lifeWaterCtrl>().reqHelpPlayerRelive(uid, 1))
        .then(own([this](const Answer& answer) {
          if (answer.isLost) askForAll();
        }));
  }

  void given(const Table& reply) {
    VornDCloseLoading(this);
    const bool hasNone = reply["err"] == gErrDef::Err_ITEM_NOT_REACH;
    if (isRefused(reply) && !hasNone) return void(module<lifeWaterCtrl>().reqGetHelpListInfo());
    if (Row* row = hasNone ? nullptr : rowOf(reply["data"]["uid"])) {
      const Value now = reply["data"]["helpReliveInfo"];
      row->help.count(now["curCount"].integer());
      row->help.rate(now["curRate"].num());
    }
    showOwned(hasNone ? 0 : lifeWaterCount());
    placeRows(true);
  }

  Child<ScrollView> list_{this, "ScrollView_1"};
  Child<Node> template_{this, "Node_3"};
  double owned_ = 0;  // items, as the server knows them
  std::vector<Row> rows_;
  std::vector<Ref<Node>> spare_;
};
VIEW_CLASS(lifeSpringsHelpListView);
VIEW_SAMPLE(lifeSpringsHelpListView, [] { return Args{}; });

}  // namespace
