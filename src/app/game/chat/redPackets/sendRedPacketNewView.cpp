/*
 * Offers the kinds of packets that the player owns on a wheel and shows the form of the chosen
 * one. initData collects the kinds and builds the wheel; the wheel reports a choice to
 * wheelScrollBack, which marks the cell, updates the description, icon and count, and has initView
 * replace the form. The wheel's items stand in the order of kinds_, so one index serves both. The
 * forms share a single send button, which is lent to the new form after the old one is removed.
 */
#include "app/game/chat/redPackets/sendRedPacketNewView.h"

#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/constdef/activityDef.h"
#include "app/game/chat/redPackets/sendRedPacketGiftSingle.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/itemDesRead.h"
#include "app/state/overall/itemLogic.h"

VIEW_CLASS(sendRedPacketNewView, .height = 1136);
VIEW_SAMPLE(sendRedPacketNewView, [] { return Args{kGoldPacket}; });
VIEW_PHASE(sendRedPacketNewView, paid, [] { return Args{kPaidPacket}; });
VIEW_PHASE(sendRedPacketNewView, secret, [] { return Args{kSecretPacket}; });

namespace {

constexpr int kItemType = 201;  // the type of red packets in the table of items
// Using an item of this type opens the screen with the item's id, which initData reads as
// itemID[0] to choose the first form.
const FeatureEntry<ItemScreen> screen({kItemType, "", [](ItemId itemId, double, const Table&) {
                                         openPanel("sendRedPacketNewView", {itemId});
                                       }});

constexpr Size kForm{600, 519};

// Any other kind gets nodeSecret, so a new kind needs its own case here.
const char* formOf(int kind) {
  return kind == kGoldPacket ? "nodeGift" : kind == kPaidPacket ? "nodeMoney" : "nodeSecret";
}

}  // namespace

void sendRedPacketNewView::ctor(const Args&) {
  isHaveTextField = true;
  showTitle(*this, "");  // the forms have their own title
  node().at<Text>("Text_lable").setMarkup(true);
  // At least as tall as the view, so that a form can hang from the top: a view of 700 gives 700,
  // one of 400 gives 519.
  area_->setInnerSize({kForm.width, std::max(kForm.height, area_->height())});
}

void sendRedPacketNewView::initData(const Args& itemID) {
  for (int kind : kPacketKinds)
    if (module<backpackCtrl>().getItemCount(kind) > 0) kinds_.push_back(kind);
  // Without any packet in the backpack there is neither a wheel nor a form.
  if (!kinds_.empty()) createWheelScrollView(itemID[0].integer());
  setBtnStatus();
}

void sendRedPacketNewView::createWheelScrollView(int itemID) {
  Node& templateNode = node().at("panelSoldier");
  wheel_ = createView<commonListView>(node().find("ListView_send"));
  for (int kind : kinds_) {
    Ref<Node> item = templateNode.clone();
    item->setVisible(true);
    Handle<sendRedPacketGiftSingle> cell = createView<sendRedPacketGiftSingle>();
    cell.node()->setTouchEnabled(false);  // taps are meant for the wheel's item
    cell->initData(kind);
    cell.node()->setPosition(item->width() / 2, item->height() / 2);
    item->addChild(cell.node());
    wheel_->pushBackCustomItem(item);
  }
  templateNode.setVisible(false);
  wheel_->setQuickRefresh(true);
  // Set before the first selection, so that the wheel can already report it.
  wheel_->setHandle([this](Node&, bool, int index) { wheelScrollBack(index); });
  const auto chosen = std::ranges::find(kinds_, itemID);
  // A kind that has run out falls back to the first one: with gold and secret packets left, the
  // secret id gives 1 and the paid id 0.
  const int index = chosen == kinds_.end() ? 0 : int(chosen - kinds_.begin());
  wheel_->setCurSelectedIndex(index);
  // The form is still missing if the selection above wasn't reported to the handler.
  if (!form_) wheelScrollBack(index);
}

void sendRedPacketNewView::wheelScrollBack(int index) {
  const int kind = kinds_[std::size_t(index)];
  const std::vector<Node*>& items = wheel_->getItems();
  for (int i = 0; i < int(items.size()); ++i)
    items[std::size_t(i)]
        ->at("sendRedPacketGiftSingle")
        .as<sendRedPacketGiftSingle>()
        .setChosen(i == index);
  VornDAutoFitLabel(node().at<Text>("Text_lable"))
      ->setAutoFitString(i18n(itemDesRead::getDes(kind)));
  node().at("Image_42").showFrame(itemDesRead::getIcon(kind));
  setChildText(node(), "Text_num", Value(module<backpackCtrl>().getItemCount(kind)).text());
  initView(kind);
  setBtnStatus();
}

// Shows the form for the kind. Callbacks of the previous form no longer run.
void sendRedPacketNewView::initView(int kind) {
  area_->inner().removeAllChildren();
  form_ = createView<redPacketForm>(std::string_view(formOf(kind)));
  // Comes before initData, because it writes the plain label on the button, which nodeMoney then
  // replaces with the price of its first offer.
  form_->setBtnSend(node().at<Button>("Button_send"));
  form_->setCrunPanel(*this);
  form_->initData(kind);
  form_.node()->setAnchor(0.5, 1);
  form_.node()->setPosition(area_->innerSize().width / 2, area_->innerSize().height);
  area_->addChild(form_.node());
}
