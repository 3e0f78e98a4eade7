#include "app/game/items/dress/castleChangeView.h"

#include <algorithm>

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/services/sound.h"
#include "app/common/widgets/commonFramTitle.h"
#include "app/common/widgets/screenTimers.h"
#include "app/facade/world/navigation.h"
#include "app/state/dress/castleSkinRead.h"
#include "app/state/dress/dressltCtrl.h"
#include "app/state/shop/shopCtrl.h"
#include "engine/scene/stage.h"

VIEW_CLASS(castleChangeView);
VIEW_OPERATION(castleChangeView, setIsSkipRecover);
VIEW_OPERATION(castleChangeView, jumpToDressByID);
VIEW_OPERATION(castleChangeView, setIsVoiceType);
VIEW_OPERATION(castleChangeView, setIsPlaySound);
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
  bindBtnClose();
  needCallBack2SDK = true;
  if (!VornDIsInMainCity()) isHideCurrentSceneView = true;
  VornDHideCurrentSceneViewAndMainUI({{"isHideMainUI", true}});
  extendedChild<commonFramTitle>(*this, "CCS_commonFramTitle_new")
      ->setTitle(i18n("cityeffect_name_10"));

  listDress = createView<commonListView>(&node().at("ListView_dress"));
  listDress->isTapped = true;
  listDress->setQuickRefresh(true);
  listDress->setHandle([this](Node& item, bool, int index) {
    if (!isBuilding_) select(item, index);
  });
  prepareInfo();

  bindClick(node().at("Button_cart"), [this] { switchTab(true); });
  bindClick(node().at("Button_bag"), [this] { switchTab(false); });
  changeBtn(true);
  node().at("Button_left").onClick(own([this] { scrollBy(-1); }));
  node().at("Button_right").onClick(own([this] { scrollBy(1); }));
  bindClick(node().at("Button_jump"), [this] {
    const bool toWorld = !stage_->isWorld();
    showMask(toWorld);
    changeWorld(toWorld);
  });
  bindClick(node().at("Button_Illustration"), [] { openPanel("castleIllustrationView"); });
  VornDCreatAnimation("castleChangeView", &node());
}

void castleChangeView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_CASTLE_SKIN_CHANGE",
                  [this](const Table& m) { refreshCastleSkin(m); });
  auto refresh = [this](const Table&) { updateView(); };
  VornDAddMessage(this, "MESSAGE_ITEM_CASTLE_CART_CHANGE", refresh);
  VornDAddMessage(this, "MESSAGE_ITEM_COUNT_CHANGE_BAG_BACK", refresh);
  VornDAddMessage(this, "MESSAGE_ITEM_CASTLE_DRESS_CHANGE", refresh);
  VornDAddMessage(this, "MESSAGE_FILE_DOWNLOAD_SUCCESS_BY_KEY",
                  [this](const Table& m) { fileDownloadByKey(m); });
}

void castleChangeView::initData(const Args& data) { first_ = data; }

void castleChangeView::endShow() {
  if (!first_.empty()) jumpToDressByID(first_[0], first_[1].isTrue());
}

void castleChangeView::onEnterPanel() {
  if (Stage::get().display().height < kLowScreen) {
    node().at("Bottom_Panel_info").setScale(kLowScale);
    for (const char* name : {"Image_infoBg", "spriteLine"}) {  // still from edge to edge
      Node& ground = node().at(name);
      ground.setSize(ground.width() / kLowScale, ground.height());
    }
  }
  initWorldCastle();
  for (const Entry& entry : kMenu) {
    Node& holder = node().at(buttonOf(entry.tag));
    setChildText(holder, "Text_1", i18n(entry.label));
    VornDAddNoMoveClick(holder.at("Button_seclet"), own([this, tag = entry.tag] {
                          VornDPlaySound();
                          switchMenu(tag);
                        }));
  }
  updateMenu(kMenu[0].tag);
  updateData();
  initDressList();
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
  listDressIndex_ = 0;
  curDressData_.reset();
  updateView();
}

void castleChangeView::switchMenu(int tag) {
  showPanelSort_->close();
  updateMenu(tag);
  curDressData_.reset();
  btntag_ = tag;
  listDressIndex_ = 0;
  updateView();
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
  curIndex_ = 0;
}

