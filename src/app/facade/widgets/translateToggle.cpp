/*
 * Switches a text between its own wording and its translation. The state lives in the keeper table
 * that the caller passes in, so it outlasts this view and comes back when the same keeper is set
 * again. The first touch asks translateCtrl and waits for its message; once the translation is
 * kept, further touches only flip the display. Each change ends in refresh, which hands the
 * wording to show_.
 */
#include "app/facade/widgets/translateToggle.h"

#include "app/common/clicks.h"
#include "app/common/gameMessageManager.h"
#include "app/common/language.h"
#include "app/state/translateCtrl.h"
#include "engine/widgets/button.h"

VIEW_CLASS(translateToggle);

namespace {

struct Kept : Record {
  RECORD(Kept)
  FIELD(Table, transData)      // the translation, once it came
  FIELD(bool, isTranslateStr)  // it is on show
  bool isKnown() const { return table["transData"].isTable(); }
};

}  // namespace

void translateToggle::ctor(const Args&) {
  bindClick(node(), [this] { toggle(); });
}

void translateToggle::onExit() { VornDRemoveMessageByTarget(this); }

void translateToggle::setContent(const std::string& content, const Table& keeper) {
  content_ = content;
  keeper_ = keeper;
  // An answer to the previous text is no longer awaited, so it can't land in the new keeper.
  awaited_.clear();
  node().setVisible(!content.empty());
  if (!content.empty()) refresh();
}

void translateToggle::toggle() {
  Kept kept(keeper_);
  if (kept.isKnown()) {
    kept.isTranslateStr(!kept.isTranslateStr());
    return refresh();
  }
  // Touches during the wait send no second request for the same text.
  if (awaited_ == content_) return;
  awaited_ = content_;
  // Listens before it asks, so that even an immediate answer is heard.
  VornDAddMessage(this, "MESSAGE_CHAT_SERVER_TRANSLATE_BACK",
                  [this](const Table& message) { answered(message); });
  module<translateCtrl>().translateContent(content_);
}

// Others ask for translations too.
void translateToggle::answered(const Table& message) {
  // Every waiting toggle hears the same message; the content tells whose answer it is.
  if (awaited_.empty() || !(message["content"] == awaited_)) return;
  awaited_.clear();
  VornDRemoveMessageFromTargetByName(this, "MESSAGE_CHAT_SERVER_TRANSLATE_BACK");
  Kept kept(keeper_);
  kept.transData(message["translation"][1].table());
  kept.isTranslateStr(true);
  refresh();
}

void translateToggle::refresh() {
  Kept kept(keeper_);
  std::optional<std::string> translated;
  if (kept.isTranslateStr())
    translated = Translation(kept.transData()).textIn(VornDGetDefaultLanguage());
  std::string_view image =
      kept.isTranslateStr() ? "zym_common_quxiaofanyi.png" : "zym_common_fanyi.png";
  if (auto* button = dynamic_cast<Button*>(&node())) button->setImages(image);
  // Without a translation on show, the content itself is shown.
  show_(translated.value_or(content_));
}
