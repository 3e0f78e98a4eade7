/*
 * Builds one check box for each language in the permission controller's menu and keeps their marks
 * in step. A tap moves the mark before the caller's callback runs.
 */
#include "app/facade/players/languageCells.h"

#include "app/common/language/mirroring.h"
#include "app/state/alliance/permissionCtrl.h"

namespace {

constexpr double kColumn = 275;

// Gives a cell's left edge. At width 600 the columns start at 25 and 300, and mirroring swaps
// them: 600 - 25 - 275 = 300.
double columnX(int column, double width) {
  double x = width / 2 + (column - 1) * kColumn;
  return VornDFIsRA() ? width - x - kColumn : x;
}

}  // namespace

// Rounds up, so five languages need three rows.
int LanguageCells::rows() { return (module<permissionCtrl>().getLanguageMenu().size() + 1) / 2; }

void LanguageCells::fill(Node& parent, Place place, int language, Fn<void(int)> chosen) {
  Table menu = module<permissionCtrl>().getLanguageMenu();
  for (int i = 0; i < menu.size(); ++i) {
    Handle<changeAllianceLanguageSingle> cell = createView<changeAllianceLanguageSingle>();
    cell->initData({menu[i + 1]});
    cell->setHandle([this, chosen](changeAllianceLanguageSingle&, int id) {
      choose(id);
      chosen(id);
    });
    cell->node().setAnchor(0, 0.5);
    cell->node().setPosition(columnX(i % 2, parent.width()), place.top - place.row * (i / 2 + 0.5));
    parent.addChild(cell.node());
    cells_.push_back(cell);
  }
  choose(language);
}

void LanguageCells::choose(int language) {
  for (const auto& cell : cells_) cell->setCheck(cell->language() == language);
}
