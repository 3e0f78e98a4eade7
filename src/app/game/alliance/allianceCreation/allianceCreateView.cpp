/*
 * Runs the founding form from its defaults to the answer about the new alliance. The constructor
 * picks a language and a random flag, wires fields and buttons, and leaves the create button
 * disabled. Edits first update the hint below their field, then updateCreateBtnTouchEnable()
 * checks name and abbreviation together and decides whether the button works. A click goes through
 * btnClickCallBack() to createAlliance(), and the result comes back as a message that reaches
 * createSuccess() or allianceInputErr(). Beside this, tabMain() runs the countdown of the pause,
 * whose state is kept in the visibility of coolDown_.
 */
#include "app/game/alliance/allianceCreation/allianceCreateView.h"

#include <algorithm>
#include <cmath>

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/language.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/language/writing.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/ascii.h"
#include "app/common/widgets/commonFramTitle.h"
#include "app/common/widgets/timeTabs.h"
#include "app/constdef/constValue.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/languageDef.h"
#include "app/facade/city/cityBuildings.h"
#include "app/facade/costs/costChecks.h"
#include "app/game/alliance/allianceCreation/allianceCreateFlagView.h"
#include "app/game/alliance/allianceCreation/allianceSeleteLanguageNode.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceQuery.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/others/realmWorld.h"
#include "engine/scene/stage.h"
#include "engine/system/digest.h"

VIEW_CLASS(allianceCreateView);
VIEW_SAMPLE(allianceCreateView, [] {
  module<realmWorld>().leave(module<realmWorld>().own());
  return Args{};
});

namespace {

constexpr double kBackdrop = 204;
constexpr double kShortScreen = 1100;
constexpr double kTallScreen = 1200;
constexpr double kTallOffset = -20;
constexpr double kOpenArrow = 90;
constexpr double kSecondsPerHour = 3600;
constexpr double kPrice = gConstValue::ALLIANCE_CREATE_ALLIANCE_GOLD;

// The limit itself counts as reached, so a castle exactly at CASTLE_LV6_LIMITED founds for free.
bool isFree() { return gGetCastleLv() >= CASTLE_LV6_LIMITED; }

// Returns the number of characters. The limits of the abbreviation and the slogan are in
// characters; only the name's limit is in bytes.
int lettersIn(const TextField& field) {
  return serviceFunctions::convertStringToArray(field.text()).size();
}

// "Wolf " and " Wolf" give true, "Red Wolf" gives false. The test for an empty text must come
// first, because front() and back() are undefined on an empty view.
bool hasBlankEnds(std::string_view text) {
  return !text.empty() && (ascii::isSpace(text.front()) || ascii::isSpace(text.back()));
}

// Returns the key of the text that explains what is wrong with the name or the abbreviation. The
// key is empty for an error that concerns only the other of the two.
std::string_view errorText(std::string_view error, bool isName) {
  struct Known {
    std::string_view error, ofName, ofAbbr;
  };
  static constexpr Known kErrors[] = {
      {gErrDef::Err_ALLIANCE_CREATE_INPUT_LENS, "notice_0070", "notice_0074"},
      {gErrDef::Err_ALLIANCE_CREATE_INPUT_IIIEGAL_CHARACTER, "notice_0153", "notice_0154"},
      {gErrDef::Err_ALLIANCE_NAME_ILLEGAL, "notice_0153", ""},
      {gErrDef::Err_ALLIANCE_ABBR_ILLEGAL, "", "notice_0154"},
      {gErrDef::Err_ALLIANCE_NAME_HAVE, "notice_0072", ""},
      {gErrDef::Err_ALLIANE_ABBR_HAVE, "", "notice_0155"},
      {gErrDef::Err_NICKNAME_MAX_SIZE, "common_text_4431", "common_text_4431"},
  };
  // Err_ALLIANCE_NAME_HAVE, for example, gives "notice_0072" for the name and an empty key for the
  // abbreviation. An error that isn't in the table falls through to the empty key as well.
  for (const Known& known : kErrors)
    if (known.error == error) return isName ? known.ofName : known.ofAbbr;
  return {};
}

}  // namespace

// A target given by the caller wins. Only without one does a display of height 1100 or less get
// the "_ipad" layout.
Ref<Node> allianceCreateView::makeNode(const ViewTarget& target) {
  bool isShort = Stage::get().display().height <= kShortScreen;
  return basePanel::makeNode(target.isEmpty() && isShort ? "allianceCreateView_ipad" : target);
}

