/*
 * Shows a battle as one of six films and moves the lords' bars at chosen frames. tabMain starts
 * the battle's tab and hangs tabPlay on it as "s3"; the touch and skip handlers find the running
 * flow by that name. In tabPlay the film starts at once but halts on frame 1 while tabPrepare and
 * tabGuide run, then plays on while its events start tabPlayBlood. tabPlayEnd closes the battle,
 * reached from the film's end or through tabSkip. A sub-tab named "s3" leads on to step "s4" when
 * it ends, and other numbers work alike.
 */
#include "app/game/wars/battle/newBattleView.h"

#include <algorithm>

#include "app/common/device/deviceInfo.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/services/sound.h"
#include "app/common/services/soundMgr.h"
#include "app/common/tabMachine/g_t.h"
#include "app/common/widgets/filmTab.h"
#include "app/facade/battle/newBattle.h"
#include "app/facade/guide/mildGuideManager.h"
#include "app/facade/progress/dayAndNight.h"
#include "app/state/battles/mailMgr.h"
#include "engine/scene/stage.h"

VIEW_CLASS(newBattleView, .height = 1136);

VIEW_SAMPLE(newBattleView, [] {
  g_filmStandIn = "battle_ground.png";
  return ViewSample::find("battleView/island")->args();
});

// A film and its events. `name` is "pause", "skip", or the share of the loser's strength that is
// left at that frame.
struct newBattleView::Film {
  struct Event {
    int frame;
    const char* name;
  };
  const char* path;
  std::vector<Event> events;
  double onTablet = 0;  // how much lower the film is on tablets, in points
};

namespace {

constexpr double kFilmHeight = 1400;
constexpr double kBloodTime = 1, kFirstBlood = 0.9;
constexpr double kFadeTime = 0.3, kDark = 150;

}  // namespace

// A pveType of 2 or 3 has its own pair of films, and other values share the first pair. With no
// engine, isAtkWin() is false, so the film of a loss is chosen. The table is static, which keeps
// the returned reference valid. Each list starts with "pause" on frame 1, which tabPlay relies on,
// and then falls from "0.9" to "skip".
const newBattleView::Film& newBattleView::film() const {
  static const Film kFilms[3][2] = {
      {{"video_ex/battleVideo1_win.usm",
        {{1, "pause"}, {120, "0.9"}, {145, "0.75"}, {180, "0.6"}, {190, "0.5"}, {220, "skip"}}},
       {"video_ex/battleVideo1_fail.usm",
        {{1, "pause"}, {120, "0.9"}, {145, "0.75"}, {163, "0.65"}, {177, "0.5"}, {210, "skip"}}}},
      {{"video_ex/battleVideo2_win.usm",
        {{1, "pause"},
         {95, "0.9"},
         {145, "0.8"},
         {188, "0.65"},
         {220, "0.55"},
         {265, "0.5"},
         {305, "skip"}},
        10},
       {"video_ex/battleVideo2_fail.usm",
        {{1, "pause"}, {95, "0.9"}, {145, "0.75"}, {188, "0.6"}, {220, "0.5"}, {270, "skip"}},
        10}},
      {{"video_ex/battleVideo3_win.usm",
        {{1, "pause"}, {80, "0.9"}, {145, "0.75"}, {188, "0.65"}, {220, "0.5"}, {250, "skip"}}},
       {"video_ex/battleVideo3_fail.usm",
        {{1, "pause"}, {85, "0.9"}, {145, "0.75"}, {170, "0.65"}, {200, "0.5"}, {240, "skip"}}}}};
  const int number = pveType == 2 ? 2 : pveType == 3 ? 3 : 1;
  return kFilms[number - 1][isAtkWin() ? 0 : 1];
}

void newBattleView::initBattleView() {
  VornDPlayMusic(getAudioFileNameByPlatform("worldMap", "BGM"), true);
}

void newBattleView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_UI_BATTLE_REPLAY_CLOSE_RESULT_VIEW",
                  [this](const Table&) { closePanel(); });
  bindClick(*returnButton_, [this] { onBtnReturnClicked(); });
  bindClick(node().at("Button_Dec"), [this] { onStepRate(&battlePlayController::decreaseRps); });
  bindClick(node().at("Button_Inc"), [this] { onStepRate(&battlePlayController::increaseRps); });
  touchPanel_->onClick([this] { onTouchPannel(); });
}

void newBattleView::refreshView(const Value& state, bool isForce) {
  if (isForce) showLords(state);
}

// The two "s3" are different tabs: the engine's is tabPlay, and the one inside it is tabPrepare.
// Stopping the inner one cuts the preparation short, and tabPlay goes on to its guide step.
void newBattleView::onTouchPannel() {
  if (!engine()) return;
  if (Ref<Context> play = engine()->getSub("s3")) play->stop("s3");
}

