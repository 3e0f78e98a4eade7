// All matches in the current round of the pyramid war.
#include "app/common/dialogs/loading.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/basePanel.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/widgets/lists/pagedList.h"
#include "app/game/wars/pyramidWar/winRate.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceQuery.h"
#include "app/state/base/keepAsking.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "engine/widgets/scrollView.h"

namespace {

// Travels with the request for an alliance and comes back in the answer's `clientData`, which is
// how this panel knows its own requests.
constexpr const char* kTag = "PyramidBattleOtherOppoView";

}  // namespace

class pyramidBattleOtherOppoView : public basePanel {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("common_text_3316"));
    template_->setVisible(false);
    // Puts the text halfway down the list, taking the list's `y` as its upper edge: with `y` 900
    // and height 600 it lands at 600.
    none_->setY(list_->y() - list_->height() / 2);
    none_->setVisible(false);
    rows_ = createView<pagedList>(list_.get());
    // The list counts its rows from 0, but the matches are numbered from 1, so row 0 shows
    // `pairs_[1]`.
    rows_->init(
        {.row = template_->size()},
        [this](int) {
          Ref<Node> row = template_->clone();
          // The template itself is hidden and serves only to be cloned, so the clone has to be
          // made visible.
          row->setVisible(true);
          return row;
        },
        [this](int index, Node& row) { fill(row, pairs_[index + 1].table()); });
    VornDCreatrNewLoading(this);
    keepAsking(*this, [] { return module<pyramidWarCtrl>().regularSeasonGetMatchTotalInfoReq(); });
  }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_OTHEROPPOINFOBACK", [this](const Table& m) {
      VornDCloseLoading(this);
      // Stored before the rows are shown, as filling a row reads its match from `pairs_`.
      pairs_ = m["info"].table();
      none_->setVisible(pairs_.size() == 0);
      rows_->show(pairs_.size());
    });
    VornDAddMessage(this, "MESSAGE_ALLIANCE_REQ_INFO_BACK", [](const Table& m) {
      // Other requesters' answers arrive under the same message and must not open a panel here. An
      // answer without an alliance is dropped as well.
      if (m["clientData"]["from"] != kTag || !m["alliance"].isTable()) return;
      const Alliance alliance = m["alliance"];
      openPanel("allianceInfoView", {alliance, alliance.getProperty("sourceKid")});
    });
  }

 private:
  // Each match holds its two alliances under 1 and 2, shown left and right.
  void fill(Node& row, const Table& pair) {
    fillSide(row, "left", pair[1]);
    fillSide(row, "right", pair[2]);
  }

  // Both sides share this code, so the layout's names must differ only in `side`: the rank is in
  // "Text_leftRank" or "Text_rightRank".
  void fillSide(Node& row, const std::string& side, const PyramidRankRow& alliance) {
    auto show = [&](const char* what, const char* key, const Table& data) {
      setChildText(row, "Text_" + side + what, i18n(key, data));
    };
    const std::string name =
        i18n("common_text_186", {{"abbr", alliance.abbr()}, {"name", alliance.name()}});
    // Ranks start at 1; 0 or less shows a text in place of the number.
    show("Rank", "common_text_3409",
         {{"rank", alliance.rank() > 0 ? Value(alliance.rank()) : Value(i18n("common_text_480"))}});
    show("Gailv", "common_text_3340", {{"gailv", winRateText(alliance.winrate())}});
    show("Int", "common_text_3339", {{"point", alliance.honor()}});
    show("Alliance", "common_text_925", {{"conten", name}});
    show("King", "common_text_342", {{"kid", alliance.kname()}});
    Node& flag = row.at("Image_" + side + "Flag");
    flag.showFrame(allianceDesRead::getFlagIcon(alliance.flag().value_or(1)));
    // Captures a copy of the alliance, since the tap comes long after this call's argument is
    // gone. The details aren't opened here but when the answer with `kTag` arrives.
    bindCellTap(flag, [alliance] {
      module<allianceQuery>().reqAllianceInfo(alliance.kid(), alliance.aid(),
                                              Table{{"from", kTag}});
    });
  }

  Table pairs_;
  Handle<pagedList> rows_;
  Child<ScrollView> list_{this, "Top_Size_ScrollView_content"};
  Child<Node> template_{this, "Image_single"};
  Child<Text> none_{this, "Text_noTip"};
};

VIEW_CLASS(pyramidBattleOtherOppoView);
VIEW_SAMPLE(pyramidBattleOtherOppoView, [] { return Args{}; });
