// A test screen for automatic fights.
#include "app/common/nodes/clicks.h"
#include "app/common/panels/basePanel.h"
#include "app/game/wars/autoFight/autoBaseMap.h"
#include "app/scene/mapPane.h"
#include "engine/pictures/sheetUse.h"
#include "engine/scene/stage.h"

namespace {

constexpr Size kField{960, 1440};
constexpr double kFarthest = 0.75, kNearest = 1.35;

}  // namespace

class autoFightMapView : public basePanel {
 protected:
  void ctor(const Args&) override {
    bindBtnClose();
    Ref<mapPane> pane = make<mapPane>();
    const Display& display = Stage::get().display();
    pane->setSize(display.width, display.height);
    pane->setZoomRange(kFarthest, kNearest);
    pane->setArea({0, 0, kField.width, kField.height});
    node().at("Node_field").addChild(pane);
    Ref<autoBaseMap> map = make<autoBaseMap>();
    // Puts the centre of the map on the centre of the field, which `show` then places in the
    // middle of the screen. The coordinates are negative if the map is larger than the field.
    map->setPosition((kField.width - map->width()) / 2, (kField.height - map->height()) / 2);
    pane->map().addChild(map);
    pane->show({kField.width / 2, kField.height / 2}, {display.width / 2, display.height / 2}, 1);
    // The groups search and march as soon as the map is made; the button only starts the loss of
    // lives.
    bindClick(node().at("Button_star"), [map = map.get()] { map->starWar(); });
  }

 private:
  SheetUse soldiers_{"art/battle/soldiers"};
};

VIEW_CLASS(autoFightMapView);
VIEW_SAMPLE(autoFightMapView, [] { return Args{}; });
