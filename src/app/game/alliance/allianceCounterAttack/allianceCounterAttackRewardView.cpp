/*
 * Fills the panel from one strike record and keeps it current. initData gets the numbers from
 * strikeGoal and writes the texts, then showVictims fills the labels that ctor has prepared, so
 * ctor must come first. When the strikes change, follow passes the attacker's new record to
 * initData again, or closes the panel if there is none. attack shows the map, starts the strike
 * back and then removes the panels.
 */
#include "app/game/alliance/allianceCounterAttack/allianceCounterAttackRewardView.h"

#include <algorithm>

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/strings/htmlEscape.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/sceneViewDef.h"
#include "app/facade/world/mapQuestions.h"

VIEW_CLASS(allianceCounterAttackRewardView, .height = 960);
VIEW_SAMPLE(allianceCounterAttackRewardView, [] {
  return Args{sortedStrikes(module<allianceCounterAttackCtrl>().getStrikeList()).front()};
});

namespace {

constexpr int kVictims = 16;  // the number of players that can be shown
const char* const kHighlight = "#ffd45a";

std::string highlighted(std::string_view key, const Table& data) {
  Table styles;
  // Each inserted value gets the highlight, so callers don't list styles themselves. The text
  // around the values takes the __default colour.
  for (const auto& [name, value] : data) styles.set(name, Table{{"color", kHighlight}});
  styles.set("__default", Table{{"color", "#f0dfba"}});
  return i18n_html(key, data, styles);
}

}  // namespace

void allianceCounterAttackRewardView::ctor(const Args&) {
  showTitle(*this, i18n("Counterattack_text_03"));
  // The labels are kept in order, so that victims_[i - 1] is place i in showVictims.
  for (Node* label : VornDGetChildsArrayByName(&node(), "Text_victim", {.count = kVictims}))
    victims_.push_back(createView<autoFitLabel>(label));
  bindClick(node().at("Button_attack"), [this] { attack(); });
}

void allianceCounterAttackRewardView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_ALLIACNE_COUNTER_ATTACK",
                  [this](const Table& message) { follow(message["redata"]["data"].table()); });
}

void allianceCounterAttackRewardView::initData(const Args& strike) {
  // An argument that isn't a table leaves the earlier strike in place, and the texts are written
  // again from it.
  if (strike[0].isTable()) strike_ = strike[0];
  StrikeGoal goal = strikeGoal(strike_);
  // The name becomes part of a marked-up text, so it is escaped; otherwise a character such as <
  // in it could be read as markup.
  setChildText(
      node(), "Text_headline",
      highlighted("Counterattack_text_04", {{"name", VornDHtmlEscape(strikerName(strike_))}}));
  // For a goal of 5000 with 1200 dealt so far, the numbers are 5000, 1200 and 3800.
  setChildText(
      node(), "Text_detail",
      highlighted("Counterattack_text_06", {{"num1", thousandsText(goal.hurt)},
                                            {"num2", thousandsText(goal.achieved)},
                                            {"num3", thousandsText(goal.hurt - goal.achieved)}}));
  setChildText(node(), "Text_gold", goldText(goal.gold));
  showVictims();
}

std::string allianceCounterAttackRewardView::goldText(double gold) const {
  return thousandsText(gold);
}

// Shows the players who were struck, the latest first. If there isn't room for all, the last place
// shows "...".
void allianceCounterAttackRewardView::showVictims() {
  std::vector<Value> victims;
  for (const auto& [uid, victim] : strike_.mapVictims()) victims.push_back(victim);
  // Victims struck at the same time keep the order in which the record lists them.
  std::stable_sort(victims.begin(), victims.end(), [](const Value& a, const Value& b) {
    return a["time"].num() > b["time"].num();
  });
  int count = int(victims.size());
  setChildText(node(), "Text_victims", i18n("Counterattack_text_01", {{"num", count}}));
  // With 16 victims all names show; with 17, places 1 to 15 show names and place 16 shows the
  // dots. Places beyond the last victim get an empty text, which clears names left by an earlier
  // call.
  for (int i = 1; i <= kVictims; ++i) {
    std::string name = i <= count ? victims[std::size_t(i - 1)]["name"].text() : "";
    victims_[i - 1]->setAutoFitString(i == kVictims && count > kVictims ? "..." : name);
  }
}

void allianceCounterAttackRewardView::follow(const Table& strikes) {
  Value current = strikes.byId(strike_.nUid());
  // An empty record counts as a missing one. Otherwise initData redraws the whole panel, so every
  // number and name comes from the same record.
  if (current.isTable() && !current.table().isEmpty()) return initData({current});
  closePanel();
  VornDShowMsgTip(i18n("notice_0026"));
}

void allianceCounterAttackRewardView::attack() {
  // Without a position there is no target, so the tap does nothing and the panel stays open.
  if (!strike_.table["stPos"].isTable()) return;
  if (!VornDIsWorldMap())
    VornDSendMessage("MESSAGE_MAINSCEN_ONSHOW", {{"viewType", VIEW_TYPE_MAP}});
  // Comes before the panels are removed, because strike_ belongs to this panel.
  module<allianceCounterAttackCtrl>().doCounterAttack(strike_);
  VornDRemoveAllPanelFromManager();
}
