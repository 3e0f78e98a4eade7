// The first edition's city: its buildings stand in slots, and one may build where a slot is free.
#include "app/common/gameMessageManager.h"
#include "app/scene/cityArt.h"
#include "app/scene/cityView.h"
#include "app/state/configTable.h"

namespace {

constexpr ConfigTable slots("citySlots");

Point tileOfSlot(const Table& slot) {
  Table at = slot["at"].table();
  return {at[1].num(), at[2].num()};
}

}  // namespace

class mainCityView : public cityView {
 public:
  std::string_view nickName() const override { return "newCityView"; }

 protected:
  std::optional<Point> tileOf(const Building& building) const override {
    if (!slots.has(building.index())) return {};
    return tileOfSlot(slots.row(building.index()));
  }

  void refreshPlots() override {
    for (const Ref<Node>& plot : plots_) plot->removeFromParent();
    plots_.clear();
    for (const auto& [index, slot] : slots.rows()) {
      int number = Value(index).integer();
      if (slot["bid"].isNumber() || buildingInSlot(number)) continue;
      Point tile = tileOfSlot(slot.table());
      Ref<Sprite> plot = cityArt::picture("plot");
      plot->setPosition(cityArt::place(tile.x, tile.y));
      plot->onClick([number] {
        VornDSendMessage("MESSAGE_MAINCITYVIEW_BUILD_CREATE_POINT", {{"key", number}});
      });
      objects().addChild(plot, cityArt::depth(plot->position()));
      plots_.push_back(plot);
    }
  }

 private:
  std::vector<Ref<Node>> plots_;
};

VIEW_CLASS(mainCityView);
VIEW_SAMPLE(mainCityView, [] { return Args{}; });
