/*
 * Gives the screens that list teams their shared table, sorting panel and layout. A derived screen
 * calls `initTable` before `showRows`, which fills the table made there, and `initSort` connects
 * the sort buttons to its callback. Closing the screen sends a message to the one that opened it.
 */
#include "app/game/wars/allianceTeams/memberTeamsScreen.h"

#include "app/common/dialogs/loading.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/screenFit.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/edition.h"
#include "engine/scene/stage.h"

namespace {

constexpr double kDesign = 1136;

}  // namespace

// Tells the screen that opened this one to check again whether the player may see members' teams.
void memberTeamsScreen::onExitPanel() {
  VornDSendMessage("MESSAGE_ALLIANCE_LIMIT_MEMBER_VIEW_CLOSE");
}

Request memberTeamsScreen::closingIfRefused(const Request& request) {
  return request.then(own([this](const Answer& answer) {
    // A refusal closes the panel, but a lost answer only ends the loading sign, so the player
    // keeps the screen.
    if (answer.isDone()) return;
    VornDCloseLoading(this);
    if (!answer.isLost) closePanel();
  }));
}

void memberTeamsScreen::initTable(const char* rowClass, double height,
                                  Fn<double(Node& row)> measure) {
  setChildText(node(), "Text_no_member", i18n("dragonbattle_text_78"));
  notice_->setVisible(false);
  table_ = createView<commonTableView>(&*scroll_, {height});
  table_->setHandleCreateCell([rowClass] { return VornDCreatePanel(rowClass).node(); });
  // The row is wrapped in a list, because `initData` takes its arguments as one.
  table_->setHandleRefreshCell(
      [](Node& row, const Value& data) { row.as<basePanel>().initData({data}); });
  table_->setHandleGetCellHeight(std::move(measure));
}

void memberTeamsScreen::showRows(const Table& rows) {
  notice_->setVisible(rows.isEmpty());
  table_->initWithData(rows);
  scroll_->jumpToTop();
}

void memberTeamsScreen::initSort(const std::vector<std::string>& titles, Fn<void(int)> chosen) {
  sortPanel_ = createView<foldingPanel>(&node().at("Panel_sort"));
  bindClick(node().at("Button_sort"), [this] { sortPanel_->toggle(); });
  sorts_ =
      switchGroup(node().at("Node_sort_btns"), "Button_sort_", 1, titles, [this, chosen](int type) {
        // Folds up the panel before the callback, even if the player taps the sort that is already
        // chosen.
        sortPanel_->hidePanel();
        chosen(type);
      });
}

void memberTeamsScreen::adaptDevice(const char* ground, const std::vector<const char*>& atBottom) {
  Node& top = node().at("Top_Node");
  const double height = Stage::get().display().height;
  // Scales by the missing height: 960 with `top` at 880 gives 880 / 1056, about 0.83.
  if (height < kDesign) return top.setScale(top.y() / (kDesign - height + top.y()));
  if (gzym()) VornDDeviceFitOffset(node().at(ground), {}, kDesign);
  VornDDeviceFitOffset(top, {}, kDesign);
  for (const char* name : atBottom) {
    Node& part = node().at(name);
    part.setY(part.y() - (getPanelOffsetHeight() - kDesign));
  }
  // Comes after the stretching, as it depends on the list's height: 700 puts the text at 400.
  node().at("Text_no_member").setY(scroll_->height() * 4 / 7);
}
