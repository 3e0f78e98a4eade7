// Changes the alliance's name or its abbreviation. Shows what is wrong with the text while the
// player types.
#include <array>

#include "app/common/language/i18n.h"
#include "app/common/language/writing.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/ascii.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/constValue.h"
#include "app/constdef/edition.h"
#include "app/constdef/errDef.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/facade/costs/costChecks.h"
#include "app/game/alliance/allianceManagement/settingsEditor.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceQuery.h"
#include "app/state/alliance/allianceSetting.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/textField.h"

namespace {

constexpr Color kNeutral{200, 190, 170}, kWrong{255, 120, 90};
constexpr Color kWhite{255, 255, 255}, kYellow{255, 230, 100}, kGrey{193, 193, 193};

struct Refusal {
  std::string_view error;
  const char *name, *abbr;  // text keys; null keeps the previous text
};
// A null means that the error concerns the other kind of text. An error that isn't listed also
// leaves the text as it was.
const std::array<Refusal, 7> kRefusals{{
    {gErrDef::Err_ALLIANCE_CREATE_INPUT_LENS, "notice_0070", "notice_0074"},
    {gErrDef::Err_ALLIANCE_CREATE_INPUT_IIIEGAL_CHARACTER, "notice_0153", "notice_0154"},
    {gErrDef::Err_ALLIANCE_NAME_ILLEGAL, "notice_0153", nullptr},
    {gErrDef::Err_ALLIANCE_ABBR_ILLEGAL, nullptr, "notice_0154"},
    {gErrDef::Err_ALLIANCE_NAME_HAVE, "notice_0072", nullptr},
    {gErrDef::Err_ALLIANE_ABBR_HAVE, nullptr, "notice_0155"},
    {gErrDef::Err_NICKNAME_MAX_SIZE, "common_text_4431", "common_text_4431"},
}};

// One editor for both texts; nodeTag decides the limit, the price, the check and the request. Each
// edit runs check(), whose verdict sets the mark and the button. A refusal that arrives later by
// message goes through the same showVerdict.
class changeAllianceNicknameNode : public settingsEditor {
 public:
  void ctor(const Args&) override {
    field_->onEdit([this](EditEvent) { check(); });
    bindClick(*change_, [this] { change(); });
    // Prepares the node for the default tag, so it works without further setup.
    // allianceSettingsListSingle then calls initData again with the tag it needs.
    initData({nodeTag});
  }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_ALLIANCE_CREATE_ERR_BACK", [this](const Table& reply) {
      if (field_->text() != sent_) return;  // the player has changed the text meanwhile
      showVerdict(reply["err"].text());
      // Comes after showVerdict, which sets the button itself, so that a refused text can't be
      // sent until another check allows it.
      enableChange(false);
    });
    // While the player edits the name, the answer to a change of the abbreviation may still arrive,
    // and the other way round.
    VornDAddMessage(this, "MESSAGE_ALLIANCE_CHANGE_NAME", [this](const Table&) {
      if (isName()) renamed();
    });
    VornDAddMessage(this, "MESSAGE_ALLIANCE_CHANGE_NICKNAME", [this](const Table&) {
      if (!isName()) renamed();
    });
  }

  // {gaSettings NAME or NICKNAME}
  void initData(const Args& args) override {
    nodeTag = args[0].integer();
    setChildText(node(), "Text_title", i18n(isName() ? "common_text_248" : "common_text_249"));
    setChildText(node(), "Text_notice", i18n(isName() ? "common_text_174" : "common_text_176"));
    setChildText(node(), "Text_gold", thousandsText(price()));
    field_->setMaxLength(most());
    showLeft(isName() ? lettersThatFit("", most()) : most());
    mark_->setVisible(false);
    enableChange(false);
  }

 private:
  bool isName() const { return nodeTag == gaSettings::NAME; }
  // The abbreviation's upper limit is ALLIANCE_NAME_MIN, whatever that name suggests.
  int most() const { return isName() ? ALLIANCE_NAME_MAX : ALLIANCE_NAME_MIN; }
  double price() const {
    return isName() ? gConstValue::ALLIANCE_MODIFY_ALLIANCE_NAME_GOLD
                    : gConstValue::ALLIANCE_MODIFY_ALLIANCE_ABBT_GOLD;
  }

  std::string present() const {
    return module<allianceMgr>().getAllianceProperty(isName() ? "name" : "abbr").text();
  }

  // Clears the field once the new text is in effect, unless the player has written another one
  // meanwhile.
  void renamed() {
    // Compares with the alliance's present text, so allianceMgr must hold the new one when the
    // message arrives. If Wolves was sent and the field now says Bears, Bears stays and is
    // checked; if it still says Wolves, the field is cleared.
    if (!field_->text().empty() && field_->text() != present()) return check();
    field_->setText("");
    initData({nodeTag});
  }

  // Writes the number of letters left first and asks for the verdict afterwards, so that an error
  // can replace the number.
  void check() {
    const std::string text = field_->text();
    if (isName()) {
      // The test for an empty text has to come first, as front() and back() need at least one
      // character. A space at either end ends the check here, before the query.
      if (!text.empty() && (ascii::isSpace(text.front()) || ascii::isSpace(text.back()))) {
        showText(i18n("alliance_text_name_1"), kWrong);
        showMark(false);
        return enableChange(false);
      }
      // size() counts bytes, so a letter of several bytes uses up more of a name's limit than a
      // plain one. The check goes on after this text, and the query still decides about the mark
      // and the button.
      if (int(text.size()) > most()) {
        showText(i18n("common_text_4431"), kWrong);
      } else {
        showLeft(lettersThatFit(text, most()));
      }
    } else {
      // Spaces around an abbreviation are removed, not refused as in a name. The field is written
      // just when trimming has changed something.
      const std::string trimmed(ascii::trimmed(text));
      if (trimmed != text) field_->setText(trimmed);
      // Unlike a name, an abbreviation is measured by the elements of the converted array: with a
      // limit of 4, two elements leave 2.
      showLeft(most() - int(serviceFunctions::convertStringToArray(trimmed).size()));
    }
    const allianceQuery& query = module<allianceQuery>();
    // Reads the field again because trimming may have replaced the text.
    showVerdict(isName() ? query.reqCheckAllianceName(field_->text())
                         : query.reqCheckAllianceAbbr(field_->text()));
  }

  void showVerdict(std::string_view error) {
    const bool isRight = error == gErrDef::Err_None;
    showMark(isRight);
    enableChange(isRight);
    // A right text keeps the number of letters left that check() has written.
    if (isRight) return;
    verdict_->setTextColor(kWrong);
    for (const Refusal& refusal : kRefusals)
      if (const char* text = isName() ? refusal.name : refusal.abbr; text && refusal.error == error)
        verdict_->setText(i18n(text));
  }

  void showLeft(int letters) { showText(i18n("common_text_364", {{"count", letters}}), kNeutral); }
  void showText(const std::string& text, Color color) {
    verdict_->setText(text);
    verdict_->setTextColor(color);
  }
  void showMark(bool isRight) {
    mark_->setVisible(true);
    mark_->showFrame(isRight ? "common_choose_right.png" : "common_choose_wrong.png");
  }

  // Enables or disables the button. In the second edition its text, price and icon turn grey, too.
  void enableChange(bool isEnabled) {
    change_->setEnabled(isEnabled);
    if (!gzym()) return;
    change_->at<Text>("Text_btn").setTextColor(isEnabled ? kWhite : kGrey);
    change_->at<Text>("Text_gold").setTextColor(isEnabled ? kYellow : kGrey);
    change_->at<Image>("icon_small_gold_2").setGray(!isEnabled);
  }

  void change() {
    check();
    // The button's state serves as the result of the check just made, so check() has to run first.
    // The price is tested last, for a text that could be sent.
    if (!change_->isTouchEnabled() || !VornDEnoughGold(price())) return;
    // Remembered so that a late refusal can be matched with the text it belongs to.
    const std::string text = sent_ = field_->text();
    allianceSetting& setting = module<allianceSetting>();
    mark_->setVisible(false);
    enableChange(false);  // a second tap would pay twice
    const Request order = isName() ? setting.reqModifyName(text) : setting.reqModifyAbbr(text);
    order.then(own([this](const Answer& answer) {
      // Success needs nothing here, as the change messages call renamed(). An empty field isn't
      // checked, so the player sees no error for a text not yet written.
      if (!answer.isDone() && !field_->text().empty()) check();  // the text can be sent again
    }));
  }

  int nodeTag = gaSettings::NAME;
  std::string sent_;
  Child<Text> verdict_{this, "Text_err"};
  Child<Node> mark_{this, "Sprite_err"};
  Child<TextField> field_{this, "TextField_name"};
  Child<Button> change_{this, "Button_change"};
};
VIEW_CLASS(changeAllianceNicknameNode);
VIEW_SAMPLE(changeAllianceNicknameNode, [] { return Args{int(gaSettings::NAME)}; });

}  // namespace
