#include "app/scene/mainUIView.h"

#include <algorithm>

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/screenFit.h"
#include "app/common/panels/mainSceneBase.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/gameDefines.h"
#include "app/common/services/sound.h"
#include "app/common/session/gamePlayerHeadManager.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/lordDef.h"
#include "app/constdef/player/rechargeDef.h"
#include "app/constdef/sceneViewDef.h"
#include "app/facade/guide/guideQuest.h"
#include "app/facade/payment/rechargeEntries.h"
#include "app/facade/progress/redPoints.h"
#include "app/scene/captionedButton.h"
#include "app/state/city/cityBase.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/player/vipCtrl.h"
#include "engine/base/error.h"

VIEW_CLASS(mainUIView);
VIEW_SAMPLE(mainUIView, [] { return Args{}; });

namespace {

constexpr int kStores[] = {gIDDef::FOOD, gIDDef::WOOD, gIDDef::IRON, gIDDef::MITHRIL};
// The nodes that hold the buttons, by MainButton::Place.
constexpr const char* kPlaces[] = {"Node_corner", "Node_bottom", "Top_Node_left", "Top_Node_right"};
constexpr double kButtonSize = 74, kCornerSize = 104;
constexpr double kBottomStep = 96, kSideStep = 104;
// The plate behind a caption that lies over the city.
constexpr double kPlateWidth = 112, kPlateHeight = 24, kPlateMargin = 7, kPlateY = -6;
constexpr double kPointSize = 0.72;

std::string shortNumber(double number) { return VornDConvertNumberWithUnit(number).text(); }

}  // namespace

void mainUIView::ctor(const Args&) {
  node().setTouchEnabled(false);
  fillScreen(node());
  makeButtons();
  node().at("Button_lord").onClick([] {
    openPanel("lordView", {module<lordInfoCtrl>().getLordInfo()});
  });
  node().at("Button_gold").onClick([] {
    VornDShowRechargeGiftViewV3(gRechargeEntranceEnumV3::ROAD25, {{"pageType", 1}});
  });
  node().at("Button_vip").onClick([] { openPanel("vipCenterViewV2"); });
  node().at("Button_quest").onClick(own([this] { goToQuest(); }));
  // The main screen is shown even if the chat or the frame that warns of attacks can't be created.
  guarded([&] { makeChat(); });
  guarded([&] {
    if (ViewClass::find("attackFrame")) node().addChild(createView("attackFrame").node(), -1);
  });
}

// Adds the strip with the latest message of each channel. Without it, a button opens the chat.
void mainUIView::makeChat() {
  Node* button = &node().at("Button_chat");
  button->onClick([] { openPanel("chatView"); });
  if (!ViewClass::find("chatMainUIView")) return;
  Handle<View> strip = createView("chatMainUIView");
  button->setVisible(false);
  node().at("Node_chat").addChild(strip.node());
  strip->call("initWithData");
}

