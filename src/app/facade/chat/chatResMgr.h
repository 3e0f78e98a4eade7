// Pictures of dresses and emoticons that are downloaded on demand: which of them are on the device,
// and which messages wait for a download.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "app/facade/chat/chatMgrs.h"
#include "app/state/chat/chatRecords.h"

class chatResMgr : public chatBaseMgr {
 public:
  void reset() override;
  void registerMessageListener() override;

  // Whether the file of that name is on the device. The answer is remembered.
  bool hasRes(const std::string& resKey);
  void setHasRes(const std::string& resKey, bool value) { files_.isThere[resKey] = value; }
  // Refreshes the message's row when the file comes; `fileType` is a gChatFileType.
  void addFileListener(const ChatRecord& itemData, const std::string& file, int fileType);

  // The same three functions for files that are known by a key instead of a name.
  bool hasKeyRes(const std::string& resKey);
  void setHasKeyRes(const std::string& resKey, bool value) { keys_.isThere[resKey] = value; }
  void addKeyFileListener(const ChatRecord& itemData, const std::string& file, int fileType);

  // Updates the layout of a list, once for all calls that come close together.
  void delayUpdateScroll(int chatChannel, int chatSet, const Value& key = {});

 private:
  struct Waiting {
    ChatRecord itemData;
    int fileType;
  };
  struct Files {
    std::map<std::string, bool> isThere;
    std::map<std::string, std::vector<Waiting>> waiting;
  };
  using Tell = void (ChatRow::*)(std::string_view, int);
  void onDownloaded(Files& files, const std::string& name, Tell tell);
  void notifyLoadSuccess(const std::vector<Waiting>& waiting, const std::string& name, Tell tell);

  Files files_, keys_;
};
