// The alliances of an area: one list, or three once the matches have split them into groups.
#include <algorithm>
#include <vector>

#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/styledLabels.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/lists/dynamicScroll.h"
#include "app/common/widgets/talkText.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/awaitContents.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"
#include "app/state/player/lordInfoCtrl.h"

namespace {

using namespace gPyramidWarGroupTeamClassify;

constexpr Size kRow{551, 90};

// The positions of the column headings and of the list, and the list's size.
struct Place {
  double header, list;
  Size size;
};
// The tabs are visible only with three lists. Both positions are then smaller by 50, and so is the
// list's height.
constexpr Place kOneList{376, 326, {548, 617}}, kThreeLists{326, 276, {548, 567}};

// A line of the list with its texts ready to show. `index` is its place after sorting, counted
// from 1, and stands for the row in the scroll list's items.
struct Row {
  int rank = 0;
  bool isMyAlliance = false;
  std::string kingdomName, abbr, power;
  int index = 0;
};

// The kingdom and the alliance id both have to match; the id alone doesn't decide.
bool isMyAlliance(KingdomId kid, AllianceId aid) {
  return kid.num() == module<lordInfoCtrl>().getBaseInfo().partition() &&
         aid.num() == double(module<allianceMgr>().getOwnAid());
}

}  // namespace

