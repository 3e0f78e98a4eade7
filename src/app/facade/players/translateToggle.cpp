#include "app/facade/players/translateToggle.h"

#include "app/common/language/language.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/state/base/recordWrites.h"
#include "app/state/chat/translateCtrl.h"
#include "engine/widgets/button.h"

VIEW_CLASS(translateToggle);

namespace {

struct Kept : Record {
  RECORD(Kept)
  FIELD(Table, transData)      // the translation, once received
  FIELD(bool, isTranslateStr)  // the translation is shown
  bool isKnown() const { return table["transData"].isTable(); }
};

}  // namespace

void translateToggle::ctor(const Args&) {
  bindClick(node(), [this] { toggle(); });
}

void translateToggle::onExit() {
  VornDRemoveMessageByTarget(this);
  awaited_.clear();
}

void translateToggle::setContent(const std::string& content, const Table& keeper) {
  content_ = content;
  keeper_ = keeper;
  node().setVisible(!content.empty());
  if (!content.empty()) refresh();
}

void translateToggle::toggle() {
  Kept kept(keeper_);
  const RealmActs notes;  // lets the client add fields of its own to the server's record
  if (kept.isKnown()) {
    kept.isTranslateStr(!kept.isTranslateStr());
    return refresh();
  }
  bool isAsked = !awaited_[content_].isNothing();
  awaited_.set(content_, keeper_);
  if (isAsked) return;
  VornDAddMessage(this, "MESSAGE_CHAT_SERVER_TRANSLATE_BACK",
                  [this](const Table& message) { answered(message); });
  module<translateCtrl>().translateContent(content_).then(
      own([this, content = content_](const Answer& answer) {
        if (!answer.isDone()) forget(content);
      }));
}

void translateToggle::forget(const std::string& content) {
  awaited_.set(content, {});
  if (awaited_.isEmpty())
    VornDRemoveMessageFromTargetByName(this, "MESSAGE_CHAT_SERVER_TRANSLATE_BACK");
}

// The message may answer a request from elsewhere, and this cell may show another text by now.
void translateToggle::answered(const Table& message) {
  std::string content = message["content"].text();
  if (awaited_[content].isNothing()) return;
  Kept kept = awaited_[content];
  forget(content);
  const RealmActs notes;
  kept.transData(message["translation"][1].table());
  kept.isTranslateStr(true);
  if (content == content_) refresh();
}

void translateToggle::refresh() {
  Kept kept(keeper_);
  std::optional<std::string> translated;
  if (kept.isTranslateStr())
    translated = Translation(kept.transData()).textIn(VornDGetDefaultLanguage());
  std::string_view image =
      kept.isTranslateStr() ? "zym_common_quxiaofanyi.png" : "zym_common_fanyi.png";
  if (auto* button = dynamic_cast<Button*>(&node())) button->setImages(image);
  show_(translated.value_or(content_));
}
