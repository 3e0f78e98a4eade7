// The second edition's page of quests: lower rows, and an animated emblem of the league.
#include "app/common/language/mirroring.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/nodes/screenFit.h"
#include "app/common/panels/panelFactory.h"
#include "app/game/alliance/mobilization/allianceTaskQuest.h"

class zym_allianceTaskQuest : public allianceTaskQuest {
 protected:
  void initCfg() override {
    // Only the height and offset of a row are set here.
    singleHeight = 139;
    singleOffsetY = -4;
  }
  void initUI() override { setTiled(node().at("Image_8")); }

  Handle<eventCommonTaskSingle> createEventItem(const Table& itemData) override {
    auto card = createView<eventCommonTaskSingle>(ViewTarget("allianceTaskSingle"));
    card->initData({itemData});
    for (const auto& reward : card->getRewardItem()) {
      Node& item = reward->node();
      // The shift adds to the item's present position, so a second pass over the same card would
      // move it again.
      item.setPosition(item.x() + (VornDFIsRA() ? 15 : -15), item.y() - 10);
    }
    return card;
  }

  void leagueShown(const Header& header) override {
    node().at("imgIcon").setVisible(false);
    showEmblem("allianceIconEffectNode" + std::to_string(header.league));
    const Node& bar = node().at("lodingbarProgress");
    const double filled = bar.width() * header.percent / 100;
    // The particle marks the end of the filled part: with a bar 200 wide at 40 percent it sits 80
    // from the bar's x, to the left when VornDFIsRA() holds.
    node().at("Particle_1").setX(bar.x() + (VornDFIsRA() ? -filled : filled));
    Node& stage = node().at("Text_stage");
    for (auto [name, side] : {std::pair{"Image_left", -1}, {"Image_right", 1}}) {
      Node& ornament = node().at(name);
      // The ornaments flank the stage text, so its width must be final by now. A text 100 wide and
      // an ornament 30 wide give 50 + 15 + 10, so x is -75 and 75.
      ornament.setX(side * (stage.width() / 2 + ornament.width() / 2 + kOrnamentGap));
    }
    priceShown();
  }

  void priceShown() override { VornDToCenter(&node().at("Node_9"), 0, VornDFIsRA()); }

 private:
  static constexpr double kOrnamentGap = 10;

  void showEmblem(const std::string& layout) {
    Node& place = node().at("Node_icon");
    Node* emblem = place.child("icon_effect");
    // The node is looked up by the name given below, so later calls restart the animation on it
    // instead of adding a second emblem. If no node can be made, the place stays empty.
    if (!emblem) {
      Ref<Node> made = VornDCreateCSBNode(layout);
      if (!made) return;
      made->setName("icon_effect");
      place.addChild(made);
      emblem = made.get();
    }
    VornDCreatAnimation(layout, emblem);
  }
};

VIEW_OVERLAY(allianceTaskQuest);