void allianceCreateView::ctor(const Args&) {
  // Runs before the hints are written, so that an override can still change the colours that
  // bindFields() uses.
  initCfg();
  setBackGround(kBackdrop);
  isHidePrePanel = false;
  isHaveTextField = true;
  useController = true;
  // Heights above 1100 and up to 1200 get neither the short layout nor this shift.
  if (Stage::get().display().height > kTallScreen) {
    Node* form = &node().at("Center_Node_1");
    form->setY(form->y() + kTallOffset);
  }
  extendedChild<commonFramTitle>(*this, "CCS_commonFramTitle_create")
      ->setTitle(i18n("common_text_168"));

  int own = gAllianceID(VornDGetDefaultLanguage());
  // A default language that the menu doesn't offer is replaced by gLanguage::ALL below.
  bool isInMenu = placeOfId(module<permissionCtrl>().getLanguageMenu(), own) > 0;
  languages_ = extendedChild<allianceSeleteLanguageNode>(*this, "CCS_allianceSeleteLanguageNode");
  // Needs languages_ from the line above, because confirming a language also hides the list.
  onComfirmLanguage(isInMenu ? own : gLanguage::ALL);
  // Drawing the emblem in a statement of its own fixes the order of the two draws. The order would
  // be unspecified if both were arguments of one call.
  int flagId = int(Random::whole(1, kFlagChoices));
  onComfirmFlag(flagId, int(Random::whole(1, kFlagChoices)));
  bindFields();
  bindButtons();
  showCoolDown();
  updateCreateBtn();
  enableCreate(false);
}

// Each hint starts with the full allowance of an empty field. ALLIANCE_NAME_MIN serves as the
// upper limit of the abbreviation, as it does in OnInputNickName().
void allianceCreateView::bindFields() {
  for (TextField* field : {&*name_, &*abbr_, &*slogan_}) field->setAlign(Align(VornDFEditBoxR()));
  showLettersLeft(*nameHint_, lettersThatFit("", ALLIANCE_NAME_MAX));
  showLettersLeft(*abbrHint_, ALLIANCE_NAME_MIN);
  showLettersLeft(*sloganHint_, ALLIANCE_DES_MAX);
  // Entering the name field repeats the whole name check, while entering one of the other two only
  // refreshes the errors and the button.
  name_->onEdit([this](EditEvent event) {
    if (event == EditEvent::Began || event == EditEvent::Changed) OnInputName();
  });
  abbr_->onEdit([this](EditEvent event) {
    if (event == EditEvent::Changed) OnInputNickName();
    if (event == EditEvent::Began) updateCreateBtnTouchEnable();
  });
  slogan_->onEdit([this](EditEvent event) {
    if (event == EditEvent::Changed) OnInputSlogan();
    if (event == EditEvent::Began) updateCreateBtnTouchEnable();
  });
}

void allianceCreateView::bindButtons() {
  bindClick(node().at("Button_flag"), [this] { onFlagChange(); });
  bindClick(node().at("Button_language"), [this] { onSelectLanguage(); });
  bindClick(node().at("Button_coolDown"), [this] { onTip(); });
  bindClick(*create_, [this] { btnClickCallBack(); });
}

void allianceCreateView::onMessageListener() {
  // The cost line depends on the castle level through isFree(), so it is written again with each
  // of these updates.
  VornDAddMessage(this, "MESSAGE_LORDINFO_UPDATE_BASE",
                  [this](const Table&) { updateCreateBtn(); });
  VornDAddMessage(this, "MESSAGE_ALLIACNE_CREATE_SUCCESS", [this](const Table& message) {
    createSuccess(message["content"]["data"]["name"].text());
  });
  VornDAddMessage(this, "MESSAGE_ALLIANCE_CREATE_ERR_BACK",
                  [this](const Table& message) { allianceInputErr(message["err"].text()); });
  // A player whom an alliance has admitted can't found one any more.
  VornDAddMessage(this, "MESSAGE_ALLIANCE_JOIN_FRESH", [this](const Table&) { closePanel(); });
}

// The form can't be closed while the alliance is being founded, because it reports the result.
void allianceCreateView::onCloseByReturnBtn() {
  if (!founding_.isRunning()) basePanel::onCloseByReturnBtn();
}

// ---- the text fields

void allianceCreateView::showHint(Text& line, const std::string& text, Color color) {
  line.setText(text);
  line.setTextColor(color);
}

// Sets the normal colour too, so a new count also clears the red of an earlier error.
void allianceCreateView::showLettersLeft(Text& line, int count) {
  showHint(line, i18n("common_text_364", {{"count", count}}), errLabelColor_);
}

