// The first edition's city: its buildings stand in slots, and new ones go into free slots.
#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/city/buildDef.h"
#include "app/scene/cityArt.h"
#include "app/scene/cityView.h"
#include "app/state/base/configTable.h"
#include "engine/scene/action.h"

namespace {

constexpr ConfigTable slots("citySlots"), areas("cityArea");
constexpr Color kClosed{120, 120, 130};

bool isClosed(const Value& area) {
  return !area.isNothing() && !playerCity().isGroundOpen(area.integer());
}

// The tile of a slot or an area.
Point tileOfSlot(const Table& slot) {
  Table at = slot["at"].table();
  return {at[1].num(), at[2].num()};
}

}  // namespace

class mainCityView : public cityView {
 public:
  std::string_view nickName() const override { return "newCityView"; }

  void onMessageListener() override {
    cityView::onMessageListener();
    VornDAddMessage(this, "MESSAGE_MAINCITYVIEW_SHOW_LOCKAREA_REQ_LOADING",
                    [this](const Table& m) { showOpening(m["areaid"].integer()); });
  }

 protected:
  std::optional<Point> tileOf(const Building& building) const override {
    if (!slots.has(building.index())) return {};
    return tileOfSlot(slots.row(building.index()));
  }

  void refreshPlots() override {
    cityView::refreshPlots();
    closed_.clear();
    for (const auto& [id, area] : areas.rows())
      if (isClosed(Value(id).integer())) addClosedArea(Value(id).integer(), area.table());
  }

 private:
  // Adds an area that the player can unlock.
  void addClosedArea(int id, const Table& area) {
    constexpr double kWider = 1.5;
    const Ref<Sprite> ground = addPlot(tileOfSlot(area), [id] {
      openPanel("buildCreateInfoPanel", {id, BUILD_OPERATE_TYPE::UNLOCK});
      return true;
    });
    ground->setScale(kWider);
    ground->setColor(kClosed);
    Sprite* lock = ground->add(make<Sprite>("icon_lock.png"));
    lock->setPosition(ground->width() * ground->anchor().x, ground->height() * ground->anchor().y);
    ground->setTag(id);
    closed_.push_back(ground);
  }

  // Makes the area blink after the player has asked the server to unlock it.
  void showOpening(int area) {
    constexpr double kBeat = 0.4;
    constexpr int kBeats = 12;
    for (const Ref<Node>& plot : closed_)
      if (plot->tag() == area)
        plot->run(
            repeat(kBeats, sequence({tintTo(kBeat, {255, 255, 255}), tintTo(kBeat, kClosed)})));
  }

  std::vector<Ref<Node>> closed_;  // areas, tagged with their ids
};

VIEW_CLASS(mainCityView);
VIEW_SAMPLE(mainCityView, [] { return Args{}; });
