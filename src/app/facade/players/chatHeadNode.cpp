/*
 * Draws a square head from stacked images: background, avatar, frame and, where the record asks
 * for them, a rank or an alliance flag. initUi creates the fixed layers once, while rank, headwear
 * and flag are created on first use and hidden by reset. init and initWithLordInfo both store the
 * record in data_, reset the node and then fill it, so a head can be reused for another player. A
 * tap goes to clickCallback_ if there is one, and otherwise sends a request for the player's
 * information.
 */
#include "app/facade/players/chatHeadNode.h"

#include <cstdio>

#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/screenFit.h"
#include "app/common/services/sound.h"
#include "app/common/session/gamePlayerHeadManager.h"
#include "app/constdef/chat/chatNodeDef.h"
#include "app/constdef/edition.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/chat/chatSkinRead.h"
#include "app/state/player/lordLocalData.h"
#include "engine/pictures/sprite.h"
#include "engine/scene/touch.h"
#include "engine/widgets/panel.h"
#include "engine/widgets/scrollView.h"

VIEW_CLASS(chatHeadNode);

namespace {

constexpr Point kMiddle{chatHeadNode::kSide / 2, chatHeadNode::kSide / 2};
constexpr Size kBox{chatHeadNode::kSide, chatHeadNode::kSide};
constexpr Size kAvatar{103, 103};
constexpr double kFlagHeight = 92;
constexpr const char* kNpc = "common_npc.png";
constexpr const char* kClear = "common_transparent.png";

// How far the headwear rises above the head. It is centred on the head's top edge.
double extensionOf(const HeadWearCfg& cfg) {
  // With a scale of 0.5, a height of 80 and an offset of 5, this gives 0.5 * 80 / 2 + 5 = 25.
  return cfg.scale() * cfg.imgHeight() / 2 + cfg.offset().y;
}

// The number of the picture that shows a rank in the alliance: 0 for rank 5, 5 for rank 6, and
// otherwise the rank itself.
int rankImage(int alv) { return alv == 5 ? 0 : alv == 6 ? 5 : alv; }

}  // namespace

// Tells the size a head will have without creating it. It must agree with initHeadWear, which sets
// the real node's size by the same sum.
chatHeadNode::Measure chatHeadNode::measureSize(const Table& record) {
  auto wear = chatSkinRead::getHeadWearCfg(record["headWearId"].integer());
  // Alliance flags never get headwear, because init skips initHead for them.
  if (record["allianceFlag"].isTrue() || !wear) return {kBox};
  double added = extensionOf(*wear);
  return {{kSide, kSide + added}, added};
}

chatHeadNode::Cfg chatHeadNode::cfg() const {
  return {.frameMiddle = kMiddle,
          .frameLayer = Below,
          .alvWidth = 46,
          .alvPos = {41, 36},
          .alvImage = "#common_alliance_r%02d.png"};
}

Ref<Node> chatHeadNode::makeNode(const ViewTarget& target) {
  return target.node ? target.node : make<Node>("chatHeadNode");
}

void chatHeadNode::ctor(const Args&) {
  initUi();
  // reset uses the images without checking them, so initUi has to come first.
  reset();
}

Image* chatHeadNode::addImage(std::string_view frame, Size size, Point middle, int z) {
  auto image = make<Image>(frame);
  image->setSize(size);
  image->setPosition(middle);
  return node().add(image, z);
}

void chatHeadNode::initUi() {
  imgPlayerBg_ = addImage("chat_head02.png", kBox, kMiddle, Background);
  imgPlayerBg_->setColor({0, 0, 0});
  imgPlayer_ = addImage(kNpc, kAvatar, kMiddle, Avatar);
  Cfg own = cfg();
  imgAvatarFrame_ = addImage(kClear, kBox, own.frameMiddle, own.frameLayer);
  // The button is transparent and covers the whole square, so that taps on the background and
  // frame count too.
  btnPlayer = node().add(make<Button>(kClear), Avatar);
  btnPlayer->setAnchor(0, 0);
  btnPlayer->setSize(kBox);
  setBtnTouchEnabled(true);
}