// Handles blank ends and excess length itself and returns early, so that the general checks can't
// replace its hint. If both apply, the message about blanks wins. The limit counts bytes: five
// characters of three bytes each use 15.
void allianceCreateView::OnInputName() {
  std::string text = name_->text();
  // Line breaks are removed before the checks, and the field is written only if there were any.
  if (std::erase(text, '\n') > 0) name_->setText(text);
  const bool isBlankAtEnd = hasBlankEnds(text);
  bool isTooLong = text.size() > ALLIANCE_NAME_MAX;
  if (isBlankAtEnd || isTooLong) {
    showHint(*nameHint_, i18n(isBlankAtEnd ? "alliance_text_name_1" : "common_text_4431"),
             {255, 0, 0});
    return enableCreate(false);
  }
  // The count must be written before the checks, because updateErr() may replace it with an error
  // text.
  showLettersLeft(*nameHint_, lettersThatFit(text, ALLIANCE_NAME_MAX));
  updateCreateBtnTouchEnable();
}

void allianceCreateView::OnInputNickName() {
  showLettersLeft(*abbrHint_, ALLIANCE_NAME_MIN - lettersIn(*abbr_));
  updateCreateBtnTouchEnable();
}

void allianceCreateView::OnInputSlogan() {
  showLettersLeft(*sloganHint_, ALLIANCE_DES_MAX - lettersIn(*slogan_));
  updateCreateBtnTouchEnable();
}

// Checks both fields whichever was edited, because the button needs both to be right. Without an
// error, updateErr() only resets the colour and leaves the count of letters in place.
void allianceCreateView::updateCreateBtnTouchEnable() {
  allianceQuery& query = module<allianceQuery>();
  std::string_view nameError = query.reqCheckAllianceName(name_->text());
  std::string_view abbrError = query.reqCheckAllianceAbbr(abbr_->text());
  updateErr(nameError, true);
  updateErr(abbrError, false);
  enableCreate(nameError == gErrDef::Err_None && abbrError == gErrDef::Err_None);
}

// An error without a text of its own changes only the colour. Err_ALLIANCE_NAME_LENGTH, for
// example, turns the name's line red and keeps the words that stand there.
void allianceCreateView::updateErr(std::string_view error, bool isName) {
  Text& line = isName ? *nameHint_ : *abbrHint_;
  line.setTextColor(error == gErrDef::Err_None ? errLabelColor_ : errorColor_);
  std::string_view text = errorText(error, isName);
  // Blanks at the ends get a more exact explanation than the general one about illegal characters.
  if (isName && error == gErrDef::Err_ALLIANCE_CREATE_INPUT_IIIEGAL_CHARACTER &&
      hasBlankEnds(name_->text()))
    text = "alliance_text_name_1";
  if (!text.empty()) line.setText(i18n(text));
}

// ---- founding

void allianceCreateView::updateCreateBtn() {
  cost_->setText(isFree() ? i18n("common_text_049") : i18n("alliance_text_2", {{"gold", kPrice}}));
}

// Repeats the checks on the current texts and reads the outcome from the button itself. An
// override of enableCreate() that keeps the button disabled therefore also stops the founding
// here.
void allianceCreateView::btnClickCallBack() {
  updateCreateBtnTouchEnable();
  if (!create_->isEnabled()) return;
  if (isFree()) return createAlliance();
  if (!VornDEnoughGold(kPrice)) return;
  VornDShowMsgBox(i18n("alliance_text_1"), i18n("common_text_204"), i18n("common_text_185"),
                  onYes(own([this] {
                    // The gold is checked again, since it may have been spent while the question
                    // was open.
                    if (VornDEnoughGold(kPrice)) createAlliance();
                  })),
                  {.align = Align::Center});
}

// Only starts the request. The loading shown here is closed by createSuccess() or
// allianceInputErr(), whichever message arrives.
void allianceCreateView::createAlliance() {
  VornDCreatrNewLoading(this);
  // The colour goes before the emblem here, the reverse of onComfirmFlag(). Both are ints, so the
  // compiler wouldn't notice a swap.
  founding_ = module<allianceMgr>().reqCreateAlliance(name_->text(), abbr_->text(), slogan_->text(),
                                                      colorId_, flagId_, languageID_);
}

