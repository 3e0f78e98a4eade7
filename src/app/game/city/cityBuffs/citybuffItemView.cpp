// An effect: what it does, how long it lasts, and the items that begin or extend it.
#include <algorithm>

#include "app/common/dialogs/loading.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/constdef/edition.h"
#include "app/constdef/player/buffDef.h"
#include "app/game/city/cityBuffs/cityBuffItems.h"
#include "app/game/city/cityBuffs/citybuffProgressBar.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/overall/cityEffectInfoRead.h"
#include "engine/widgets/button.h"

namespace {

constexpr double kCloseRoom = 45, kListWidth = 560;
constexpr double kListBelow = 45, kHeaderAbove = 105;

class citybuffItemView : public basePanel {
 public:
  void ctor(const Args&) override {
    isHideCurrentSceneView = true;
    bar_ = extendedChild<citybuffProgressBar>(*this, "Top_CCS_citybuffProgressBar_itemViewProBar");
    items_ = createView<itemBuyScroll>(list_.get());
    if (gzym()) {
      close_->setImages("zym_common_btn_green_small_s.png");
      bar_->setProgressImage("zym_common_jdt_js.png");
    } else {
      close_->setImages("common_btn_blue_fourth.png", "common_btn_gray_fourth.png",
                        "common_btn_gray_fourth.png");
    }
    bindClick(*close_, [] { module<buffCtrl>().closeAntiScoutBuff(); });
    listY_ = list_->y();
    listHeight_ = list_->height();
  }

  void initData(const Args& data) override {  // {bid, buffname, buftip}
    tableBuff_ = data[0].table();
    showTitle(*this, tableBuff_["buffname"].text());
    des_->setText(tableBuff_["buftip"].text());
    update();
  }

  void onMessageListener() override {
    VornDAddMessages(
        this,
        {"MESSAGE_MAINCITYVIEW_CITYBUFF_DISAPPEAR", "MESSAGE_MAINCITYVIEW_CITYBUFF_ADD",
         "MESSAGE_ITEM_UES_FROM_BAG_BACK", "MESSAGE_MALL_SUCCESS",
         "MESSAGE_ITEM_COUNT_CHANGE_BAG_BACK", "MESSAGE_ITEM_DISCOUNT_TIMEOUT_BACK"},
        [this](const Table&) { update(); });
  }

 private:
  void update() {
    VornDCloseLoading(list_.get());
    const int bid = tableBuff_["bid"].integer();
    const std::optional<CityBuff> running = module<buffCtrl>().queryCityBuff(bid);
    const bool canClose = running && bid == gBuffEffect::ANTI_SCOUT;
    close_->setVisible(canClose);
    const double text = VornDGetAutoHeightLabel(*des_);
    double y = des_->y() - text;
    bar_->setVisible(running.has_value());
    if (running) {
      bar_->initData(*running);
      y -= gzym() ? 40 : 70;
      bar_->node().setY(y);
    }
    place(y, canClose);
    fill(bid);
  }

  // Places the parts below the header, whose lower edge is at `headerEnd`. The second edition's
  // list stays where the layout puts it.
  void place(double headerEnd, bool canClose) {
    if (canClose) headerEnd -= kCloseRoom;
    close_->setY(headerEnd + 12);
    if (!gzym()) {
      const double y = headerEnd - kListBelow;
      list_->setY(y);
      list_->setSize(list_->width(), std::max(0.0, listHeight_ - (listY_ - y)));
    }
    const double height = node().height() - list_->y() - kHeaderAbove;
    for (const char* part : {"Top_Panel_1", "Image_frameBg"})
      node().at(part).setSize(node().at(part).width(), height);
    node().at("Node_frm").setY(list_->y() + 10);
  }

  void fill(int bid) {
    std::vector<int> ids;
    for (const Value& id : module<buffCtrl>().getBuffItemArray(bid).values())
      ids.push_back(id.integer());
    std::ranges::sort(ids);
    Table sorted;
    for (int id : ids) sorted.push(id);
    items_->init({.itemList = sorted,
                  .itemCallBack =
                      [](const ItemBarControl& control) {
                        control.use() ? cityBuffItems::use(control) : cityBuffItems::buy(control);
                      },
                  .itemSize = {kListWidth, gzym() ? 115.0 : 130.0}});
  }

  Child<ScrollView> list_{this, "Top_Size_ScrollView_itemList"};
  Child<Text> des_{this, "Top_Text_des"};
  Child<Button> close_{this, "Button_closeBuff"};
  Handle<citybuffProgressBar> bar_;
  Handle<itemBuyScroll> items_;
  Table tableBuff_;
  double listY_ = 0, listHeight_ = 0;
};
VIEW_CLASS(citybuffItemView);

Args sampleOf(int bid) {
  return {Table{{"bid", bid},
                {"buffname", cityEffectInfoRead::getName(bid)},
                {"buftip", cityEffectInfoRead::getTip(bid)}}};
}
VIEW_SAMPLE(citybuffItemView, [] { return sampleOf(gBuffEffect::PEACE_SHIELD); });
VIEW_PHASE(citybuffItemView, running, [] {
  askModule("cityBuffs", "add", {gBuffEffect::ANTI_SCOUT, 30000, 0});
  return sampleOf(gBuffEffect::ANTI_SCOUT);
});

}  // namespace
