// The result of a match. From here the player can replay the match, or look at each duel.
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/game/wars/allianceCompetition/allianceCompetitionResultNode.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/contests/allianceCompetitionCtrl.h"
#include "engine/widgets/button.h"

// Takes one match report and feeds it to two places: `initData` builds the result node from it,
// and the details button hands the same table on to the list of duels. The replay button passes no
// report; it sends a message and then closes this panel. The handlers are bound in `ctor` but read
// `warReport_` at the click, after `initData` has filled it.
class allianceCompetitionBattleResultView : public touchBaseView {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("common_text_3035"));
    bindClick(*replay_, [this] {
      VornDSendMessage("MESSAGE_ALLIACNE_COMPETITION_RESTART");
      closePanel();
    });
    bindClick(*details_,
              [this] { openPanel("allianceCompetitionBattleResultListView", {warReport_}); });
  }

  // `data[0]` is the report of the match.
  void initData(const Args& data) override {
    warReport_ = data[0].table();
    auto result = createView<allianceCompetitionResultNode>();
    result->initData(warReport_);
    // Emptying the container first keeps a second `initData` from stacking its result on the
    // earlier one.
    content_->removeAllChildren();
    content_->addChild(result.node());
  }

 private:
  Table warReport_;
  Child<Node> content_{this, "Node_content"};
  Child<Button> replay_{this, "Button_replay"}, details_{this, "Button_detail"};
};

VIEW_CLASS(allianceCompetitionBattleResultView, .height = 960);
VIEW_SAMPLE(allianceCompetitionBattleResultView,
            [] { return Args{askModule("leagueMatches", "own", {1})}; });
