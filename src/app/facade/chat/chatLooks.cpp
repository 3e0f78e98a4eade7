// Chooses the bubble, avatar frame and head wear with which a message is shown.
#include "app/facade/chat/chatFunctions.h"
#include "app/facade/chat/chatResMgr.h"
#include "app/state/chat/chatSkinRead.h"

int chatFunctions::getSelfDefaultBubbleId(int theme) {
  return theme == gChatTheme::dark ? gBubbleId::BUBBLE_ID_SELF_NIGHT : gBubbleId::BUBBLE_ID_SELF;
}
int chatFunctions::getOtherDefaultBubbleId(int theme) {
  return theme == gChatTheme::dark ? gBubbleId::BUBBLE_ID_OTHER_NIGHT : gBubbleId::BUBBLE_ID_OTHER;
}

chatFunctions::ShownBubble chatFunctions::getShowBubbleId(const ChatRecord& data, bool checkRes,
                                                          int theme) {
  auto ofTheme = [&] {
    return getIsPlayerSelf(data.playerId()) == true ? getSelfDefaultBubbleId(theme)
                                                    : getOtherDefaultBubbleId(theme);
  };
  int bubble = data.bubbleId();
  if (gBubbleIsNoraml(bubble)) return {ofTheme()};
  if (gBubbleIsSystem(bubble))
    return {theme == gChatTheme::normal ? gBubbleId::BUBBLE_ID_SYSTEM
                                        : gBubbleId::BUBBLE_ID_SYSTEM_NIGHT};
  if (gBubbleIdNoCheck(bubble) || !checkRes) return {bubble};
  auto skin = chatSkinRead::getBubbleCfg(bubble);
  if (!skin) return {ofTheme()};
  bool isLeft = data.direction() == gChatDirection::left && !skin->leftbg().empty();
  std::string file = isLeft ? skin->leftbg() : skin->rightbg();
  if (chatMgr<chatResMgr>().hasRes(file)) return {bubble};
  chatMgr<chatResMgr>().addFileListener(data, file, gChatFileType::bubble);
  return {ofTheme(), file};
}

namespace {

// Updates the message's row when the picture of `skin` has been downloaded. Pictures that ship with
// the client need no download.
template <class Cfg>
void awaitPicture(const ChatRecord& data, const std::optional<Cfg>& skin, int fileType) {
  if (!skin || skin->resType() == gChatResType::localType) return;
  chatResMgr& pictures = chatMgr<chatResMgr>();
  // Only for a missing picture: one that is already on the device won't be downloaded again, so the
  // message would stay in the list of those that wait for it.
  if (!pictures.hasRes(skin->img())) pictures.addFileListener(data, skin->img(), fileType);
}

}  // namespace

int chatFunctions::getShowAvatarFrameId(const ChatRecord& data, bool checkRes) {
  int id = data.avatarFrameId();
  if (checkRes) awaitPicture(data, chatSkinRead::getAvatarFrameCfg(id), gChatFileType::avatarframe);
  return id;
}

int chatFunctions::getShowHeadWearId(const ChatRecord& data, bool checkRes) {
  int id = data.headWearId();
  if (checkRes) awaitPicture(data, chatSkinRead::getHeadWearCfg(id), gChatFileType::headwear);
  return id;
}
