// The main screen's basic buttons. A new feature adds its button in its own folder.
#include "app/constdef/panelDef.h"
#include "app/facade/activities/clientEventMgr.h"
#include "app/scene/mainUiMgr.h"
#include "app/state/activities/newDailyQuestCtrl.h"
#include "app/state/allianceWorks/allianceHelp.h"
#include "app/state/battles/mailMgr.h"
#include "app/state/city/cityBase.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/world/kingdomMapCtrl.h"

namespace {

const FeatureEntry<MainButton> worldCity({.key = "btnWorldCity",
                                          .place = MainButton::Corner,
                                          .order = 10,
                                          .icon = "btn_main_ditu.png",
                                          .text = "mainUI_world"});

const FeatureEntry<MainButton> heros({.key = "heros",
                                      .place = MainButton::Bottom,
                                      .order = 10,
                                      .icon = "icon_main_hero.png",
                                      .text = "mainUI_heroes",
                                      .view = "heroBagView",
                                      .greenPoint = GREEN_POINT_NOTICE_TYPE::HEROS});

const FeatureEntry<MainButton> quest({.key = "quest",
                                      .place = MainButton::Bottom,
                                      .order = 20,
                                      .icon = "icon_main_quest.png",
                                      .text = "mainUI_quests",
                                      .view = "questView",
                                      .greenPoint = GREEN_POINT_NOTICE_TYPE::QUEST,
                                      .waitingCount = [] {
                                        return module<newDailyQuestCtrl>().getFullChestCount();
                                      }});

const FeatureEntry<MainButton> items({.key = "items",
                                      .place = MainButton::Bottom,
                                      .order = 30,
                                      .icon = "icon_main_bag.png",
                                      .text = "mainUI_bag",
                                      .view = "bagView",
                                      .greenPoint = GREEN_POINT_NOTICE_TYPE::ITEMS,
                                      .waitingCount = [] {
                                        return module<backpackCtrl>().getNewItemTotal();
                                      }});

const FeatureEntry<MainButton> mail({.key = "mail",
                                     .place = MainButton::Bottom,
                                     .order = 40,
                                     .icon = "icon_main_mail.png",
                                     .text = "mainUI_mail",
                                     .view = "mailView",
                                     .greenPoint = GREEN_POINT_NOTICE_TYPE::MAIL,
                                     .waitingCount = [] {
                                       return module<mailMgr>().getUnreadCount();
                                     }});

const FeatureEntry<MainButton> activity({.key = "activity",
                                         .place = MainButton::Right,
                                         .order = 10,
                                         .icon = "icon_activity_event.png",
                                         .text = "mainUI_events",
                                         .view = "eventUIShowView",
                                         .waitingCount = [] {
                                           clientEventMgr& events = module<clientEventMgr>();
                                           events.getEventStateInfo();
                                           int count = 0;
                                           for (const NewAndRedPointInfo& event :
                                                events.getNewAndRedPointInfo())
                                             count += event.redPoint;
                                           return count;
                                         }});

const FeatureEntry<MainButton> arena({.key = "arena",
                                      .place = MainButton::Right,
                                      .order = 30,
                                      .icon = "icon_activity_arena.png",
                                      .text = "mainUI_arena",
                                      .view = "arenaView",
                                      .openLv = 8});

const FeatureEntry<MainButton> beauty({.key = "beauty",
                                       .place = MainButton::Right,
                                       .order = 40,
                                       .icon = "icon_activity_beauty.png",
                                       .text = "mainUI_companions",
                                       .view = "beautyView",
                                       .openLv = 15});

const FeatureEntry<MainButton> war({.key = "allianceWar",
                                    .place = MainButton::Left,
                                    .order = 10,
                                    .icon = "icon_activity_zhan.png",
                                    .text = "mainUI_war",
                                    .view = "allianceWarView",
                                    .needsAlliance = true,
                                    .greenPoint = GREEN_POINT_NOTICE_TYPE::ALLIANCE_WAR,
                                    .waitingCount = [] {
                                      return module<kingdomMapCtrl>().getHallWarCount();
                                    }});

const FeatureEntry<MainButton> help(
    {.key = "allianceHelp",
     .place = MainButton::Left,
     .order = 20,
     .icon = "icon_activity_join.png",
     .text = "mainUI_help",
     .view = "embassyView",
     .needsAlliance = true,
     .greenPoint = GREEN_POINT_NOTICE_TYPE::ALLIANCE_HELP,
     .waitingCount = [] {
       return playerCity().isInAlliance()
                  ? module<allianceHelp>().getHelpList().otherhelplist().size()
                  : 0;
     }});

}  // namespace
