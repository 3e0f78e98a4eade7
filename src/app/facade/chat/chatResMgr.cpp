/*
 * Remembers which resource files are present and tells waiting chat rows when a missing one has
 * arrived. Files known by name and files known by key are kept in two separate stores with the
 * same logic. A caller asks whether the file exists and, if not, registers its message. The
 * download message then marks the file as present, notifies the rows and schedules a layout update
 * for each list concerned.
 */
#include "app/facade/chat/chatResMgr.h"

#include "app/common/device/optionalFiles.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/messages/gameTimerManager.h"

CHAT_MANAGER(chatResMgr);

namespace {

constexpr double kBurst = 0.3;  // seconds; downloads closer together share one layout update

}  // namespace

void chatResMgr::reset() {
  files_ = {};
  keys_ = {};
}

void chatResMgr::registerMessageListener() {
  removeMessageListener();
  VornDAddMessage(this, "MESSAGE_FILE_DOWNLOAD_SUCCESS", [this](const Table& m) {
    onDownloaded(files_, m["file"].text(), &ChatRow::onNotifyFileDownloaded);
  });
  VornDAddMessage(this, "MESSAGE_FILE_DOWNLOAD_SUCCESS_BY_KEY", [this](const Table& m) {
    onDownloaded(keys_, m["key"].text(), &ChatRow::onNotifyKeyFileDownloaded);
  });
}

bool chatResMgr::hasRes(const std::string& resKey) {
  // Remembers a negative answer too, so the disk isn't searched again. It turns to true when
  // onDownloaded hears of the file, or is looked up afresh after a reset.
  auto known = files_.isThere.find(resKey);
  if (known != files_.isThere.end()) return known->second;
  return files_.isThere[resKey] = VornDIsFileExistByFileName(resKey, true).isThere;
}

bool chatResMgr::hasKeyRes(const std::string& resKey) {
  auto known = keys_.isThere.find(resKey);
  if (known != keys_.isThere.end()) return known->second;
  return keys_.isThere[resKey] = VornDIsFileExistByKey(resKey);
}

void chatResMgr::addFileListener(const ChatRecord& itemData, const std::string& file,
                                 int fileType) {
  files_.waiting[file].push_back({itemData, fileType});
}
void chatResMgr::addKeyFileListener(const ChatRecord& itemData, const std::string& file,
                                    int fileType) {
  keys_.waiting[file].push_back({itemData, fileType});
}

void chatResMgr::onDownloaded(Files& files, const std::string& name, Tell tell) {
  auto asked = files.isThere.find(name);
  // Ignores downloads that the chat never asked about. A listener is therefore told only if hasRes
  // or hasKeyRes was called for the same name before the download finished.
  if (name.empty() || asked == files.isThere.end()) return;
  asked->second = true;
  // Removed from `files` first, as the rows may register for other files when they are notified.
  std::vector<Waiting> waiting = std::move(files.waiting[name]);
  files.waiting.erase(name);
  notifyLoadSuccess(waiting, name, tell);
}

void chatResMgr::notifyLoadSuccess(const std::vector<Waiting>& waiting, const std::string& name,
                                   Tell tell) {
  std::map<std::string, ChatRecord> lists;  // one message of each list
  for (const Waiting& w : waiting) {
    const ChatRecord& line = w.itemData;
    // Only messages with a file type other than 0 and a known width lead to a layout update.
    // `emplace` keeps the first message of a list, so three pictures in one list give one entry.
    if (w.fileType && line.itemWidth() > 0)
      lists.emplace(std::to_string(line.chatChannel()) + "_" + std::to_string(line.chatSet()) +
                        "_" + line.key().text(),
                    line);
    // A message that has no row at the moment is skipped.
    if (ChatRow* row = line.itemNode()) (row->*tell)(name, w.fileType);
  }
  for (const auto& [list, line] : lists)
    delayUpdateScroll(line.chatChannel(), line.chatSet(), line.key());
}

void chatResMgr::delayUpdateScroll(int chatChannel, int chatSet, const Value& key) {
  // The same channel, set and key give the same handle, by which repeated calls for a list are
  // recognised.
  std::string handle = "delayUpdateScroll_" + std::to_string(chatChannel) + "_" +
                       std::to_string(chatSet) + key.text();
  VornDDelayCallOnce(
      handle,
      [=] {
        // Runs after the caller has returned, so the lambda holds its own copies of the channel,
        // set and key.
        VornDSendMessage("MESSAGE_CHAT_UPDATE_SCROLLVIEW",
                         {{"chatChannel", chatChannel}, {"chatSet", chatSet}, {"key", key}});
      },
      kBurst);
}
