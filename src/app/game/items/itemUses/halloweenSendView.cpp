// Chooses the players that a prank hits.
#include <algorithm>

#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/strings/ascii.h"
#include "app/common/widgets/commonFramTitle.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/game/items/itemUses/halloweenSendSingle.h"
#include "app/game/items/itemUses/playerSearchView.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/overall/itemLogic.h"

namespace {

constexpr double kRevenge = 20;  // seconds until the victims take revenge

void choosePlayers(ItemId itemId, double, const Table&) {
  openPanel("halloweenSendView",
            {itemId, Table{{"cityLevelLimit", backpackltCtrl::getResult(itemId)[1]}}});
}
const FeatureEntry<ItemScreen> screen({.open = &choosePlayers,
                                       .effect = gItemEffectDef::ANIMATION});

void awaitRevenge(const Table& uids) {
  Table names;
  // A uid that the realm doesn't know as a lord is left out, so the list can be shorter than the
  // number of victims.
  for (const Value& uid : uids.values())
    if (const auto lord = module<realmWorld>().lord(uid)) names.push(lord->uinfo().nickName());
  if (names.isEmpty()) return;  // no other player was hit, so nobody takes revenge
  // There is no revenge if another account has logged in meanwhile.
  Scheduler::main().after(kRevenge, [names, bags = Weak<backpackCtrl>(&module<backpackCtrl>())] {
    // Not the butterflies, but pranks under these names, for a player who isn't away, with names
    // shown and the screen flashing.
    if (bags) openPanel("halloweenActionView", {false, names, false, false, true});
  });
}

// Counts the characters of UTF-8 text by leaving out continuation bytes, those whose top bits are
// 10. "Zoë" has 4 bytes but 3 letters, because the second byte of "ë" is skipped.
int letterCount(std::string_view text) {
  return int(std::ranges::count_if(text, [](char c) { return (c & 0xC0) != 0x80; }));
}

}  // namespace

class halloweenSendView : public playerSearchView {
 public:
  void ctor(const Args& params) override {
    playerSearchView::ctor({0});
    extendedChild<commonFramTitle>(*this, "CCS_commonFramTitle_invite")
        ->setTitle(i18n("common_text_2234"));
    bindClick(node().at("Button_search"), [this] { btnSearchClickCallBack(); });
    bindClick(*send_, [this] { btnSendClickCallBack(); });
    send_->setEnabled(false);
    empty_->setText(i18n("common_text_961"));
    if (!ownAid().isNothing()) return askMembers(ownAid());
    empty_->setVisible(true);
  }

  // `data`: the item, and {cityLevelLimit}, the lowest castle level of players that can be chosen.
  void initData(const Args& data) override {
    item_ = data[0];
    otherCon_ = data[1].table();
    // Until this is set, most_ is 0 and isLocked() is true even with nobody chosen, so it must
    // come before rows are filled.
    most_ = itemLogic::getItemUseCount(item_, module<backpackCtrl>().getItemCount(item_));
  }

  void onMessageListener() override {
    playerSearchView::onMessageListener();
    // The answer to an earlier prank may arrive while this screen is open.
    VornDAddMessage(this, "MESSAGE_ITEM_COUNT_CHANGE_BAG_BACK", [this](const Table& m) {
      // The message may be about other items; then nothing changes. If fewer items are left than
      // players are chosen, the choice is kept, and showChoice() disables sending until enough
      // ticks are removed.
      const Value left = m["itemMap"].table().byId(item_);
      if (left.isNothing()) return;
      if (left.num() < 1) return closePanel();
      most_ = itemLogic::getItemUseCount(item_, left.num());
      showChoice();
    });
  }

 private:
  static auto isHe(const Value& player) {
    // Compares by uid, so differences in the other fields of two records don't matter. The uid is
    // copied into the lambda, which doesn't depend on `player` afterwards.
    return [uid = get(player, "uid")](const Value& other) { return get(other, "uid") == uid; };
  }

  Ref<Node> makeRow() override {
    const auto card = VornDCreatePanel("halloweenSendSingle").as<halloweenSendSingle>();
    card->setHandle([this](halloweenSendSingle& tapped, bool isSelect) {
      clickMemberBack(tapped.player(), isSelect);
    });
    return card.node();
  }

  void fillRow(Node& row, const Value& player) override {
    auto& card = row.as<halloweenSendSingle>();
    card.initData({nullptr, player});
    // The tick comes from selectData_ and not from the card, so the choice outlasts a refill of
    // the rows.
    card.setCheck(std::ranges::any_of(selectData_, isHe(player)));
    card.lockSingle(isLocked());
    card.setlimitCon(otherCon_);
  }

  std::vector<Value> firstOfAll() const override { return selectData_; }

  bool isLocked() const { return int(selectData_.size()) >= most_; }

  void btnSearchClickCallBack() {
    const std::string name(ascii::trimmed(field_->text()));
    if (letterCount(name) >= SEARCH_MIN_LEN) return searchFor(name);
    VornDShowMsgBox(i18n("common_text_961"), i18n("common_text_054"));
  }

  void clickMemberBack(const Value& player, bool isSelect) {
    // Removing the player first keeps them from being listed twice, and makes a tap that changed
    // nothing on a locked card harmless.
    std::erase_if(selectData_, isHe(player));
    if (isSelect) selectData_.push_back(player);
    showChoice();
  }

  void showChoice() {
    VornDSendMessage("MESSAGE_HALLOWEEN_LOCK", {{"isLock", isLocked()}});
    // The limit itself may be sent: with most_ at 3, three chosen players lock the other cards and
    // leave the button enabled.
    send_->setEnabled(!selectData_.empty() && int(selectData_.size()) <= most_);
  }

  void btnSendClickCallBack() {
    Table uids;
    for (const Value& player : selectData_) uids.push(get(player, "uid"));
    // One item is used per player. The panel closes without waiting, so the answer handler
    // captures just the uids and not `this`, which may be gone by then.
    module<backpackCtrl>().reqUseItem(item_, uids.size(), uids).then([uids](const Answer& answer) {
      if (answer.isDone()) awaitRevenge(uids);
    });
    closePanel();
  }

  Value item_;
  int most_ = 0;
  Table otherCon_;
  std::vector<Value> selectData_;
  Child<Button> send_{this, "Button_send"};
};

VIEW_CLASS(halloweenSendView);
VIEW_SAMPLE(halloweenSendView, [] { return Args{802602, Table{{"cityLevelLimit", 5}}}; });
