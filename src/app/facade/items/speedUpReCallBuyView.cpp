// Speeds up an army on the map with items.
#include "app/constdef/wholeDefine.h"
#include "app/constdef/world/mapDef.h"
#include "app/facade/items/itemUseView.h"
#include "app/state/world/kingdomMapCell.h"

class speedUpReCallBuyView : public itemUseView {
 public:
  // The items' type, and {troopsID} of the march to speed up.
  void initData(const Args& data) override {
    itemUseView::initData(data);
    army_ = module<KingdomMapCell>().localQueueMgr.getQueue(data[1]["troopsID"]);
    if (!army_) return;
    isGoingHome_ = army_->isReturning();
    node().every(1, [this](double) {
      if (hasArrived()) closePanel();
    });
  }

 protected:
  void use(int itemId) override {
    if (hasArrived()) return closePanel();
    itemUseView::use(itemId);
  }

 private:
  // Whether the army has arrived. Another item would only speed up its way home.
  bool hasArrived() const {
    return army_ && (army_->getStatusRemainTime() <= 0 || army_->isReturning() != isGoingHome_ ||
                     army_->status() != gMapMoveLineStatusType::moveLineStatusTypeMoving);
  }

  std::optional<MarchQueue> army_;
  bool isGoingHome_ = false;
};

VIEW_CLASS(speedUpReCallBuyView, .layout = "itemUseView");
VIEW_SAMPLE(speedUpReCallBuyView, [] { return Args{gItemType::MARCH_SPEED_UP}; });
