// The honour palace: the champions of past seasons.
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/widgets/lists/dynamicScroll.h"
#include "app/game/wars/pyramidPalace/palaceParts.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"

namespace {

constexpr double kScreenWidth = 640, kCellWidth = 150, kCellGap = 40, kTitleGap = 7;

// Extends `PalaceTeam`, so a season can be passed to `showChampion` as it is.
struct PalaceSeason : PalaceTeam {  // has no champion if the name is missing
  using PalaceTeam::PalaceTeam;
  FIELD(int, seasonNo)
  FIELD(bool, isSkipped)
  bool hasChampion() const { return table.has("aName"); }
};

}  // namespace

class pyramidBattleHororMain : public basePanel {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("Hall_of_Fame_text_01"));
    VornDCreatAnimation("pyramidBattleHororChampionNode", &*champion_);
    fitPalace(node().at("Node_Bottom"));
    // The strip is made wider by as much as its parent is scaled down, so that it still spans the
    // screen. At a scale of 0.75 it becomes about 853 points wide, which is drawn as 640.
    strip_->setSize(kScreenWidth / fitPalace(node().at("Node_Scale")), strip_->height());
    template_->setVisible(false);
    // Stays hidden until `initData` meets a season that has a champion.
    detail_->setVisible(false);
    for (auto [button, screen] : {std::pair{"Button_Detail", "pyramidBattleHororTeamChampionOf16"},
                                  {"Button_Horor_Alliance", "pyramidBattleHororCategoryMain"},
                                  {"Button_Horor_Person", "pyramidBattleHororPerson"}})
      bindClick(node().at(button), [this, screen = screen] {
        // The season is read at the tap, so the screen opens for the current selection. A 0 means
        // that no season is known yet, and nothing opens.
        if (const int season = getSelectedSeasonNo()) openPanel(screen, {season});
      });
  }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_HC_CHAMPION_HISTORY_GOTTON",
                    [this](const Table& m) {
                      // Both members are set before `initData`, which draws from them alone.
                      // `maxValidIdx` is the position selected at first, or 1 if the reply has
                      // none.
                      seasons_ = m["data"].table();
                      selected_ = m["maxValidIdx"].integer(1);
                      initData();
                    });
  }

 private:
  // A position is both the key in `seasons_` and the index the list gives to its cells, so the two
  // must count alike.
  PalaceSeason season(int position) const { return seasons_[position]; }
  // 0 until the seasons have been received.
  int getSelectedSeasonNo() const { return season(selected_).seasonNo(); }

  using basePanel::initData;
  // Redraws the strip and the card from `seasons_` and `selected_`. It runs after each reply and
  // after each new selection.
  void initData() {
    showSeasons();
    const PalaceSeason season = this->season(selected_);
    if (season.table.isEmpty()) return;
    setChildText(node(), "Text_SubTitle", i18n("Hall_of_Fame_text_29"));
    VornDToCenter(&node().at("Node_Sub_Title"), kTitleGap, VornDFIsRA());
    // The card and the button are left as they are if there is no champion to show.
    if (!season.hasChampion()) return;
    showChampion(*champion_, season, "Text_centerTitle");
    detail_->setVisible(true);
    detail_->setTitle(i18n("Hall_of_Fame_btn_01"));
    VornDButtonMultiLineFit(*detail_, 180, {}, 40);
  }

  // Lists the seasons, the latest one at the end. At first the list is scrolled to its end.
  void showSeasons() {
    if (list_) {
      // The offset is noted and put back around `setList`, so that selecting a season doesn't move
      // the strip under the player's finger. `updateScroll` comes last, when the offset is right
      // again.
      const Point place = strip_->offset();
      list_->setList(seasons_);
      strip_->setOffset(place);
      return list_->updateScroll();
    }
    list_ = createView<dynamicScroll>(strip_.get());
    list_->setHorizontalStyle();
    list_->setHorizantalPadding(kCellGap);
    list_->init(seasons_,
                [this](int index, const Value& season, Node* reused) {
                  return createSingle(index, season, reused);
                },
                {kCellWidth, strip_->height()});
    // In right-to-left languages the latest season is at the left end.
    VornDFIsRA() ? list_->jumpToLeft() : list_->jumpToRight();
  }

  // A reused cell may have shown a skipped season before, so each picture and visibility is set
  // for both cases. New cells are clones of the hidden template and have to be made visible.
  Ref<Node> createSingle(int index, const PalaceSeason& season, Node* reused) {
    Ref<Node> cell(reused);
    if (!cell) cell = template_->clone();
    cell->setVisible(true);
    cell->at("Sprite_State_Select").setVisible(index == selected_);
    // Captures the index that the cell stands for now, as a reused cell had another one.
    bindCellTap(cell->at("Button_Select"), own([this, index] { select(index); }));
    const bool isSkipped = season.isSkipped();
    cell->at("lianmengzb_06_6")
        .showFrame(isSkipped ? "lianmengzb_06_hui.png" : "lianmengzb_06.png");
    cell->at("Sprite_Lock").setVisible(isSkipped);
    Text& number = cell->at<Text>("BitmapFontLabel_SeasonNo");
    // A skipped season shows the lock in place of its number.
    number.setVisible(!isSkipped);
    number.setText("S" + std::to_string(season.seasonNo()));
    return cell;
  }

  // Tapping the selected season changes nothing. One without a champion only brings up a tip, and
  // the selection stays, so the card keeps its champion.
  void select(int index) {
    if (index == selected_) return;
    if (!season(index).hasChampion()) {
      VornDShowMsgTip(i18n("common_text_1036"));
      return;
    }
    selected_ = index;
    initData();
  }

  Table seasons_;
  int selected_ = 1;
  Handle<dynamicScroll> list_;
  Child<Node> champion_{this, "Node_Champion"};
  Child<Button> detail_{this, "Button_Detail"};
  Child<Node> template_{this, "Node_Single_Season"};
  Child<ScrollView> strip_{this, "ScrollView_Seasons"};
};

VIEW_CLASS(pyramidBattleHororMain);
VIEW_SAMPLE(pyramidBattleHororMain, [] {
  // The panel doesn't ask for the seasons itself but waits for the message, so whoever opens it
  // has to send this request.
  module<pyramidNewPostSeasonWarCtrl>().reqHCChampionHistory();
  return Args{};
});
