/*
 * Fills a row with one copy of a template node per resource and keeps the counts current.
 * setResources() builds the row and remembers each copy in items_, and refresh() only rewrites the
 * texts of those copies. A derived class such as commonGoldTop chooses other resources by calling
 * setResources() from its own constructor hook.
 */
#include "app/facade/costs/commonResBanner.h"

#include <algorithm>

#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/gameIDDef.h"
#include "app/state/city/cityBase.h"
#include "app/state/items/resDesRead.h"
#include "app/state/player/lordInfoCtrl.h"
#include "engine/pictures/sprite.h"

VIEW_CLASS(commonResBanner);
VIEW_OPERATION(commonResBanner, getResIcon);

namespace {

// Counts come from two places, which is why the banner listens to a message for each: the player's
// currencies and the city's resources.
double countOf(int id) {
  return lordInfoCtrl::isCurrency(id) ? module<lordInfoCtrl>().currency(id)
                                      : playerCity().getResCount(id);
}

}  // namespace

void commonResBanner::ctor(const Args&) {
  setResources({gIDDef::FOOD, gIDDef::WOOD, gIDDef::IRON, gIDDef::GOLD});
}

void commonResBanner::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_RESOURCE_UPDATE", [this](const Table&) { refresh(); });
  VornDAddMessage(this, "MESSAGE_LORDINFO_UPDATE_BASE", [this](const Table&) { refresh(); });
  refresh();
}

// Can be called again: the old copies are removed first. The template stays hidden and serves only
// for cloning.
void commonResBanner::setResources(const std::vector<int>& ids) {
  for (const Item& item : items_) item.node->removeFromParent();
  items_.clear();
  template_->setVisible(false);
  // Four resources in a banner of 400 get 100 each, with middles at 50, 150, 250 and 350. A copy
  // 125 wide is then scaled to 0.8; narrower ones are never enlarged.
  double width = node().width() / double(ids.size());
  for (std::size_t i = 0; i < ids.size(); ++i) {
    Ref<Node> made = template_->clone();
    made->setVisible(true);
    made->setX(VornDFPosXForRight(width * (double(i) + 0.5), node().width()));
    made->setScale(std::min(1.0, width / made->width()));
    if (auto* icon = dynamic_cast<Image*>(made->find("Image_icon")))
      icon->setFrame(resDesRead::getSIcon(ids[i]));
    template_->parent()->addChild(made);
    // The plain pointer to the text stays valid because the same entry holds the node that
    // contains it. It is null if the template has no such text, and refresh() skips it then.
    items_.push_back({ids[i], made, dynamic_cast<Text*>(made->find("Text_count"))});
  }
  refresh();
}

void commonResBanner::refresh() {
  for (const Item& item : items_)
    if (item.count) item.count->setText(VornDConvertNumberWithUnit(countOf(item.id)).text());
}

Ref<Node> commonResBanner::getResIcon(ResourceId resourceId) {
  for (const Item& item : items_)
    if (item.id == resourceId.integer()) return Ref<Node>(item.node->find("Image_icon"));
  return nullptr;
}
