/*
 * Draws one technology of a list and keeps its research clock going. The layouts built on it fill
 * singleData first, then call showTechnology and one of showPoints, showResearching or
 * showResearchButton. The tap handlers read singleData only when tapped, so they follow the row's
 * present technology. The clock is started both by tabMain and by showResearching, and it reads
 * the running research again at each tick.
 */
#include "app/game/alliance/allianceScience/technologyRow.h"

#include "app/common/language/i18n.h"
#include "app/common/language/timeText.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/strings/numberText.h"
#include "app/common/tabMachine/context.h"
#include "app/common/tabMachine/g_t.h"
#include "app/state/alliance/allianceDesRead.h"
#include "engine/scene/secondTap.h"

namespace {

// The insets belong to the picture named beside them. One bar serves both for points and for
// research, so setLook changes the two together.
struct BarLook {
  const char* frame;
  Rect insets;
};
constexpr BarLook kPoints{"zym_common_jdt_4_1.png", {85, 3, 171, 6}};
constexpr BarLook kResearch{"zym_common_zaobing_jindutiao3.png", {2, 9, 91, 1}};

void setLook(LoadingBar& bar, const BarLook& look) {
  bar.setFrame(look.frame);
  bar.setCapInsets(look.insets);
}

}  // namespace

technologyRow::technologyRow(const Names& names)
    : level_(this, names.level),
      barText_(this, names.barText),
      bar_(this, names.bar),
      name_(this, names.name),
      icon_(this, names.icon),
      recommended_(this, names.recommended) {}

void technologyRow::ctor(const Args&) {
  useController = true;
  node().setTouchEnabled(false);  // lets touches scroll the list
  researching_->setText(i18n("alliance_tech_btn_search"));
  bindCellTap(*studying_, [this] {
    // researchAsked is called only if the request was really sent; after a refusal askResearch has
    // already shown its tip.
    if (askResearch(singleData.data().id(), *studying_)) researchAsked();
  });
  studying_->setSwallowsTouches(true);  // otherwise the tap would also open the technology
}

void technologyRow::bindOpening(Node& area) {
  bindCellTap(area, [this] {
    if (!isSecondTap()) openTechnology(singleData);  // the tap may have been meant for "Research"
  });
  area.setSwallowsTouches(true);
}

// The level comes from the caller and not from the record, so a layout may show another level than
// the present one.
void technologyRow::showTechnology(int lv) {
  const AllianceTechnology technology = singleData.data();
  icon_->showFrame(allianceDesRead::getScienceIcon(technology.id()));
  name_->setText(allianceDesRead::getScienceName(technology.id()));
  recommended_->setVisible(technology.recommend());
  level_->setText(technologyLevelText(technology.id(), lv));
}

// ---- the bar

void technologyRow::showPoints(double have, double need) {
  // The look is set each time, as the same bar may have shown a research before.
  setLook(*bar_, kPoints);
  barText_->setText(need > 0 ? thousandsText(have) + "/" + thousandsText(need) : "");
  // Having 30 of 120 gives 25 percent. A need of zero or less empties both text and bar, and
  // avoids dividing by zero.
  bar_->setPercent(need > 0 ? have * 100 / need : 0);
}

void technologyRow::showResearching() {
  setLook(*bar_, kResearch);
  startClock();
}

Tab technologyRow::tabMain() {
  return {{"s1", [this](Context&) { startClock(); }}, {"event", g_t::empty_event}};
}

// Stops the former clock first, so that a second start never leaves two running. Nothing starts
// without a controller or if another technology is under research; a row that has changed its
// technology thus just loses its clock.
void technologyRow::startClock() {
  stopClock();
  Ref<Context> controller = c();
  if (controller && isUnderResearch(singleData.data().id()))
    controller->call(timeClock(), "timeClock");
}

void technologyRow::stopClock() {
  if (Ref<Context> controller = c()) controller->abort("timeClock");
}

Tab technologyRow::timeClock() {
  // Draws once at the start as well as at each tick, so the bar does not show old values until the
  // first tick.
  return {{"s1", [this](Context& c) { showTimeLeft(c); }},
          {"tick", [this](Context& c) { showTimeLeft(c); }}};
}

void technologyRow::showTimeLeft(Context& clock) {
  const auto research = runningResearch();
  // The research can end while the row is displayed. The clock then ends itself, and the bar keeps
  // what was drawn last until the row is filled again.
  if (!research) return clock.thenStop();
  bar_->setPercent(percentDone(*research));
  barText_->setText(VornDConvertSecondToString(research->getRemainTime()));
}

// ---- the research that could begin

void technologyRow::showResearchButton() {
  const auto [time, activityTime] =
      module<allianceScience>().getScienceTechTime(singleData.data().id());
  // If the two durations differ, the caption gives the usual one and Text_newStudy the activity's.
  // If they are equal, the caption is a plain text and Text_studyTime gives the duration. For 7200
  // and 3600 seconds the button therefore shows both times.
  const bool isSooner = time != activityTime;
  const std::string usual = VornDConvertSecondToString(time);
  studying_->setVisible(true);
  setChildText(*studying_, "Text_study", isSooner ? usual : i18n("common_text_062"));
  setChildText(*studying_, "Text_studyTime", usual);
  setChildText(*studying_, "Text_newStudy", VornDConvertSecondToString(activityTime));
  studying_->at("Text_studyTime").setVisible(!isSooner);
  studying_->at("Text_newStudy").setVisible(isSooner);
}