void chatHeadNode::init(const Table& record) {
  data_ = record;
  reset();
  if (record["allianceFlag"].isTrue()) {
    initFlag();
  } else {
    initHead();
  }
  // Comes last because the outline copies the node's size, which headwear may have raised.
  setIsDebug(gChatDebug || record["isDebug"].isTrue());
}

void chatHeadNode::initWithLordInfo(const Table& lordInfo, const Value& avatarFrameCid) {
  Table base = lordInfo["base"].table();
  // The same fact arrives under different names, depending on the source of the record. This takes
  // the first value that is set, and an empty one if none is.
  auto firstOf = [](std::initializer_list<Value> values) {
    for (const Value& value : values)
      if (value.isTrue()) return value;
    return Value();
  };
  Value cid = firstOf({avatarFrameCid, lordInfo["avatarFrameId"], base["avatarFrameId"]});
  // Rebuilds the record with the keys that initHead reads. "alv", "headWearId" and "chatType"
  // aren't carried over.
  data_ = {{"playerId", base["uid"]},
           {"uid", base["uid"]},
           {"imageId", firstOf({base["imageId"], base["iconID"], base["icon"]})},
           {"avatarUrl", base["avatar"]},
           {"imgPlayer", base["imgName"]},
           {"avatarFrameId", chatSkinRead::getHeadIDByCid(cid.integer())
                                 .value_or(int(gAvatarFrameId::AVATAR_FRAME_ID_NORMAL))}};
  reset();
  initHead();
}

void chatHeadNode::reset() {
  addedH_ = 0;
  // Takes back the height that the previous player's headwear added.
  node().setSize(kBox);
  imgPlayer_->setVisible(true);
  imgPlayerBg_->setVisible(true);
  imgAvatarFrame_->setFrame(kClear);
  for (Image* image : {imgPlayerBg_, imgAvatarFrame_, imgPlayer_}) image->setScale(kDefaultScale);
  // These parts are created on demand and may still be null.
  for (Node* part : {flag_, static_cast<Node*>(imgHeadWear_), static_cast<Node*>(alvIcon_)})
    if (part) part->setVisible(false);
}

void chatHeadNode::initHead() {
  Value imageId = data_["imageId"];
  std::string avatar = data_["avatarUrl"].text();
  imgPlayer_->fields().set("curlKey", {});  // ignores a late picture of the previous player
  if (imageId.isTrue() && !avatar.empty()) {
    VornDGetHeadFromManager(imgPlayer_, imageId, avatar, false, data_["playerId"]);
  } else if (imageId.isTrue()) {
    // A set image ID of 0 stands for a head that isn't a player's.
    imgPlayer_->setFrame(imageId.num() == 0 ? kNpc : lordLocalData::getHead(imageId));
  } else {
    const std::string name = data_["imgPlayer"].text();
    imgPlayer_->setFrame(name.empty() ? kNpc : name);
  }
  initAvatarFrame();
  initHeadWear();
  checkAndCreateALV();
}

void chatHeadNode::initAvatarFrame() {
  auto frame = chatSkinRead::getAvatarFrameCfg(data_["avatarFrameId"].integer());
  // Without a configuration the frame is hidden, and the images keep the default scales from
  // reset.
  imgAvatarFrame_->setVisible(frame.has_value());
  if (!frame) return;
  imgAvatarFrame_->setFrame(resbw(frame->img()));
  imgPlayerBg_->setScale(frame->bgScale().value_or(kDefaultScale));
  imgPlayer_->setScale(frame->playerScale().value_or(kDefaultScale));
  imgAvatarFrame_->setScale(frame->frameScale().value_or(kDefaultScale));
}

// The head only makes space for headwear and never shows it.
void chatHeadNode::initHeadWear() {
  auto wear = chatSkinRead::getHeadWearCfg(data_["headWearId"].integer());
  if (!wear) return;
  if (!imgHeadWear_) {
    imgHeadWear_ = node().add(make<Image>(), Avatar);
    imgHeadWear_->setVisible(false);
  }
  imgHeadWear_->setFrame(wear->img());
  imgHeadWear_->setScale(wear->scale());
  // The image's middle lies on the head's top edge, moved by the offset. The node grows only
  // upwards, so the head itself stays where it was.
  imgHeadWear_->setPosition(kMiddle.x + wear->offset().x, kSide + wear->offset().y);
  addedH_ = extensionOf(*wear);
  node().setSize(kSide, kSide + addedH_);
}

