// The three best alliances of the playoffs.
#include <algorithm>

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/errDef.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceQuery.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

namespace {

// The board reads places 1 to 3 of the table it is given, so a fourth entry gets no row. kMedals
// holds one picture for each of these places, so both must grow together.
constexpr int kPlaces = 3;
constexpr double kRowHeight = 240;
constexpr const char* kTag = "pyramidBattleHonourBoard";
constexpr const char* kMedals[] = {"icon_battlefield_playoff_gold.png",
                                   "icon_battlefield_playoff_silver.png",
                                   "icon_battlefield_playoff_cuprum.png"};

}  // namespace

class pyramidBattleHonourBoard : public basePanel {
 public:
  void ctor(const Args&) override {
    isHideCurrentSceneView = true;
    showTitle(*this, i18n("common_text_4010"));
    Button& history = node().at<Button>("Button_history");
    history.setTitle(i18n("pyramid_btn_01"));
    history.onClick([] { openPanel("pyramidBattleHistoryHonour"); });
    node().at("Image_copy").setVisible(false);
    initData();
  }

  // A successful and a failed answer go to the same handler, which closes the loading display in
  // both cases.
  void onMessageListener() override {
    auto answered = [this](const Table& m) { sMsgReqAllianceInfoBack(m); };
    VornDAddMessage(this, "MESSAGE_ALLIANCE_REQ_INFO_BACK", answered);
    VornDAddMessage(this, "MESSAGE_ALLIANCE_REQ_INFO_FAIL_BACK", answered);
  }

 private:
  using basePanel::initData;
  // Lists the three best alliances. A place that nobody holds leaves no gap.
  void initData() {
    const Table best = module<pyramidWarCtrl>().top4Alliance();
    ScrollView& scroll = node().at<ScrollView>("Top_Size_ScrollView_main");
    // Positions count upwards from the bottom of the content, so its height must be known before
    // rows are placed. Three entries need 3 * 240 = 720 points; a taller list keeps its own
    // height, so that the rows still start at its top edge.
    const double height = std::max(scroll.height(), kRowHeight * std::min(kPlaces, best.count()));
    scroll.setInnerSize({scroll.width(), height});
    int shown = 0;
    for (int place = 1; place <= kPlaces; ++place) {
      const Value info = best[std::to_string(place)]["info"];
      if (info.isNothing()) continue;
      const Ref<Node> row = makeRow(place, info.table());
      // The row hangs from its top edge, and shown grows after it is read. If place 2 is empty,
      // place 1 sits at height and place 3 at height - 240, still with the medal for place 3.
      row->setPosition(scroll.width() / 2, height - kRowHeight * shown++);
      scroll.addChild(row);
    }
    node().at("Top_Text_tip").setVisible(shown == 0);
    scroll.jumpToTop();
  }

  // Clones the hidden pattern, so the copy has to be made visible. The place, counted from 1,
  // picks the medal; info supplies all the texts and the flag.
  Ref<Node> makeRow(int place, const Table& info) {
    Ref<Node> row = node().at("Image_copy").clone();
    row->setVisible(true);
    row->setAnchor(0.5, 1);
    Text& name = row->at<Text>("Text_name");
    name.setText(i18n("common_text_186", {{"abbr", info["abbr"]}, {"name", info["name"]}}));
    setChildText(*row, "Text_king", info["kname"].text());
    setChildText(*row, "Text_power", thousandsText(info["power"]));
    setChildText(*row, "Text_people", info["memnum"].text());
    allianceDesRead::getFlagWithParticle(info["flag"].integer(1), &row->at("Node_flag"),
                                         info["allianceColour"].integer());
    row->at("Sprite_rank").showFrame(kMedals[place - 1]);
    // The ids are copied into the handler because info is a reference that may be gone when the
    // button is tapped. The tag travels with the request, and sMsgReqAllianceInfoBack compares it
    // to recognise this board's own requests.
    bindCellTap(row->at("Button_alliance"), own([this, kid = info["kid"], aid = info["aid"]] {
                  VornDShowLoading(this);
                  module<allianceQuery>().reqAllianceInfo(kid, aid, Table{{"from", kTag}});
                }));
    return row;
  }

  // Opens the alliance's panel if the answer carries this board's tag and an alliance table. The
  // tip for an alliance that was not found needs client data but does not check the tag. The
  // loading display is closed on every path.
  void sMsgReqAllianceInfoBack(const Table& answer) {
    const Value client = answer["clientData"];
    if (!client.isNothing() && answer["err"] == gErrDef::Err_ALLIANCE_NOT_FOUND_ALLIANCE)
      VornDShowMsgTip(i18n("common_text_4346"));
    else if (client["from"] == kTag && answer["alliance"].isTable())
      openPanel("allianceInfoView", {answer["alliance"]});
    VornDCloseLoading(this);
  }
};

VIEW_CLASS(pyramidBattleHonourBoard);
VIEW_SAMPLE(pyramidBattleHonourBoard, [] {
  module<pyramidWarCtrl>().setPlayoffs(gPostSeasonState::FINISH, gPostSeasonAllianceState::FINISH,
                                       5);
  return Args{};
});
VIEW_PHASE(pyramidBattleHonourBoard, empty, [] {
  module<pyramidWarCtrl>().setPlayoffs(gPostSeasonState::APPLY_ING,
                                       gPostSeasonAllianceState::NOT_APPLY, 1);
  return Args{};
});
