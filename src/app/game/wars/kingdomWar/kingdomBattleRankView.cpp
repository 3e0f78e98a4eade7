// The conquest war's ranking over both kingdoms.
#include "app/common/dialogs/loading.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/edition.h"
#include "app/game/wars/kingdomWar/kingdomBattleRanking.h"
#include "app/game/wars/kingdomWar/warPlayers.h"
#include "app/state/base/keepAsking.h"
#include "app/state/contests/conquestWarCtrl.h"
#include "app/state/player/lordInfoCtrl.h"

class kingdomBattleRankView : public kingdomBattleRanking {
 public:
  void ctor(const Args&) override {
    initRanking(i18n("common_text_1469"));
    my_->setVisible(false);  // until the player's place is known
    VornDCreatrNewLoading(this);
    keepAsking(*this, [] { return module<conquestWarCtrl>().getConquestWarRankReq(); });
  }

  void onMessageListener() override {
    listenForProfiles();
    VornDAddMessage(this, "MESSAGE_SERVER_EVENTCENTER_KINGDOMBATTLE_RANKDATA",
                    [this](const Table& message) { showRanking(message["data"]); });
  }

 private:
  void showRanking(const Value& data) {
    VornDCloseLoading(this);
    my_->setVisible(true);
    setMyRank(data["myrank"].num(), data["myscore"].num());
    const Table players = data["ranklist"].table();
    for (int i = 1; i <= players.size(); ++i) players[i].table().set("rank", i);
    showPlayers(players);
  }

  // Returns a row in the colours of the player's side.
  Ref<Node> createRow(const Table& player) override {
    constexpr Color kOwn{22, 44, 84}, kEnemy{92, 22, 16};
    // Keeps the number in its place after a name that reads from right to left.
    constexpr const char* kAfterName = "\u200E";
    const Value kid = player["kid"];
    const bool isOwn = kid.isNothing() || kid.num() == module<lordInfoCtrl>().getMapSourceKid();
    Ref<Node> row = makeRow(player, kid);
    setChildText(*row, "Text_lordForce",
                 i18n("common_text_128", {{"power", thousandsText(player["power"])}}));
    const std::string name = warName(player);
    setChildText(*row, "Text_lordName", gzym() ? name : name + kAfterName + "#" + kid.text());
    setChildText(*row, "Text_lordState",
                 gzym() ? i18n("common_text_342", {{"kid", kid}}) : std::string());
    row->at("Image_sheer")
        .showFrame(gzym()  ? isOwn ? "zym_kgyz_bg_blue.png" : "zym_kgyz_bg_red.png"
                   : isOwn ? "blazingbattlefield_bg_wo.png"
                           : "kuafu_bg14.png");
    if (gzym())
      for (const char* text : {"Text_lordForce", "Text_lordName", "Text_lordState", "Text_lordInt"})
        row->at<Text>(text).setTextColor(isOwn ? kOwn : kEnemy);
    return row;
  }
};

VIEW_CLASS(kingdomBattleRankView);
VIEW_SAMPLE(kingdomBattleRankView, [] { return Args{}; });
