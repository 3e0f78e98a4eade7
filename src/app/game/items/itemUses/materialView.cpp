/*
 * Fills a window with the picture, name and description of one item and a sideways row of cells
 * for the materials it needs. The derived view calls prepare for the captions and clicks, then
 * fill, which builds the cells and ends with updateView. Button taps come back through pressed.
 * The cells in tableMaterialSingle_ are also what enoughFor counts with, so it has a useful result
 * only after fill.
 */
#include "app/game/items/itemUses/materialView.h"

#include <algorithm>

#include "app/common/effects/effectNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/state/items/itemDesRead.h"

namespace {

constexpr double kRowWidth = 615, kPitch = 123, kRowY = 125;

}  // namespace

void materialView::prepare(const Texts& texts) {
  showTitle(*this, i18n(texts.title));
  setChildText(node(), "Text_title2", i18n(texts.about));
  picture_ = extendedChild<commonItems>(*this, "CCS_commonItems_item");
  picture_->setCountVisible(false);
  list_->setBounces(false);
  one_->setTitle(i18n(texts.one));
  all_->setTitle(i18n(texts.all));
  bindClick(*one_, [this] { pressed(false); });
  bindClick(*all_, [this] { pressed(true); });
}

void materialView::fill(ItemId itemId, const Table& materials, double nameWidth) {
  curItemID_ = itemId;
  list_->setInnerSize({std::max(kRowWidth, kPitch * materials.size()), list_->height()});
  // Centres a short row. Three materials take 369 of 615, so the row starts at 123 and the cell
  // centres lie at 184.5, 307.5 and 430.5. From five materials on this is 0, and six widen the
  // inner area to 738.
  const double left = std::max(0.0, (kRowWidth - kPitch * materials.size()) / 2);
  for (const Value& material : materials.values()) {
    tableMaterialSingle_.push_back(createView<itemCompoundSingle>());
    list_->addChild(tableMaterialSingle_.back().node());
    tableMaterialSingle_.back()->node().setPosition(
        VornDFPosXForRight(left + (double(tableMaterialSingle_.size()) - 0.5) * kPitch,
                           list_->innerSize().width),
        kRowY);
    tableMaterialSingle_.back()->setMaterial(material, *this, *list_);
  }
  picture_->initData({{"itemID", itemId}});
  Text& name = node().at<Text>("Text_name");
  name.setText(itemDesRead::getName(itemId));
  VornDAutoScaleLabel(&name, nameWidth);
  setChildText(node(), "Text_des", itemDesRead::getDes(itemId));
  updateView();
}

double materialView::enoughFor() {
  // The scarcest material decides: merge counts of 7 and 3 give 3. The large start value only has
  // to exceed real counts, and a window without cells gives 0.
  double times = tableMaterialSingle_.empty() ? 0 : 1e9;
  for (const auto& material : tableMaterialSingle_)
    times = std::min(times, material->getMergeCount());
  return times;
}

void materialView::playUseEffect() {
  Node& item = picture_->node();
  // The effect stays on the picture under its name, so playing it again restarts that node instead
  // of stacking a second one.
  if (Node* effect = item.child("et_bag_node")) return VornDResetEffectNode(effect);
  const Point middle{item.width() / 2, item.height() / 2};
  Ref<Node> effect = VornDCreateEffectNode({{.plist = "et_bag_itemuse_01.plist", .pos = middle},
                                            {.plist = "et_bag_itemuse_02.plist", .pos = middle},
                                            {.plist = "et_bag_itemuse_03.plist", .pos = middle}},
                                           "effect_old/Item_effect/");
  effect->setName("et_bag_node");
  item.addChild(effect);
}