void mainUIView::onMessageListener() {
  VornDAddMessages(this,
                   {"MESSAGE_MAINSCEN_LOGINFINSH", "MESSAGE_LORDINFO_UPDATE_BASE",
                    "MESSAGE_LORDVALUE_VIP", "MESSAGE_MAINCITYVIEW_BUILD_QUEQUE_CALLBACK",
                    "MESSAGE_MAINUI_PANEL_CLOSE", "MESSAGE_ALLIACNE_MEMBER_UPDATE",
                    "MESSAGE_ALLIANCE_QUIT_SUCCESS", "MESSAGE_ALLIANCE_DISMISS_SUCCESS",
                    "MESSAGE_ALLIACNE_BE_KICKED", "MESSAGE_SERVER_EVENTCENTER_COMMONEVENT_REFRESH"},
                   [this](const Table&) { refresh(); });
  VornDAddMessages(this,
                   {"MESSAGE_BAG_RED_POINT_CHANGE", "MESSAGE_ALLIANCE_GIFT_LIST_CHANGE",
                    "MESSAGE_ALLIACNE_GIFT_LIST_SINGLE_CHANGE",
                    "MESSAGE_UI_DAILYAWARD_REFRESH_EVENTS", "MESSAGE_MERIT_DAILY_CHEST_CLAIMED",
                    "MESSAGE_SERVER_EVENT_COMMON_RED_POINT_REFRESH", "MESSAGE_GLOBAL_ZERO_REFRESH"},
                   [this](const Table&) { refreshPoints(); });
  VornDAddMessage(this, "MESSAGE_RESOURCE_UPDATE", [this](const Table&) {
    refreshStores();
    refreshQuest();
  });
  VornDAddMessage(this, "MESSAGE_SERVER_LUCKY_DAY_UPDATE",
                  [this](const Table&) { refreshQuest(); });
  VornDAddMessage(this, "MESSAGE_SENCE_CHANGE_END", [this](const Table& m) {
    isInCity_ = m["viewType"] == VIEW_TYPE_CITY;
    setSidesShown(true);
    refreshButtons();
    refreshQuest();
  });
  VornDAddMessage(this, "MESSAGE_CHAT_OPEN_UI_ALLIANCE",
                  [this](const Table&) { press("alliance"); });
  VornDAddMessage(this, "MESSAGE_GREEN_POINT_UPDATE", [this](const Table& m) {
    for (const auto& [key, button] : buttons_)
      if (m["type"].num() != 0 && mainUiMgr::button(key.name())->greenPoint == m["type"].num())
        showPoint(*button.object<Node>(), m["count"].integer());
    refreshPoints();
  });
}

void mainUIView::onEnterOther() { refresh(); }

// ---- the buttons

void mainUIView::setSidesShown(bool areShown) {
  for (MainButton::Place side : {MainButton::Left, MainButton::Right})
    node().at(kPlaces[side]).setVisible(areShown);
}

void mainUIView::makeButtons() {
  for (const MainButton* entry : mainUiMgr::buttons()) {
    Ref<Node> button = makeButton(*entry);
    node().at(kPlaces[entry->place]).addChild(button);
    buttons_.set(entry->key, button);
  }
}

Ref<Node> mainUIView::makeButton(const MainButton& entry) {
  double size = entry.place == MainButton::Corner ? kCornerSize : kButtonSize;
  Ref<Button> button = make<CaptionedButton>(resbw(entry.icon));
  button->setName(entry.key);
  button->setSize(size, size);
  Ref<Text> label = make<Text>(i18n(entry.text), 17);
  label->setName("Text_label");
  label->setAnchor(0.5, 0.5);
  label->setTextColor({255, 243, 214});
  if (entry.place == MainButton::Left || entry.place == MainButton::Right) {
    label->setPosition(size / 2, kPlateY);
    VornDSingleLineScale(*label, kPlateWidth - 2 * kPlateMargin, true);
    Image* plate = button->add(make<Image>("scene_caption.png"));
    plate->setName("Image_plate");
    plate->setSize({label->width() * label->scaleX() + 2 * kPlateMargin, kPlateHeight});
    plate->setPosition(label->position());
  } else {
    label->setPosition(size / 2, 2);
    label->setOutline({43, 24, 12}, 2);
    VornDSingleLineScale(*label, kBottomStep - 4, true);
  }
  button->addChild(label);
  button->onClick(own([this, key = entry.key] { press(key); }));
  return button;
}

void mainUIView::press(std::string_view key) {
  VornDPlaySound();
  if (std::string tip = mainUiMgr::lockTip(key); !tip.empty()) return VornDShowMsgTip(tip), void();
  if (key == "btnWorldCity") return switchView();
  const MainButton& entry = *mainUiMgr::button(key);
  if (entry.open) return entry.open();
  bool isOutside = *entry.outsideView && !playerCity().isInAlliance();
  openPanel(isOutside ? entry.outsideView : entry.view);
}

void mainUIView::switchView() {
  int other = isInCity_ ? VIEW_TYPE_MAP : VIEW_TYPE_CITY;
  VornDSendMessage("MESSAGE_MAINSCEN_ONSHOW", {{"viewType", other}});
}

