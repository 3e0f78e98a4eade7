/*
 * Shows the emoticon groups as a strip of tabs and the emoticons of the chosen group in a list.
 * `init` clones one tab for each group from a template that it removes from the layout, then
 * chooses the first; since the tabs are appended, it must run once for a view. `select` moves the
 * mark and fills the list again, and each cell gets the delegate along with its data.
 */
#include "app/game/chat/chatRooms/input/chatEmotionPageView.h"

#include <algorithm>

#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/widgets/lists/commonLayout.h"
#include "app/constdef/edition.h"
#include "app/game/chat/chatRooms/input/chatEmotionSingleItem.h"
#include "engine/pictures/sprite.h"

VIEW_CLASS(chatEmotionPageView, .isPart = true);

namespace {

constexpr double kTabWidth = 100, kTabWidthInSecond = 106, kIconSide = 55;
constexpr Size kSlot{85, 75};
constexpr double kItemScale = 0.7;
constexpr Point kInSlot{42, 37};

}  // namespace

void chatEmotionPageView::init(ChatDelegate* delegate) {
  chatDelegate_ = delegate;
  initEmotionList();
  // Without groups there is no tab to choose, and `select` would read past the end.
  if (!tbListItems_.empty()) select(0);
}

void chatEmotionPageView::initEmotionList() {
  List<EmoticonGroup> groups = chatDesRead::getEmotionList();
  // Three tabs of 100 in a strip of 500 leave the content at 500; eight make it 800.
  const double width = gzym() ? kTabWidthInSecond : kTabWidth,
               content = std::max(groups.size() * width, tabStrip_->width());
  // The reference keeps the template alive once it has left its parent.
  Ref<Node> tab = template_.get();
  tab->removeFromParent();
  tabStrip_->setInnerSize({content, tabStrip_->height()});
  for (const EmoticonGroup& group : groups) {
    const int index = int(tbListItems_.size());
    Ref<Node> made = tab->clone();
    // With a width of 100 the third tab is centred at 250, or at 550 when a content of 800 is
    // mirrored.
    const double x = (index + 0.5) * width;
    made->setPosition(VornDFIsRA() ? content - x : x, tabStrip_->height() / 2);
    auto& icon = made->at<Image>("Image_icon");
    icon.setFrame(group.icon());
    icon.setSize({kIconSide, kIconSide});
    tbListItems_.push_back(
        {group, made.get(), &made->at("Panel_chosen"), &made->at("Button_group")});
    for (Node* part : {tbListItems_.back().backdrop, tbListItems_.back().button})
      part->setSize({width, part->height()});
    tbListItems_.back().backdrop->setVisible(false);
    bindCellTap(*tbListItems_.back().button, [this, index] { select(index); });
    tabStrip_->addChild(made);
  }
}

void chatEmotionPageView::select(int tab) {
  auto mark = [this](int index, bool isChosen) {
    if (index < 0) return;
    tbListItems_[index].backdrop->setVisible(isChosen);
    // The chosen tab takes no touch, so tapping it again doesn't build the list anew.
    tbListItems_[index].button->setTouchEnabled(!isChosen);
  };
  // The old mark goes first, so choosing the same tab twice leaves it marked.
  mark(std::exchange(curListItem_, tab), false);
  mark(tab, true);
  initEmotionData(tbListItems_[tab].group.packageid());
}

void chatEmotionPageView::initEmotionData(int packageid) {
  VornDCreateLayout(area_->inner(),
                    {.eTable = make<eventTable>(chatDesRead::getEmotionData(packageid).table),
                     .scroll = area_.get(),
                     .createCell =
                         [](const CellInfo&) {
                           Ref<Node> slot = make<Node>("Node_slot");
                           slot->setSize(kSlot);
                           auto item = createView<chatEmotionSingleItem>();
                           item->node().setScale(kItemScale);
                           // The item's scale also shrinks this position, so it is enlarged first:
                           // 42 / 0.7 = 60, which ends up at 42 in the slot.
                           item->node().at("Img").setPosition(kInSlot * (1 / kItemScale));
                           slot->addChild(item.node());
                           return slot;
                         },
                     .refreshCell =
                         [this](const CellInfo& info) {
                           info.cell->children()[0]->as<chatEmotionSingleItem>().initWithData(
                               info.getData(), chatDelegate_);
                         },
                     .getCellSize = [](const Value&) { return kSlot; },
                     .dir = gLayoutDir::horizontal,
                     .start = VornDFIsRA() ? gStartCorner::top_right : gStartCorner::top_left,
                     .padding = {.left = 10},
                     .spacing = {0, 10},
                     .alignV = gAlignV::center});
}
