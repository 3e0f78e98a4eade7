// Combines parts into the item that they belong to.
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/constdef/edition.h"
#include "app/constdef/wholeDefine.h"
#include "app/game/items/itemUses/materialView.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/items/itemDesRead.h"
#include "app/state/overall/itemLogic.h"

namespace {

constexpr double kNameWidth = 440, kRecount = 0.5;

const FeatureEntry<ItemScreen> compound(
    {.open = [](ItemId itemId, double, const Table&) { openPanel("itemCompoundView", {itemId}); },
     .effect = gItemEffectDef::MERGE_FRAGMENG});

}  // namespace

class itemCompoundView : public materialView {
 public:
  void ctor(const Args&) override {
    prepare({"common_text_1753", "common_text_1755", "common_text_1352", "common_text_1754"});
    // Hidden until the first press, when pressed() shows it.
    if (gzym()) shine_->setVisible(false);
  }

  void onMessageListener() override {
    // The answer to a merge starts the effect; the counts are refreshed separately, half a second
    // after the backpack reports a change.
    VornDAddMessage(this, "MESSAGE_ITEM_MERGE_BACK", [this](const Table&) {
      if (!gzym()) playUseEffect();
    });
    VornDAddMessage(this, "MESSAGE_ITEM_COUNT_CHANGE_BAG_BACK",
                    [this](const Table&) { node().after(kRecount, [this] { updateView(); }); });
  }

  // `data`: the id of one of the parts.
  void initData(const Args& data) override {
    // The panel is opened with a part but fills itself with the whole item, and the parts shown
    // are those of that item. If no item is found for the part, nothing is filled in.
    const auto target = backpackltCtrl::getItemIDByMaterial(data[0]);
    if (target) fill(*target, backpackltCtrl::getMaterialOfMergeItem(*target), kNameWidth);
  }

 private:
  void updateView() override { canMerge_ = enoughFor(); }

  void pressed(bool isAll) override {
    // The recount after a message is delayed, so the number is taken afresh before it decides
    // between merging and the tip.
    updateView();
    if (gzym()) shine_->setVisible(true);
    if (canMerge_ <= 0) {
      VornDShowMsgTip(i18n("notice_0184"), itemDesRead::getIcon(curItemID_, true),
                      isAll ? &*all_ : &*one_);
      return;
    }
    isAll ? backpackCtrl::mergeItemAsPossible(curItemID_) : backpackCtrl::mergeItem(curItemID_);
    // Takes the place of playUseEffect() when gzym() is true, and starts with the request, without
    // waiting for the answer.
    if (gzym()) VornDCreatAnimation("itemCompoundView", &node(), false);
  }

  double canMerge_ = 0;
  Child<Node> shine_{this, "Node_1"};
};

VIEW_CLASS(itemCompoundView);
VIEW_SAMPLE(itemCompoundView, [] { return Args{802621}; });