// tabSkip runs on the engine, beside "s3" and not inside it, so it survives when it aborts "s3".
// The hasSub check keeps a second tap from starting it again while it runs.
void newBattleView::onBtnReturnClicked() {
  Ref<battleEngine> running = engine();
  if (running && !running->hasSub("tabSkip")) running->call(tabSkip(), "tabSkip");
}

// ---- the flows

Tab newBattleView::tabMain() {
  return {
      {"s1",
       [this](Context& c) {
         // tabPlay is hung on the battle's context, not on this one, because the handlers look for
         // "s3" there.
         c.call(tabOf<newBattle>(), "battle", {}, {Value(this)});
         if (Ref<Context> running = c.getSub("battle")) running->call(tabPlay(), "s3");
       }},
      {"final", [](Context&) { VornDResetBackGroundMusic(); }},
  };
}

Tab newBattleView::tabMoveBattleScene() {
  return {{"s1", [this](Context&) {
             battleBlack = Ref<Node>(&node().at("battleBlack"));
             VornDCreatAnimation("battleBlack", battleBlack.get(), false, timeScale());
           }}};
}

Tab newBattleView::tabPlay() {
  return {
      {"s1",
       [this](Context& c) {
         c.call(tabMoveBattleScene(), "tabMoveBattleScene");
         c.call(tabPlayVideo(), "tabPlayVideo");
         c.call(tabPrepare(), "s3");
       }},
      {"s4", [this](Context& c) { c.call(tabGuide(), "s5"); }},
      {"s6",
       [](Context& c) {
         // If the film's tab is already over, there is nothing to wait for and the ending starts
         // directly.
         Ref<Context> video = c.getSub("tabPlayVideo");
         if (!video) return c.thenStart("end1");
         video->invoke("setSpeed", {1});
         video->invoke("play");
         // The proxy lets this step wait for a tab that "s1" started: when the film's tab ends, so
         // does "video1", and "video2" follows.
         c.call(c.tabProxy("tabPlayVideo"), "video1");
       }},
      {"video2", [](Context& c) { c.thenStart("end1"); }},
      {"end1", [this](Context& c) { c.call(tabPlayEnd(), "tabPlayEnd"); }},
  };
}

Tab newBattleView::tabPlayVideo() {
  // Looked up at each use, since the player may be gone when a message or call arrives; callers
  // check for null. The leading :: names the global type, which the member film() would otherwise
  // hide.
  auto player = [](Context& c) { return c.getSub<::film>("playVideo"); };
  return {
      {"s1",
       [this, player](Context& c) {
         const Film& chosen = film();
         Table events;
         for (const Film::Event& event : chosen.events)
           events.push(Table{{"frame", event.frame}, {"name", event.name}});
         // Without the :: this would find the member tabPlayVideo, which takes no arguments.
         c.call(::tabPlayVideo({{"path", chosen.path},
                                {"isLoop", false},
                                {"isStopPlayEnd", true},
                                {"frameEventInfo", events}}),
                "playVideo");
         // A change of battle speed sets the film to speed 1, whatever the new rate is.
         c.registerMsg("MESSAGE_UI_BATTLE_SPEED_CHANGE", [player](Context& c, const Table&) {
           if (auto video = player(c)) video->setSpeed(1);
         });
         if (auto video = player(c); video && video->getVideoSprite())
           placeFilm(video->getVideoSprite());
       }},
      {"event",
       [this, player](Context& c, const Table& message) {
         // The tab ends at the film's end or at its "skip" frame, whichever comes first.
         if (message["name"] == "completeCallback") {
           c.thenStop();
         } else if (message["name"] == "frameEventCallback") {
           const Value event = message[1];
           if (event["name"] == "pause") {
             // Holds the film until step "s6" of tabPlay invokes "play".
             if (auto video = player(c)) video->pause();
           } else if (event["name"] == "skip") {
             c.thenStop();
           } else {
             // What remains is a share such as "0.75". An unfinished bar move is aborted so that
             // two tweens don't pull at the same bars; the new one starts from where they stand.
             c.abort("tabPlayBlood");
             c.call(tabPlayBlood(event), "tabPlayBlood");
           }
         }
         return true;
       }},
      {"play",
       [player](Context& c) {
         if (auto video = player(c)) video->play();
       }},
      {"pause",
       [player](Context& c) {
         if (auto video = player(c)) video->pause();
       }},
      {"setSpeed",
       [player](Context& c, const Args& args) {
         if (auto video = player(c)) video->setSpeed(args[0].num());
       }},
  };
}

// The side depends on the mail's id, so replays of one mail look the same: id 9 is mirrored, id 10
// isn't. A missing or zero id counts as 1, which gives no mirroring.
bool newBattleView::isMirrored() const {
  const long long id = itemData["mail"].isTable() ? Mail(itemData["mail"]).getID() : 0;
  return (id ? id : 1) % 3 == 0;
}

