#include "app/common/effects/drawingNodes.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/rowAlignment.h"
#include "app/constdef/gameIDDef.h"
#include "app/game/items/store/castleLevelUpView.h"
#include "app/state/shop/rechargeRead.h"
#include "engine/layout/timeline.h"
#include "engine/widgets/scrollView.h"

class zym_castleLevelUpView : public castleLevelUpView {
 protected:
  void initCfg() override { bwSingleH = 90; }

  void initUi() override {
    VornDSetArrFillType({&node().at("Image_bg"), &node().at("Image_bg_2")}, Image::Fill::Tile);
    node().at("Image_bg").setOpacity(153);
    img_castle->setFrame("banner/banner_castlelv_gift2.png");
    playTimeline(node(), className());
  }

  // Replaces the banner with the gift's own background, which shows its contents better.
  void initData() override {
    castleLevelUpView::initData();
    const Value page = rechargeRead::getPageViewData(curGiftID);
    if (!page.isNothing())
      img_castle->setFrame(VornDCheckPNG(page["activeBg"].text(), gDefaultPNG::ACTIVITY_BG));
  }

  void layoutNodeAtOnce() override {
    VornDAlignNodeArray({text_atonce.get(), sprite_gold.get(), text_gold.get()}, VornDFIsRA(),
                        {2, 4});
  }

  void initAwards(const Table& rewards) override { placeAwards(rewards, 65, 100, 45); }
};

VIEW_OVERLAY(castleLevelUpView, .height = 1136);
