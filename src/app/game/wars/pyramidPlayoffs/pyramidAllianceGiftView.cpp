// The packs of the playoffs' three best alliances, which their leaders hand out to the members.
#include <algorithm>
#include <vector>

#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/player/lordDef.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/facade/costs/costChecks.h"
#include "app/game/wars/pyramidPlayoffs/rewardTip.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/contests/pyramidWar/allianceWarltCtrl.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "app/state/overall/publicRead.h"
#include "engine/widgets/scrollView.h"

namespace {

constexpr int kRows = 3;
constexpr double kRowHeight = 400;
constexpr int kInLine = 4;
constexpr double kCell = 115, kFirstLine = 260;
constexpr double kTipAbove = 120;

pyramidWarCtrl& war() { return module<pyramidWarCtrl>(); }

}  // namespace

// A row with the pack for one of the three best alliances.
class PyramidAllianceGiftSingle : public View {
 public:
  // Called when the player presses an item, and with a null `cell` when the player lets go of it.
  using ItemPress = Fn<void(const Node* cell, ItemId itemId)>;

  void initData(const Table& entry, const ItemPress& itemsPressHandle) {
    // The place comes from the entry itself, not from the row's position, and decides how many
    // packs there are.
    const int place = entry["point"][1].integer();
    maxCount = allianceWarltCtrl::getAlliancewarAllianceRewardSendMax(place);
    const bool isOwn = war().getPostSeasonTop3Rank(module<allianceMgr>().getOwnAid()) == place;
    setChildText(node(), "Text_rank", i18n("common_text_617", {{"num", place}}));
    showItems(VornDIntArr2FormatTable(entry["reward"].table()), itemsPressHandle);
    // The number of sent packs is a single count, not one for each place, so only the own
    // alliance's row subtracts it. The other rows show their full number.
    showLeft(isOwn ? remaining() : maxCount);
    post_->setTitle(i18n("common_text_1441"));
    // The button needs three things: the own alliance's row, packs that are left, and a time
    // before the end of the battles plus the limit.
    post_->setVisible(isOwn && remaining() > 0 &&
                      serviceFunctions::systemTime() <
                          war().postSeasonBattleFinishTime() + POST_SEASON_TOP_GIFT_TIME_LIMIT);
    bindClick(*post_, [this] { btnPostClickCallBack(); });
  }

  void setRankStyle(int row) { node().at("Image_groupOcx").setVisible(row <= ALLIANCE_MIN_RANK); }

  // Updates the number of packs that are left. Called after packs have been sent.
  void updateSingle() {
    // The message reaches all rows. A hidden button marks those that have nothing to send, and
    // they keep their number. Once the last pack is gone the button hides, and this method doesn't
    // bring it back.
    if (!post_->isVisible()) return;
    showLeft(remaining());
    post_->setVisible(remaining() > 0);
  }

 private:
  // With 30 packs and 12 sent, 18 remain. Packs still under way aren't subtracted here, unlike in
  // served().
  int remaining() const { return maxCount - war().postSeasonGiftSendCount(); }
  void showLeft(int count) {
    setChildText(node(), "Text_numInfo",
                 i18n("common_text_1289", {{"send", count}, {"total", maxCount}}));
  }

  void showItems(const Table& items, const ItemPress& press) {
    Node& model = node().at("Image_itemBg");
    // The model is itself the first cell, so three items need two clones. They are made before the
    // loop fills the model, and so start unfilled.
    std::vector<Ref<Node>> cells{&model};
    while (int(cells.size()) < items.size()) cells.push_back(model.clone());
    model.setVisible(!items.isEmpty());
    for (int i = 0; i < items.size(); ++i) {
      const Ref<Node>& cell = cells[std::size_t(i)];
      // Items count from 1, cells from 0.
      const Value item = items[i + 1];
      // Only a fresh clone has no parent yet. The model is already in place.
      if (!cell->parent()) model.parent()->addChild(cell);
      cell->showFrame(publicRead::getBg(item["id"]));
      cell->at("Image_item").showFrame(publicRead::getIcon(item["id"]));
      setChildText(*cell, "Text_itemNum", item["num"].text());
      // Centres four columns: i % 4 gives offsets of -172.5, -57.5, 57.5 and 172.5 from the
      // middle. Item i = 5 is in the second column of the second line, at x = middle - 57.5 before
      // mirroring and y = 260 - 115 = 145.
      const double x = node().width() / 2 + kCell * (i % kInLine - (kInLine - 1) / 2.0);
      cell->setPosition(VornDFPosXForRight(x, node().width()), kFirstLine - kCell * (i / kInLine));
      Node& button = cell->at("Button_item");
      // Touches also reach the scroll view below, so a drag that starts on an item can still
      // scroll.
      button.setSwallowsTouches(false);
      // A plain pointer is enough for the cell, since the button is inside it. A counted one would
      // make the cell keep itself alive.
      button.onTouch([press, cell = cell.get(), id = item["id"]](const Touch& touch) {
        if (touch.phase == TouchPhase::Began) press(cell, id);
        // A touch can also end by being canceled, for example when scrolling takes it over. The
        // tip has to go then too.
        if (touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Canceled)
          press(nullptr, {});
      });
    }
  }