void newBattleView::placeFilm(const Ref<Node>& sprite) {
  Node& place = node().at("Center_Node_video");
  place.addChild(sprite, 100);
  // The film grows on tall screens but never shrinks: a height of 1680 gives 1.2, and 1136 gives
  // 1. A negative x scale flips it.
  const double scale = std::max(1.0, Stage::get().display().height / kFilmHeight);
  place.setScale(isMirrored() ? -scale : scale, scale);
  if (gIsIpad()) place.setY(place.y() - film().onTablet);
}

// The share sets a target position, not a step. At 0.75, a win moves the green bar to 0.25 of its
// width and the red one to -0.5 of that same width; a loss gives 0.375 and -0.1875.
Tab newBattleView::tabPlayBlood(const Value& event) {
  const double left = event["name"].num();
  return {{"s1", [this, left](Context& c) {
             const bool isWin = isAtkWin();
             Node& green = node().at("Node_Green");
             Node& red = node().at("Node_Red");
             auto bar = [isWin](Node& panel, const std::string& name) -> Node& {
               return panel.at(name + (isWin ? "_Win" : "_Fail"));
             };
             Node& greenBar = bar(green, "LoadingBar_HP_Def");
             Node& redBar = bar(red, "LoadingBar_HP_Atk");
             // "0.9" is the first share in each film, so the panels are set up here. Both
             // outcomes' bars are hidden before the matching pair is shown.
             if (left >= kFirstBlood) {
               for (Node* panel : {&green, &red})
                 panel->at("Node_blood").setScaleX(VornDFIsRA() ? -1 : 1);
               for (const char* end : {"_Win", "_Fail"}) {
                 green.at(std::string("LoadingBar_HP_Def") + end).setVisible(false);
                 red.at(std::string("LoadingBar_HP_Atk") + end).setVisible(false);
               }
               greenBar.setVisible(true);
               redBar.setVisible(true);
             }
             const double end = (isWin ? 1 : 1.5) * (1 - left) * greenBar.width();
             // The red bar's x is worked out from the green one's at each tick, which keeps them
             // in step. The lambda holds its own Refs because it outlives this step's local
             // references.
             c.call(g_t::tween(
                        [isWin, greenBar = Ref<Node>(&greenBar),
                         redBar = Ref<Node>(&redBar)](double x) {
                          greenBar->setX(x);
                          redBar->setX(x * (isWin ? -2 : -0.5));
                        },
                        greenBar.x(), end, kBloodTime),
                    "move");
           }}};
}

Tab newBattleView::tabGuide() {
  return {{"s1", [](Context& c) {
             // With no guide set, the step returns without a sub-tab and tabPlay isn't held up.
             const Tab guide(mildGuideManager::getVariate("battle", "guide_tab_trigger"));
             if (!guide) return;
             VornDSendMessage("MESSAGE_UI_BATTLE_GUIDE_START");
             c.call(guide, "guide");
           }}};
}

// The cheer runs beside the delays: the hero box goes after 0.6 seconds, and the result opens at
// 0.8. The inner tab is called as "s2", so onBattleEnd waits until that whole tab has ended. It is
// still called when there is no engine.
Tab newBattleView::tabPlayEnd() {
  const Tab cheerAndResult{
      {"s1",
       [this](Context& c) {
         if (engine()) c.call(engine()->tabPlayWinCheer(), "cheer");
         c.call(g_t::delay(0.6), "s2");
       }},
      {"s3",
       [this](Context& c) {
         removeHeroBox();
         c.call(g_t::delay(0.2), "s4");
       }},
      {"s5",
       [this](Context& c) {
         if (engine()) c.call(engine()->tabShowResult(), "result");
       }},
  };
  return {
      {"s1", [cheerAndResult](Context& c) { c.call(cheerAndResult, "s2"); }},
      {"s3",
       [this](Context&) {
         if (onBattleEnd) onBattleEnd();
       }},
  };
}

Tab newBattleView::tabSkip() {
  return {{"s1", [this](Context& c) {
             Ref<battleEngine> running = engine();
             // The film is reached through tabPlay, so it must be found and paused before "s3" is
             // aborted. With the film's tab over, the normal ending has taken charge, and
             // returning keeps it from playing twice.
             Ref<Context> play = running ? running->getSub("s3") : nullptr;
             Ref<Context> video = play ? play->getSub("tabPlayVideo") : nullptr;
             if (!video) return;
             video->invoke("pause");
             running->abort("s3");
             node().at("Center_Node_1").setVisible(true);
             Ref<Node> dark(&node().at("Video_Black"));
             c.call(g_t::tween([dark](double opacity) { dark->setOpacity(opacity); }, 0, kDark,
                               kFadeTime),
                    "fade");
             // Aborting "s3" also removed tabPlay's own way to the ending, so it is started here,
             // beside the fade.
             c.call(tabPlayEnd(), "tabPlayEnd");
           }}};
}
