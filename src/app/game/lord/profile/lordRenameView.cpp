// Renames the lord, with the item that allows it. Shows what is wrong with a name while the player
// types.
#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labels.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/constdef/errDef.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/state/chat/shieldedWordsltCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/player/lordInfoCtrl.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/textField.h"

namespace {

constexpr Color kNeutral{190, 170, 140}, kWrong{190, 40, 40};

class lordRenameView : public touchBaseView {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("lord_rename"));
    node().at("CCS_commonItemUse_rename").setVisible(false);
    // This flag is set before the field gets its handlers. The field starts without a verdict, so
    // the mark stays hidden until the first edit runs check().
    isHaveTextField = true;
    field_->setMaxLength(MAX_NICKNAME_LEN);
    field_->onEdit([this](EditEvent) { check(); });
    bindClick(*use_, [this] { rename(); });
    mark_->setVisible(false);
    // Until something is typed, the warning label holds the allowed lengths in the neutral colour.
    // The first call of check() replaces this text.
    showWarning(i18n("lord_rename_limits", {{"min", MIN_NICKNAME_LEN}, {"max", MAX_NICKNAME_LEN}}),
                kNeutral);
    // The button starts disabled because check() runs on edits, not on opening. Otherwise an
    // untouched field could be ordered as a name.
    use_->setEnabled(false);
  }

  // `args`: {id = the item's id}.
  void initData(const Args& args) override { itemId_ = args[0]["id"]; }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_ITEM_UES_FROM_BAG_BACK", [this](const Table& used) {
      // The message also comes for other items and for uses that this view didn't order. Both
      // tests must pass, or the panel would close and report a new name for something else.
      if (!(used["id"] == itemId_) || !hasOrdered_) return;
      VornDCloseLoading();
      VornDShowMsgTip(i18n("lord_renamed"));
      closePanel();
    });
  }

 private:
  // The shielded words are tested first, so such a name gives Err_NICKNAME whatever
  // checkNickName() would say about it. Err_None means that the name may be ordered.
  std::string_view error() const {
    const std::string name = field_->text();
    if (shieldedWordsltCtrl::isNameShieldWord(name)) return gErrDef::Err_NICKNAME;
    return module<lordInfoCtrl>().checkNickName(name);
  }

  void check() {
    const std::string_view wrong = error();
    const bool isRight = wrong == gErrDef::Err_None;
    mark_->setVisible(true);
    mark_->showFrame(isRight ? "common_choose_right.png" : "common_choose_wrong.png");
    // Keyboards append a space to the words that they suggest, and players don't see it.
    const bool hasBlankEnd = wrong == gErrDef::Err_NICKNAME_IIIEGAL_CHARACTER &&
                             !VornDIsStringStartOrEndWithSpace(field_->text());
    // One error has a text of its own. For the rest the key is "error_" plus the code, so a new
    // code from checkNickName() needs a text under that key.
    showWarning(i18n(isRight       ? "lord_rename_free"
                     : hasBlankEnd ? "alliance_text_name_1"
                                   : "error_" + std::string(wrong)),
                isRight ? kNeutral : kWrong);
    use_->setEnabled(isRight);
  }

  void showWarning(const std::string& text, Color color) {
    warning_->setText(text);
    warning_->setTextColor(color);
  }

  void rename() {
    VornDCreatrNewLoading();
    // Set before the request goes out, so that a message that arrives ahead of the answer is still
    // accepted. The answer then overwrites the flag, and a refused order makes the listener ignore
    // later uses of the item.
    hasOrdered_ = true;
    module<backpackCtrl>()
        .reqUseItem(itemId_, 1, Table{{"name", field_->text()}})
        .then(own([this](const Answer& answer) { hasOrdered_ = answer.isDone(); }));
  }

  Value itemId_;
  bool hasOrdered_ = false;  // the player has ordered a new name since the screen was opened
  Child<Text> warning_{this, "Text_warn"};
  Child<TextField> field_{this, "TextField_rename"};
  Child<Node> mark_{this, "Image_yesno"};
  Child<Button> use_{this, "Button_rename"};
};
VIEW_CLASS(lordRenameView, .height = 960);
VIEW_SAMPLE(lordRenameView, [] { return Args{Table{{"id", 500101}, {"count", 1}}}; });

}  // namespace
