// A march of the army that the alliance's event sends against the player.
#include <algorithm>

#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/world/mapDef.h"
#include "app/game/wars/watchTower/marchKinds.h"
#include "app/game/wars/watchTower/soulArmy.h"
#include "app/game/wars/watchTower/watchTowerDetailArmyItem.h"
#include "app/game/wars/watchTower/watchTowerDetailBase.h"
#include "app/state/activities/romeActivityCtrl.h"
#include "app/state/world/kingdomMapCtrl.h"

namespace {

constexpr Size kLabel{340, 26};  // the room for name and level in the second edition

}  // namespace

// Opening the screen, an edit message and a change of the tower all end in afterInitData, which
// fills the screen again from a filtered march. The constructor prepares the parts that don't
// depend on the march, including the section height that showTroops later returns to.
class watchTowerDetailSoulView : public watchTowerDetailBase {
 public:
  void initData(const Args& data) override { afterInitData(data[0]); }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_SERVER_WATCHSOULTOWER_EDITINFO", [this](const Table& m) {
      if (isMine(m)) afterInitData(MarchQueue(m["data"]).getFilterDataByWatchTower());
    });
    VornDAddMessage(this, "MESSAGE_SERVER_WATCHSOULTOWER_REMOVEINFO", [this](const Table& m) {
      // Once the march is gone there is nothing left to show, so the screen closes.
      if (isMine(m)) VornDRemoveAllPrePanelFromManager(this);
    });
    // A tower of a higher level reveals more.
    VornDAddMessage(this, "MESSAGE_MAINCITYVIEW_BUILD_QUEQUE_CALLBACK", [this](const Table& m) {
      // The record is fetched again by id, because myQueueObj holds just what the tower revealed
      // at its former level.
      const Value march = module<kingdomMapCtrl>()
                              .kingdomMapCell.localWatchTowerQueueMgr.getRomanWatchTowerQueue()
                              .byId(myQueueObj.getId());
      // The march may have left the queue by now, and then the screen stays as it is.
      if (m["bid"] == BUILDID::WATCH_TOWER && march.isTable())
        afterInitData(MarchQueue(march).getFilterDataByWatchTower());
    });
  }

 protected:
  void ctor(const Args& params) override {
    watchTowerDetailBase::ctor(params);
    // This sets the title for good, as later calls pass none, and leaves the count blank until a
    // march is shown.
    showTotalArmy("", i18n("common_text_584"));
    hide_->setTitle(i18n("common_text_1266"));
    VornDAutoSizeButtonText(&*hide_, kIgnoreTitle);
    bindClick(*hide_, own([this] { btnHideClick(); }));
    hide_->setEnabled(false);
    if (gzym())
      for (Text* label : {name_.get(), level_.get()}) label->setSize(kLabel);
    // This needs the base constructor's work and the final sizes of the layout, from which it
    // takes the section height.
    keepTroopsOnly();
  }

  void showPlace(Text& text, const std::string& words) const override {
    showLink(text, words, {45, 187, 196}, 1);
  }

 private:
  bool isMine(const Table& message) const {
    return message["indexID"].num() == double(myQueueObj.getId());
  }

  // Shows the troops as the only section, which their bar can't close.
  void keepTroopsOnly() {
    armyBar_->setPressZoom(false);
    armyBar_->setTouchEnabled(false);
    armyBar_->at("FLIP_spriteArrow").setRotation(VornDFPosX(-90, 0));
    for (const char* bar : {"btnScience", "btnTalent"}) node().at(bar).setVisible(false);
    // The bar's position is its middle, so this is its lower edge, where the troops begin.
    const double top = armyBar_->y() - armyBar_->height() / 2;
    for (ScrollView* section : {troops_.get(), science_.get(), talent_.get()}) {
      section->setSize({troops_->width(), top - bottom_->height()});
      section->setVisible(section == troops_.get());
    }
    // Kept because showTroops may shrink the view for a short army and must find the full height
    // again.
    sectionHeight_ = troops_->height();
    troops_->setY(top - (gzym() ? 10 : 0));
  }

  void afterInitData(const MarchQueue::Shown& march) {
    // The rows of the former state must go first, since showTroops just adds new ones.
    troops_->inner().removeAllChildren();
    myQueueObj = march;
    // This can enable the button but doesn't disable it; that happens in the constructor and after
    // the player has agreed to ignore the army.
    if (!soulArmy::isIgnored()) hide_->setEnabled(true);
    const Table from = myQueueObj.getFrom();
    name_->setText(i18n("common_text_1222"));
    const bool isRelic = from["objType"] == gMapObjTypeDef::mapObjTypeRelics;
    // Relics have a head that depends on the sender; other senders share one picture.
    node().at("imgHead").showFrame(isRelic ? soulArmy::headOf(from) : soulArmy::kHead);
    const Value lv = from["lv"];
    level_->setText(i18n("common_text_1236", {{"num", lv.isNothing() ? Value("???") : lv}}));
    showPlaces(false);
    showAim(i18n("common_text_008"));
    if (!gzym()) aim_->setTextColor(aimColor(false));
    progress_->initData(myQueueObj.getStatusRemainTime(), myQueueObj.getOrgStatusTotalTime());
    showTotalArmy(from["totalCount"]);
    showTroops();
  }

  void showTroops() {
    // The background is a sibling of the scroll view, so emptying the view doesn't remove it.
    // Without this step, updates would pile up backgrounds.
    if (ground_) ground_->removeFromParent();
    ground_ = {};
    // Undoes the shrinking from an earlier call before the new army is measured.
    troops_->setSize({troops_->width(), sectionHeight_});
    const Table army = myQueueObj.getFromArmy();
    if (army.isEmpty()) return showHiddenTroops();
    const int count = army.size();
    const double row = gzym() ? 70 : 80;
    // The content fills at least the section. Three rows of 80 need 260, so in a section of 500
    // the content stays 500 high.
    const double content = std::max(count * row + 20, sectionHeight_);
    // In the second edition an army that fits shrinks the view to its rows: three of them take 3 *
    // 70 + 15 = 225.
    if (gzym() && content == sectionHeight_) troops_->setSize({troops_->width(), count * row + 15});
    troops_->setInnerSize({troops_->width(), content});
    for (int i = 1; i <= count; ++i) {
      Handle<watchTowerDetailArmyItem> item = createView<watchTowerDetailArmyItem>();
      item->initData(army[i].table());
      // Even rows get a background, so the list is striped.
      if (gzym()) item->setBgVisible(i % 2 == 0);
      // Rows count down from the top of the content: in the first edition, with a content of 500,
      // they stand at 500, 420 and 340.
      item->node().setPosition(troops_->width() / 2,
                               troops_->innerSize().height - row * (i - 1) - (gzym() ? 20 : 0));
      troops_->addChild(item.node());
    }
    troops_->jumpToTop();
    if (gzym()) showGround(count * row + 20);
  }

  void showGround(double height) {
    Ref<Image> ground = make<Image>(resbw("zym_liaowangta_bg02.png"));
    ground->setCapInsets({104, 69, 42, 22});
    ground->setFill(Image::Fill::Tile);
    ground->setSize({598, height});
    // The anchor at the top lets the image hang from the lower edge of the bar, however many rows
    // it covers.
    ground->setAnchor(0.5, 1);
    ground->setPosition(320, armyBar_->y() - armyBar_->height() / 2);
    // The order in depth is background, troops, bottom panel, so a background longer than the
    // section disappears behind the panel.
    troops_->parent()->addChild(ground, 100);
    troops_->setZ(120);
    bottom_->setZ(130);
    ground_ = ground;
  }

  void btnHideClick() {
    // The button is disabled in the callback, not at the click, so it stays usable until soulArmy
    // calls back.
    soulArmy::askToIgnore(own([this] { hide_->setEnabled(false); }));
  }

  // Empty while no background is shown, as in the first edition or with hidden troops.
  Ref<Node> ground_;
  double sectionHeight_ = 0;
};

VIEW_CLASS(watchTowerDetailSoulView, .layout = "watchTowerDetailView");
VIEW_SAMPLE(watchTowerDetailSoulView, [] {
  module<romeActivityCtrl>().setState(gAllianceRomeActivityState::RUNNING);
  return Args{soulArmy::first()};
});
