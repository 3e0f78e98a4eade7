// The rules of the mobilization's points.
#include "app/common/language/i18n.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/game/alliance/mobilization/instructionPage.h"
#include "engine/layout/layout.h"
#include "engine/widgets/scrollView.h"

// Fills the panel's scroll view with two pairs of heading and paragraph. The pieces are passed in
// reading order, so a new rule goes into the list at the place where it should appear.
class allianceTaskNodeIntegralRule : public touchBaseView {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("common_text_1173"));
    showInstruction(node().at<ScrollView>("Top_Size_ScrollView_info"),
                    {heading("common_text_3567"), paragraph("common_text_3568"),
                     heading("common_text_3569"), paragraph("common_text_3570")});
  }

 private:
  static std::string textOf(const char* key) {
    const std::string text = i18n(key);
    return text.empty() ? "todo" : text;
  }
  static Ref<Node> heading(const char* key) {
    // Loads a new bar at each call, since both headings are on the page together.
    Ref<Node> bar = loadLayout("instructionHeading");
    setChildText(*bar, "Text_heading", textOf(key));
    return bar;
  }
  static Ref<Node> paragraph(const char* key) { return instructionText(textOf(key), 0); }
};

VIEW_CLASS(allianceTaskNodeIntegralRule);
VIEW_SAMPLE(allianceTaskNodeIntegralRule, [] { return Args{}; });
