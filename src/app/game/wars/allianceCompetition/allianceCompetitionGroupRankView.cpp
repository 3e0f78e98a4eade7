// The standings of the alliance's group.
#include <tuple>

#include "app/common/language/i18n.h"
#include "app/common/nodes/labels/styledLabels.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/game/wars/allianceCompetition/competitionParts.h"
#include "app/game/wars/allianceCompetition/groupStandings.h"
#include "app/state/alliance/allianceMgr.h"

// Draws one row for each place of an order that has already been worked out; nothing is sorted
// here. `initData` walks the places, finds each alliance in the first table by its id, and clones
// the hidden `Panel_single` for `rankSingle` to fill. The score comes from the place, while name,
// flag and kingdom come from the alliance.
class allianceCompetitionGroupRankView : public touchBaseView {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("showdown_tips_064"));
    node().at("Panel_single").setVisible(false);
  }

  // `data` holds the group's alliances by their ids, and their order as a list of `GroupPlace`.
  void initData(const Args& data) override {
    const List<GroupPlace> places = data[1].table();
    Node& rows = node().at("Node_rank");
    // Clears the rows of an earlier call, since the loop below only adds.
    rows.removeAllChildren();
    for (int place = 1; place <= places.size(); ++place) {
      Ref<Node> row = node().at("Panel_single").clone();
      row->setVisible(true);
      row->setAnchor(0, 1);
      // Rows hang from their top left corner and go downwards: place 1 is at 0, place 2 at -86,
      // place 3 at -172.
      row->setPosition(0, -kPitch * (place - 1));
      rows.addChild(row);
      rankSingle(*row, data[0][places[place].aid().text()], place, places[place].score());
    }
  }

 private:
  static constexpr double kPitch = 86;
  static constexpr int kMedals = 3;

  static void rankSingle(Node& row, const Value& alliance, int place, int score) {
    const Value info = alliance["baseShowData"]["allianceShowInfo"];
    row.at("Image_rank").showFrame(rankMedal(place, true));
    // The first three places are told apart by their medal alone. From place 4 on the number is
    // written as well.
    setChildText(row, "Text_index", place > kMedals ? std::to_string(place) : "");
    competitionParts::showFlag(row.at("Node_flag"), info);
    Text& name = row.at<Text>("Text_name");
    name.setText(competitionParts::allianceName(info));
    setChildText(row, "Text_kingdom", competitionParts::kingdomName(alliance["kid"]));
    setChildText(row, "Text_score", std::to_string(score));
    row.at("Image_own").setVisible(alliance["aid"].num() == module<allianceMgr>().getOwnAid());
  }
};

VIEW_CLASS(allianceCompetitionGroupRankView, .height = 960);

namespace {

Args sampleGroup() {
  Table alliances;
  List<GroupPlace> places;
  int score = 9;
  for (auto [aid, abbr, name] : {std::tuple{3100, "HBL", "Harbour Lights"},
                                 {3106, "NWW", "Northwind Watch"},
                                 {3131, "OAK", "Oak and Iron"},
                                 {3222, "SUN", "Sunward"},
                                 {3171, "RVR", "River Lords"},
                                 {3204, "ASH", "Ashen Crown"}}) {
    // Flag and colour are taken from the digits of the id, which keeps them between 1 and 10: 3131
    // gives flag 2 and colour 4.
    const Table info{{"abbr", abbr},
                     {"name", name},
                     {"flag", aid % 10 + 1},
                     {"allianceColour", aid / 10 % 10 + 1}};
    alliances.set(
        std::to_string(aid),
        Table{{"aid", aid}, {"kid", 12}, {"baseShowData", Table{{"allianceShowInfo", info}}}});
    places.push(Table{{"aid", aid}, {"score", score}});
    // The six scores come out as 9, 6, 3, 0, 0, 0, so the sample also shows alliances with equal
    // scores.
    score = std::max(0, score - 3);
  }
  return {alliances, places};
}

}  // namespace

VIEW_SAMPLE(allianceCompetitionGroupRankView, sampleGroup);
