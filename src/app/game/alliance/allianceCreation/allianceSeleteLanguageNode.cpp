/*
 * Offers the alliance languages in a scrolling list and reports a tap to the handler from
 * LanguageChoice. Each initData() stores the handler and the current language, then replaces the
 * list's contents and returns to the top. The cells are clones of a hidden template.
 */
#include "app/game/alliance/allianceCreation/allianceSeleteLanguageNode.h"

#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/widgets/lists/commonLayout.h"
#include "app/constdef/languageDef.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/others/allianceRecords.h"

VIEW_CLASS(allianceSeleteLanguageNode);
VIEW_SAMPLE(allianceSeleteLanguageNode, [] { return Args{Table{{"curLanguage", gLanguage::FR}}}; });

namespace {

constexpr Size kCell{157, 48};

}  // namespace

void allianceSeleteLanguageNode::ctor(const Args&) { template_->setVisible(false); }

void allianceSeleteLanguageNode::initData(const Args& args) {
  LanguageChoice choice = args[0];
  selectHandle_ = choice.selectHandle();
  bool isInMenu = placeOfId(module<permissionCtrl>().getLanguageMenu(), choice.curLanguage()) > 0;
  // A language missing from the menu is shown as gLanguage::ALL.
  curLanguage_ = isInMenu ? choice.curLanguage() : gLanguage::ALL;
  // The layout is built once; later calls only exchange the data in languages_.
  if (!languages_) initScroll();
  languages_->replace(getLanguageList());
  scroll_->jumpToTop();
}

// Returns the chosen language first, then "all languages", then English, then the others.
Table allianceSeleteLanguageNode::getLanguageList() const {
  Table list;
  auto add = [&](int language) {
    // Skips a language already listed. With FR chosen and a menu of EN, FR and DE, the result is
    // FR, ALL, EN, DE.
    if (!placeOfId(list, language)) list.push(language);
  };
  for (int first : {curLanguage_, gLanguage::ALL, gLanguage::EN}) add(first);
  for (const Value& language : module<permissionCtrl>().getLanguageMenu().values())
    add(language.integer());
  return list;
}

void allianceSeleteLanguageNode::initScroll() {
  languages_ = make<eventTable>();
  VornDCreateLayout(
      scroll_->inner(),
      {.eTable = languages_,
       .scroll = scroll_.get(),
       .createCell = [this](const CellInfo&) { return template_->clone(); },
       .refreshCell =
           [this](const CellInfo& info) { refreshSingle(*info.cell, info.getData().integer()); },
       .getCellSize = [](const Value&) { return kCell; }});
}

void allianceSeleteLanguageNode::refreshSingle(Node& cell, int language) {
  setChildText(cell, "Text_name", allianceDesRead::getLanguageName(language));
  cell.at("Image_selected").setVisible(language == curLanguage_);
  // The handler is read at the time of the tap. The mark isn't moved here; it follows curLanguage_
  // when the cells are next refreshed.
  bindCellTap(cell.at("Button_select"), [this, language] { selectHandle_({language}); },
              {.alwaysSounds = true});
}
