// What a paid red packet contains besides its gold.
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/facade/items/rewardEventItem.h"
#include "app/state/chat/propCtrl.h"
#include "engine/widgets/scrollView.h"

// Builds its content once, in ctor, as a grid of cells, six in a row, filled with propCtrl's gifts
// in their order.
class redPacketGoodInfo : public touchBaseView {
 public:
  void ctor(const Args& params) override;
};

VIEW_CLASS(redPacketGoodInfo);
VIEW_SAMPLE(redPacketGoodInfo, [] { return Args{}; });

void redPacketGoodInfo::ctor(const Args&) {
  constexpr int kInRow = 6;
  constexpr double kPitch = 90;
  constexpr Size kInner{600, 330};
  showTitle(*this, i18n("common_text_3867"));
  bindClick(node().at("Button_ok"), [this] { closePanel(); });
  setChildText(node(), "Text_11", i18n("common_text_3483", {{"list", ""}}));
  ScrollView& list = node().at<ScrollView>("ScrollView_1");
  // Set before the loop, which measures the rows from the top of this area. The height is fixed
  // and holds three full rows of 90, which is 18 gifts.
  list.setInnerSize(kInner);
  const Table gifts = module<propCtrl>().getPaidPacketGifts();
  for (int i = 0; i < gifts.size(); ++i) {
    Handle<rewardEventItem> cell = createView<rewardEventItem>();
    cell->setItemStyle(rewardEventItem::Bare);
    // The table counts from 1.
    cell->initData(gifts[i + 1].table());
    cell->setScroll(&list);
    // Gives the middle of the cell: gift i = 7 is in column 1 and row 1, both from 0, so x is 135
    // and y is 135 below the top.
    const double x = kPitch * (i % kInRow) + kPitch / 2;
    cell.node()->setPosition(VornDFPosXForRight(x, list.width()),
                             list.innerSize().height - kPitch * (i / kInRow) - kPitch / 2);
    list.addChild(cell.node());
  }
}
