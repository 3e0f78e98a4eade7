#include "app/game/wars/kingdomWar/warPlayers.h"

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/services/sound.h"
#include "app/facade/players/playerFacts.h"
#include "app/facade/players/playerHeads.h"
#include "app/state/player/lordInfoCtrl.h"

void showWarHead(Node& place, double scale, const Table& player, KingdomId kid,
                 const Value& clientData, Fn<void()> asked) {
  const Table lord{{"base", Table{{"imageId", player["iconID"]},
                                  {"avatar", player["avatar"]},
                                  {"avatarFrameId", player["avatarFrameId"]},
                                  {"uid", player["uid"]}}}};
  auto head = VornDCreatePlayerHeadBox(place, scale, &lord);
  head->setClickCallback([uid = player["uid"], kid, clientData, asked](chatHeadNode&) {
    VornDPlaySound();
    if (gCheckLogout(uid)) return void(VornDShowMsgTip(i18n("log_off_text_01")));
    module<lordInfoCtrl>().getLordInfoByUid(uid, kid, clientData);
    asked();
  });
}

void openProfile(const Table& message) {
  if (message["lord"].isTable()) openPanel("lordView", {message["lord"]});
}

std::string warName(const Table& player) {
  const std::string name = player["nickName"].text();
  const bool isMember = player["aid"].num() > 0 && player["alliancerank"].num() > 0;
  return isMember ? "(" + player["abbr"].text() + ")" + name : name;
}
