/*
 * Keeps a linked list of the chat's managers and passes calls such as reset on to each of them.
 * Slots join the list while static objects are constructed; a manager itself is created when its
 * slot is first asked for it.
 */
#include "app/facade/chat/chatMgrs.h"

#include "app/common/messages/gameMessageManager.h"

namespace {

// Constant-initialised, so it is already null when the first slot constructor runs, whichever
// source file that slot is in.
const ChatManagerSlot* first = nullptr;

template <class F>
void forEach(F call) {
  for (const ChatManagerSlot* s = first; s; s = s->next) call(s->get());
}

}  // namespace

ChatManagerSlot::ChatManagerSlot(const char* name, Get get)
    : name(name), get(get), next(std::exchange(first, this)) {}

void chatBaseMgr::removeMessageListener() { VornDRemoveMessageByTarget(this); }

chatMgrs& gChatMgrs() {
  static chatMgrs& all = *[]() {
    auto* made = new chatMgrs;
    made->retain();
    return made;
  }();
  return all;
}

// `forEach` creates the managers that don't exist yet, and creating a manager initialises it.
void chatMgrs::init() {
  forEach([](chatBaseMgr&) {});
}
void chatMgrs::reset() {
  forEach([](chatBaseMgr& mgr) { mgr.reset(); });
}
void chatMgrs::registerMessageListener() {
  removeMessageListener();
  forEach([](chatBaseMgr& mgr) { mgr.registerMessageListener(); });
}
void chatMgrs::removeMessageListener() {
  forEach([](chatBaseMgr& mgr) { mgr.removeMessageListener(); });
}

chatBaseMgr* chatMgrs::getMgr(std::string_view name) const {
  for (const ChatManagerSlot* s = first; s; s = s->next)
    if (name == s->name) return &s->get();
  return nullptr;
}
