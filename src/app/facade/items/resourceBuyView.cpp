// Replenishes a resource with the player's own items, or with items from the shop.
#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/rowAlignment.h"
#include "app/common/services/sound.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/gameIDDef.h"
#include "app/facade/items/itemUseView.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/items/playerGoods.h"
#include "app/state/items/resDesRead.h"
#include "engine/layout/layout.h"

struct ResourceNeed : Record {
  RECORD(ResourceNeed)
  FIELD(int, resid)
  FIELD(double, rescount)
};

class resourceBuyView : public itemUseView {
 public:
  // The resource that shows first, and all that are needed: [{resid, rescount}].
  void initData(const Args& data) override {
    resid_ = data[0].integer();
    for (const ResourceNeed& need : List<ResourceNeed>(data[1]))
      if (!needOf(need.resid()) && resDesRead::has(need.resid())) needs_.push(need);
    if (!needOf(resid_)) needs_.push(Table{{"resid", resid_}});
    makeTabs();
    refresh();
  }

 protected:
  Table items() override {
    Table ids;
    for (const Value& id : backpackltCtrl::ids().values())
      if (backpackltCtrl::getResult(id)[1]["id"].num() == resid_) ids.push(id);
    return ids;
  }

  std::string title() const override {
    return i18n("common_text_get_resource", {{"name", resDesRead::getName(resid_)}});
  }

  bool hasHeader() const override { return true; }

  void refresh() override {
    itemUseView::refresh();
    for (const Ref<Node>& tab : tabs_->children()) showStock(*tab);
  }

 private:
  static constexpr Color kEnough{160, 226, 110}, kShort{255, 130, 110}, kPlain{246, 230, 195};
  static constexpr double kGap = 8, kWidth = 576;

  const ResourceNeed* needOf(int resid) {
    for (const ResourceNeed& need : needs_) {
      if (need.resid() != resid) continue;
      found_ = need;
      return &found_;
    }
    return nullptr;
  }

  void makeTabs() {
    tabs_->removeAllChildren();
    NodeArray row;
    for (const ResourceNeed& need : needs_) {
      Node* tab = tabs_->add(loadLayout("resourceNeedTab"));
      tab->setAnchor(0.5, 0.5);
      tab->setTag(need.resid());
      tab->at<Image>("Image_icon").setFrame(resDesRead::getIcon(need.resid()));
      tab->onClick([this, resid = need.resid()] {
        VornDPlaySound();
        resid_ = resid;
        refresh();
      });
      row.push_back(tab);
    }
    VornDAlignNodeArrayOnCenterX(0, row, VornDFIsRA(), evenPaddings(row, kGap));
    // A high level of the castle costs six resources, so the tabs shrink until all of them fit.
    const double width = (row.front()->size().width + kGap) * double(row.size());
    tabs_->setScale(std::min(1.0, kWidth / width));
  }

  void showStock(Node& tab) {
    double stock = playerGoods::count(tab.tag());
    double needed = needOf(tab.tag())->rescount();
    auto* count = &tab.at<Text>("Text_count");
    std::string text = VornDConvertNumberWithUnit(stock).text();
    if (needed > 0) text += "/" + VornDConvertNumberWithUnit(needed, true).text();
    count->setText(text);
    count->setTextColor(needed == 0 ? kPlain : stock >= needed ? kEnough : kShort);
    tab.at("Image_chosen").setVisible(tab.tag() == resid_);
  }

  int resid_ = 0;
  List<ResourceNeed> needs_;
  ResourceNeed found_;
};

VIEW_CLASS(resourceBuyView, .layout = "itemUseView");
VIEW_SAMPLE(resourceBuyView, [] {
  return Args{gIDDef::WOOD, Table::list({Table{{"resid", gIDDef::WOOD}, {"rescount", 2500000}},
                                         Table{{"resid", gIDDef::FOOD}, {"rescount", 1200}},
                                         Table{{"resid", gIDDef::IRON}, {"rescount", 900000}}})};
});
