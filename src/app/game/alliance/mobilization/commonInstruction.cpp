// Explains the stages of the mobilization, and lists those of the alliance's league.
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/game/alliance/mobilization/instructionPage.h"
#include "app/state/contests/mobilizationltCtrl.h"
#include "app/state/contests/playerMobilizationCtrl.h"
#include "engine/layout/layout.h"
#include "engine/text/text.h"
#include "engine/widgets/scrollView.h"

// Works only in ctor and listens to no message, so the rows show the score and league as they were
// at that moment. The heading, the table's titles and the stages all go into one vector, whose
// order is their order from top to bottom.
class commonInstruction : public touchBaseView {
 public:
  void ctor(const Args& params) override;
};

VIEW_CLASS(commonInstruction);
VIEW_SAMPLE(commonInstruction, [] { return Args{}; });

namespace {

enum class Ground { None, White, Yellow };
constexpr Color kWhite{255, 255, 255}, kGold{255, 190, 0};

// A row of two columns. In right-to-left layouts the first one is on the right.
Ref<Node> columns(const char* layout, const std::string& first, const std::string& second) {
  Ref<Node> row = loadLayout(layout);
  setChildText(*row, VornDFIsRA() ? "Text_right" : "Text_left", first);
  setChildText(*row, VornDFIsRA() ? "Text_left" : "Text_right", second);
  return row;
}

Ref<Node> stageRow(const Table& stage, Ground ground) {
  Ref<Node> row = columns("instructionSheet", stage["stage"].text(), stage["needscore"].text());
  // Both grounds are set for each row, so Ground::None hides the two images.
  row->at("Image_white").setVisible(ground == Ground::White);
  row->at("Image_yellow").setVisible(ground == Ground::Yellow);
  if (ground == Ground::Yellow) {
    row->at<Text>("Text_left").setTextColor(kWhite);
    row->at<Text>("Text_right").setTextColor(kGold);
  }
  return row;
}

}  // namespace

void commonInstruction::ctor(const Args&) {
  showTitle(*this, i18n("alliance_task_main_6"));
  std::vector<Ref<Node>> elements{
      instructionText(i18n("common_text_3576"), 5),
      columns("instructionTitle", i18n("common_text_3579"), i18n("common_text_3689"))};
  const playerMobilizationCtrl& mobilization = module<playerMobilizationCtrl>();
  // Without info on the alliance an empty table stands in, and the league falls back to 1.
  const int league = mobilization.getAllianceMobiInfo().value_or(Table())["matchlev"].integer(1);
  const double score = mobilization.getAllianceScore();
  const int present = mobilizationltCtrl::getCurrentStageMax(score, league).stage.value_or(1);
  int position = 0;  // the stage's position among the stages of all leagues
  // The position also counts the stages of lower leagues that are skipped below, so it can differ
  // from a stage's own number.
  for (const Value& value : mobilizationltCtrl::getStageAward().values()) {
    const Table stage = value.table();
    ++position;
    // Stops at the first stage of a higher league, which relies on the stages being sorted by
    // league. A row of the player's league that came after it would be missing.
    if (stage["matchlev"].num() > league) break;
    if (stage["matchlev"].num() < league) continue;
    // The present stage is fixed during the loop, so the parity flips with each row and every
    // second one is shaded. With present 3, positions 1, 3 and 5 are even sums; where positions
    // equal stage numbers, yellow replaces the white of row 3 and rows 2 and 4 stay plain.
    const bool isShaded = (position + present) % 2 == 0;
    elements.push_back(stageRow(stage, stage["stage"].num() == present ? Ground::Yellow
                                       : isShaded                      ? Ground::White
                                                                       : Ground::None));
  }
  showInstruction(node().at<ScrollView>("ScrollView_info"), elements);
}
