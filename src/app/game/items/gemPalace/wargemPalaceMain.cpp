/*
 * Shows the five halls as a page and opens the appointment view of a tapped hall. ctor() collects
 * the hall cells once, and refresh() fills them then and after each of the two messages it listens
 * to. doLayoutWithParent() takes its measures from the parent, so the page must already be
 * attached when it is called. Virtual methods let a subclass change places and colours without
 * touching this flow.
 */
#include "app/game/items/gemPalace/wargemPalaceMain.h"

#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/state/warGems/warGemCtrl.h"
#include "engine/layout/layout.h"
#include "engine/scene/stage.h"

VIEW_CLASS(wargemPalaceMain, .isPart = true);
VIEW_OPERATION(wargemPalaceMain, doLayoutWithParent);
VIEW_SAMPLE(wargemPalaceMain, [] { return Args{}; });

namespace {

constexpr int kHalls = 5, kMiddleHall = 5;
constexpr double kMiddleScale = 0.9, kDesign = 1136, kWidth = 640;

}  // namespace

Ref<Node> wargemPalaceMain::makeNode(const ViewTarget&) { return loadLayout("wargemPalaceMain"); }

void wargemPalaceMain::ctor(const Args&) {
  Button& detail = node().at<Button>("Button_Detail");
  detail.setTitle(i18n("soulstone_hall_text_10"));
  bindClick(detail, [] {
    Handle<basePanel> all = VornDCreatePanel("wargemPalaceAllHallAttributes");
    all->initData(Args());
    all->show();
  });
  bindClick(node().at("Button_help"), [this] { showHelp(); });
  Text& tip = node().at<Text>("Text_Tip");
  tip.setText(i18n("soulstone_hall_text_46"));
  for (int hall = 1; hall <= kHalls; ++hall)
    halls_.push_back(extendedChild<wargemPalaceHallTypeSingle>(
        *this, "CCS_wargemPalaceHallTypeSingle_" + std::to_string(hall)));
  // Halls count from 1 but the vector from 0, so hall 5 is halls_[4].
  halls_[kMiddleHall - 1]->getAllIcon().setScale(kMiddleScale);
  refresh();
  // Comes after the cells are collected, because an override may move them. ctor() is an ordinary
  // method and not the C++ constructor, so the call does reach the override.
  autoFit();
}

void wargemPalaceMain::onMessageListener() {
  VornDAddMessages(
      this, {"MESSAGE_UI_WARGEM_SOULHALL_DATA_UPDATE", "MESSAGE_UI_WARGEM_SOULHALL_NEW_POINT"},
      [this](const Table&) { refresh(); });
}

void wargemPalaceMain::refresh() {
  for (int hall = 1; hall <= kHalls; ++hall) {
    wargemPalaceHallTypeSingle& cell = *halls_[std::size_t(hall - 1)];
    // The handler captures nothing: the cell passes its own hall type, so the same code serves all
    // five.
    cell.initData(hall, [](Node&, int type) {
      module<warGemCtrl>().checkNewUnlockedSubHall(type);
      openPanel("wargemPalaceAppointHallView", {type});
    });
    cell.setRedPointVisible(module<warGemCtrl>().ifNewHallUnlocked(hall));
  }
}

void wargemPalaceMain::doLayoutWithParent() {
  // The parent's y serves as the height of the page. If it is 800, the page goes to -800, the
  // items to 400 and the upper lace to 800.
  const double height = node().parent()->y();
  node().at("Node_Page").setY(-height);
  node().at("Panel_Bg").setSize(kWidth, height);
  node().at("Node_Items").setY(height / 2);
  node().at("FNoChange_IncludeSelf_Bottom_Lace").setY(lowerLaceY());
  node().at("FNoChange_IncludeSelf_Top_Lace").setY(height);
  const double screen = Stage::get().display().height;
  // Shrinks the halls on screens lower than 1136: at 960 the scale is 960 / 1136, about 0.85. The
  // scale is set and not multiplied, so a second call gives the same result.
  if (screen < kDesign) node().at(hallsNode()).setScale(screen / kDesign);
}

const wargemPalaceMain::HelpColors& wargemPalaceMain::helpColors() const {
  // Static, because the method returns a reference that must outlive the call.
  static constexpr HelpColors colors{
      "#ffeebb", "#FFEE00", "#AFAFAF", {"#ff5555", "#ffde46", "#5dbcfe", "#6afe63", "#cf67ff"}};
  return colors;
}

void wargemPalaceMain::showHelp() {
  const HelpColors& colors = helpColors();
  std::string help;
  // Adds one line of help. The part tagged s1 gets the highlight colour and the rest gets the text
  // colour.
  auto add = [&help](int number, const char* highlight, const char* text) {
    help += i18n_embed_html(
                "soulstone_hall_text_" + std::to_string(number),
                Table{{"s1", Table{{"color", highlight}}}, {"__default", Table{{"color", text}}}}) +
            "\n";
  };
  add(36, colors.title, "#ffffff");
  for (int i = 26; i <= 28; ++i) add(i, colors.highlight, colors.text);
  // Texts 29 to 33 take the five gem colours in order, so text 31 uses gems[2].
  for (int i = 29; i <= 33; ++i) add(i, colors.gems[i - 29], colors.text);
  add(34, colors.highlight, colors.text);
  // The order of the calls sets the order on screen, not the numbers: 37 is a line in the title
  // colour and stands above 35.
  add(37, colors.title, "#ffffff");
  add(35, colors.highlight, colors.text);
  VornDShowHelpMsgTip(help, {.align = Align(VornDFLabelR()),
                             .title = i18n("soulstone_hall_text_02"),
                             .isRichText = true});
}