// An error that isn't one of these three is shown at the abbreviation. The button then stays
// disabled until the checks run again, for instance after an edit.
void allianceCreateView::allianceInputErr(std::string_view error) {
  bool isName = error == gErrDef::Err_ALLIANCE_NAME_ILLEGAL ||
                error == gErrDef::Err_ALLIANCE_NAME_LENGTH ||
                error == gErrDef::Err_ALLIANCE_NAME_HAVE;
  updateErr(error, isName);
  enableCreate(false);
  VornDCloseLoading(this);
}

// Tells the founder about the new alliance. When they confirm, the alliance's home replaces all
// screens that led here.
void allianceCreateView::createSuccess(const std::string& name) {
  VornDCloseLoading(this);
  Handle<commonPromptBox> box = VornDShowMsgBox(i18n("common_text_649", {{"allianceName", name}}),
                                                i18n("common_text_204"), {}, own([this](int) {
                                                  // The earlier screens are removed before the new one
                                                  // opens, so that the alliance's home isn't among
                                                  // those removed.
                                                  VornDRemoveAllPrePanelFromManager(this);
                                                  openPanel("allianceMainView");
                                                }));
  box->node().fields().set("guideName", "alliance_create_box");
}

// ---- the pause after the player dissolved an alliance

Tab allianceCreateView::tabMain() {
  return {{"s1", [this](Context& c) { c.call(tabCreateCdTime(), "cd_time"); }}};
}

Tab allianceCreateView::tabCreateCdTime() {
  return {
      {"s1",
       [this](Context& c) {
         // isCoolingDown() reads the visibility of the node, so showCoolDown() must bring that up
         // to date first.
         showCoolDown();
         if (!isCoolingDown()) return c.thenStop();
         auto format = [](double left) {
           return i18n("alliance_majorization_09", {{"time", VornDConvertSecondToString(left)}});
         };
         // The countdown takes the place of step "s2". When it ends, "s3" hides the pause and
         // checks the button again.
         c.call(VornDTabCountDown(coolDownEnd(), *coolDownTime_, format), "s2");
       }},
      {"s3",
       [this](Context&) {
         showCoolDown();
         updateCreateBtnTouchEnable();
       }},
  };
}

double allianceCreateView::coolDownEnd() const {
  return module<memberMgr>().getOwnMember().minfo().dismissAllianceTime();
}

void allianceCreateView::showCoolDown() {
  coolDown_->setVisible(serviceFunctions::systemTime() < coolDownEnd());
}

void allianceCreateView::onTip() {
  // Rounds up to whole hours: 5400 seconds left are 1.5 hours and are shown as 2.
  double hours = std::ceil((coolDownEnd() - serviceFunctions::systemTime()) / kSecondsPerHour);
  VornDShowMsgTip(i18n("alliance_majorization_10", {{"num", hours}}));
}

// ---- language

void allianceCreateView::onSelectLanguage() {
  // The same button opens and closes the list. The list is filled at each opening, so it starts
  // from the current language.
  bool opens = !languages_->node().isVisible();
  showLanguages(opens);
  if (!opens) return;
  LanguageChoice choice;
  choice.curLanguage(languageID_);
  choice.selectHandle(own([this](const Args& args) { onComfirmLanguage(args[0].integer()); }));
  languages_->initData({choice});
}

// Serves both the default from the constructor and a choice from the list, and closes the list in
// either case.
void allianceCreateView::onComfirmLanguage(int languageId) {
  languageID_ = languageId;
  language_->setText(allianceDesRead::getLanguageName(languageId));
  showLanguages(false);
}

void allianceCreateView::showLanguages(bool areShown) {
  languages_->node().setVisible(areShown);
  // Where VornDFIsRA() holds, the arrow turns by -90 instead of 90.
  double down = VornDFIsRA() ? -kOpenArrow : kOpenArrow;
  arrow_->setRotation(areShown ? down : 0);
}

// ---- flag

void allianceCreateView::onFlagChange() {
  FlagChoice choice;
  choice.flagId(flagId_);
  choice.colorId(colorId_);
  // The handler receives the emblem first and the colour second, the order that FlagChoice
  // prescribes.
  choice.comfirmHandle(
      own([this](const Args& args) { onComfirmFlag(args[0].integer(), args[1].integer()); }));
  openPanel("allianceCreateFlagView", {choice});
}

void allianceCreateView::onComfirmFlag(int flagId, int colorId) {
  flagId_ = flagId;
  colorId_ = colorId;
  refreshFlagNode();
}

void allianceCreateView::refreshFlagNode() {
  // Without this, each new flag would be added on top of the previous ones.
  flag_->removeAllChildren();
  flag_->addChild(allianceDesRead::createFlagNode({flagId_, colorId_}));
}
