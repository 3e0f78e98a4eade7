// What a gem of the bag is, below its row.
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/baseView.h"
#include "app/common/panels/panelFactory.h"
#include "app/state/warGems/wargemResRead.h"
#include "engine/widgets/button.h"

namespace {

constexpr double kFirstColumn = 77.5, kColumnStep = 155;

}  // namespace

class wargemItemInfo : public baseView {
 public:
  // {itemData, itemPos, isComposite}: the gem, and its column from 0.
  void initData(const Table& record) {
    const int gem = record["itemData"]["id"].integer();
    const double x = kFirstColumn + kColumnStep * record["itemPos"].num();
    node().at("Image_arrow").setX(VornDFIsRA() ? -x : x);
    setChildText(node(), "Text_name", wargemResRead::getName(gem));
    setChildText(node(), "Text_des", wargemResRead::getAttrByID(gem));
    merge_->setVisible(record["isComposite"].isTrue() && !wargemResRead::isUniversalWargemId(gem));
    bindClick(*merge_, [gem] { openPanel("wargemCompositeView", {gem}); });
  }

 protected:
  void ctor(const Args&) override { merge_->setTitle(i18n("common_text_1352")); }

 private:
  Child<Button> merge_{this, "Button_merge"};
};

VIEW_CLASS(wargemItemInfo);
VIEW_OPERATION(wargemItemInfo, initData);
