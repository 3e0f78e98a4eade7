// The entrance to the pyramid war: a card for the war's main screen, and one for the playoffs.
#include <tuple>

#include "app/common/effects/effectNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/rules/gameDefines.h"
#include "app/common/services/sound.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/state/base/soundFileRead.h"
#include "app/state/contests/pyramidWar/pyramidClientModule.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "engine/pictures/sprite.h"
#include "engine/scene/action.h"
#include "engine/scene/stage.h"
#include "engine/scene/touch.h"

namespace {

// The flight and the growth of a card both take this long, so a card reaches its full size just as
// it arrives.
constexpr double kCardSeconds = 0.4;
constexpr int kOpeningSound = 3;

// Returns the screen for a phase of the playoffs, which are older than the post-season and separate
// from it.
const char* playoffsScreen(int phase) {
  // The semifinals and the final share one screen. A phase without a case, such as NOT_OPEN, leads
  // to the screen that shows the playoffs' state.
  switch (phase) {
    case gPlayoffsPhase::KNOCKOUT:
      return "pyramidPlayoffsView";
    case gPlayoffsPhase::SEMIFINALS:
    case gPlayoffsPhase::FINAL:
      return "pyramidPlayoffsFinalMatchView";
    case gPlayoffsPhase::OVER:
      return "pyramidBattleHonourBoard";
    default:
      return "pyramidPlayoffsStateView";
  }
}

// Reads the phase at the moment of the tap, so the right screen opens even if the phase has
// changed since the cards were drawn.
void openPlayoffs() {
  openPanel(playoffsScreen(pyramidClientModule::getPostSeasonShowState().phase));
}

}  // namespace

// Shows two cards, each with a text and a countdown, and opens the matching screen on a tap. The
// constructor sets up the countdowns and taps once, while initView() can run again whenever the
// state of the war or the player's alliance changes.
class pyramidSelectView : public touchBaseView {
 public:
  void ctor(const Args&) override {
    // Both countdowns must exist before initView(), which stops and restarts them.
    newTime_ = VornDCreateTimerLabel(node().at("Text_newTime"));
    seasonTip_ = VornDCreateTimerLabel(node().at("Text_seasonTip"));
    // In Arabic the titles keep the pictures from the layout.
    if (GameLanguageCopy != "ar") {
      node().at<Sprite>("Sprite_newTitle").setFrame("icon_battlefield_pyamid_en_01.png");
      node().at<Sprite>("Sprite_seasonTitle").setFrame("icon_battlefield_pyamid_en_02.png");
    }
    bindCard("Node_new", "Button_new", [] { openPanel("pyramidBattleMainView"); });
    bindCard("Node_season", "Button_season", &openPlayoffs);
    initView();
    ani4LoadView();
  }

  void onMessageListener() override {
    VornDAddMessages(
        this, {"MESSAGE_SERVER_PYRAMIDBATTLE_MAINSTATECHANGE", "MESSAGE_ALLIANCE_JOIN_FRESH"},
        [this](const Table&) { initView(); });
  }

 private:
  // Makes the button act for its card: the card shrinks while pressed and grows back when the
  // touch ends or is canceled. Only a touch that ends on its own calls `open`.
  void bindCard(const char* cardName, const char* buttonName, Fn<void()> open) {
    Node& card = node().at(cardName);
    Node& button = node().at(buttonName);
    button.onTouch(own([this, &card, &button, open](const Touch& touch) {
      if (touch.phase == TouchPhase::Began) {
        card.setScale(0.9);
        addClickEffect(button);
      }
      // Beginning and moving stop here, so the card stays small while the finger is down.
      if (touch.phase != TouchPhase::Ended && touch.phase != TouchPhase::Canceled) return;
      card.setScale(1);
      VornDPlaySound();
      if (touch.phase == TouchPhase::Ended) open();
    }));
  }

  void initView() {
    const auto season = pyramidClientModule::getDesFromState();
    const int type = module<pyramidWarCtrl>().getPyramidWarSeasonType();
    Text& tip = node().at<Text>("Text_newTip");
    // With a countdown the text gets half the height and sits at its bottom edge, close to the
    // time. Without one it is centered in the full 130.
    tip.setTextArea(season.left ? Size{230, 65} : Size{230, 130});
    tip.setVerticalAlign(season.left ? VerticalAlign::Bottom : VerticalAlign::Center);
    // The time is left empty in the text because newTime_ shows it in a label of its own.
    tip.setText(season.key.empty() ? "" : i18n(season.key, {{"time", ""}}));
    newTime_->node().setVisible(season.left.has_value());
    // Ends the countdown of an earlier call, which would otherwise go on running when the new
    // state has no time left to show.
    newTime_->endTime();
    if (season.left) newTime_->beginTime(*season.left);
    tip.setVisible(season.left || type == gSeasonType::REGULAR_SEASON);
    initPostSeason();
    setEffectShow(type);
  }