void chatHeadNode::checkAndCreateALV() {
  int alv = data_["alv"].integer();
  if (!alv) return;
  Cfg own = cfg();
  char frame[40];
  // alvImage is a format with one number: rank 6 gives picture 5 and so
  // "#common_alliance_r05.png".
  std::snprintf(frame, sizeof frame, own.alvImage, rankImage(alv));
  if (!alvIcon_) alvIcon_ = node().add(make<Sprite>(), Rank);
  alvIcon_->setFrame(frame);
  // Fits the icon to a fixed width: a picture 92 wide gets 46 / 92 = 0.5. The check avoids a
  // division by zero for a picture without a width.
  if (alvIcon_->width() > 0) alvIcon_->setScale(own.alvWidth / alvIcon_->width());
  alvIcon_->setPosition(VornDFPoint(own.alvPos, kSide));
  alvIcon_->setVisible(true);
}

void chatHeadNode::initFlag() {
  imgPlayer_->setVisible(false);
  imgAvatarFrame_->setVisible(true);
  imgAvatarFrame_->setFrame("chat_head01.png");
  std::string icon = allianceDesRead::getFlagIcon(data_["allianceFlag"].integer(), true);
  auto flag = make<Sprite>(icon);
  // Brings flags of different sizes to the same height: one that is 184 high gets 92 / 184 = 0.5.
  checkAndCreateaFlag(flag, {66, 61}, kFlagHeight / flag->height());
}

void chatHeadNode::checkAndCreateaFlag(const Ref<Node>& flag, Point middle, double scale) {
  // The new flag takes the place of the old one, which would otherwise remain underneath.
  if (flag_) flag_->removeFromParent();
  flag->setPosition(middle);
  flag->setScale(scale);
  flag_ = node().add(flag, Avatar);
}

void chatHeadNode::setCenterPosAndScale(Point pos, double scale) {
  node().setScale(scale);
  // Positions the node by its corner, so half of the scaled size is subtracted: for a width of
  // 100, a scale of 0.5 and a middle at 200, x is 175. Headwear counts towards the height, so call
  // this after the head is filled.
  node().setPosition(pos.x - node().width() * scale / 2, pos.y - node().height() * scale / 2);
}

void chatHeadNode::setBtnTouchEnabled(bool enable) {
  btnPlayer->setTouchEnabled(enable);
  if (!enable) return;
  // Touches pass through to what lies behind, so a list can still be scrolled from a head.
  btnPlayer->setSwallowsTouches(false);
  btnPlayer->onTouch([this](const Touch& touch) {
    if (touch.phase == TouchPhase::Ended && touch.isTap()) tapped(touch);
  });
}

void chatHeadNode::setScroll(ScrollView* scroll) { scroll_ = scroll; }

void chatHeadNode::setIsDebug(bool isDebug) {
  Node* outline = node().child("debugOutline");
  // The old outline goes first, so repeated calls don't stack outlines, and a call with false just
  // removes it.
  if (outline) outline->removeFromParent();
  if (!isDebug) return;
  auto box = make<Panel>(node().size());
  box->setName("debugOutline");
  box->setBackground({0, 255, 0}, 60);
  node().addChild(box);
}

// Heads that don't belong to players have no information to show.
void chatHeadNode::tapped(const Touch& touch) {
  // The callback replaces everything below, including the sound and the check for players.
  if (clickCallback_) return clickCallback_(*this);
  if (data_["playerId"].num() == 0 || data_["npcId"].num() != 0) return;
  if (data_["chatType"].isTrue() && scroll_) {
    // In a chat, part of the head may be scrolled out of view, and a tap there is ignored.
    // beforeTap_ runs only for taps that pass this test.
    if (!VornDIsNodeVisibleOnScroll(*btnPlayer, scroll_.get(), touch)) return;
    beforeTap_();
  }
  VornDPlaySound();
  VornDSendMessage("MESSAGE_CHAT_REQUEST_LORD_INFO",
                   {{"playerID", data_["playerId"]}, {"kid", data_["kid"]}});
}
