// Welcomes the player to a new season of the alliance competition.
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/services/sound.h"
#include "engine/layout/timeline.h"

// Shows the greeting in two colors, plays the opening timeline once and sounds a signal, all from
// ctor(), as the screen takes no arguments and keeps no state of its own.
class allianceCompetitionWelcomeView : public touchBaseView {
 public:
  void ctor(const Args&) override {
    Text& text = node().at<Text>("Text_des");
    text.setMarkup(true);
    // The text carries color markup, which is why markup is switched on first.
    text.setText(i18n_embed_html(
        "showdown_tips_107", Table{{"s1", inColor("#FFE500")}, {"__default", inColor("#FFFFFF")}}));
    playTimeline(node(), "allianceCompetitionWelcomeView", {.isLooped = false});
    VornDPlaySound("UI_VS01");
  }
};

VIEW_CLASS(allianceCompetitionWelcomeView, .height = 960);
VIEW_SAMPLE(allianceCompetitionWelcomeView, [] { return Args{}; });
