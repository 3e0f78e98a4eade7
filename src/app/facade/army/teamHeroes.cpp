/*
 * Lets the player fill one place of a team. chooseTeamHero gathers the heroes that can take the
 * place, opens the selection panel and passes a newly confirmed hero to the taken callback; a
 * request for details opens another panel. With no hero to offer it turns to offerHeroDraw, which
 * suggests the hero draw screen or just shows the message.
 */
#include "app/facade/army/teamHeroes.h"

#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/world/mapDef.h"
#include "app/facade/progress/screenOpenings.h"
#include "app/state/heroes/heroAppointCtrl.h"

namespace {

// The recommended hero must be among this many of the best.
constexpr int kRecommended = 2;

void showDetails(int hero, int current, const Value& pet) {
  // With no current hero, or the same one, there is nothing to compare. The two views take
  // different arguments, so the choice also decides the call below.
  const bool isAlone = !current || hero == current;
  Handle<basePanel> detail =
      VornDCreatePanel(isAlone ? "heroAdditionDetailViewWithPet" : "heroAdditionCompareDetailView");
  detail->call("initWithData", isAlone
                                   ? Args{Table::list({hero}), gMapExpeditionType::formation, pet}
                                   : Args{current, hero, gMapExpeditionType::formation});
  detail->show();
}

}  // namespace

void chooseTeamHero(basePanel& team, const TeamPlace& place, Fn<void(int heroId)> taken) {
  Table ids;
  // The current hero goes first, so that heroes[1] below preselects it. The hero of the other
  // place is left out.
  if (place.current) ids.push(place.current);
  for (const Value& id : place.heroes.values())
    if (id.num() != place.current && id.num() != place.other) ids.push(id);
  if (ids.isEmpty()) return offerHeroDraw(team, i18n(place.noneLeft));

  Table heroes;
  Value present;
  bool hasRecommended = false;
  for (const Value& id : ids.values()) {
    std::optional<HeroChoice> hero = module<heroAppointCtrl>().getHeroData(id);
    if (!hero) continue;
    for (int i = 1; i <= kRecommended && !hasRecommended; ++i) {
      // One hero at most is marked, the first match in the order of ids: if place.heroes is 7, 9,
      // 4 and 9 is current, ids is 9, 7, 4, so 9 matches at i = 2 and 7 gets no mark.
      hasRecommended = place.heroes[i].num() == id.num();
      if (hasRecommended) hero->isRecommended(true);
    }
    if (id.num() == place.current) {
      hero->order(place.slot);
      present = *hero;
    }
    heroes.push(*hero);
  }
  Handle<basePanel> selection = VornDCreatePanel("heroSelectionView");
  // The answer comes after this function has returned, so the values are copied out of place.
  // Confirming the hero who already has the place changes nothing.
  auto answered = [current = place.current, pet = place.pet, taken](const Args& answer) {
    const int hero = answer[0]["id"].integer();
    if (answer[1] != "confirm")
      showDetails(hero, current, pet);
    else if (hero != current)
      taken(hero);
    return Value();
  };
  selection->call("setHandler", {Value(team.own(answered))});
  selection->initData({Table{{"heroDataList", heroes},
                             {"selectedHeroData", heroes[1]},
                             {"oldHeroData", present},
                             {"title", i18n(place.title)}}});
  selection->show();
}

void offerHeroDraw(basePanel& panel, const std::string& message) {
  // Without the hero draw screen there is nowhere to send the player.
  if (!ViewClass::find("heroDrawCardView")) return void(VornDShowMsgTip(message));
  // The panel closes only on a yes, just before the draw screen opens.
  VornDShowMsgBox(message, i18n("hero_assign_button_03"), {}, onYes(panel.own([&panel] {
                    panel.closePanel();
                    VornDShowHeroDrawCardView();
                  })));
}
