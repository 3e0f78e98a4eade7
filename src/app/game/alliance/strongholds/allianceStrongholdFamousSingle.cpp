// A famous city on the map: who holds it, how far away it is, and what it yields.
#include <cmath>

#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/layoutCells.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/basePanel.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/facade/city/cityBuildings.h"
#include "app/facade/items/rewardEventItem.h"
#include "app/facade/world/navigation.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceRelationCtrl.h"
#include "app/state/world/famousCityRead.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/pictures/sprite.h"

namespace {

// The part of the server's record that this cell reads. Name, picture and coordinates aren't in
// it; they are looked up by `id` through famousCityRead.
struct FamousCity : Record {
  RECORD(FamousCity)
  FIELD(int, id)
  FIELD(long long, ownerAid)  // 0 when nobody holds the city
  FIELD(std::string, allianceAbbr)
  FIELD(std::string, allianceName)
  FIELD(Table, specialRwd)  // {id, count}, or empty
};

constexpr Color kNobody{0, 0, 0}, kLink{22, 92, 12};
// The height of the clickable area over the coordinates; its width follows the text.
constexpr double kPlaceHeight = 44;

}  // namespace

// A cell that is filled by initData. The constructor only binds the jump, whose handler reads the
// city at the time of the click, so it follows whatever record was set last.
class allianceStrongholdFamousSingle : public basePanelEx {
 public:
  void initData(const Args& data) override {
    // The record has to be stored first, because all the steps below read it.
    city_ = data[0];
    setChildText(node(), "Text_name", i18n(famousCityRead::getFamousCityName(city_.id())));
    showPlace();
    showOwner();
    showReward();
    node().at<Image>("Image_city").setFrame(famousCityRead::getFamousCityImage(city_.id()));
  }

 protected:
  void ctor(const Args&) override {
    bindClick(*jump_, own([this] {
      const Table tile = famousCityRead::getFamousCityCoordinateById(city_.id());
      // Jumps to the city's tile and then removes the panels, so that the map isn't left covered.
      VornDGotoWorldMapPoint(tile, true);
      VornDRemoveAllPrePanelFromManager(this);
    }));
  }

 private:
  void showPlace() {
    const Table tile = famousCityRead::getFamousCityCoordinateById(city_.id());
    const CityTile home = gGetCityPos();
    // The straight distance from the player's city, rounded up to whole tiles. From (100, 100) to
    // (103, 105) it is 5.83, shown as 6.
    const double way = std::ceil(std::hypot(tile["x"].num() - home.x, tile["y"].num() - home.y));
    Text& place = node().at<Text>("Text_pos");
    place.setText(i18n("common_text_465", tile) + "   " + i18n("AllianceArea_text_116") +
                  i18n("common_text_489", {{"distance", way}}));
    // The underline and the button are fitted to the finished text, so both steps must stay after
    // setText.
    VornDDrawTextUnderLine(place, kLink);
    // The text's own width doesn't include its scale: 200 wide at a scale of 0.8 needs a button of
    // 160.
    jump_->setSize(place.width() * place.scale(), kPlaceHeight);
  }

  void showOwner() {
    Text& owner = node().at<Text>("Text_owner");
    const long long aid = city_.ownerAid();
    // An id of 0 means that nobody holds the city, which has its own text and the colour kNobody.
    if (!aid) {
      owner.setText(i18n("common_text_1450"));
    } else if (!city_.allianceAbbr().empty() && !city_.allianceName().empty()) {
      // For the sample below this gives "(HBL)" followed by the translated text with "Harbour
      // Lights".
      owner.setText("(" + city_.allianceAbbr() + ")" +
                    i18n("AllianceArea_text_38", {{"allianceName", city_.allianceName()}}));
    }
    // The colour depends on the id alone, not on the names. An alliance without a known relation
    // counts as relation 0.
    owner.setTextColor(
        aid ? worldMapDefine::getBuildingNameColorGzym(
                  aid == module<allianceMgr>().getOwnTeamID(),
                  module<allianceRelationCtrl>().getRelationTypeWith(aid).value_or(0))
            : kNobody);
  }

  void showReward() {
    const Table reward = city_.specialRwd();
    // The item is fetched even when there is no reward, because it then has to be hidden together
    // with its caption. It is given data only if there is some.
    auto item = cellChild<rewardEventItem>(node(), "CCS_rewardEventItem_reward");
    node().at("Text_reward").setVisible(!reward.isEmpty());
    item.node()->setVisible(!reward.isEmpty());
    // The record calls the fields `id` and `count`, while the item expects `itemID` and `num`.
    if (!reward.isEmpty()) item->initData({{"itemID", reward["id"]}, {"num", reward["count"]}});
  }

  FamousCity city_;
  Child<Node> jump_{this, "Button_jump"};
};

VIEW_CLASS(allianceStrongholdFamousSingle, .isPart = true);
VIEW_SAMPLE(allianceStrongholdFamousSingle, [] {
  return Args{Table{{"id", 1},
                    {"ownerAid", module<allianceMgr>().getOwnAid()},
                    {"allianceAbbr", "HBL"},
                    {"allianceName", "Harbour Lights"},
                    {"specialRwd", Table{{"id", 200101}, {"count", 12}}}}};
});
