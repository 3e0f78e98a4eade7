// Gives a companion a new name. Errors are shown while the player is typing. The first new name is
// free.
#include "app/common/dialogs/msgBox.h"
#include "app/common/effects/grayNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/language/markupText.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/writing.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labels.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/errDef.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/facade/costs/costChecks.h"
#include "app/state/base/constantRead.h"
#include "app/state/chat/shieldedWordsltCtrl.h"
#include "app/state/companions/beautyCtrl.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/textField.h"

namespace {

constexpr Color kWhite{255, 255, 255}, kGrey{175, 175, 175}, kGold{255, 192, 0};
constexpr Color kRight{190, 170, 140}, kWrong{190, 40, 40};

// The panel checks the name on each edit and enables the button only while error() finds nothing.
// A tap then goes through onRename(), which asks for confirmation if the name costs gold, and ends
// in send().
class beautyRenameView : public touchBaseView {
 public:
  void initData(const Args& data) override {
    // The id must be stored first, because showPrice() looks the companion up by it.
    beautyId_ = data[0];
    price_->at<Text>("Text_gold").setText(thousandsText(needGold_));
    showPrice();
    // The field is still empty here, so the button starts disabled, with no warning yet about a
    // short name.
    setBtnState(false);
  }
  // The answer to an earlier request may arrive late. After it the next name isn't free, so the
  // price must be shown.
  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_UI_BEAUTY_REFRESH_VIEW", [this](const Table&) { showPrice(); });
  }

 protected:
  void ctor(const Args&) override {
    isHaveTextField = true;
    // The price falls back to 0 if the constant isn't a number.
    needGold_ = parseNumber(constantRead::getValueByKey("BEAUTY_CHANGE_NAME").text()).value_or(0);
    showTitle(*this, i18n("beauty_title_11"));
    setChildText(node(), "Text_tip", i18n("beauty_des_07"));
    price_->setAnchor(0.5, 0.5);
    setChildText(*price_, "Text_title", i18n("common_text_363"));
    // For an empty name this is the full number of letters allowed; updateView() later passes the
    // typed text, so the hint follows what is left.
    showWarning(i18n("common_text_364", {{"count", lettersThatFit("", MAX_BEAUTY_LEN)}}), kRight);
    field_->setPlaceholder(i18n("common_text_362"));
    field_->setTextColor(kWhite);
    field_->setPlaceholderColor({145, 145, 145});
    field_->setAlign(VornDFIsRA() ? Align::Right : Align::Left);
    field_->setMaxLength(MAX_BEAUTY_LEN);
    field_->onEdit([this](EditEvent) {
      warn_->setTextColor(kRight);
      mark_->setVisible(false);
      updateView();
    });
    mark_->setVisible(false);
    bindClick(*rename_, [this] {
      updateView();  // checks again, to show what is wrong
      if (error() == gErrDef::Err_None) onRename();
    });
  }

 private:
  void showPrice() {
    // The count is read anew each time, because the answer to an earlier request may have changed
    // it.
    renameCount_ = module<beautyCtrl>().getBeautyMgr().getBeauty(beautyId_).getRenameCount();
    price_->setVisible(renameCount_ > 0);
    // With a count of 0 the price is hidden and the button bears its own title. From 1 on the
    // price is shown with a title of its own, so the button's title is emptied to avoid showing
    // both.
    rename_->setTitle(renameCount_ > 0 ? "" : i18n("common_text_363"));
  }

  // Returns the first rule that the name breaks, so the order decides which message the player
  // sees: a shielded word is reported even if the name is also too long.
  std::string_view error() const {
    const std::string name = field_->text();
    if (shieldedWordsltCtrl::isNameShieldWord(name)) return gErrDef::Err_NICKNAME_IIIEGAL_CHARACTER;
    // The size is in bytes, not letters: a letter that takes three bytes in UTF-8 counts as three.
    // The same holds for the minimum.
    if (name.size() > MAX_BEAUTY_LEN) return gErrDef::Err_NICKNAME;
    if (name.size() < MIN_BEAUTY_LEN) return gErrDef::Err_NICKNAME_MIN_SIZE;
    // The length has been checked by now, so a name that is too short gets its own message before
    // its first character matters. A bracket further on is allowed by this rule.
    if (name[0] == '(') return gErrDef::Err_NICKNAME_BRACKET;
    if (!VornDIsStringStartOrEndWithSpace(name) || !VornDIsUtf8String(name).isGood)
      return gErrDef::Err_NICKNAME_IIIEGAL_CHARACTER;
    return gErrDef::Err_None;
  }

