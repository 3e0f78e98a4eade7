/*
 * Builds a scrolling list of choices from template nodes in the layout: a section of languages,
 * two sections with a pair of check boxes each, and a pair of buttons at the end. Sections stack
 * from the top down, and `filled_` carries the height used so far from one to the next. The inner
 * size of the list must therefore be set before the first section is added, because each position
 * is measured from its top edge. Taps write the choice into the view's fields, and one button
 * unmarks everything.
 */
#include "app/game/alliance/allianceHome/allianceOptionsView.h"

#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/services/sound.h"
#include "app/common/widgets/commonFramTitle.h"
#include "app/state/alliance/allianceMgr.h"

VIEW_CLASS(allianceOptionsView);
VIEW_SAMPLE(allianceOptionsView, [] { return Args{}; });

namespace {

constexpr double kWidth = 640;
constexpr double kSection = 215;
constexpr double kRow = 70;
constexpr double kHeading = 70;
constexpr double kManyLanguages = 100;  // added to the height for more than two rows of languages
constexpr double kColumn = 275, kBoxY = 80;

// The height never falls below that of an ordinary section: two rows need 140 but get 215. Four
// rows give 280 and the extra 100, so 380.
double languagesHeight() {
  const int rows = LanguageCells::rows();
  return std::max(kRow * rows, kSection) + (rows > 2 ? kManyLanguages : 0);
}

// Columns run from the side where reading begins: 165 and 440 normally, 530 and 255 when mirrored.
double boxX(int column) { return VornDFIsRA() ? 530 - column * kColumn : 165 + column * kColumn; }

}  // namespace

void allianceOptionsView::ctor(const Args&) {
  extendedChild<commonFramTitle>(*this, "CCS_commonFramTitle_options")->setTitle(i18n("选项"));
  for (const char* name : {"Panel_section", "Panel_choice"}) node().at(name).setVisible(false);
  // The Ref keeps the buttons alive between their removal from the old parent and their move into
  // the list.
  Ref<Node> buttons(&node().at("Panel_confirmOrCancel"));
  list_->setInnerSize({kWidth, languagesHeight() + 2 * kSection + buttons->height()});
  addLanguages();
  addChoice("是否满员", "未满员", "满员", [this](bool isFull) { isFullMember_ = isFull; });
  addChoice("联盟要求", "达到", "未达到", [this](bool isMissed) { isAllianceClaim_ = !isMissed; });
  buttons->removeFromParent();
  buttons->setAnchor(0, 0);
  buttons->setPosition(0, list_->innerSize().height - filled_ - buttons->height());
  list_->addChild(buttons);
  list_->jumpToTop();
  bindClick(node().at("Button_yes"), [] {});
  bindClick(node().at("Button_no"), [this] { clear(); });
}

// `filled_` grows before the section is placed, since the anchor is the bottom left corner. In a
// list 1000 high, a first section of 215 lies at y = 785.
Node& allianceOptionsView::addSection(double height, std::string_view title) {
  Ref<Node> section = node().at("Panel_section").clone();
  filled_ += height;
  section->setVisible(true);
  section->setSize(kWidth, height);
  section->setAnchor(0, 0);
  section->setPosition(0, list_->innerSize().height - filled_);
  Node& plate = section->at("Image_section");
  plate.setSize(plate.width(), height - 10);
  plate.setPosition(kWidth / 2, height / 2);
  section->at("Text_section").setY(height - kHeading / 2);
  setChildText(*section, "Text_section", i18n(title));
  list_->addChild(section);
  return *section;
}

void allianceOptionsView::addLanguages() {
  double height = languagesHeight();
  language_ = module<allianceMgr>().getAllianceProperty("language").integer();
  languages_.fill(addSection(height, "common_text_715"), {height - kHeading, kRow}, language_,
                  [this](int language) { language_ = language; });
}

void allianceOptionsView::addChoice(std::string_view title, std::string_view first,
                                    std::string_view second, Fn<void(bool)> chosen) {
  Node& section = addSection(kSection, title);
  std::vector<CheckBox*> pair;
  for (std::string_view label : {first, second}) {
    Ref<Node> choice = node().at("Panel_choice").clone();
    choice->setVisible(true);
    choice->setAnchor(0, 0);
    const Node& box = choice->at("CheckBox_others");
    // Subtracts the box's own offset within the clone, so that the box, not the clone's corner,
    // lands on the column.
    choice->setPosition(boxX(int(pair.size())) - box.x(), kBoxY - box.y());
    setChildText(*choice, "Text_others", i18n(label));
    section.addChild(choice);
    pair.push_back(&choice->at<CheckBox>("CheckBox_others"));
  }
  auto select = [pair](int which) {
    for (int i = 0; i < 2; ++i) {
      pair[i]->setSelected(i == which);
      // The chosen box ignores taps, so a second tap can't leave the pair without a choice.
      pair[i]->setTouchEnabled(i != which);
    }
  };
  for (int i = 0; i < 2; ++i) {
    pair[i]->onSelect([select, chosen, i](bool) {
      VornDPlaySound();
      select(i);
      chosen(i == 1);
    });
    boxes_.push_back(pair[i]);
  }
  // This marks the first box without calling `chosen`, so the initial values of the fields must
  // agree with the first box of each pair.
  select(0);
}

// Marks no language and no check box as chosen.
void allianceOptionsView::clear() {
  if (languages_.isEmpty()) return;
  languages_.choose(LanguageCells::kNone);
  for (CheckBox* box : boxes_) {
    box->setSelected(false);
    box->setTouchEnabled(true);
  }
}
