// Chooses the item that is sent with a sealed letter. Each piece uses up one letter.
#include <algorithm>

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/widgets/commonSlider.h"
#include "app/constdef/edition.h"
#include "app/constdef/player/backpackDef.h"
#include "app/game/items/itemUses/itemTip.h"
#include "app/game/items/itemUses/waxLetterSingleView.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/items/itemDesRead.h"
#include "engine/widgets/windowedList.h"

namespace {

constexpr int kWaxLetter = 501901, kColumns = 4;
constexpr double kPitch = 124, kCellScale = 0.8;

}  // namespace

// Lists the bag once, when the panel is created. A tap on a cell goes to choose, which moves the
// highlight and sets the slider's range; the button then goes to confirm, which sends the item and
// the count as a message.
class waxLetterView : public touchBaseView {
 public:
  void ctor(const Args&) override {
    isHaveTextField = true;
    letters_ = module<backpackCtrl>().getItemCount(kWaxLetter);
    showTitle(*this, itemDesRead::getName(kWaxLetter));
    bindClick(*use_, [this] { confirm(); });
    use_->setEnabled(false);
    slider_ = extendedChild<commonSlider>(*this, "CCS_commonSlider_slider");
    setSlider(1);
    // Also checks chosen_, because the slider already stands at 1 before an item is chosen.
    slider_->setSliderCallBack(
        [this](double value) { use_->setEnabled(!chosen_.isNothing() && value >= 1); });
    fill();
  }

 private:
  // Items that can be given come first, in reverse order, followed by the others.
  static std::vector<Value> itemsInOrder() {
    std::vector<Value> items, others;
    for (const BagItem& item : module<backpackCtrl>().getBackpack(gBackpackDef::PROPS).getList())
      (backpackltCtrl::canGive(item.id()) ? items : others).push_back(item);
    std::ranges::reverse(items);
    // Empty values then fill up the last row, so 5 items become 8. Without them fill would divide
    // 5 by 4 and count one line instead of two.
    items.insert(items.end(), others.begin(), others.end());
    while (items.size() % kColumns) items.push_back({});
    return items;
  }

  void fill() {
    tableItemsSingle_ = itemsInOrder();
    const int lines = int(tableItemsSingle_.size()) / kColumns;
    // Has to come before the calls of placeOf, which measures down from this height. 8 entries
    // make 2 lines, a height of 248.
    list_->setInnerSize({gzym() ? 613.0 : 496.0, kPitch * lines});
    std::vector<RowSlot> slots;
    for (int i = 0; i < int(tableItemsSingle_.size()); ++i) slots.push_back({.at = placeOf(i)});
    cells_ = make<WindowedList>(
        *list_, [this](int) { return makeCell(); },
        [this](int i, Node& cell) {
          // itemPos is the index in the list. choose needs it to work out where the highlight
          // goes.
          cell.as<waxLetterSingleView>().setData(
              {{"itemData", tableItemsSingle_[std::size_t(i)]}, {"itemPos", i}});
        });
    cells_->setSlots(std::move(slots));
    highlight_ = list_->add(make<Image>(), 10);
    highlight_->setFrame(gzym() ? "zym_common_wupingxuanzhonkuan.png"
                                : "common_firstaidtent_healchoose.png");
    highlight_->setCapInsets({15, 15, 74, 74});
    highlight_->setSize(gzym() ? Size{100, 100} : Size{107, 100});
    highlight_->setScale(gzym() ? 1.1 : 1.2);
    // Anchored at its top left corner, because placeOf gives the y of a row's upper edge.
    highlight_->setAnchor(0, 1);
    highlight_->setVisible(false);
  }

  // y counts from the bottom, so row 0 is at the full inner height. With two rows, entry 5 is in
  // row 1, column 1: y is 248 - 124 = 124, and in the gzym layout x is 140 + 30 = 170.
  Point placeOf(int i) const {
    const int column = i % kColumns;
    const double y = list_->innerSize().height - kPitch * (i / kColumns);
    if (gzym()) return {140.0 * column + 30, y};
    // Left to right, the columns are shifted by the free width, so that the last one ends at the
    // right edge. Right to left, they start from the left edge in reverse: column 0 is at 372 and
    // column 3 at 0.
    const double free = list_->width() - kPitch * kColumns;
    return {VornDFIsRA() ? kPitch * (kColumns - 1 - column) : kPitch * column + free, y};
  }

  Ref<Node> makeCell() {
    const auto cell = createView<waxLetterSingleView>();
    cell->node().setScale(kCellScale);
    cell->setScroll(list_.get());
    cell->setChosen([this](waxLetterSingleView& tapped) { choose(tapped); });
    cell->setItemPressOnBack([this](waxLetterSingleView* pressed) {
      // A null cell gives an empty id, so one check hides the tip both when the finger leaves and
      // when the cell has no item.
      const Value id = pressed ? pressed->tableItem()["itemData"]["id"] : Value();
      id.isNothing() ? tip_.hide() : tip_.show(*this, *pressed->btnItem, id);
    });
    return cell.node();
  }

  // The minimum follows `most` down: 3 gives a range of 1 to 3, but 0 gives 0 to 0 and not 1 to 0.
  // The slider starts at the minimum.
  void setSlider(double most) {
    const Color color = gzym() ? Color{255, 234, 0} : Color{175, 175, 175};
    slider_->initData({.maxValue = most,
                       .minValue = std::min(1.0, most),
                       .curValue = std::min(1.0, most),
                       .editBoxData = {.color = color, .align = Align::Center}});
  }

  void choose(waxLetterSingleView& cell) {
    const Value item = cell.tableItem()["itemData"];
    // The cells that fill up the last row hold no table.
    if (!item.isTable()) return;
    if (!backpackltCtrl::canGive(item["id"])) {
      VornDShowMsgTip(i18n("notice_0105"), itemDesRead::getIcon(item["id"], true), cell.btnItem);
      return;
    }
    // Tapping the chosen item again keeps the count, which setSlider would put back to its
    // minimum.
    if (chosen_ == item["id"]) return;
    // Set before the slider changes, since the slider's callback reads it to decide whether the
    // button is enabled.
    chosen_ = item["id"];
    const Point at = placeOf(cell.tableItem()["itemPos"].integer());
    highlight_->setPosition(at.x - 3, at.y + 2);
    highlight_->setVisible(true);
    // With 10 of the item and 3 letters, at most 3 can be sent.
    setSlider(std::min(item["count"].num(), letters_));
  }

  void confirm() {
    VornDSendMessage("MESSAGE_MAIL_UI_GIVE_PRESENT_ITEM_SELECTED",
                     {{"itemID", chosen_}, {"count", slider_->getSliderCurValue()}});
    closePanel();
  }

  // Counted once in ctor; it limits the slider.
  double letters_ = 0;
  // Cells look up their item here by slot index, so the order must stay that of the slots.
  std::vector<Value> tableItemsSingle_;
  Ref<WindowedList> cells_;
  Image* highlight_ = nullptr;
  // The item's id, empty until an item that can be given is tapped.
  Value chosen_;
  ItemTip tip_;
  Handle<commonSlider> slider_;
  Child<ScrollView> list_{this, "Top_Size_ScrollView_items"};
  Child<Button> use_{this, "Button_use"};
};

VIEW_CLASS(waxLetterView);
VIEW_SAMPLE(waxLetterView, [] { return Args{}; });
