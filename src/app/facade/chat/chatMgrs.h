// The managers of the chat. There is one of each; they live as long as the client and hold the data
// of the player who is logged in. `startChat` resets them at each login.
//
//   class chatThemeMgr : public chatBaseMgr { … };
//   CHAT_MANAGER(chatThemeMgr);                       in its .cpp
//   chatMgr<chatThemeMgr>().changeToChatTheme(…)      by class, or by name: gChatMgrs().getMgr(…)
#pragma once

#include <string_view>

#include "engine/base/object.h"

class chatBaseMgr : public Object {
 public:
  virtual void init() { reset(); }
  // Forgets the player's records, requests and timers.
  virtual void reset() {}
  virtual void clean() { reset(); }
  virtual void registerMessageListener() { removeMessageListener(); }
  virtual void removeMessageListener();
};

class chatMgrs : public chatBaseMgr {
 public:
  // These call every manager, in no particular order.
  void init() override;
  void reset() override;
  void registerMessageListener() override;
  void removeMessageListener() override;
  chatBaseMgr* getMgr(std::string_view name) const;
};
chatMgrs& gChatMgrs();

struct ChatManagerSlot {
  using Get = chatBaseMgr& (*)();
  ChatManagerSlot(const char* name, Get get);
  const char* name;
  Get get;
  const ChatManagerSlot* next;
};

template <class T>
T& chatMgr() {
  static T& instance = []() -> T& {
    T* made = new T;
    made->retain();  // keeps the manager for the whole run
    made->init();
    return *made;
  }();
  return instance;
}

#define CHAT_MANAGER(Class)                            \
  static const ChatManagerSlot chatMgr_##Class(#Class, \
                                               []() -> chatBaseMgr& { return chatMgr<Class>(); })
