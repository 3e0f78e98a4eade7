// An emoticon in its bubble. An animated emoticon appears once its pictures are on the device.
#include <algorithm>

#include "app/common/device/display.h"
#include "app/common/language/i18n.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/edition.h"
#include "app/facade/chat/chatResMgr.h"
#include "app/game/chat/chatRooms/cells/chatContentNode.h"
#include "app/game/chat/chatRooms/cells/chatNodeFactory.h"
#include "app/game/chat/chatRooms/cells/frameLoop.h"
#include "app/state/chat/chatDesRead.h"
#include "engine/pictures/sprite.h"

namespace {

constexpr double kAllSize = 22, kBottomSize = 20;
constexpr Color kAll{0, 0, 200}, kBottom{125, 125, 125};

class chatEmoticonNode : public chatContentNode {
 public:
  // The sizes of the content and of the bottom line must be stored with the record before the
  // bubble's size is asked for.
  static Size measureSize(const ChatRecord& record) {
    measure(record);
    measureBottom(record, kBottomSize, 0);
    return chatBubbleNode::measureSize(record);
  }

 protected:
  void ctor(const Args& params) override {
    chatContentNode::ctor(params);
    picture_ = node().add(make<Image>("chat_face_1.png"), 1);
    picture_->setAnchor(0, 0);
    moving_ = picture_->add(make<Sprite>(), 1);
  }

  void initContent(const ChatRecord& record) override {
    measure(record);
    showPicture(record);
    auto skin = chatSkinRead::getBubbleCfg(record.bubbleId());
    bool isToAll = record.isSendToAll();
    // The label is created for the first message to the whole alliance. After that it is only
    // shown or hidden, since the cell may be filled with other messages.
    if (isToAll && !all_) all_ = addLabel("text_to_all", kAllSize);
    if (all_) all_->setVisible(isToAll);
    if (isToAll) {
      all_->setTextColor(skin ? skinColor(skin->linkcolor_rgb(), kAll) : kAll);
      all_->setText(i18n("common_text_083"));
    }
    showBottom(record, kBottomSize, 0,
               skin ? skinColor(skin->bottomcolor_rgb(), kBottom) : kBottom);
  }

  void alignContent() override {
    chatContentNode::alignContent();
    Point corner = bubble().getContentPos();
    // The picture is anchored at its lower left and stands on the line for the whole alliance. If
    // that line is 30 high, the picture begins 30 above the corner of the content; without the
    // line it begins at the corner itself.
    Size box = boxOf(data_);
    picture_->setSize(box);
    picture_->setPosition(corner.x, corner.y + lineToAll(data_).height);
    moving_->setPosition(box.width / 2, box.height / 2);
    // Only shrinks: in a box 94 wide, an animation 188 wide is scaled by 0.5, while one 60 wide
    // keeps its size. A sprite without a width is skipped, which avoids a division by zero.
    if (moving_->width() > 0) moving_->setScale(std::min(1.0, box.width / moving_->width()));
    if (all_) all_->setPosition(corner);
  }

 private:
  // The record's own picture size wins; otherwise the box is a square with the default side.
  static Size boxOf(const ChatRecord& record) {
    double side = gzym() ? 141 : 94;
    return {record.table["imgwidth"].num(side), record.table["imgheight"].num(side)};
  }
  // The size of the line below emoticons in mails to the whole alliance.
  static Size lineToAll(const ChatRecord& record) {
    return record.isSendToAll() ? measureText(i18n("common_text_083"), {.size = kAllSize}) : Size();
  }
  static void measure(const ChatRecord& record) {
    Size box = boxOf(record), line = lineToAll(record);
    ChatMeasures& measures = ChatMeasures::of(record);
    // The line lies below the picture, so the heights add up, while the wider of the two sets the
    // width.
    measures.contentSize = Size{std::max(box.width, line.width), box.height + line.height};
    if (record.dataType() == gChatDataType::dataType_emotion)
      measures.contentAlign = gChatContentAlign::center;
  }

  void showPicture(const ChatRecord& record) {
    // The cell may have shown an animation before, so that is stopped and hidden before anything
    // else is decided.
    moving_->stopActions();
    moving_->setVisible(false);
    auto packageid = chatDesRead::getPackageIdByName(record.packetId());
    auto group = packageid ? chatDesRead::getEmotionListCfg(*packageid) : std::nullopt;
    // Can be true only if the package was found, so `packageid` may be dereferenced further down.
    bool isMoving = group && group->emoticontype() == gChatEmoticonType::animation;
    std::string still =
        isMoving ? "" : chatDesRead::getEmotionImgByName(record.packetId(), record.emoticonId());
    // The animation is a child of this picture. For an animated emoticon the picture therefore
    // gets a transparent frame instead of being hidden, which would hide the animation too.
    picture_->setFrame(still.empty() ? "common_transparent.png" : still);
    if (!isMoving) return;
    if (auto emoticon = chatDesRead::getEmotionCfgById(*packageid, record.emoticonId()))
      showMoving(record, *emoticon);
  }

  void showMoving(const ChatRecord& record, const Emoticon& emoticon) {
    auto& files = chatMgr<chatResMgr>();
    // Without the files the sprite stays hidden, and a listener is registered for their key.
    if (!files.hasKeyRes(emoticon.reskey())) {
      files.addKeyFileListener(record, emoticon.reskey(), gChatFileType::emo_animation);
      return;
    }
    FrameLoop frames{emoticon.imgformat(), emoticon.astart(), emoticon.aend()};
    // The first try needs no loading if the frames are already there. Only when it fails is the
    // sheet loaded and the animation tried once more; if that fails too, the sprite stays hidden.
    if (runFrames(*moving_, frames)) return moving_->setVisible(true);
    util::addSpriteFrames("Common/" + emoticon.reskey());
    moving_->setVisible(runFrames(*moving_, frames));
  }

  Image* picture_ = nullptr;
  Sprite* moving_ = nullptr;
  Text* all_ = nullptr;
};
CHAT_CELL(chatEmoticonNode, gChatNodeType::emoticon);

}  // namespace
