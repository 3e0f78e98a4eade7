/*
 * Fills one row of the shop list with two cells that are created once and then reused for whatever
 * goods initData passes. The cells get a pointer back to the row and ask it to open or close the
 * item tip, so the two of them share the single tip kept in tips_.
 */
#include "app/game/items/bag/shopFloor.h"

#include "app/common/dialogs/tipPlacement.h"
#include "app/common/language/mirroring.h"
#include "app/constdef/edition.h"
#include "app/constdef/uiGroupIDDefine.h"
#include "engine/pictures/sprite.h"

VIEW_CLASS(shopFloor);

namespace {

constexpr double kWidth = 640, kCellsY = -15;

Ref<Image> background() {
  if (gzym()) return make<Image>("zym_common_fgx2.png");
  auto strip = make<Image>("common_dibiao.png");
  strip->setCapInsets({0, 3, 22, 77});
  strip->setSize({kWidth, 83});
  strip->setOpacity(127.5);
  return strip;
}

}  // namespace

Ref<Node> shopFloor::makeNode(const ViewTarget& target) {
  return target.node ? target.node : make<Node>("shopFloor");
}

void shopFloor::ctor(const Args&) {
  Image* ground = node().add(background());
  ground->setAnchor(0.5, 1);
  ground->setPosition(kWidth / 2, 0);
  ground->setGroupID(gBagViewGroupIdDefine::GROUPID_SHOP_FRAME_BG_NODE);
  // Positions for right-to-left languages, which are mirrored for the others.
  const double places[] = {gzym() ? 615.0 : 640.0, gzym() ? 315.0 : 320.0};
  for (int i = 0; i < 2; ++i) {
    cells_[i] = createView<shopSingleItem>();
    cells_[i]->node().setPosition(VornDFPoint(places[i], kCellsY, kWidth));
    // A cell stays hidden until initData has a good for it.
    cells_[i]->node().setVisible(false);
    node().addChild(cells_[i].node());
  }
}

void shopFloor::initData(const Table& goods, ScrollView* listView) {
  goods_ = goods;
  for (int i = 0; i < 2; ++i) {
    shopSingleItem& cell = *cells_[i];
    const bool isThere = i < goods.size();
    cell.node().setVisible(isThere);
    if (!jumpItemId_.isNothing()) cell.setShowEfItemID(jumpItemId_);
    if (!isThere) continue;
    // The goods count from 1 and the cells from 0, so cells_[0] shows goods[1].
    cell.initData(goods[i + 1]);
    cell.setFloor(this, listView);
  }
}

// Does nothing while a tip is open, so closeItemInfo must run before another item can be shown. An
// id that isn't the first good's is taken to belong to the second cell.
void shopFloor::openItemInfo(ItemId itemID) {
  if (tips_) return;
  shopSingleItem& cell = *cells_[goods_[1]["itemId"] == itemID ? 0 : 1];
  tips_ = VornDCreatePanel("commonItemTips");
  tips_->initData({itemID});
  VornDFAutoAlignCommonItemTipsEx(&node(), cell.getImgBg(), *tips_);
}

void shopFloor::closeItemInfo() {
  if (tips_) tips_->node().removeFromParent();
  // Emptying the handle is what lets the next openItemInfo through.
  tips_ = {};
}
