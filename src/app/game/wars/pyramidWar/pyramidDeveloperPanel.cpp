// Advances the regular season of the pyramid war, for developers.
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/touchBaseView.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/facade/account/gmCommands.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "engine/widgets/button.h"

namespace {

// Shows the state of the regular season and of the alliance in it, and sends GM commands from its
// buttons. refresh() copies both states from pyramidWarCtrl into fields, and the season and
// alliance buttons build their commands from those fields. A command therefore carries the state
// last read, which may be out of date until Button_refresh is tapped. The other three buttons send
// fixed commands.
std::string seasonText(int state) {
  using namespace gRegularSeasonState;
  const char* text = state == NOT_OPEN          ? "not open"
                     : state == WAIT_OPEN       ? "waits for its season"
                     : state == APPLY_ING       ? "signing up"
                     : state == WAIT_APPLY_NEXT ? "the round is played"
                     : state == FINISH          ? "over"
                                                : "unknown";
  return "Season: " + std::to_string(state) + " " + text;
}

// FINISH here comes from gRegularSeasonAllianceState, while seasonText takes its own from the
// season's namespace. The using directives stay inside the functions to keep the two apart.
std::string allianceText(int state) {
  using namespace gRegularSeasonAllianceState;
  const char* text = state == NOT_APPLY   ? "not signed up"
                     : state == APPLY_ED  ? "signed up"
                     : state == NOT_MATCH ? "no opponent"
                     : state == PREPARE   ? "prepares its battle"
                     : state == RUNNING   ? "fights"
                     : state == FINISH    ? "has fought"
                                          : "unknown";
  return "Alliance: " + std::to_string(state) + " " + text;
}

}  // namespace

class pyramidDeveloperPanel : public touchBaseView {
 public:
  void ctor(const Args&) override {
    bind("Button_season", "/cyzczt", [this] { return "/cyzczt " + std::to_string(season_); });
    bind("Button_alliance", "/cyzclmzt",
         [this] { return "/cyzclmzt " + std::to_string(alliance_); });
    // The capture copies the pointer, since the pair lives for just one pass of the loop. The
    // literal behind it lives as long as the program.
    for (auto [button, command] :
         {std::pair{"Button_time", "/kjcyzcsj"}, std::pair{"Button_kingdom", "/kjcyzctjwg"},
          std::pair{"Button_match", "/yxdf"}})
      bind(button, command, [command = command] { return std::string(command); });
    bindClick(node().at("Button_refresh"), [this] { refresh(); });
    // Without this first read, both commands would carry 0.
    refresh();
  }

 private:
  // `command` is a function, so its text is built at the tap and not when the button is bound.
  void bind(const char* name, const char* title, Fn<std::string()> command) {
    node().at<Button>(name).setTitle(title);
    bindClick(node().at(name), [command] { VornDDebugSendGmCmd(command()); });
  }

  // The buttons' commands contain the states that are read here.
  void refresh() {
    season_ = module<pyramidWarCtrl>().regularSeasonState();
    alliance_ = module<pyramidWarCtrl>().regularSeasonAllianceState();
    setChildText(node(), "Text_season", seasonText(season_));
    setChildText(node(), "Text_alliance", allianceText(alliance_));
  }

  int season_ = 0, alliance_ = 0;
};

VIEW_CLASS(pyramidDeveloperPanel);
VIEW_SAMPLE(pyramidDeveloperPanel, [] { return Args{}; });