// Keeps the whole answer for an area in dataList, so that a click on a tab needs no new request:
// it changes selectedGroupTag and builds the rows again.
class pyramidBattleSubMatchGroupInfoView : public touchBaseView {
 public:
  void ctor(const Args&) override {
    showTitle(*this, "");
    for (auto [name, key] : {std::pair{"Text_Rank", "Seasonfight_text_24"},
                             std::pair{"Text_Kingdom", "common_text_479"},
                             std::pair{"Text_Abbr_Name", "common_text_171"},
                             std::pair{"Text_Power", "common_text_090"}})
      setChildText(*header_, name, i18n(key));
    // Stays hidden until data has arrived, so that waiting for the answer doesn't look like an
    // area without alliances.
    none_->setVisible(false);
    template_->setVisible(false);
    for (auto [tag, key] :
         {std::pair{A_GROUP, "Seasonfight_text_04"}, std::pair{B_GROUP, "Seasonfight_text_05"},
          std::pair{C_GROUP, "Seasonfight_text_06"}}) {
      tab(tag).setTitle(i18n(key));
      if (!gzym()) tab(tag).setImages("alliance_btn_dark.png", "", "common_btn_blue_long.png");
      bindClick(tab(tag), [this, tag = tag] {
        selectedGroupTag = tag;
        refreshView();
      });
    }
    updateButtonState();
    // Only creates the list. Its items and the size of its rows follow at the first refreshView.
    list_ = createView<ctGridScroll>(&node().at("ScrollView_Team"));
  }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_HC_SUB_MATCH_TEAM_INFO",
                    [this](const Table& m) {
                      // The answer names the area it was asked for. One for a different area is
                      // dropped, or it would replace the list under the wrong title.
                      if (m["clientData"].integer() != groupIndex) return;
                      dataList = m["arrRank"].table();
                      refreshView();
                    });
  }

  using touchBaseView::initData;
  void initData(const Args& data) override {
    // Set before the request, because the request and the check of its answer both use it.
    groupIndex = data[0].integer();
    awaitContents(*this, node().at("ScrollView_Team"), [this] {
      return module<pyramidNewPostSeasonWarCtrl>().reqPwHcGetGroupInfo(groupIndex);
    });
  }

 private:
  Button& tab(int tag) { return node().at<Button>("Button_Group_" + std::to_string(tag)); }

  void refreshView() {
    showTitle(*this, i18n("Seasonfight_text_48", {{"num", groupIndex}}));
    // Entries under NONE mean that the area isn't split yet. That list is then shown whatever tab
    // was selected.
    const bool isOneList = !dataList[std::to_string(NONE)].table().isEmpty();
    if (isOneList) selectedGroupTag = NONE;
    const Place& place = isOneList ? kOneList : kThreeLists;
    header_->setY(place.header);
    list_->node().setY(place.list);
    list_->node().setSize(place.size);
    tabs_->setVisible(!isOneList);

    const std::vector<Row> rows = this->rows();
    none_->setVisible(rows.empty());
    Table items;
    for (const Row& row : rows) items.push(Table{{"data", row.index}});
    // Has to be replaced before init or setNewTable, since the callback that makes the cells looks
    // its row up here: index 1 is rows_[0].
    rows_ = rows;
    // The list is set up once, with its callback and row size; later calls only exchange the
    // items.
    if (!isShown_) {
      isShown_ = true;
      list_->init(
          items,
          [this](const Value& index, int) {
            return createSingle(rows_[std::size_t(index.integer() - 1)]);
          },
          kRow);
      list_->begin2Run();
    } else {
      list_->setNewTable(items);
    }
    if (selectedGroupTag != NONE) updateButtonState();
  }

  // Builds the rows of the selected group. Teams for which bDrawArea is false are left out, and a
  // group without data gives an empty result, which brings up the tip.
  std::vector<Row> rows() const {
    std::vector<Row> rows;
    for (const Value& entry : dataList[std::to_string(selectedGroupTag)].table().values()) {
      const PyramidTeam team = entry;
      if (!team.bDrawArea()) continue;
      const Value kid = entry["nKid"];
      rows.push_back({team.nJoinRank(), isMyAlliance(kid, team.nAid()),
                      "K:" + (kid.isNothing() ? "???" : kid.text()),
                      VornDWrapAllianceName(team.abbr(), team.aName()),
                      thousandsText(team.nJoinPower())});
    }
    // Stable, so that teams of equal rank keep the order they have in the data.
    std::ranges::stable_sort(rows, {}, &Row::rank);
    // Numbered only after sorting. Ranks 2, 5, 5 get the indexes 1, 2, 3, so an index is a place
    // in the list and not a rank.
    for (std::size_t i = 0; i < rows.size(); ++i) rows[i].index = int(i) + 1;
    return rows;
  }

  // The selected tab takes no touches, so a second tap on it doesn't build the same list again.
  void updateButtonState() {
    for (int tag : {A_GROUP, B_GROUP, C_GROUP}) {
      tab(tag).setTouchEnabled(tag != selectedGroupTag);
      VornDSetTapButtonTextColor(tab(tag));
    }
  }

  Ref<Node> createSingle(const Row& row) const {
    // The template itself stays hidden, so its copy has to be made visible.
    Ref<Node> cell = template_->clone();
    cell->setVisible(true);
    VornDSetRankNodeDisplay(cell->at("Node_rank"), row.rank, {.notUseSpecailRank = true});
    Text& name = cell->at<Text>("Text_Abbr_name");
    name.setText(row.abbr);
    setChildText(*cell, "Text_Kingdom_name", row.kingdomName);
    setChildText(*cell, "Text_Power", row.power);
    // Since index starts at 1, the second, fourth and sixth rows have the background, and so on
    // down the list.
    cell->at("Panel_Bg").setVisible(row.index % 2 == 0);
    cell->at("Sprite_Is_My_Alliance").setVisible(row.isMyAlliance);
    return cell;
  }

  int groupIndex = 0;              // number of the area
  int selectedGroupTag = A_GROUP;  // the group whose list is shown
  Table dataList;                  // PyramidTeams, by the group's number as text
  // The rows on show, in the order of their index; the list's callback reads them.
  std::vector<Row> rows_;
  bool isShown_ = false;
  Handle<ctGridScroll> list_;
  Child<Node> header_{this, "Image_centerBar"}, tabs_{this, "Node_Category_Btn"},
      template_{this, "Panel_Template"};
  Child<Text> none_{this, "Text_No_Alliance_Tip"};
};

VIEW_CLASS(pyramidBattleSubMatchGroupInfoView, .height = 1136);
// The state is set before the view gets its area, so that its request is made in that state.
VIEW_SAMPLE(pyramidBattleSubMatchGroupInfoView, [] {
  module<pyramidNewPostSeasonWarCtrl>().setState(ePyramidWarState::DOUBLE_LOST);
  return Args{3};
});
VIEW_PHASE(pyramidBattleSubMatchGroupInfoView, draw, [] {
  module<pyramidNewPostSeasonWarCtrl>().setState(ePyramidWarState::DRAW_LOTS);
  module<pyramidNewPostSeasonWarCtrl>().setProgress({{"areaId", 3}});
  return Args{3};
});
VIEW_PHASE(pyramidBattleSubMatchGroupInfoView, empty, [] { return Args{99}; });
