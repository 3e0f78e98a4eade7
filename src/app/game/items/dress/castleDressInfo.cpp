#include "app/game/items/dress/castleDressInfo.h"

#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/tables/keyedTables.h"
#include "app/constdef/edition.h"
#include "app/state/dress/dressltCtrl.h"
#include "app/state/overall/publicRead.h"

VIEW_CLASS(castleDressInfo, .height = 960);
VIEW_OPERATION(castleDressInfo, hideDayAndSource);
VIEW_OPERATION(castleDressInfo, setPageIndex);
VIEW_SAMPLE(castleDressInfo, [] { return Args{1, dressltCtrl::getAllCastleDress()}; });

namespace {

constexpr double kTurningDistance = 50, kCardX = 275;
constexpr double kItemHeight = 600;  // the height of the page that previews an item

}  // namespace

void castleDressInfo::ctor(const Args&) {
  showTitle(*this, i18n("dressup_text_30"));
  node().at("Text_item").setVisible(false);
  pages_->setTurningDistance(kTurningDistance);
  pages_->onTurn([this](int page) { showArrows(page); });
  bindClick(node().at("Button_left"), [this] { pages_->scrollToPage(pages_->currentPage() - 1); });
  bindClick(node().at("Button_right"), [this] { pages_->scrollToPage(pages_->currentPage() + 1); });
}

void castleDressInfo::onMessageListener() {
  VornDAddMessages(this,
                   {"MESSAGE_ITEM_CASTLE_CART_CHANGE", "MESSAGE_ITEM_CASTLE_DRESS_CHANGE",
                    "MESSAGE_ITEM_UES_FROM_BAG_BACK"},
                   [this](const Table&) { closePanel(); });
}

void castleDressInfo::hideDayAndSource(bool isHide, ItemId itemId) {
  isItem_ = isHide;
  if (isItem_) shrink();
  if (gzym()) {
    itemId_ = itemId;  // the cards show the item's name
    return;
  }
  Text& name = node().at<Text>("Text_item");
  name.setVisible(!itemId.isNothing());
  if (!itemId.isNothing()) name.setText(publicRead::getName(itemId));
}

void castleDressInfo::shrink() {
  const double less = pages_->height() - kItemHeight;
  pages_->setSize(pages_->width() + (gzym() ? 1 : 0), kItemHeight);
  Node &box = node().at("Panel_box"), &ground = box.at("Image_bg");
  box.setSize(box.width(), box.height() - less);
  ground.setSize(ground.width(), box.height());
  ground.setY(box.height() / 2);
  for (const char* part : {"Image_title", "Text_title", "Button_close"})
    box.at(part).setY(box.at(part).y() - less);
}

void castleDressInfo::initData(const Args& data) {
  pages_->removeAllChildren();
  auto bySkin =
      spairs(data[1].table(), [](const Value& a, const Value& b) { return a.num() > b.num(); });
  for (const Table::Entry& e : bySkin) addPage(e.value[1]);
  if (bySkin.empty()) addPage({});
  showArrows(0);
}

void castleDressInfo::addPage(const Value& dress) {
  Ref<Panel> page = make<Panel>();
  page->setClipping(true);
  page->setSize(pages_->size());
  auto card = createView<castleInfoSingle>();
  card->node().setAnchor(0.5, 0.5);
  card->node().setPosition(kCardX, page->height() / 2);
  card->node().setScale(std::min(1.0, page->height() / card->node().height()));
  card->hideDayAndSource(isItem_, itemId_);
  if (dress.isTable()) card->initData(dress);
  page->addChild(card.node());
  pages_->addPage(page);
}

void castleDressInfo::setPageIndex(int page) {
  pages_->scrollToPage(page - 1);
  showArrows(page - 1);
}

void castleDressInfo::showArrows(int page) {
  const int count = pages_->pageCount();
  node().at("Button_left").setVisible(!isItem_ && page > 0);
  node().at("Button_right").setVisible(!isItem_ && page < count - 1);
}
