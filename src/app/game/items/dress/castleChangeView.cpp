#include "app/game/items/dress/castleChangeView.h"

#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/services/sound.h"
#include "app/common/widgets/commonFramTitle.h"
#include "app/common/widgets/screenTimers.h"
#include "app/facade/world/navigation.h"
#include "app/state/dress/dressltCtrl.h"
#include "app/state/shop/shopCtrl.h"
#include "engine/scene/stage.h"
#include "engine/widgets/button.h"

VIEW_CLASS(castleChangeView);
VIEW_OPERATION(castleChangeView, jumpToDressByID);
VIEW_OPERATION(castleChangeView, createBuffInfo);
VIEW_SAMPLE(castleChangeView, [] { return Args{}; });
VIEW_PHASE(castleChangeView, sale, [] { return Args{80510210, true}; });
VIEW_PHASE(castleChangeView, wardrobe, [] { return Args{80510211, false}; });
VIEW_PHASE(castleChangeView, nameplates, [] { return Args{80520030, true}; });
VIEW_PHASE(castleChangeView, marches, [] { return Args{80530020, true}; });

namespace {

struct Entry {
  int tag;  // a gDressType
  const char* label;
  const char* title;
};
constexpr Entry kMenu[] = {{1, "buildDes_name_101", "cityeffect_name_10"},
                           {2, "dressup_text_06", "dressup_text_06"},
                           {3, "common_text_4429", "common_text_4429"}};
constexpr Color kChosenTab{255, 246, 216}, kOtherTab{150, 140, 122};
constexpr double kLowScreen = 960, kLowScale = 0.8, kCellRise = 10;

std::string buttonOf(int tag) { return "node_btnMenu_" + std::to_string(tag); }

}  // namespace

void castleChangeView::ctor(const Args&) {
  dressingView::ctor({});
  bindBtnClose();
  extendedChild<commonFramTitle>(*this, "CCS_commonFramTitle_new")
      ->setTitle(i18n("cityeffect_name_10"));
  prepareInfo();

  bindClick(node().at("Button_cart"), [this] { switchTab(true); });
  bindClick(node().at("Button_bag"), [this] { switchTab(false); });
  changeBtn(true);
  bindClick(node().at("Button_jump"), [this] {
    const bool toWorld = !stage_->isWorld();
    showMask(toWorld);
    changeWorld(toWorld);
  });
  VornDCreatAnimation("castleChangeView", &node());
}

void castleChangeView::onMessageListener() {
  dressingView::onMessageListener();
  VornDAddMessage(this, "MESSAGE_FILE_DOWNLOAD_SUCCESS_BY_KEY",
                  [this](const Table& m) { fileDownloadByKey(m); });
}

void castleChangeView::endShow() {
  if (!first_.empty()) jumpToDressByID(first_[0], first_[1].isTrue());
}

void castleChangeView::onEnterPanel() {
  if (Stage::get().display().height < kLowScreen) {
    node().at("Bottom_Panel_info").setScale(kLowScale);
    for (const char* name : {"Image_infoBg", "spriteLine"}) {  // keeps both as wide as the screen
      Node& ground = node().at(name);
      ground.setSize(ground.width() / kLowScale, ground.height());
    }
  }
  initWorldCastle();
  for (const Entry& entry : kMenu) {
    Node& holder = node().at(buttonOf(entry.tag));
    setChildText(holder, "Text_1", i18n(entry.label));
    VornDAddNoMoveClick(holder.at("Button_seclet"),
                        own([this, tag = entry.tag] { switchMenu(tag); }));
  }
  updateMenu(kMenu[0].tag);
  updateData();
  buildStrip();
  VorndCreateTimer(this, [this](double) { openTimeUp(); });
  isInit_ = false;
  updataDressInfo();
  tellPreview();
}

// ---- tabs and menu

void castleChangeView::changeBtn(bool isShop) {
  tag_ = isShop ? Shop : Wardrobe;
  for (auto [name, isChosen] : {std::pair{"Button_cart", isShop}, {"Button_bag", !isShop}}) {
    Button& button = node().at<Button>(name);
    button.setTouchEnabled(!isChosen);
    button.setBright(!isChosen);
    button.setTitleColor(isChosen ? kChosenTab : kOtherTab);
  }
}

void castleChangeView::switchTab(bool isShop) {
  changeBtn(isShop);
  offer_ = {};  // the first duration is selected again
  startOver();
}

void castleChangeView::switchMenu(int tag) {
  showPanelSort_->close();
  VornDPlaySound();
  updateMenu(tag);
  btntag_ = tag;
  startOver();
}

void castleChangeView::updateMenu(int tag) {
  for (const Entry& entry : kMenu) {
    const bool isChosen = entry.tag == tag;
    Button& button = node().at(buttonOf(entry.tag)).at<Button>("Button_seclet");
    button.setTouchEnabled(!isChosen);
    button.setBright(!isChosen);
    if (isChosen)
      extendedChild<commonFramTitle>(*this, "CCS_commonFramTitle_new")->setTitle(i18n(entry.title));
  }
  node().at("Button_jump").setVisible(tag == kMenu[0].tag && VornDIsInMainCity());
  curDressType_ = tag;
}

// ---- the strip

void castleChangeView::collect() {
  const bool isShop = tag_ == Shop;
  node().at("Node_buy").setVisible(isShop);
  node().at("Node_have").setVisible(!isShop);
  const Table lists = isShop ? module<shopCtrl>().getDressShopList().looks
                             : module<dressCtrl>().getDressWardrobeData();
  for (const Table::Entry& e : lists.byId(curDressType_).table()) strip_.push_back(e.value);
  std::ranges::stable_sort(
      strip_, [](const DressRecord& a, const DressRecord& b) { return a.dressID() > b.dressID(); });
}

void castleChangeView::fitCell(castleChangeScrollSingle& cell) {
  cell.node().setY(cell.node().y() + kCellRise);
}

void castleChangeView::select(Node& item, int index) {
  showPanelSort_->close();
  dressingView::select(item, index);
}

void castleChangeView::jumpToDressByID(DressId dressID, bool toShop) {
  initWorldCastle();
  const std::string type = dressltCtrl::getDressType(dressID);
  changeBtn(toShop);
  for (const Entry& entry : kMenu)
    if (std::to_string(entry.tag) == type) switchMenu(entry.tag);
  chooseAlike(dressID);
  changeWorld(true);
}
