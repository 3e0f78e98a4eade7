// The second edition's city: its buildings stand on tiles.
#include "app/scene/cityView.h"
#include "app/state/city/buildPlots.h"

class newCityView : public cityView {
 public:
  std::string_view nickName() const override { return "mainCityView"; }

 protected:
  std::optional<Point> tileOf(const Building& building) const override {
    if (!building.table.has("x")) return {};  // the first edition's buildings have no tiles
    return buildPlots::tile(building.x(), building.y());
  }
};

VIEW_CLASS(newCityView);
VIEW_SAMPLE(newCityView, [] { return Args{}; });
