// Sends a present to another player with a sealed letter. The player chooses the recipient first,
// then the item.
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/wholeDefine.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/itemDesRead.h"
#include "app/state/overall/itemLogic.h"

namespace {

constexpr MessageName kPlayer = "MESSAGE_MAIL_UI_GIVE_PRESENT_PEOPLE_SELECTED",
                      kItem = "MESSAGE_MAIL_UI_GIVE_PRESENT_ITEM_SELECTED";

// Sends the present, and uses up one letter for each piece.
void send(const Value& letter, const Table& player, const Table& present) {
  auto& bags = module<backpackCtrl>();
  // The letter is the item that is used. The recipient and the item to give travel with the
  // request as extra data.
  const Table extra{{"uid", player["uid"]}, {"itemID", present["itemID"]}};
  const std::string question =
      i18n("present_question", {{"name", player["name"]},
                                {"item", itemDesRead::getName(present["itemID"])},
                                {"count", present["count"]}});
  // Nothing is requested until the player agrees. The handlers keep copies of the letter and the
  // present, because they run after this function has returned.
  VornDShowMsgBox(
      question, i18n("common_text_204"), i18n("common_text_185"), onYes([=, &bags] {
        bags.reqUseItem(letter, present["count"].num(), extra)
            .then([icon = itemDesRead::getIcon(present["itemID"], true)](const Answer& answer) {
              if (answer.isDone()) VornDShowMsgTip(i18n("present_sent"), icon);
            });
      }));
}

// Chains the two choices through messages. The listeners belong to the backpack module, since
// neither choosing panel stays for both steps. Each removes itself when it is called, so one
// choice starts one step.
void choosePlayer(ItemId letter, double, const Table&) {
  auto* bags = &module<backpackCtrl>();
  VornDAddMessage(bags, kPlayer, [=](const Table& player) {
    VornDRemoveMessageFromTargetByName(bags, kPlayer);
    // Listens before the next panel opens, so that the choice of the item can't be missed. The
    // chosen player is kept in the handler until then.
    VornDAddMessage(bags, kItem, [=](const Table& present) {
      VornDRemoveMessageFromTargetByName(bags, kItem);
      send(letter, player, present);
    });
    openPanel("waxLetterView");
  });
  openPanel("searchInKingdomView", {""});
}
const FeatureEntry<ItemScreen> letter({.open = &choosePlayer, .effect = gItemEffectDef::GIVE_ITEM});

}  // namespace
