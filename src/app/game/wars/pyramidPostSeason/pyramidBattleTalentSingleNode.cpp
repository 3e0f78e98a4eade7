/*
 * Shows one talent and reports a tap on it to the handler by the talent's index; initData can be
 * called again to show another talent in the same cell.
 */
#include "app/game/wars/pyramidPostSeason/pyramidBattleTalentSingleNode.h"

#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"

VIEW_CLASS(pyramidBattleTalentSingleNode, .isPart = true);

void pyramidBattleTalentSingleNode::ctor(const Args&) {
  node().at("Sprite_Selected").setVisible(false);
  node().at("Sprite_Actived").setVisible(false);
  // Handler and index are read at the tap, not here, so the handler can be set later and a reused
  // cell reports the talent it shows now.
  bindCellTap(node().at("Button_Select"), own([this] { handler_(index_); }));
}

void pyramidBattleTalentSingleNode::initData(const TalentEntry& entry) {
  index_ = entry.index;
  node().at("Sprite_Selected").setVisible(entry.selected);
  node().at("Panel_Bg").setVisible(!entry.actived);
  node().at("Sprite_Actived").setVisible(entry.actived && !entry.hideYesIcon);
  node().at("Sprite_Item").showFrame(entry.talentCfg["picture"].view());
  setChildText(node(), "Text_Name", i18n(entry.talentCfg["name"].view()));
}

void pyramidBattleTalentSingleNode::hideNameLabel() { node().at("Text_Name").setVisible(false); }
