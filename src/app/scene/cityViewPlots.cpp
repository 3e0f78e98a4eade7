// The free plots, on which the player builds, or to which they move a building.
#include "app/common/panels/panelFactory.h"
#include "app/constdef/city/buildDef.h"
#include "app/scene/cityArt.h"
#include "app/scene/cityView.h"
#include "app/state/city/buildPlots.h"

namespace {

void buildOn(int slot) {
  Handle<basePanel> list = VornDCreatePanel("buildCreatePanel");
  if (list) list->call("setBuildTypeAndData", {BUILD_TYPE::OUTER, slot});
  list->show();
}

}  // namespace

void cityView::refreshPlots() {
  // plots_ is emptied before addPlot fills it again, so a repeated refresh leaves no old plots
  // behind.
  for (const Ref<Node>& plot : std::exchange(plots_, {})) plot->removeFromParent();
  for (const BuildPlot& plot : buildPlots::free())
    addPlot({plot.x(), plot.y()}, own([this, slot = plot.index()] {
              // A move uses up the tap, and false tells addPlot's handler to stop there. Without
              // move mode or a chosen building, the tap opens the building list.
              if (moveToSlot(slot)) return false;
              buildOn(slot);
              return true;
            }));
}

void cityView::showPlot(int slot) {
  // Does nothing if the slot isn't among the free plots.
  for (const BuildPlot& plot : buildPlots::free())
    if (plot.index() == slot) showPlace(cityArt::place(plot.x(), plot.y()));
}

void cityView::showPreview(int slot, BuildingId bid) {
  constexpr double kOpacity = 170;
  // At most one preview exists, and asking for a slot that isn't free just removes the old one.
  hidePreview();
  for (const BuildPlot& plot : buildPlots::free()) {
    if (plot.index() != slot) continue;
    preview_ = cityArt::picture(Key::of(bid).text());
    preview_->setPosition(cityArt::place(plot.x(), plot.y()));
    preview_->setOpacity(kOpacity);
    // One above the plot's own picture, which addPlot puts at the plain depth of the same place.
    objects_->addChild(preview_, cityArt::depth(preview_->position()) + 1);
  }
}

void cityView::hidePreview() {
  if (preview_) preview_->removeFromParent();
  preview_ = nullptr;
}

Ref<Sprite> cityView::addPlot(Point tile, Fn<bool()> tapped) {
  Ref<Sprite> plot = cityArt::picture("plot");
  plot->setPosition(cityArt::place(tile.x, tile.y));
  plot->onClick(own([this, tapped = std::move(tapped), place = plot->position()] {
    if (!tapped()) return;
    select(nullptr);
    showPlace(place);
  }));
  objects_->addChild(plot, cityArt::depth(plot->position()));
  plots_.push_back(plot);
  return plot;
}
