// What the older dress screen shows about the chosen look, and the look's preview on the stage.
#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/services/sound.h"
#include "app/common/session/gamePlayerHeadManager.h"
#include "app/constdef/chat/chatNodeDef.h"
#include "app/constdef/panelDef.h"
#include "app/constdef/player/dressDef.h"
#include "app/facade/costs/commonGoldSmallBtn.h"
#include "app/facade/players/playerFacts.h"
#include "app/game/items/dress/older/oldCastle.h"
#include "app/state/base/shownPrice.h"
#include "app/state/dress/castleSkinRead.h"
#include "app/state/dress/dressltCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/itemDesRead.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/shop/shopCtrl.h"
#include "engine/scene/stage.h"

namespace {

constexpr double kDesWidth = 160;
constexpr double kShopHeight = 140, kShopY = -196;
constexpr double kItemHeight = 200, kOwnHeight = 165, kOwnY = -256;
constexpr int kControlSound = 39;
constexpr std::string_view kModelKey = "mainCitySkin_";
// The text sits lower in this speech bubble, which is taller than the others.
constexpr int kLowBubble = 9002437;

void playControl() { VornDPlaySound("uicontrol", kControlSound); }

}  // namespace

// Fills the details for the chosen look, or hides them if there is none. updateChatDress runs
// before the early return so that it can hide the chat preview as well.
void oldCastle::updataDressInfo() {
  node().at("Node_dressInfo").setVisible(selected_.has_value());
  updateChatDress();
  if (!selected_) return;
  const DressRecord& entry = *selected_;
  name_->setText(castleSkinRead::getName(entry.dressID()));
  state_->setVisible(false);
  showButtons(entry);
  if (entry.gold()) {
    des_->setText(i18n("common_text_3457"));
    setDescription(kShopHeight, kShopY);
  } else {
    std::string des = castleSkinRead::getDes(entry.dressID());
    // An item gets no state text: the look it gives isn't the player's yet, so neither of the two
    // texts is shown for it.
    if (!entry.itemID())
      showState(dressEntry::isWorn(entry) ? "common_text_3454" : "common_text_3512");
    if (!entry.itemID() && !dressEntry::isOwned(entry) && VornDIsSelfKing())
      des += "\n" + i18n("common_text_2473");
    des_->setText(des);
    setDescription(entry.itemID() ? kItemHeight : kOwnHeight, kOwnY);
  }
  // Comes last because, for an owned dress, it replaces the description with the time that is
  // left.
  openTimeUp();
}

void oldCastle::showState(const char* text) {
  state_->setVisible(true);
  state_->setText(i18n(text));
}

// Call this after the text is set, as it fits the text that des_ holds at that moment into the
// given height.
void oldCastle::setDescription(double height, double y) {
  des_->setY(y);
  VornDAutoFitLabel(*des_, kDesWidth, height)->setAutoFitString(des_->text());
}

void oldCastle::showButtons(const DressRecord& entry) {
  Button& buy = node().at<Button>("Button_buy");
  Node& buyWear = node().at("CCS_commonGoldSmallBtn_use");
  // The last line may have disabled the button for an earlier entry, so it is enabled again each
  // time.
  buy.setEnabled(true);
  buyWear.setVisible(entry.gold().has_value());
  if (entry.gold()) {
    buyWear.as<commonGoldSmallBtn>().setGoldText(dressEntry::price(entry));
    return buy.setTitle(i18n("common_text_282"));
  }
  // buyOrWear reads action_ when the button is pressed. For an entry of the shop it keeps its old
  // value, which is why buyOrWear tests the gold first.
  action_ = entry.itemID() ? UseItem : dressEntry::isOwned(entry) ? Wear : Restore;
  buy.setTitle(i18n(action_ == UseItem ? "common_text_314"
                    : action_ == Wear  ? "common_text_2264"
                                       : "common_text_1373"));
  if (action_ != UseItem) buy.setEnabled(!dressEntry::isWorn(entry));
}

