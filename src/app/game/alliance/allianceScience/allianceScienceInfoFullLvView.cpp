/*
 * Shows one alliance technology that can't be donated to, and lets an officer start its research.
 * The card given to initData decides the form, and the forms are layers: showFullLv stores the
 * card and resets the whole screen, showReadyResearch adds the next level to it, and
 * showResearching replaces the research button with a progress bar and a clock. The stored card
 * and technology then serve the buttons, the clock and the redraws that messages cause. The view
 * closes itself when research is requested, when the clock finds the research over, or when a
 * message comes and donations are possible again.
 */
#include "app/game/alliance/allianceScience/allianceScienceInfoFullLvView.h"

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/timeText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/game/alliance/allianceScience/recommendation.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/permissionCtrl.h"
#include "engine/widgets/loadingBar.h"

VIEW_CLASS(allianceScienceInfoFullLvView, .height = 960);
// Falls back to a bare id when the module has no data for the technology, so the sample can be
// shown without an alliance.
VIEW_SAMPLE(allianceScienceInfoFullLvView, [] {  // ready for research
  const auto technology = module<allianceScience>().getScienceData(31001);
  return Args{Table{{"data", technology ? Value(*technology) : Value(Table{{"id", 31001}})},
                    {"isOpened", true}}};
});
VIEW_PHASE(allianceScienceInfoFullLvView, locked, [] {
  return Args{Table{{"data", Table{{"id", 36001}}}, {"isOpened", false}}};
});
// The level is raised to the maximum on a copy, which leads initData to the complete form whatever
// the real level is.
VIEW_PHASE(allianceScienceInfoFullLvView, complete, [] {
  AllianceTechnology technology = *module<allianceScience>().getScienceData(32005);
  technology.lv(maxLevelOf(32005));
  return Args{Table{{"data", technology}, {"isOpened", true}}};
});
VIEW_PHASE(allianceScienceInfoFullLvView, researching, [] {
  return Args{
      Table{{"data", *module<allianceScience>().getScienceData(32010)}, {"isOpened", true}}};
});

namespace {

constexpr Rect kBarInsets{2, 9, 91, 1};
constexpr Color kWhite{255, 255, 255}, kComplete{0, 100, 1}, kFullLevel{66, 252, 30},
    kInk{65, 65, 65};

}  // namespace

void allianceScienceInfoFullLvView::ctor(const Args&) {
  useController = true;
  showTitle(*this, i18n("common_text_191"));
  setChildText(node(), "Text_cur", i18n("common_text_279"));
  setChildText(node(), "Text_next", i18n("common_text_280"));
  static_cast<Button&>(*research_).setTitle(i18n("common_text_062"));
  VornDAutoSizeButtonTextScale(&*research_, 0.8, 0.8);
  // Both handlers read tableScienceData when the button is tapped, because it is filled in later,
  // by showFullLv.
  bindClick(*research_, [this] { research(); });
  bindClick(*recommend_, [this] { recommendation::toggle(*this, tableScienceData.id()); });
}

// Shows the technology's new state, for example after an officer has begun the research. Closes the
// view if members can donate again.
void allianceScienceInfoFullLvView::onMessageListener() {
  VornDAddMessages(this,
                   {"MESSAGE_ALLIACNE_REMMOND_SCIENCE", "MESSAGE_ALLIANCE_STUDY_BACK",
                    "MESSAGE_ALLIANCE_SCIENCE_NOTIFY"},
                   [this](const Table&) { takesDonations() ? closePanel() : initData({card_}); });
}

// Whether members can donate to the technology now, because its research has ended or its group has
// opened.
bool allianceScienceInfoFullLvView::takesDonations() const {
  // Asks the module instead of tableScienceData, which is a copy made when the form was last
  // drawn. A technology that the module doesn't know counts as taking no donations, so the view
  // stays open.
  const auto technology = module<allianceScience>().getScienceData(tableScienceData.id());
  return technology && technology->takesDonations();
}

void allianceScienceInfoFullLvView::initData(const Args& card) {
  const TechnologyCard shown = card[0];
  const AllianceTechnology technology = shown.data();
  // A locked technology and one at its top level share the plain form. With a maximum of 10, an
  // opened technology at level 10 stops here, while one at level 9 goes on to the form with a next
  // level.
  if (!shown.isOpened() || technology.lv() >= maxLevelOf(technology.id())) return showFullLv(shown);
  showReadyResearch(shown);
  if (!isUnderResearch(technology.id())) return;
  // The clock needs the controller, which may not exist yet when the view is first filled. In that
  // case the ready form stands until the next turn, when showResearching is called.
  if (c()) return showResearching(shown);
  node().after(0, [this, shown] { showResearching(shown); });
}

