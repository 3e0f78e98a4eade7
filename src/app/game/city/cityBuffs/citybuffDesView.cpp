// Details of effects that aren't plain buffs: those for the winner of the conquest war, the
// castle's temporary look, and those that make monsters drop more.
#include <algorithm>

#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/edition.h"
#include "app/constdef/world/conquestWarDef.h"
#include "app/game/city/cityBuffs/castleAppearance.h"
#include "app/game/city/cityBuffs/cityBuffItems.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/contests/conquestWarCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/itemDesRead.h"
#include "app/state/items/surpriseGiftltCtrl.h"
#include "app/state/overall/cityEffectInfoRead.h"
#include "engine/widgets/loadingBar.h"

namespace {

constexpr double kRoomOfTime = 66, kHeaderScale = 0.65, kItemWidth = 560, kCountLower = 10;
constexpr const char* kTag = "CITY_BUFF_DES_VIEW_ITEM_USE_";

class citybuffDesView : public basePanel {
 public:
  void ctor(const Args&) override {
    template_->setVisible(false);
    listY_ = list_->y() + kRoomOfTime;
    listHeight_ = list_->height() + kRoomOfTime;
  }

  void onMessageListener() override {
    // An item may take effect late, when the player has already reopened this screen.
    VornDAddMessage(this, "MESSAGE_ITEM_COUNT_CHANGE_BAG_BACK", [this](const Table&) {
      if (items_.get()) return showDropGain();
      if (!isForCastle_) return;
      list_->removeAllChildren();
      initCastleAppearanceView();
    });
    // Each killed monster uses up one of the kills for which an item lasts.
    VornDAddMessage(this, "MESSAGE_SERVER_DROP_GAIN_ITEM_USE", [this](const Table&) {
      if (items_.get()) showDropGain();
    });
  }

  // `data` contains the name of one of the three operations below.
  void initData(const Args& data) override { call(data[0].text()); }

  void initKingBattleData() {
    const Table effects = cityEffectInfoRead::getKingBattleInfoInfo();
    showTexts("common_text_3036", "common_text_3037");
    showCount(i18n("common_text_3039", {{"num", effects.size()}}));
    const double left = module<conquestWarCtrl>().getConquestWarWinBuffLefttime().value_or(0);
    placeRows(effects, [](Node& row, const Value& effect) {
      row.at("Button_use").setVisible(false);
      for (const char* part : {"Image_count", "Text_count"}) row.at(part).setVisible(false);
      fillRow(row, effect["icon"].text(),
              gzym() ? "zym_common_color_orange.png"
                     : itemDesRead::getBgByLv(effect["iconBg"].integer()),
              i18n(effect["name"].text()), i18n(effect["des"].text()));
    });
    countDown(left, CONQUESTWAR_WIN_BUFF_LASTTIME, [this] { closePanel(); });
  }

  void initCastleAppearanceView() {
    isForCastle_ = true;
    showTexts("surprise_gift_title_03", "surprise_gift_des_08");
    showCount("");
    const CastleAppearance castle = surpriseAppearance();
    if (castle.remain > 0)
      countDown(castle.remain, castle.allTime, [this] { hideTime(); });
    else
      hideTime();
    Table owned;
    for (const Value& item : surpriseGiftltCtrl::getSurpirseItemConfig().values())
      if (module<backpackCtrl>().getItemCount(item["itemID"]) > 0) owned.push(item["itemID"]);
    placeRows(owned, [this](Node& row, const Value& item) {
      fillRow(row, itemDesRead::getIcon(item), itemDesRead::getBg(item), itemDesRead::getName(item),
              itemDesRead::getDes(item));
      setChildText(row, "Text_count", thousandsText(module<backpackCtrl>().getItemCount(item)));
      if (gzym())
        for (const char* part : {"Image_count", "Text_count"})
          row.at(part).setY(row.at(part).y() - kCountLower);
      Button& use = row.at<Button>("Button_use");
      use.setImages(gzym() ? "zym_common_btn_green_small.png" : "common_btn_blue_small.png");
      use.setTitle(i18n("common_text_314"));
      bindCellTap(use, [this, item] { useAppearance(item); });
    });
  }

  void initDropGainBuffView() {
    hideTime();
    node().at("Top_Panel_1").setScaleY(kHeaderScale);
    list_->setY(listY_);
    list_->setX(list_->x() + (VornDFIsRA() ? -1 : 1) * (list_->width() - kItemWidth) / 2);
    list_->setSize(kItemWidth, listHeight_);
    showTexts("bufftext_02", "buff_tips_02");
    showDropGain();
  }

  void onExitPanel() override {
    basePanel::onExitPanel();
    for (const std::string& tag : eventTags_) module<backpackCtrl>().removeEventListenersByTag(tag);
    eventTags_.clear();
  }

