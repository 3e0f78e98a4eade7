// The ranked alliances of the player's kingdom.
#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/game/wars/pyramidWar/pyramidRanking.h"
#include "app/state/base/keepAsking.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"

class pyramidBattleMyRank : public pyramidRanking {
 public:
  void ctor(const Args&) override {
    initForm({"common_text_3413", "Top_Size_ScrollView_myRank", "PyramidBattleMyRank", true,
              "common_text_342", "kid"});
    setChildText(node(), "Text_tip", i18n("common_text_3415", {{"num", topIndex}}));
    bindMyRank([this] { btnMyRankClick(); });
    showMyRank();
    req4Info();
  }

  void onMessageListener() override {
    pyramidRanking::onMessageListener();
    VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_MYKINGDOMRANKINFOBACK",
                    [this](const Table& m) { initData(m); });
  }

 private:
  // The loading mark set here stays until the answer arrives in `initData`.
  void req4Info() {
    VornDCreatrNewLoading(this);
    keepAsking(*this, [] {
      return module<pyramidWarCtrl>().regularSeasonGetRankReq(
          gRegularSeasonRankReqType::SELF_KINGDOM, {});
    });
  }

  using pyramidRanking::initData;
  // Without the using-declaration above, this overload would hide the ones of the base class.
  void initData(const Table& message) {
    VornDCloseLoading(this);
    myRank = message["info"]["myRank"].integer();
    showRows(message["info"]["rankData"].table());
    showMyRank();
  }

  void btnMyRankClick() {
    // No rank, or no answer yet: the tap does nothing.
    if (myRank <= 0) return;
    // Only ranks up to `topIndex` can be jumped to. If it were 50, rank 50 would scroll to its row
    // and rank 51 would show the tip.
    if (myRank > topIndex)
      return void(VornDShowMsgTip(i18n("common_text_3419", {{"num", topIndex}})));
    jumpTo(myRank);
  }

  // Set when the object is constructed, so `ctor` can already use it in the tip's text.
  const int topIndex = PYRAMIDBATTLE_MAX_SHOW;
};

VIEW_CLASS(pyramidBattleMyRank);
VIEW_SAMPLE(pyramidBattleMyRank, [] { return Args{}; });