void allianceScienceInfoFullLvView::showFullLv(const TechnologyCard& scienceData,
                                               bool isNotFullLv) {
  card_ = scienceData;
  tableScienceData = card_.data();
  const int id = tableScienceData.id(), maxLv = maxLevelOf(id);
  const bool isOpened = scienceData.isOpened();
  // A locked technology is presented by what it can become: with a maximum of 10 it shows 10/10
  // and the effect of level 10, not the player's own level.
  const int level = isOpened ? tableScienceData.lv() : maxLv;
  node().at("FLIP_Sprite_icon").showFrame(allianceDesRead::getScienceIcon(id));
  setChildText(node(), "Text_name", allianceDesRead::getScienceName(id));
  setChildText(node(), "Text_des", allianceDesRead::getScienceDes(id));
  setChildText(node(), "Text_curValue", technologyEffectText(id, level));
  // Hides what the other two forms switch on, so that a redraw after a change of state leaves
  // nothing behind from the previous form.
  for (const char* name : {"Panel_Row2", "Text_next", "Text_nextValue", "Panel_ReadyResearch",
                           "Button_recommend", "Panel_Researching"})
    node().at(name).setVisible(false);
  note_->setVisible(true);
  note_->setText(i18n(isOpened ? "alliance_tech_notice_3" : "alliance_tech_des_3"));
  note_->setTextColor(isOpened ? kComplete : kInk);
  level_->setTextColor(isOpened ? kFullLevel : kWhite);
  level_->setText(
      i18n("common_text_100", {{"lv", std::to_string(level) + "/" + std::to_string(maxLv)}}));
  // Has to come after the loop above, which hides the recommend button, and after tableScienceData
  // is set, from which it takes the id.
  displayRecommendTech(isNotFullLv);
}

void allianceScienceInfoFullLvView::showReadyResearch(const TechnologyCard& scienceData) {
  // Everything below overrides what this call has just set, so it must come first. The flag true
  // says that the technology can still rise, which allows a new recommendation.
  showFullLv(scienceData, true);
  const bool isOfficer = allianceDesRead::checkRank();
  for (const char* name : {"Panel_ReadyResearch", "Text_next", "Text_nextValue", "Panel_Row2"})
    node().at(name).setVisible(true);
  level_->setTextColor(kWhite);
  // There is a next level to describe, because initData sends technologies at their maximum to
  // showFullLv instead.
  setChildText(node(), "Text_nextValue",
               technologyEffectText(tableScienceData.id(), tableScienceData.lv() + 1));
  // The button and the note exclude each other: officers can start the research, other members
  // read a text in its place.
  research_->setVisible(isOfficer);
  note_->setVisible(!isOfficer);
  if (!isOfficer)
    note_->setText(i18n_embed_html(
        "alliance_tech_des_2",
        Table{{"s1", Table{{"color", "#C05028"}}}, {"__default", Table{{"color", "#55371F"}}}}));
}

void allianceScienceInfoFullLvView::research() {
  // One running research, of whichever technology, blocks a new one; the view then stays open
  // behind the tip. Otherwise it closes at once, without waiting for the answer to the request.
  if (runningResearch()) return void(VornDShowMsgTip(i18n("common_text_653")));
  module<allianceScience>().reqResearchSci(tableScienceData.id());
  closePanel();
}

// ---- under research

void allianceScienceInfoFullLvView::showResearching(const TechnologyCard& scienceData) {
  showReadyResearch(scienceData);
  node().at("Panel_ReadyResearch").setVisible(false);
  note_->setVisible(false);
  node().at("Panel_Researching").setVisible(true);
  node().at<LoadingBar>("LoadingBar_progress").setCapInsets(kBarInsets);
  // Messages can draw this form again while the clock is running. The name is checked so that a
  // second clock isn't started beside the first; it must be the same string in both places.
  if (Ref<Context> controller = c(); controller && !controller->hasSub("timeClock()"))
    controller->call(timeClock(), "timeClock()");
}

Tab allianceScienceInfoFullLvView::timeClock() {
  // The first step fills in the bar and the time at once, so that they don't stay empty until the
  // first tick.
  return {{"s1", [this](Context&) { showTimeLeft(); }},
          {"tick", [this](Context&) { showTimeLeft(); }}};
}

void allianceScienceInfoFullLvView::showTimeLeft() {
  const auto research = runningResearch();
  // Also closes if the running research belongs to another technology, since the time shown would
  // not be this one's.
  if (!research || !isUnderResearch(tableScienceData.id())) return closePanel();
  node().at<LoadingBar>("LoadingBar_progress").setPercent(percentDone(*research));
  setChildText(node(), "Text_Time",
               i18n("alliance_tech_time",
                    {{"time", VornDConvertSecondToString(research->getRemainTime())}}));
}

// ---- the recommendation

// Shows whether the technology is recommended, and the button that changes this. If the technology
// can't be researched now, the button can only withdraw the recommendation.
void allianceScienceInfoFullLvView::displayRecommendTech(bool isNotFullLv) {
  const int id = tableScienceData.id();
  const auto technology = module<allianceScience>().getScienceData(id);
  const bool isRecommended = technology && technology->recommend();
  node().at("Image_tuijian").setVisible(isRecommended);
  // A complete technology that is still recommended keeps the button, so that the recommendation
  // can be withdrawn; one that isn't recommended gets none. Returning early leaves the button as
  // showFullLv left it, hidden. The picture above is set for members without the permission too.
  const bool isOffered = isRecommended || (isNotFullLv && !isUnderResearch(id));
  if (!technology || !isOffered ||
      !module<permissionCtrl>().checkPermission(gAPermission::RECOMMENT_SCIENCE))
    return;
  recommend_->setVisible(true);
  recommendation::showToggle(*this, isRecommended);
}