 private:
  void showTexts(const char* title, const char* about) {
    showTitle(*this, i18n(title));
    setChildText(node(), "Top_Text_des", i18n(about));
  }
  void showCount(const std::string& text) {
    Text& count = node().at<Text>("Text_buffCount");
    count.setText(text);
  }

  // ---- the time

  void showTime(bool isShown) {
    for (const char* part : {"Image_48", "Text_time", "LoadingBar_progress"})
      node().at(part).setVisible(isShown);
  }
  void hideTime() { showTime(false); }

  void countDown(double seconds, double total, Fn<void()> ended) {
    showTime(seconds > 0);
    if (seconds <= 0) return;
    auto timer = VornDCreateTimerLabel(node().at("Text_time"));
    timer->setTimeLast([this, total](const std::string& time, double left) {
      node()
          .at<LoadingBar>("LoadingBar_progress")
          .setPercent(total > 0 ? std::min(100.0, left / total * 100) : 100);
      return i18n("common_text_421", {{"time", time}});
    });
    timer->setTimeEndListener(std::move(ended));
    timer->beginTime(seconds);
  }

  // ---- the rows

  static void fillRow(Node& row, const std::string& icon, const std::string& background,
                      const std::string& name, const std::string& about) {
    row.at("Image_head").showFrame(icon);
    row.at("Image_itemBg").showFrame(background);
    setChildText(row, "Text_name", name);
    setChildText(row, "Text_des", about);
  }

  void placeRows(const Table& entries, const Fn<void(Node& row, const Value& entry)>& fill) {
    const double pitch = gzym() ? 115 : 130;
    const double height = std::max(list_->height(), entries.size() * pitch);
    list_->setInnerSize({list_->width(), height});
    double y = height;
    for (const Value& entry : entries.values()) {
      Node* row = list_->inner().add(template_->clone());
      row->setVisible(true);
      row->setPosition(list_->width() / 2, y);
      fill(*row, entry);
      y -= pitch;
    }
  }

  void useAppearance(const Value& item) {
    const auto use = [this, item] {
      module<backpackCtrl>().reqUseItem(item, 1);
      closePanel();
    };
    if (surpriseAppearance().remain <= 0) return use();
    VornDShowMsgBox(i18n("common_text_562"), i18n("common_text_204"), {}, onYes(own(use)));
  }

  // ---- items that make monsters drop more

  void showDropGain() {
    const backpackCtrl::DropGain gain = module<backpackCtrl>().getDropGainItemInfos();
    Table owned;
    std::string name = i18n("bufftext_02");
    for (const Value& item : gain.items.values()) {
      if (item["count"].num() > 0) owned.push(item["id"]);
      if (item["remainCount"].num() > 0) name = itemDesRead::getName(item["id"]);
    }
    showCount(gain.remainCount > 0
                  ? i18n("bufftext_04", {{"item", name}, {"num", gain.remainCount}})
                  : "");
    if (!items_.get()) items_ = createView<itemBuyScroll>(list_.get());
    items_->init({.itemList = owned,
                  .itemCallBack =
                      [](const ItemBarControl& control) {
                        control.use() ? cityBuffItems::use(control)
                                      : cityBuffItems::buyIfPaid(control);
                      },
                  .itemSize = {kItemWidth, gzym() ? 115.0 : 130.0}});
    for (const Value& item : owned.values()) watch(item);
  }

  void watch(const Value& item) {
    const std::string tag = kTag + item.text();
    if (std::ranges::count(eventTags_, tag)) return;
    eventTags_.push_back(tag);
    module<backpackCtrl>().addItemUseEvent(
        item, own([this](const Value&, double) { updateDropGainBuffView(); }), tag);
  }

  void updateDropGainBuffView() { VornDSendMessage("MESSAGE_SERVER_DROP_GAIN_ITEM_USE"); }

  Child<ScrollView> list_{this, "Top_Size_ScrollView_list"};
  Child<Node> template_{this, "Image_single"};
  Handle<itemBuyScroll> items_;
  std::vector<std::string> eventTags_;
  bool isForCastle_ = false;
  double listY_ = 0, listHeight_ = 0;  // the list's place and height without the countdown
};
VIEW_CLASS(citybuffDesView);
VIEW_OPERATION(citybuffDesView, initKingBattleData);
VIEW_OPERATION(citybuffDesView, initCastleAppearanceView);
VIEW_OPERATION(citybuffDesView, initDropGainBuffView);
VIEW_SAMPLE(citybuffDesView, [] {
  module<conquestWarCtrl>().setState(gConquestWarState::FINISH, true);
  return Args{"initKingBattleData"};
});
VIEW_PHASE(citybuffDesView, appearance, [] {
  askModule("playerGoods", "gain", {415001, 2});
  return Args{"initCastleAppearanceView"};
});
VIEW_PHASE(citybuffDesView, dropGain, [] {
  askModule("playerGoods", "gain", {811039, 2});
  return Args{"initDropGainBuffView"};
});

}  // namespace
