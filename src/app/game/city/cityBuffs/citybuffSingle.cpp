#include "app/game/city/cityBuffs/citybuffSingle.h"

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labels.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/edition.h"
#include "app/constdef/player/legendLordDef.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/contests/legendKingRead.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/itemDesRead.h"
#include "app/state/overall/cityEffectInfoRead.h"
#include "app/state/overall/publicRead.h"

VIEW_CLASS(citybuffSingle, .isPart = true);

namespace {

constexpr Size kBar{402, 11};
constexpr int kSnowball = 415101;

// Opens the details of an effect that isn't a plain buff.
void openDetails(const char* operation) { openPanel("citybuffDesView", {operation}); }

}  // namespace

citybuffSingle::Look citybuffSingle::look() const {
  return {"commom_color_white.png", "icon_conquestwar_buff_01.png"};
}

void citybuffSingle::ctor(const Args&) {
  node().setTouchEnabled(false);
  bar_ = extendedChild<citybuffProgressBar>(*this, "CCS_citybuffProgressBar_bufftime");
  bar_->resetSize(kBar.width, kBar.height);
  bar_->setVisible(false);
  mask_->setVisible(false);
  showRunning(false);
  badge_ = VornDShowNumForItem(node().at("Image_frm"));
  badge_.node()->setVisible(false);
  VornDCreatAnimation("citybuffSingle", &node());
  bindCellTap(node().at("Panel_Touch"), [this] {
    if (clickFun_) clickFun_();
  });
}

void citybuffSingle::showTexts(const std::string& name, const std::string& about) {
  name_->setText(name);
  des_->setText(about);
}

void citybuffSingle::showPicture(const std::string& icon, const std::string& background) {
  node().at("Sprite_head").showFrame(icon);
  node().at("Image_itemBg").showFrame(background.empty() ? look().background : resbw(background));
}

void citybuffSingle::showRunning(bool isRunning) {
  used_->setVisible(isRunning);
  showUsedUi(isRunning);
}

void citybuffSingle::disableTouch() {
  arrow_->setVisible(false);
  clickFun_ = {};
}

void citybuffSingle::switchToCd() {
  showRunning(false);
  mask_->setVisible(true);
  bar_->setProgressImage("common_progressbar04.png");
}

// ---- a function for each kind of effect

void citybuffSingle::showBuff(int buffid) {
  showTexts(cityEffectInfoRead::getName(buffid), cityEffectInfoRead::getDes(buffid));
  const Table tableBuff{{"bid", buffid},
                        {"buffname", cityEffectInfoRead::getName(buffid)},
                        {"bufdes", cityEffectInfoRead::getDes(buffid)},
                        {"buftip", cityEffectInfoRead::getTip(buffid)},
                        {"icon", cityEffectInfoRead::getIcon(buffid)}};
  clickFun_ = [tableBuff] { openPanel("citybuffItemView", {tableBuff}); };
  const std::optional<CityBuff> running = module<buffCtrl>().queryCityBuff(buffid);
  showRunning(running.has_value());
  const std::optional<int> item =
      running ? itemDesRead::getItemIdByBuff(running->property().id()) : std::nullopt;
  badge_.node()->setVisible(false);
  if (item) {
    showPicture(publicRead::getIcon(*item), publicRead::getBg(*item));
    badge_->call("initWithData", {Table{{"iid", *item}}});
  } else {
    showPicture(cityEffectInfoRead::getIcon(buffid));
  }
  if (running) bar_->initData(*running);
}

void citybuffSingle::showTitle(int kind, int officialID, const char* about, const char* operation) {
  const auto title = legendKingRead::getOfficialInfo(kind, officialID);
  showTexts(title ? i18n(title->name) : "", i18n(about));
  showPicture(title ? title->img : "common_transparent.png");
  if (!ViewClass::find("legendaryKingBuff")) return;
  clickFun_ = [operation, officialID] {
    auto panel = VornDCreatePanel("legendaryKingBuff");
    panel->call(operation, {officialID});
    panel->show();
  };
}

void citybuffSingle::initLegendPersonalOfficial(int officialID) {
  showTitle(gLegendBuffType::PLAYER, officialID, "legendaryking_text_04",
            "initLegendPersonalOfficial");
}

void citybuffSingle::initLegendWorldOfficial(int officialID) {
  showTitle(gLegendBuffType::KINGDOM, officialID, "legendaryking_text_05",
            "initLegendWorldOfficial");
}

void citybuffSingle::initKingBattleData() {
  showTexts(i18n("common_text_3036"), i18n("common_text_3037"));
  showPicture(look().conquestIcon);
  showRunning(true);
  bar_->initKingBattleData();
  clickFun_ = [] { openDetails("initKingBattleData"); };
}

// Shows the castle's temporary look. Two events have texts for their own items; any other item,
// except the snowball, is a surprise gift.
void citybuffSingle::initCastleAppearanceView(ItemId itemId, double remain, double allTime) {
  const char* readers[] = {"mixinzhijianRead", "clownPrankRead"};
  Value texts;
  for (const char* reader : readers)
    if (texts.isNothing()) texts = askModule(reader, "getItemInfo", {itemId})["itemdes"];
  const bool isOfEvent = itemId.num() == kSnowball || !texts.isNothing();
  if (!texts.isNothing()) {
    showTexts(i18n(texts[1].text()), i18n(texts[2].text()));
  } else if (isOfEvent) {
    showTexts(i18n("SnowBall_text_08"), i18n("SnowBall_text_09"));
  } else {
    showTexts(i18n("surprise_gift_title_03"), i18n("surprise_gift_des_08"));
  }
  const bool isRunning = remain > 0;
  showPicture(itemDesRead::getIcon(itemId), isRunning ? itemDesRead::getBg(itemId) : "");
  showRunning(isRunning);
  if (isRunning) bar_->initCastleAppearance(remain, allTime);
  if (isOfEvent) return disableTouch();
  clickFun_ = [] { openDetails("initCastleAppearanceView"); };
}

void citybuffSingle::initWithDropGain() {
  const backpackCtrl::DropGain gain = module<backpackCtrl>().getDropGainItemInfos();
  Value shown;
  for (const Value& item : gain.items.values())
    if (item["remainCount"].num() > 0) shown = item["id"];
  const std::string name = shown.isNothing() ? i18n("bufftext_02") : itemDesRead::getName(shown);
  showTexts(i18n("bufftext_03"), i18n("buffdes_02"));
  shown.isNothing() ? showPicture("icon_item_811039.png")
                    : showPicture(itemDesRead::getIcon(shown), publicRead::getBg(shown));
  const bool isRunning = gain.remainCount > 0;
  showRunning(isRunning);
  Text& left = node().at<Text>("Text_left");
  left.setVisible(isRunning);
  left.setText(i18n("bufftext_04", {{"item", name}, {"num", gain.remainCount}}));
  arrow_->setVisible(gain.hasAny);
  clickFun_ = {};
  if (gain.hasAny) clickFun_ = [] { openDetails("initDropGainBuffView"); };
}
