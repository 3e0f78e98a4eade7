/*
 * Finds the head and the name to show for a battle's defender, who may be a computer opponent
 * without a lord's usual data. The kind of battle, `warType`, decides where they are looked up: by
 * the set id, the hero in the report, the robot or the monster. A kind without a case keeps the
 * head drawn from the lord's record and gets an empty name. A new kind of opponent has to be
 * considered in each of the switches here.
 */
#include "app/facade/battle/defenderNames.h"

#include "app/common/language/i18n.h"
#include "app/common/session/gamePlayerHeadManager.h"
#include "app/constdef/chat/battleReportDef.h"
#include "app/facade/army/islandltCtrl.h"
#include "app/state/battles/dryRunningltCtrl.h"
#include "app/state/battles/timeLimitTaskRead.h"
#include "app/state/chat/mailFunctions.h"
#include "app/state/heroes/heroRead.h"
#include "app/state/items/itemDesRead.h"
#include "app/state/world/mapPictures.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/pictures/sprite.h"

namespace {

// The id of the hero who holds the stronghold, from the report; 0 if there is none.
int strongholdHero(const Value& mail) {
  // The list counts from 1, so this is the first enemy hero.
  return mail.isTable() ? mailFunctions::getHeros(mail, "enemy")[1]["id"].integer() : 0;
}

}  // namespace

void showFighterHead(Node& image, const Value& lord) {
  // Read before the picture changes, as the width of the node decides the final size in both
  // cases.
  const double side = image.width();
  image.setSize(side, side);
  const Value id = lord["uid"].isNothing() ? lord["id"] : lord["uid"];
  // Without a picture of its own, the lord gets the head that belongs to its icon and avatar.
  if (!lord["picture"].isText())
    return VornDGetHeadFromManager(&image, lord["iconID"], lord["avatar"], false, id);
  image.showFrame(mapPictures::shown(lord["picture"].text()));
  const auto* picture = dynamic_cast<const Image*>(&image);
  // Keeps the width and fits the height to the picture: a frame of 200 by 300 in a node 100 wide
  // gives a height of 150. If the node is no Image or has no frame, it stays square.
  if (picture && picture->frame())
    image.setSize(side, side * picture->frame()->size.height / picture->frame()->size.width);
}

void showDefenderHead(Node& image, const Value& battleInfo, const Value& mail) {
  const Value lord = battleInfo["lordInfo"]["def"];
  // Drawn first as the fallback; the cases below replace the frame only if they find something
  // better.
  showFighterHead(image, lord);
  switch (battleInfo["warType"].integer()) {
    case gWarType::pve:
    case gWarType::cityEvent:
      image.showFrame(islandltCtrl::getImgNameBySetId(lord["uid"]));
      break;
    case gWarType::strongholdNpc:
      // Without a report or a hero the id is 0, and the lord's head stays.
      if (int hero = strongholdHero(mail))
        image.showFrame(itemDesRead::getIcon(heroRead::getItemIdByHeroId(hero)));
      break;
    case gWarType::drill:
      // A missing nickName marks a robot, whose head comes from its own table by uid.
      if (lord["nickName"].isNothing())
        image.showFrame(dryRunningltCtrl::getRobotInfo(lord["uid"]).lord().head());
      break;
  }
}

std::string defenderName(const Value& battleInfo, const Value& mail) {
  const Value lord = battleInfo["lordInfo"]["def"];
  switch (battleInfo["warType"].integer()) {
    case gWarType::pve:
    case gWarType::cityEvent:
      return islandltCtrl::getNameBySetId(lord["uid"]);
    case gWarType::strongholdNpc:
      if (int hero = strongholdHero(mail)) return heroRead::getHeroName(hero);
      break;
    case gWarType::drill:
      if (lord["nickName"].isNothing())
        return dryRunningltCtrl::getRobotInfo(lord["uid"]).lord().name();
      break;
    case gWarType::conquestNpc:
      return conquestMonsterName(lord["uid"]);
  }
  // Empty means that there is no special name here, so the caller has to take one from elsewhere.
  return "";
}

std::string conquestMonsterName(ObjId monsterId) {
  // Joins the translated name and the level text with a space; both come from the monster's id.
  return i18n(timeLimitTaskRead::getQuestConquerName(monsterId)) + " " +
         i18n("common_text_100", {{"lv", worldMapDefine::getMonsterLevel(monsterId)}});
}

bool isNpcBattle(const Value& battleInfo) {
  switch (battleInfo["warType"].integer()) {
    case gWarType::pve:
    case gWarType::cityEvent:
    case gWarType::strongholdNpc:
    case gWarType::drill:
      return true;
  }
  return false;
}