// The timer calls this too, so a sale on the chosen entry ends without a tap, and
// dressEntry::price then returns the full gold.
void oldCastle::openTimeUp() {
  if (!selected_) return;
  dressEntry::update(*selected_);
  if (!dressEntry::isOwned(*selected_)) return;
  des_->setText(dressEntry::shownLifetime(*selected_));
}

void oldCastle::buyOrWear() {
  if (!selected_) return;
  const DressRecord entry = *selected_;
  if (entry.gold()) {
    VornDPlaySound();
    return ask("common_text_313", "common_text_054", false);
  }
  if (action_ == UseItem) {
    VornDPlaySound();
    const int item = *entry.itemID();
    // The handler captures the item and not the choice, which may change or be cleared while the
    // box is open.
    VornDShowMsgBox(i18n("common_text_315", {{"name", itemDesRead::getName(item)}}),
                    i18n("common_text_204"), {}, onYes([item] {
                      playControl();
                      module<backpackCtrl>().reqUseItem(item, 1);
                    }));
    return;
  }
  playControl();
  if (action_ == Restore) return void(module<dressCtrl>().restoreAchiDress(entry.dressID()));
  module<dressCtrl>().selectDress(entry.dressID());
}

// Asks before buying the chosen entry. With `andWear`, the purchase also asks for the dress to be
// put on. Item and price are fixed when the box opens, so a sale that ends meanwhile doesn't alter
// the price passed on.
void oldCastle::ask(const char* question, const char* yes, bool andWear) {
  if (!selected_ || !selected_->gold()) return;
  const double price = dressEntry::price(*selected_);
  VornDShowBuyBox(i18n(question), price, i18n(yes),
                  [item = *selected_->shopItemID(), andWear, price](int answer) {
                    // Named so that it lives until the handler returns and thus still exists while
                    // buyInDressShop runs.
                    const ShownPrice shown(price);
                    if (answer != MSGBOX_CALLBACK_YES) return;
                    if (andWear) playControl();
                    module<shopCtrl>().buyInDressShop(item, 1, andWear);
                  });
}

// ---- the stage

void oldCastle::onEnterPanel() {
  // Entering again keeps the stage that was already built. Until the images have loaded, stage_ is
  // empty, so whoever uses it has to check.
  if (stage_) return;
  loadImages({{.name = sheet(), .format = "png"}}, [this] {
    stage_ = make<dressStage>(stageHeight(), &node().at("Top_Image_black"));
    stage_->onSweep(own([this](bool toWorld) { stageSweeps(toWorld); }));
    stage_->build(stagePlaces());
    node().addChild(stage_, -1);
  });
}

// Horizontal places depend on the reading direction, and the troops on the height of the stage: at
// 480 they stand at y 50. On a display 1136 high, `end` is at 1136 - 480 = 656.
dressStage::Places oldCastle::stagePlaces() const {
  const double height = Stage::get().display().height;
  return {.ground = "worldMap/bg_mapTile.png",
          .castle = {VornDFIsRA() ? 260.0 : 380.0, 140},
          .troops = {VornDFIsRA() ? 280.0 : 360.0, stageHeight() - 430},
          .begin = {0, 100},
          .end = {260, height - 480},
          .scale = 1.5};
}

void oldCastle::stageSweeps(bool toWorld) {
  node().at("Sprite_jump").showFrame(toWorld ? "icon_alliance_mycity.png" : "btn_map_world_02.png");
}

// Goes by the open tab, not by the chosen dress. For the two chat types the stage is left empty
// only if the screen shows them there; otherwise the castle stays.
dressStage::Content oldCastle::contentNow() const {
  const std::string type = std::to_string(type_);
  if (type == gDressType::MARCH) return dressStage::Troops;
  const bool isChat = type == gDressType::CHAT_TEXT_FRAME || type == gDressType::CHAT_AVATAR_FRAME;
  return isChat && showsChatOnStage() ? dressStage::Nothing : dressStage::Castle;
}

