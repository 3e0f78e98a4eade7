// What `buildCreateInfoPanel` shows of a building's next level: the dial of war levels, what the
// level unlocks, and the values that it raises.
#include <algorithm>

#include "app/common/language/directionMarks.h"
#include "app/common/language/i18n.h"
#include "app/common/language/markupText.h"
#include "app/common/language/valueTexts.h"
#include "app/constdef/city/buildDef.h"
#include "app/game/city/buildings/buildCreateInfoPanel.h"
#include "app/game/city/buildings/unlockedThing.h"
#include "app/state/city/buildMoreInfoRead.h"

namespace {

constexpr double kIconSize = 76, kOverLines = 7, kUnderLines = 5;

}  // namespace

// ---- war levels

void buildCreateInfoPanel::initWarView() {
  help_->setVisible(true);
  warDial_->show(warLv_, warToLv_, warCurPro_);
}

// ---- things that a later level unlocks

void buildCreateInfoPanel::showUnlockedInfo() {
  const Value bid = tableBuildInfo_.bid;
  const int lv = levelNow();
  const auto next = buildMoreInfoRead::getNextUnlockedInfo(bid, lv);
  if (!next) return;
  unlockInfo_->setVisible(true);
  node()
      .at<Text>("Text_unlockDes")
      .setText(next->level == lv + 1 ? i18n("common_text_1150")
                                     : i18n("common_text_1151", {{"blv", next->level}}));
  tableBuildInfo_.unlockedID = next->id;
  const auto thing = unlockedThing(bid, next->id);
  unlocked_->setVisible(thing.has_value());
  node().at<Text>("Text_unlockDetail").setText(thing ? thing->des : "");
  if (!thing) return;
  const bool isBuilding = bid == BUILDID::CASTLE;
  Sprite& icon = node().at<Sprite>("Sprite_unlocked");
  icon.setFrame(thing->icon);
  icon.setScale(kIconSize / std::max(icon.width(), icon.height()) * (isBuilding ? 0.8 : 1));
  icon.setY(unlocked_->height() / 2 - (bid == BUILDID::COLLEGE ? 8 : 0));
  node().at("imgUnlockBg").setVisible(!isBuilding);
  Node& badge = node().at("spriteUnlockLv");
  badge.setVisible(!thing->badge.empty());
  if (!thing->badge.empty()) badge.showFrame(thing->badge);
}

// ---- values that the next level raises

void buildCreateInfoPanel::initUpgradeDes() {
  const Table entries =
      buildMoreInfoRead::getUpgradeInfoData(tableBuildInfo_.bid, tableBuildInfo_.iid);
  if (entries.isEmpty()) return;
  upgradeDes_->setVisible(true);
  Text &title = node().at<Text>("Text_upgradeDes"),
       &value = node().at<Text>("Text_upgradeDesValue");
  for (const Ref<Node>& line : upgradeLines_) line->removeFromParent();
  upgradeLines_.clear();
  const double height = title.height();
  double y = kUnderLines + height * entries.size();
  for (const Value& entry : entries.values()) {
    Ref<Node> line = make<Node>();
    line->setSize(upgradeDes_->width(), height);
    line->setPosition(0, y -= height);
    Ref<Node> name = title.clone(), amount = value.clone();
    name->setVisible(true);
    amount->setVisible(true);
    static_cast<Text&>(*name).setText(captionText(entry["title"].text()));
    static_cast<Text&>(*amount).setText(
        VornDWrapHtmlTagByStyle(_q(entry["value"]), Table{{"color", "#ffffff"}}) +
        VornDWrapHtmlTagByStyle(_q(entry["plusValue"]), Table{{"color", "#00be1e"}}));
    line->addChild(name);
    line->addChild(amount);
    upgradeDes_->addChild(line);
    upgradeLines_.push_back(line);
  }
  upgradeDes_->setSize(upgradeDes_->width(), kOverLines + kUnderLines + height * entries.size());
}