  // Members who have received a pack, or will shortly. They can't be chosen again.
  Table served() const {
    // The table is keyed by id, so a member who is both in the record and under way counts once.
    Table served;
    for (const Table::Entry& sent : war().postSeasonGiftSendRecord())
      served.setById(Value(sent.key).num(), true);
    for (const Value& uid : underWay_) served.setById(uid, true);
    return served;
  }

  void btnPostClickCallBack() {
    if (!allianceDesRead::checkRank(gAllianceRank::R6, true)) return;
    Handle<basePanel> chooser = VornDCreatePanel("lordSelectView");
    chooser->call("setLimitCasteLV", {CASTLE_LV9_LIMITED});
    // Only as many members may be chosen as there are packs not yet sent or under way: with 30
    // packs and 12 members served, 18.
    chooser->initData(
        {lordSearchType::ALLIANCE, maxCount - served().count(), i18n("common_text_1441")});
    chooser->call("setTitleText", {i18n("common_text_2234")});
    chooser->call("setOwnSelect", {true});
    chooser->call("setCloseSelfType", {false});
    // The chooser stores this callback, so it holds the chooser weakly. A strong handle would tie
    // the chooser to itself.
    chooser->call("setHandle",
                  {Value(own([this, chooser = Weak<basePanel>(chooser.get())](const Args& chosen) {
                    askToSend(chosen[0].table(), chooser);
                  }))});
    chooser->call("setShieldMap", {served()});
    chooser->show();
  }

  void askToSend(const Table& uids, const Weak<basePanel>& chooser) {
    VornDShowMsgBox(
        i18n("common_text_4007", {{"count", remaining()}, {"name", i18n("common_text_4017")}}),
        i18n("common_text_204"), {}, onYes(own([this, uids, chooser] {
          // The members are marked before the request goes out, so served() blocks them while the
          // answer is awaited. Otherwise they could be picked a second time.
          for (const Value& uid : uids.values()) underWay_.push_back(uid);
          // With 30 packs, 20 members in the record and 10 under way make 30, so there is nobody
          // left to choose and the panel closes.
          if (chooser && served().count() >= maxCount) {
            chooser->closePanel();
          } else if (chooser) {
            offerOthers(*chooser.get());
          }
          war().sendPostSeasonGiftReq(uids).then(own([this, uids, chooser](const Answer&) {
            // The marks go whatever the answer says. From then on the record alone tells who has a
            // pack. Marks from another request still under way stay.
            std::erase_if(underWay_, [&](PlayerId uid) { return placeOfId(uids, uid); });
            if (chooser) offerOthers(*chooser.get());  // members without a pack can be chosen again
          }));
        })));
  }

  void offerOthers(basePanel& chooser) const {
    // The limit and the blocked members both come from served(), so they agree with each other
    // when the chooser applies them.
    chooser.call("setMaxCount", {maxCount - served().count()});
    chooser.call("setShieldMap", {served()});
    chooser.call("applyData");
  }

  int maxCount = 0;
  std::vector<Value> underWay_;  // members whose packs are being sent
  Child<Button> post_{this, "Button_post"};
};

// Builds the rows once, on opening, and afterwards only passes on the message about sent packs.
// All rows share one tip, which a press shows and a null cell hides.
class pyramidAllianceGiftView : public basePanel {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("common_text_4017"));
    initData();
  }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDPOSTSEASON_POSTSEASONGIFT", [this](const Table&) {
      for (const Handle<PyramidAllianceGiftSingle>& row : rows_) row->updateSingle();
    });
  }

 private:
  using basePanel::initData;
  void initData() {
    const Table packs = allianceWarltCtrl::getAlliancewarAllianceReward(
        gPostSeasonAllianceReward::ALLIANCE_GIFTBAG);
    // The inner area has room for three rows, 3 * 400 = 1200, or fills the view if that is taller.
    const double height = std::max(scroll_->height(), kRows * kRowHeight);
    scroll_->setInnerSize({scroll_->width(), height});
    Node& model = node().at("Image_copy");
    model.setVisible(false);
    for (int i = 1; i <= std::min(kRows, packs.size()); ++i) {
      const Ref<Node> copy = model.clone();
      copy->setVisible(true);
      copy->setAnchor(0.5, 0.5);
      // Rows are placed by their centres, counted down from the top: at a height of 1200 they are
      // at y = 1000, 600 and 200.
      copy->setPosition(scroll_->width() / 2, height - kRowHeight * (i - 0.5));
      scroll_->addChild(copy);
      rows_.push_back(createView<PyramidAllianceGiftSingle>(copy));
      rows_.back()->setRankStyle(i);
      rows_.back()->initData(packs[i].table(), [this](const Node* cell, ItemId itemId) {
        cell ? tip_.show(*scroll_, *cell, itemId, kTipAbove) : tip_.hide();
      });
    }
    // Comes last, when the inner size and the rows are settled.
    scroll_->jumpToTop();
  }

  std::vector<Handle<PyramidAllianceGiftSingle>> rows_;
  rewardTip tip_;
  Child<ScrollView> scroll_{this, "Top_Size_ScrollView_content"};
};

VIEW_CLASS(pyramidAllianceGiftView);
VIEW_CLASS(PyramidAllianceGiftSingle, .isPart = true);
VIEW_SAMPLE(pyramidAllianceGiftView, [] {
  war().setPlayoffs(gPostSeasonState::FINISH, gPostSeasonAllianceState::FINISH, 5);
  return Args{};
});