  void updateView() {
    const std::string_view wrong = error();
    const bool isRight = wrong == gErrDef::Err_None;
    mark_->setVisible(true);
    mark_->showFrame(isRight ? "common_choose_right.png" : "common_choose_wrong.png");
    setBtnState(isRight);
    // A good name replaces the warning with the number of letters that still fit, in the normal
    // colour.
    if (isRight)
      return showWarning(
          i18n("common_text_364", {{"count", lettersThatFit(field_->text(), MAX_BEAUTY_LEN)}}),
          kRight);
    // Errors without a case of their own, which are shielded words and bad characters, share the
    // last message.
    showWarning(wrong == gErrDef::Err_NICKNAME_MIN_SIZE
                    ? i18n("common_text_1442", {{"num", MIN_BEAUTY_LEN}})
                : wrong == gErrDef::Err_NICKNAME         ? i18n("common_text_4431")
                : wrong == gErrDef::Err_NICKNAME_BRACKET ? i18n("common_text_367")
                                                         : i18n("notice_0071"),
                kWrong);
  }

  void showWarning(const std::string& text, Color color) {
    warn_->setText(text);
    warn_->setTextColor(color);
  }

  // The price is coloured along with the button, even while it is hidden, so that it already
  // matches if showPrice() reveals it later.
  void setBtnState(bool isEnabled) {
    rename_->setEnabled(isEnabled);
    rename_->setTitleColor(isEnabled ? kWhite : kGrey);
    price_->at<Text>("Text_title").setTextColor(isEnabled ? kWhite : kGrey);
    price_->at<Text>("Text_gold").setTextColor(isEnabled ? kGold : kGrey);
    const Ref<Sprite> icon(&price_->at<Sprite>("Sprite_icon"));
    if (isEnabled)
      VornDNormalSprite(icon);
    else
      VornDCreateGraySprite(icon);
  }

  void onRename() {
    showPrice();  // if an earlier name was refused, this one is free again
    // A free name is sent at once, with neither a question nor a check of the player's gold.
    if (renameCount_ == 0) return send();
    VornDShowMsgBox(i18n("common_text_4336"), i18n("common_text_204"), i18n("common_text_185"),
                    onYes(own([this] {
                      // The gold is checked only after the player agrees, so the check uses the
                      // amount held at that moment.
                      if (VornDEnoughGold(needGold_)) send();
                    })));
  }

  void send() {
    // The text is read from the field when the request is made, not when the question was opened.
    module<beautyCtrl>().reqRename({{"nTypeId", beautyId_}, {"sName", field_->text()}});
    // The panel closes without waiting for the answer, so a refusal isn't shown here.
    closePanel();
  }

  Child<Text> warn_{this, "Text_warn"};
  Child<TextField> field_{this, "TextField_rename"};
  Child<Node> mark_{this, "Image_yesno"}, price_{this, "CCS_commonItemUse_rename"};
  Child<Button> rename_{this, "Button_rename"};
  Value beautyId_;
  // How often the companion has been renamed, as of the last showPrice(); 0 means that the next
  // name is free.
  int renameCount_ = 0;
  double needGold_ = 0;
};
// The layout is lordRenameView, so the node names used above must match those in it.
VIEW_CLASS(beautyRenameView, .layout = "lordRenameView", .height = 960);
VIEW_SAMPLE(beautyRenameView, [] { return Args{1}; });
VIEW_PHASE(beautyRenameView, paid, [] { return Args{2}; });

}  // namespace