void oldCastle::refreshCastleSkin(const Table& m) {
  const Value skin = m["skinID"];
  // Stops at messages that name no look, such as the one from onExitPanel, and at those that come
  // before the stage exists.
  if (skin.isNothing() || !stage_) return;
  const std::string type = dressltCtrl::getDressType(skin);
  // Nameplates and marches are shown on the world side, so the stage changes over before it puts
  // them on.
  if (type == gDressType::CASTLE_NAMEPLATE) {
    stage_->changeWorld(true, contentNow());
    stage_->wearNameplate(skin);
  } else if (type == gDressType::MARCH) {
    stage_->changeWorld(true, contentNow());
    stage_->wearMarch(skin, VornDIsSelfKing() ? gDressSubType::KING_MOVING : gDressSubType::NONE);
  } else if (type == gDressType::CASTLE) {
    // A castle that counts as a world dress leaves the stage on its current side; any other one
    // moves it away from the world first.
    if (!castleSkinRead::isWorldDress(skin)) stage_->changeWorld(false, contentNow());
    stage_->wearCastle(skin);
  } else if (showsChatOnStage()) {
    stage_->changeWorld(true, contentNow());
  }
}

// Redraws the chosen castle when its model has been downloaded.
void oldCastle::fileDownloadByKey(const Table& m) {
  const std::string key = m["key"].text();
  if (key.find(kModelKey) == std::string::npos || !selected_) return;
  // The prefix has 13 characters, so the key mainCitySkin_12 leaves 12. It is compared with the
  // castle type, not the dress ID, because the key names a model.
  const Value model(key.substr(kModelKey.size()));
  if (model.num() != castleSkinRead::getCastleType(selected_->dressID())) return;
  // Sending the message again takes the same path as a new choice, so refreshCastleSkin puts the
  // castle on once more.
  VornDSendMessage("MESSAGE_CASTLE_SKIN_CHANGE", {{"skinID", selected_->dressID()}});
}

// ---- dresses for the chat

void oldCastle::showOwnHead() {
  const LordBase lord = module<lordInfoCtrl>().getBaseInfo();
  VornDGetHeadFromManager(&node().at("Sprite_head"), lord.imageId(), lord.avatar(), false,
                          lord.table["uid"]);
  setChildText(node(), "Text_talkDress", i18n("common_text_3507"));
}

double oldCastle::frameScale(int kind) const {
  if (kind == gAvatarFrameId::AVATAR_FRAME_ID_NORMAL) return 0.75;
  // Compares the numbers of the IDs, so a new frame numbered between these two also gets 0.9.
  return kind >= gAvatarFrameId::AVATAR_FRAME_ID_CAT &&
                 kind <= gAvatarFrameId::AVATAR_FRAME_ID_WORLDCUP
             ? 0.9
             : 1;
}

void oldCastle::updateChatDress() {
  Node& chat = node().at("Node_chatDress");
  const std::string type = selected_ ? dressltCtrl::getDressType(selected_->dressID()) : "";
  const bool isFrame = type == gDressType::CHAT_AVATAR_FRAME;
  const bool isBubble = type == gDressType::CHAT_TEXT_FRAME;
  chat.setVisible(isFrame || isBubble);
  if (!isFrame && !isBubble) return;
  const int dress = selected_->dressID();
  if (isFrame) {
    Node& frame = chat.at("Sprite_headDress");
    frame.showFrame(castleSkinRead::getIcon(dress));
    frame.setScale(frameScale(castleSkinRead::getChatFrameType(dress)));
    return;
  }
  // The picture depends on the reading direction: right-to-left languages take the plain bubble
  // and the others the flipped one.
  chat.at("Sprite_talkDress")
      .showFrame(
          castleSkinRead::getValueByKey(dress, VornDFIsRA() ? "chatbubble" : "chatbubble_flip")
              .text());
  Text& words = chat.at<Text>("Text_talkDress");
  words.setText(castleSkinRead::getName(dress));
  const Table color = castleSkinRead::getValueByKey(dress, "RGB").table();
  // The color table counts from 1. Each part has to be from 0 to 255, since the cast keeps only
  // the low 8 bits and 256 would become 0.
  words.setTextColor({std::uint8_t(color[1].integer()), std::uint8_t(color[2].integer()),
                      std::uint8_t(color[3].integer())});
  words.setY(dress == kLowBubble ? -25 : -7);
}
