// Shows developers the state of the conquest war, and lets them advance it.
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/touchBaseView.h"
#include "app/constdef/world/conquestWarDef.h"
#include "app/facade/account/gmCommands.h"
#include "app/state/contests/conquestWarCtrl.h"
#include "engine/widgets/button.h"

namespace {

std::string stateText(int state) {
  using namespace gConquestWarState;
  // A state that is not listed leaves the text empty after the colon.
  const char* text = state == LOCK        ? "locked"
                     : state == WAITING   ? "waiting"
                     : state == NOT_MATCH ? "bye"
                     : state == PREPARE   ? "preparing"
                     : state == OPENING   ? "open"
                                          : "";
  return std::string("The war's state: ") + text;
}

}  // namespace

// The command buttons send their own titles as commands, and refresh() reads the war's state from
// conquestWarCtrl.
class kingdomBattleDeveloperPanel : public touchBaseView {
 public:
  void ctor(const Args&) override {
    for (auto [button, command] :
         {std::pair{"Button_state", "/kgyzzt"}, std::pair{"Button_match", "/kgyzpp"}}) {
      node().at<Button>(button).setTitle(command);
      // The handler copies the pointer because the loop's variable is gone by the time of a click;
      // the string literal behind it lasts as long as the program.
      bindClick(node().at(button), [command = command] { VornDDebugSendGmCmd(command); });
    }
    for (auto [button, title] : {std::pair{"Button_time", "/kjcyzcsj"},
                                 {"Button_kingdom", "/kjcyzctjwg"},
                                 {"Button_battle", "/yxdf"}})
      // These commands belong to the pyramid war; the buttons only show them.
      node().at<Button>(button).setTitle(title);
    bindClick(node().at("Button_refresh"), [this] { refresh(); });
    // Fills the texts once on opening. The command buttons don't call refresh(), so the effect of
    // a command shows only after a click on Button_refresh.
    refresh();
  }

 private:
  void refresh() {
    const conquestWarCtrl& war = module<conquestWarCtrl>();
    // May hold no kingdom. The text is then set to empty, which also clears an opponent shown by
    // an earlier refresh.
    const auto enemy = war.matchKid();
    setChildText(node(), "Text_state", stateText(war.getConquestWarState()));
    setChildText(node(), "Text_enemy",
                 enemy ? "Matched with kingdom " + std::to_string(*enemy) : "");
  }
};

VIEW_CLASS(kingdomBattleDeveloperPanel);
VIEW_SAMPLE(kingdomBattleDeveloperPanel, [] { return Args{}; });
