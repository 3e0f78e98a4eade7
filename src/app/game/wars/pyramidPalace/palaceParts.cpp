/*
 * Fills in the pieces that several honour palace screens have in common, using nodes looked up by
 * name in each screen's layout. The free functions write a season, champion or player record into
 * its nodes and keep no state. `palaceProfile` joins a label, a text field and a button: its
 * constructor sets up the input, and `show` then decides whether the player sees the label or the
 * input. A confirmed text leaves through the `send` callback, and the screen calls `show` again
 * once it knows the new text.
 */
#include "app/game/wars/pyramidPalace/palaceParts.h"

#include <algorithm>

#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/rules/gameDefines.h"
#include "app/common/session/gamePlayerHeadManager.h"
#include "app/common/widgets/talkText.h"
#include "app/state/alliance/allianceDesRead.h"
#include "engine/scene/stage.h"

namespace {

constexpr double kTallScreen = 1136;
constexpr int kLetters = 200;
constexpr double kFieldFont = 20;
constexpr Size kWords{500, 190};

void fitWords(Text& label, const std::string& words) {
  label.setText(words);
  VornDAutoLabelSize(label, kWords.width, kWords.height);
}

// Sets the height to 0 for a moment, so that the label counts its lines without a height limit,
// and compares this with the lines shown before. The old area must be put back, as the label is
// drawn with it.
bool isCut(Text& label) {
  const Size area = label.textArea();
  const int shown = label.lineCount();
  label.setTextArea({area.width, 0});
  const bool isCut = label.lineCount() > shown;
  label.setTextArea(area);
  return isCut;
}

}  // namespace

// `full` matters only on displays below 1136. With a height of 852 and `full` 1136 the scale is
// 0.75, and with a height of 1000 and `full` 1236 it is about 0.81.
double fitPalace(Node& part, double full) {
  const double height = Stage::get().display().height;
  const double scale = height < kTallScreen ? height / full : 1;
  part.setScale(scale);
  return scale;
}

std::string kingdomText(int kid) { return "K:" + std::to_string(kid); }

void showSeason(const Node& parent, int seasonNo) {
  setChildText(parent, "BitmapFontLabel_SeasonNo", "S" + std::to_string(seasonNo));
}

void showChampion(const Node& card, const PalaceTeam& team, const char* nameLabel) {
  Node& flag = card.at("Node_Flag");
  // The card is filled again when another season is picked, so the old flag must go first or the
  // flags would pile up.
  flag.removeAllChildren();
  allianceDesRead::getFlagWithParticle(team.flag(), &flag, team.allianceColour());
  setChildText(card, "Text_nKid", kingdomText(team.nKid()));
  setChildText(card, nameLabel, VornDWrapAllianceNameHtml(team.abbr(), team.aName()));
}

void showPlayer(const Node& parent, const PalacePlayer& player) {
  VornDGetHeadFromManager(&parent.at("Image_playerHead"), player.imageId(), player.avatar(), false,
                          player.uid());
  setChildText(parent, "Text_player", player.nickName());
}

// ---- the profile

palaceProfile::palaceProfile(View& screen, const char* question, Fn<void(const std::string&)> send)
    : text_(&screen.node().at<Text>("Text_Profile")),
      field_(&screen.node().at<TextField>("editbox_rename")),
      edit_(&screen.node().at<Button>("Button_Edit")) {
  // Captures the button's pointer by value, because the field's callback keeps this lambda after
  // the constructor has returned.
  auto allowEdit = [edit = edit_](bool isAllowed) {
    edit->setTouchEnabled(isAllowed);
    edit->setBright(isAllowed);
  };
  edit_->setVisible(false);
  edit_->setTitle(i18n("common_text_3628"));
  field_->setAlign(Align(VornDFLabelR()));
  field_->setInputFlag(InputFlag::CapitalSentences);
  field_->setFontSize(kFieldFont);
  field_->setPlaceholderSize(kFieldFont);
  field_->setPlaceholder(i18n("Hall_of_Fame_btn_05") + (GameLanguageCopy == "ru" ? "\n(" : "(") +
                         i18n("common_text_364", {{"count", kLetters}}) + ")");
  field_->onEdit([allowEdit, field = field_](EditEvent event) {
    if (event != EditEvent::Began) allowEdit(!field->text().empty());
  });
  // The text is read when the player answers yes, not when the question is opened.
  bindClick(*edit_, [&screen, question, send = std::move(send), field = field_] {
    VornDShowMsgBox(i18n(question), i18n("common_text_204"), {},
                    onYes(screen.own([send, field] { send(field->text()); })));
  });
  allowEdit(false);
}

void palaceProfile::show(const Value& profile, bool isOwn) {
  // Only a missing text opens the input, and only for its owner. Others see the default words
  // instead.
  const bool isWriting = profile.isNothing() && isOwn;
  edit_->setVisible(isWriting);
  field_->setVisible(isWriting);
  text_->setVisible(!isWriting);
  std::string words = profile.text().empty() ? i18n("Hall_of_Fame_text_25") : profile.text();
  fitWords(*text_, words);
  if (!isCut(*text_)) return;
  // If there are too many lines, they are joined so that no words are cut off.
  std::ranges::replace(words, '\n', ' ');
  fitWords(*text_, words);
}
