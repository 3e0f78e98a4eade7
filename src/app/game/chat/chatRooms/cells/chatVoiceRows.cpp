// The rows with voice messages and emoticons.
#include "app/common/services/sound.h"
#include "app/facade/chat/chatAudioMgr.h"
#include "app/game/chat/chatRooms/cells/chatAudioNode.h"
#include "app/game/chat/chatRooms/cells/chatGroupBaseNode.h"
#include "app/game/chat/chatRooms/cells/chatNodeFactory.h"

namespace {

// The row keeps no play state of its own. A tap goes to chatAudioMgr, and the look of the bubble
// follows later through updatePlayStatus(), which reads the record.
class chatGroupAudioNode : public chatGroupBaseNode {
 public:
  static Size measureSize(const ChatRecord& record) {
    // The type named here must match contentType(), or the row would be measured for another
    // content than the one it shows.
    return measureSizeWithContent(record, gChatNodeType::audio);
  }
  void updatePlayStatus() override {
    // The cast is unchecked, so contentType() must keep naming a content whose node derives from
    // chatAudioNode.
    static_cast<chatAudioNode&>(content()).setPlayStatus(data_.playStatus());
  }

 protected:
  int contentType() const override { return gChatNodeType::audio; }
  void onClickHandler() override {
    VornDPlaySound();
    chatMgr<chatAudioMgr>().playOrStop(data_);
  }
  bool isLongClick() const override { return true; }
  void onLongClickHandler() override {
    VornDPlaySound();
    showMenu();
  }
};
CHAT_CELL(chatGroupAudioNode, gChatNodeType::group_audio);

class chatGroupEmoticonNode : public chatGroupBaseNode {
 public:
  static Size measureSize(const ChatRecord& record) {
    return measureSizeWithContent(record, gChatNodeType::emoticon);
  }

 protected:
  int contentType() const override { return gChatNodeType::emoticon; }
};
CHAT_CELL(chatGroupEmoticonNode, gChatNodeType::group_emoticon);

}  // namespace
