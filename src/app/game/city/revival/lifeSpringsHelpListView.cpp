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
#include "app/state/player/lordInfoCtrl.h"
#include "engine/widgets/loadingBar.h"
#include "engine/widgets/windowedList.h"

namespace {

constexpr double kListWidth = 549;
// How far outside the view rows are made, in heights of the view.
constexpr double kBelow = 0.8, kAbove = 0.2;

class lifeSpringsHelpListView : public touchBaseView {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("revive_text_04"));
    node().at("Text_tip").setVisible(false);
    template_->setVisible(false);
    bindClick(node().at("Button_2"), &openLifeWaterSources);
    rows_ = make<WindowedList>(
        *list_, [this](int) { return makeRow(); },
        [this](int index, Node& row) { fillRow(index, row); });
    rows_->setWindow({.below = kBelow, .above = kAbove});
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
      rows_->refill();
    });
    VornDAddMessage(this, "MESSAGE_SPRINGS_RESURGENCE_STATE_CHANGE",
                    [this](const Table&) { askForAll(); });
    VornDAddMessage(this, "MESSAGE_ALLIACNE_BE_KICKED", [this](const Table&) { closePanel(); });
  }

 private:
  void askForAll() {
    awaitContents(*this, *list_, [] { return module<lifeWaterCtrl>().reqGetHelpListInfo(); });
  }

  void showOwned(double count) {
    owned_ = count;
    showOwnLifeWater(node().at<Text>("Text_item_num"), node().at("Node1"), owned_);
  }

  void fill(const Table& requests) {
    VornDCloseLoading(this);
    requests_.clear();
    for (const Value& request : requests.values())
      if (request["uid"].num() != module<lordInfoCtrl>().getBaseInfo().uid())
        requests_.push_back(request.table());
    std::ranges::stable_sort(requests_, std::greater(),
                             [](const LifeWaterHelp& help) { return help.demandTime(); });
    showOwned(lifeWaterCount());
    const double pitch = gzym() ? 130 : 90;
    const double height = std::max(list_->height(), requests_.size() * pitch);
    list_->setInnerSize({kListWidth, height});
    std::vector<RowSlot> slots;
    for (std::size_t i = 0; i < requests_.size(); ++i)
      slots.push_back({{VornDFPosXForRight(0, kListWidth), height - i * pitch}});
    node().at("Text_tip").setVisible(requests_.empty());
    rows_->setSlots(std::move(slots));
  }

  Ref<Node> makeRow() {
    Ref<Node> row = template_->clone();
    row->at<Button>("Button_1").setTitle(i18n("common_text_037"));
    return row;
  }

  void fillRow(int index, Node& shown) {
    const LifeWaterHelp& help = requests_[index];
    setChildText(shown, "Text_1", help.name());
    shown.at("Panel_2").setVisible((requests_.size() - index) % 2 == 0);
    showHelpCount(shown.at<Text>("Text_6_0"), help);
    showHelpedTroops(shown.at<Text>("Text_6"), help);
    shown.at<LoadingBar>("LoadingBar_1").setPercent(100.0 * help.count() / help.maxCount());
    VornDGetHeadFromManager(&shown.at("Image_9"), help.head(), help.avatar(), {}, help.uid());
    Button& button = shown.at<Button>("Button_1");
    button.setBright(help.count() < help.maxCount() && owned_ > 0);
    bindCellTap(button, [this, uid = help.uid()] { give(uid); });
  }

  LifeWaterHelp* requestOf(PlayerId uid) {
    const auto found = std::ranges::find_if(
        requests_, [&](const LifeWaterHelp& help) { return help.uid().num() == uid.num(); });
    return found == requests_.end() ? nullptr : &*found;
  }

  void give(PlayerId uid) {
    if (module<lifeWaterCtrl>().getResurrectionState() != gLifeWaterActivityState::OPEN) {
      VornDShowMsgTip(i18n("revive_tips_01"));
      return closePanel();
    }
    const LifeWaterHelp* help = requestOf(uid);
    if (!help) return;
    if (owned_ < 1) return void(VornDShowMsgTip(i18n("revive_tips_04")));
    if (isHelpFull(*help)) return void(VornDShowMsgTip(i18n("revive_tips_03")));
    VornDCreatrNewLoading(this);
    module<lifeWaterCtrl>().reqHelpPlayerRelive(uid, 1);
  }

  void given(const Table& reply) {
    VornDCloseLoading(this);
    const bool hasNone = reply["err"] == gErrDef::Err_ITEM_NOT_REACH;
    if (isRefused(reply) && !hasNone) return void(module<lifeWaterCtrl>().reqGetHelpListInfo());
    if (LifeWaterHelp* help = hasNone ? nullptr : requestOf(reply["data"]["uid"])) {
      const Value now = reply["data"]["helpReliveInfo"];
      help->count(now["curCount"].integer());
      help->rate(now["curRate"].num());
    }
    showOwned(hasNone ? 0 : lifeWaterCount());
    rows_->refill();
  }

  Child<ScrollView> list_{this, "ScrollView_1"};
  Child<Node> template_{this, "Node_3"};
  double owned_ = 0;                     // how many items the player has, as told by the server
  std::vector<LifeWaterHelp> requests_;  // the latest first
  Ref<WindowedList> rows_;
};
VIEW_CLASS(lifeSpringsHelpListView);
VIEW_SAMPLE(lifeSpringsHelpListView, [] { return Args{}; });

}  // namespace
