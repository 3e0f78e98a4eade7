/*
 * Shows the recommendation as a banner that comes, waits and leaves by itself. The window entry
 * decides when it is due, the constructor keeps the mail and writes the summary, and comeAndGo()
 * runs the whole movement as one sequence that ends by closing the panel. A tap during the wait
 * opens the mail instead and closes the banner at once.
 */
#include "app/game/alliance/allianceCreation/allianceRecommendMailView.h"

#include "app/common/language/i18nHtml.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/strings/htmlEscape.h"
#include "app/facade/progress/popUpPrompts.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/chat/mailCtrl.h"
#include "engine/base/curve.h"
#include "engine/scene/action.h"
#include "engine/scene/stage.h"
#include "engine/text/text.h"

VIEW_CLASS(allianceRecommendMailView);
VIEW_SAMPLE(allianceRecommendMailView, [] { return Args{}; });

namespace {

constexpr double kHeight = 218;  // above the lower edge of the screen
constexpr double kComing = 0.6, kStaying = 3, kGoing = 0.4;

// Pops up while a player without an alliance has an unread mail that recommends one.
const FeatureEntry<PopUpWindow> window({.panel = "allianceRecommendMailView", .isDue = [] {
                                          const auto mail =
                                              module<mailCtrl>().getAllianceRecommonedMail();
                                          return mail && !mail->property().isRead() &&
                                                 !module<allianceMgr>().hasJoinAlliance();
                                        }});

}  // namespace

void allianceRecommendMailView::ctor(const Args&) {
  isHidePrePanel = false;
  isAddToPopManager = true;
  std::optional<Mail> mail = module<mailCtrl>().getAllianceRecommonedMail();
  // The mail is fetched anew here and may be missing, in which case there is nothing to show.
  if (!mail) return closePanel();
  mail_ = *mail;
  setChildText(
      node(), "Text_summary",
      i18n_html(
          "alliance_invitation_05",
          {{"name", VornDHtmlEscape(mail->property().data()["uinfo"]["allianceAbbr"].text())}},
          {{"name", Table{{"color", "#FFEEBB"}}}, {"__default", Table{{"color", "#ffffff"}}}}));
  bindClick(*touchArea_, [this] { openMail(); });
  comeAndGo();
}

void allianceRecommendMailView::comeAndGo() {
  double y = kHeight + Stage::get().display().insetBottom;
  // The anchor is the lower right corner. Without mirroring, x = 0 therefore leaves the banner
  // just outside the left edge, and x = 640 puts its right side there.
  Point hidden{VornDFPosX(0), y}, shown{VornDFPosX(640), y};
  touchArea_->setTouchEnabled(false);
  node().setAnchor(VornDFAP(1, 0));
  node().setPosition(hidden);
  // Touches count only while the banner stands still: 0.6 seconds in, 3 seconds open to a tap, 0.4
  // seconds out.
  node().run(
      sequence({moveTo(kComing, shown).eased(&curve::expoEaseOut),
                [this] { touchArea_->setTouchEnabled(true); }, delay(kStaying),
                [this] { touchArea_->setTouchEnabled(false); },
                moveTo(kGoing, hidden).eased(&curve::expoEaseOut), [this] { closePanel(); }}));
}

void allianceRecommendMailView::openMail() {
  Handle<basePanel> mails = VornDCreatePanel("mailView");
  mails->show();
  mails->call("initWithReport", {mail_});
  closePanel();
}
