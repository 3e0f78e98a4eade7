// The second edition's city: its buildings stand on tiles.
#include "app/scene/cityView.h"

class newCityView : public cityView {
 public:
  std::string_view nickName() const override { return "mainCityView"; }

 protected:
  std::optional<Point> tileOf(const Building& building) const override {
    if (!building.table.has("x")) return {};  // one of the first edition's
    return Point{double(building.x()), double(building.y())};
  }
};

VIEW_CLASS(newCityView);
VIEW_SAMPLE(newCityView, [] { return Args{}; });