// ---- contents of the main screen

void mainUIView::refresh() {
  refreshLord();
  refreshStores();
  refreshButtons();
  refreshPoints();
  refreshQuest();
}

void mainUIView::refreshLord() {
  LordBase lord = module<lordInfoCtrl>().getBaseInfo();
  name_->setText(lord.nickName());
  level_->setText(i18n("mainUI_level", {{"lv", lord.leve()}}));
  power_->setText(shortNumber(lord.totalFc()));
  showHead(lord);
  stamina_->setPercent(std::min(100.0, lord.physical() / FULL_STAMINA * 100));
  vip_->setText("VIP " + std::to_string(module<vipCtrl>().getCurrentVipLv()));
}

void mainUIView::showHead(const LordBase& lord) {
  VornDGetHeadFromManager(node().find("Button_lord"), lord.imageId(), lord.avatar());
}

void mainUIView::refreshQuest() {
  const auto quest = isInCity_ ? questCtrl::getPerformingGuideQuest() : std::nullopt;
  node().at("Button_quest").setVisible(quest.has_value());
  if (quest) quest_->setText(questltCtrl::getQuestName((*quest)["questID"]));
}

void mainUIView::goToQuest() {
  VornDPlaySound();
  if (const auto quest = questCtrl::getPerformingGuideQuest())
    questltCtrl::jumpToFinishedById((*quest)["questID"]);
}

void mainUIView::refreshStores() {
  for (std::size_t i = 0; i < std::size(kStores); ++i) {
    Text* text = dynamic_cast<Text*>(node().find("Text_res" + std::to_string(i + 1)));
    if (text) text->setText(shortNumber(playerCity().getResCount(kStores[i])));
  }
  gold_->setText(shortNumber(module<lordInfoCtrl>().currency(gIDDef::GOLD)));
}

// Closes the gaps between the visible buttons: along the bottom from the start, down the sides from
// the top.
void mainUIView::refreshButtons() {
  int shown[std::size(kPlaces)] = {};
  for (const auto& [key, value] : buttons_) {
    Button& button = *value.object<Button>();
    const MainButton::Place place = mainUiMgr::button(key.name())->place;
    bool isShown = mainUiMgr::isShown(key.name());
    button.setVisible(isShown);
    button.setGray(!mainUiMgr::isUnlocked(key.name()));
    if (!isShown || place == MainButton::Corner) continue;
    const int at = shown[place]++;
    if (place == MainButton::Bottom) {
      button.setX((at - 2) * kBottomStep * (VornDFIsRA() ? -1 : 1));
    } else {
      button.setY(-at * kSideStep);
    }
  }
  if (auto corner = buttons_["btnWorldCity"].object<Button>()) {
    corner->setNormalImage(resbw(isInCity_ ? "btn_main_ditu.png" : "btn_main_castle.png"));
    corner->at<Text>("Text_label").setText(i18n(isInCity_ ? "mainUI_world" : "mainUI_city"));
  }
}

void mainUIView::refreshPoints() {
  for (const auto& [key, button] : buttons_)
    if (auto waitingCount = mainUiMgr::button(key.name())->waitingCount)
      showPoint(*button.object<Node>(), mainUiMgr::isUnlocked(key.name()) ? waitingCount() : 0);
}

void mainUIView::showPoint(Node& button, int count) {
  Node* point = button.child("redPoint");
  if (!point && count > 0) {
    point = button.add(make<Image>("common_redpoint.png"), 1);
    point->setScale(kPointSize);
    point->setName("redPoint");
    point->setPosition(VornDFIsRA() ? 8 : button.width() - 8, button.height() - 8);
    Ref<Text> number = make<Text>("", 22);
    number->setName("Text_count");
    number->setAnchor(0.5, 0.5);
    VornDRedImgContent(*point, count);
    number->setY(point->height() / 2);
    point->addChild(number);
  }
  if (point) VornDShowRedPoint(*point, count);
}
