// The first edition's city: its buildings stand in slots, and one may build where a slot is free.
#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/buildDef.h"
#include "app/scene/cityArt.h"
#include "app/scene/cityView.h"
#include "app/state/base/configTable.h"

namespace {

constexpr ConfigTable slots("citySlots");
constexpr double kPreviewOpacity = 170;

Point tileOfSlot(const Table& slot) {
  Table at = slot["at"].table();
  return {at[1].num(), at[2].num()};
}

// Every inner building has its own slot, so what is free is an outer one.
void buildOn(int slot) {
  Handle<basePanel> list = VornDCreatePanel("buildCreatePanel");
  if (list) list->call("setBuildTypeAndData", {BUILD_TYPE::OUTER, slot});
  list->show();
}

}  // namespace

class mainCityView : public cityView {
 public:
  std::string_view nickName() const override { return "newCityView"; }

  void onMessageListener() override {
    cityView::onMessageListener();
    VornDAddMessage(this, "MESSAGE_MAINCITYVIEW_ADD_BUILD_PREVIEW",
                    [this](const Table& m) { showPreview(m["index"].integer(), m["bid"]); });
    VornDAddMessage(this, "MESSAGE_MAINCITYVIEW_REMOVE_BUILD_PREVIEW_NEW",
                    [this](const Table&) { hidePreview(); });
  }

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
      plot->onClick(own([this, number, place = plot->position()] {
        if (moveToSlot(number)) return;
        buildOn(number);
        showPlace(place);
      }));
      objects().addChild(plot, cityArt::depth(plot->position()));
      plots_.push_back(plot);
    }
  }

 private:
  // How a building would look on a free slot.
  void showPreview(int slot, const Value& bid) {
    hidePreview();
    if (!slots.has(slot)) return;
    Point tile = tileOfSlot(slots.row(slot));
    preview_ = cityArt::picture(Key::of(bid).text());
    preview_->setPosition(cityArt::place(tile.x, tile.y));
    preview_->setOpacity(kPreviewOpacity);
    objects().addChild(preview_, cityArt::depth(preview_->position()) + 1);
  }
  void hidePreview() {
    if (preview_) preview_->removeFromParent();
    preview_ = nullptr;
  }

  std::vector<Ref<Node>> plots_;
  Ref<Node> preview_;
};

VIEW_CLASS(mainCityView);
VIEW_SAMPLE(mainCityView, [] { return Args{}; });