  // Uses a single label for both the text and the time, unlike the other card. Its color tells
  // whether the playoffs are open.
  void initPostSeason() {
    const auto text = pyramidClientModule::getDesFromPostSeasonState();
    const bool isOpen =
        pyramidClientModule::getPostSeasonShowState().phase != gPlayoffsPhase::NOT_OPEN;
    // The cast holds because the constructor made this timer from the node Text_seasonTip, which
    // is a Text.
    Text& label = static_cast<Text&>(seasonTip_->node());
    label.setTextColor(isOpen ? Color{74, 255, 23} : Color{175, 175, 175});
    seasonTip_->endTime();
    // The timer calls this after initPostSeason() has returned, so `text` is captured by value.
    // The time goes on a line of its own, inside the alliance's text if there is one and otherwise
    // inside the general text.
    auto write = [text](const std::string& time, double) {
      if (text.allianceKey.empty()) return i18n(text.key, {{"time", "\n" + time}});
      return i18n(text.key) + "\n" + i18n(text.allianceKey, {{"time", "\n" + time}});
    };
    // Without a countdown only the general text is shown, and the alliance's text is left out.
    if (!text.left) return seasonTip_->setString(text.key.empty() ? "" : i18n(text.key));
    seasonTip_->setTimeLast(write);
    seasonTip_->beginTime(*text.left);
  }

  // Makes the card of the current season glow.
  void setEffectShow(int seasonType) {
    // Goes through both cards each time, so the glow of an earlier season is switched off too. A
    // season type that is neither of the two leaves both dark.
    for (auto [card, type] : {std::pair{"Node_new", gSeasonType::REGULAR_SEASON},
                              std::pair{"Node_season", gSeasonType::POST_SEASON}})
      for (const char* effect :
           {"dh_bg", "dh_top", "Particle_1", "Particle_2", "Particle_3", "Particle_4"})
        node().at(card).at(effect).setVisible(seasonType == type);
  }

  // The cards fly in from above, each along its own curve.
  void ani4LoadView() {
    // The cards start at the same point, 320 above the middle, and mirror each other around x =
    // 320. With `side` at -1 the first card lands at 320 - 150 = 170, and with 1 the second lands
    // at 470.
    const double middle = Stage::get().display().height / 2;
    for (auto [card, button, side] : {std::tuple{"Node_new", "Button_new", -1},
                                      std::tuple{"Node_season", "Button_season", 1}}) {
      Node& flying = node().at(card);
      // Copies `side` under its own name, because it is a structured binding, which C++17 doesn't
      // let a lambda capture directly.
      auto at = [side = side](double away, double y) { return Point{320 + side * away, y}; };
      flying.setScale(0.1);
      flying.setPosition(at(0, middle + 320));
      flying.run(
          bezierTo(kCardSeconds, at(285, middle + 220), at(305, middle + 120), at(150, middle)));
      // Runs at the same time as the flight above. The effect on the button comes second in the
      // sequence, so it plays once the card has landed.
      flying.run(sequence({scaleTo(kCardSeconds, 1),
                           own([this, button = button] { addClickEffect(node().at(button)); })}));
    }
    VornDPlaySound(soundFileRead::getPyramidBattleSound(kOpeningSound));
  }

  // Adds a new effect node at the center of the button on each call, both when a card lands and
  // when it is pressed.
  void addClickEffect(Node& button) {
    Ref<Node> effect =
        VornDCreateEffectNode({{.plist = "et_shenglijiemian_04.plist", .scale = 1.3},
                               {.plist = "et_shenglijiemian_06.plist", .scale = 2},
                               {.plist = "et_shenglijiemian_03.plist", .scale = 8.4}},
                              "Effect/UI_effect/", true);
    effect->setPosition(button.width() / 2, button.height() / 2);
    button.addChild(effect, 2);
  }

  Handle<timerLabel> newTime_, seasonTip_;
};

VIEW_CLASS(pyramidSelectView);
VIEW_SAMPLE(pyramidSelectView, [] { return Args{}; });

namespace {

// Prepares the time between two regular seasons, when the playoffs take place.
Args inPlayoffs(int state, int allianceState, int round) {
  // The regular season has to be over for the playoffs, so each of the samples below starts from
  // this and varies only the playoffs' state, the alliance's state and the round.
  module<pyramidWarCtrl>().setState(gRegularSeasonState::FINISH,
                                    gRegularSeasonAllianceState::NOT_APPLY);
  module<pyramidWarCtrl>().setPlayoffs(state, allianceState, round);
  return {};
}

}  // namespace

VIEW_PHASE(pyramidSelectView, knockout, [] {
  return inPlayoffs(gPostSeasonState::APPLY_ING, gPostSeasonAllianceState::APPLY_ED, 2);
});
VIEW_PHASE(pyramidSelectView, semifinals, [] {
  return inPlayoffs(gPostSeasonState::WAIT_APPLY_NEXT, gPostSeasonAllianceState::RUNNING, 4);
});
VIEW_PHASE(pyramidSelectView, over, [] {
  return inPlayoffs(gPostSeasonState::FINISH, gPostSeasonAllianceState::FINISH, 5);
});
