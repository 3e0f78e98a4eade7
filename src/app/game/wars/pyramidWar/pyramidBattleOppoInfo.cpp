// The next opponent of the player's alliance.
#include <cmath>
#include <utility>

#include "app/common/dialogs/loading.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/widgets/allianceFlag.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/game/wars/pyramidWar/winRate.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/base/keepAsking.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "engine/widgets/button.h"

namespace {

constexpr double kLoadingSeconds = 30, kFlagScale = 0.8;
constexpr const char* kUnknown = "?????";

template <class T>
Value orUnknown(const std::optional<T>& value) {
  return value ? Value(*value) : Value(kUnknown);
}

}  // namespace

class pyramidBattleOppoInfo : public touchBaseView {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("common_text_3319"));
    // Clears the layout's own texts, which would otherwise be seen until the answer arrives.
    for (const char* text : {"Text_name", "Text_king", "Text_alliance", "Text_force", "Text_army",
                             "Text_rank", "Text_rankIntegral", "Text_victory"})
      setChildText(node(), text, "");
    Button& others = node().at<Button>("Button_otherOppo");
    others.setTitle(i18n("common_text_3316"));
    bindClick(others, [] { openPanel("pyramidBattleOtherOppoView"); });
    VornDShowLoading(nullptr, {.timeOut = kLoadingSeconds});
    keepAsking(*this,
               [] { return module<pyramidWarCtrl>().regularSeasonGetMatchAllianceInfoReq(); });
  }

  // `slot`: the slot whose opponent is shown, if given.
  void initData(const Args& slot) override { slot_ = slot[0].integer(); }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_OPPOINFOBACK", [this](const Table& m) {
      endWaiting();
      initView(opponentOf(m["info"].table()));
    });
  }

  void onExitPanel() override { endWaiting(); }

 private:
  // The loading mark belongs to the scene, and would outlive the panel.
  void endWaiting() {
    // Both the answer and leaving the panel end up here, but only the first call closes the mark.
    // A second close could hit a mark that something else has put on the scene since.
    if (std::exchange(isWaiting_, false)) VornDCloseLoading();
  }

  // The answer lists the opponents by slot, or is the opponent itself if there is only one.
  PyramidOpponent opponentOf(const Table& info) const {
    // A name or abbreviation at the top level shows that the table is itself the opponent, not a
    // list of them.
    if (info.has("abbr") || info.has("name")) return info;
    if (const Value found = info.byId(slot_); found.isTable()) return found.table();
    // Nothing under the slot, for instance because none was given: takes the first entry, so the
    // loop never gets to a second one.
    for (const Table::Entry& first : info) return first.value;
    // An empty answer gives an empty record, which `initView` shows with placeholders and
    // defaults.
    return {};
  }

  void initView(const PyramidOpponent& opponent) {
    auto show = [this](const char* text, const char* key, const Table& data) {
      setChildText(node(), text, i18n(key, data));
    };
    show("Text_name", "common_text_186",
         {{"abbr", orUnknown(opponent.abbr())}, {"name", orUnknown(opponent.name())}});
    show("Text_king", "common_text_342", {{"kid", orUnknown(opponent.kname())}});
    show("Text_alliance", "common_text_926", {{"name", orUnknown(opponent.leadername())}});
    // A missing rank and a rank of 0 both show the text for unranked alliances, not the
    // placeholder.
    show("Text_rank", "common_text_3042",
         {{"rank", opponent.rank().value_or(0) > 0 ? Value(opponent.rank())
                                                   : Value(i18n("common_text_827"))}});
    // Points and the win rate fall back to 0, unlike the names above, which show that they are
    // unknown.
    show("Text_rankIntegral", "common_text_3339", {{"point", opponent.honor().value_or(0)}});
    show("Text_victory", "common_text_3340",
         {{"gailv", winRateText(opponent.winrate().value_or(0))}});
    setChildText(node(), "Text_force", orUnknown(opponent.apower()).text());
    setChildText(node(), "Text_army",
                 orUnknown(opponent.curmem()).text() + "/" + orUnknown(opponent.totalmem()).text());
    Node& holder = node().at("Node_flag");
    // Another answer fills the panel again, and without this the flags would pile up.
    holder.removeAllChildren();
    Node* flag = holder.add(VornDGetAllianceFlagByFid(
        opponent.flag().value_or(1), false,
        allianceDesRead::getNewFlagColor(opponent.allianceColour().value_or(1))));
    flag->setAnchor(0.5, 0.5);
    flag->setScale(kFlagScale);
  }

  // Stays 0 if the panel is opened without a slot; `opponentOf` then usually ends at its fallback.
  int slot_ = 0;
  // Starts as true because `ctor` puts up the loading mark.
  bool isWaiting_ = true;
};

VIEW_CLASS(pyramidBattleOppoInfo);
VIEW_SAMPLE(pyramidBattleOppoInfo, [] {
  module<pyramidWarCtrl>().setState(gRegularSeasonState::WAIT_APPLY_NEXT,
                                    gRegularSeasonAllianceState::PREPARE);
  return Args{};
});