// ---- the strip

void castleChangeView::updateView() {
  if (isInit_) return;
  listDress->setIsSoundInit(false);
  const bool hadDress = curDressData_.has_value();
  updateData();
  initDressList();
  updataDressInfo();
  if (!hadDress && curDressData_) tellPreview();
}

void castleChangeView::updateData() {
  const bool isShop = tag_ == Shop;
  node().at("Node_buy").setVisible(isShop);
  node().at("Node_have").setVisible(!isShop);
  const Table lists = isShop ? module<shopCtrl>().getDressShopList().looks
                             : module<dressCtrl>().getDressWardrobeData();
  tableListData_.clear();
  for (const Table::Entry& e : lists.byId(curDressType_).table()) tableListData_.push_back(e.value);
  std::ranges::stable_sort(tableListData_, [](const DressRecord& a, const DressRecord& b) {
    return a.dressID() > b.dressID();
  });
  if (!curDressData_) {
    if (!tableListData_.empty()) curDressData_ = tableListData_.front();
    return;
  }
  for (const DressRecord& record : tableListData_)
    if (record.dressID() == curDressData_->dressID()) {
      curDressData_ = record;
      break;
    }
}

void castleChangeView::initDressList() {
  isBuilding_ = true;
  listDress->removeAllChildren();
  const Node& holder = node().at("Panel_castle");
  for (const DressRecord& record : tableListData_) {
    Ref<Node> item = holder.clone();
    item->setVisible(true);
    auto cell = createView<castleChangeScrollSingle>();
    cell->node().setName("castleSingl");
    cell->node().setAnchor(0.5, 0.5);
    cell->node().setPosition(item->width() / 2, item->height() / 2 + kCellRise);
    cell->initData(record, btntag_);
    item->addChild(cell.node());
    listDress->pushBackCustomItem(item);
  }
  isBuilding_ = false;
  showArrows(0);
  if (tableListData_.empty()) return;
  if (listDressIndex_ >= int(tableListData_.size())) listDressIndex_ = 0;
  listDress->setCurSelectedIndex(listDressIndex_);
}

castleChangeScrollSingle& castleChangeView::cellOf(Node& item) const {
  return item.at("castleSingl").as<castleChangeScrollSingle>();
}

void castleChangeView::select(Node& item, int index) {
  showPanelSort_->close();
  curDressData_ = cellOf(item).getClassData();
  for (Node* other : listDress->getItems()) cellOf(*other).getName()->setVisible(other == &item);
  listDressIndex_ = index;
  showArrows(index);
  updataDressInfo();
  tellPreview();
  onlyOnMap_.tell(curDressData_->dressID(), false);
}

void castleChangeView::showArrows(int index) {
  const int last = int(tableListData_.size()) - 1;
  node().at("Button_left").setVisible(index > 0);
  node().at("Button_right").setVisible(index < last);
}

void castleChangeView::scrollBy(int step) {
  const int last = int(tableListData_.size()) - 1;
  if (last < 0) return;
  curIndex_ = std::clamp(listDress->getCurSelectedIndex() + step, 0, last);
  showArrows(curIndex_);
  listDress->scrollTo(curIndex_);
}

void castleChangeView::tellPreview() {
  if (!curDressData_) return;
  const Table dress{{"skinID", curDressData_->dressID()}};
  VornDSendMessage("MESSAGE_CASTLE_SKIN_CHANGE", dress);
  VornDSendMessage("MESSAGE_CASTLE_PREVIEW", dress);
}

void castleChangeView::jumpToDressByID(const Value& dressID, bool toShop) {
  initWorldCastle();
  const std::string type = dressltCtrl::getDressType(dressID);
  changeBtn(toShop);
  for (const Entry& entry : kMenu)
    if (std::to_string(entry.tag) == type) switchMenu(entry.tag);
  const Table alike = castleSkinRead::getCastleList(dressID);
  int index = 0;
  for (int i = 0; i < int(tableListData_.size()); ++i)
    for (const Value& id : alike.values())
      if (id.num() == tableListData_[std::size_t(i)].dressID()) index = i;
  if (!tableListData_.empty()) listDress->setCurSelectedIndex(index);
  changeWorld(true);
}
