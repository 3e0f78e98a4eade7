// The alliance's black list and white list of other alliances.
#include <string>

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/commonTypeBtn.h"
#include "app/common/widgets/lists/pagedList.h"
#include "app/common/widgets/yellowTab.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/edition.h"
#include "app/state/alliance/allianceBWList.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceQuery.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/base/keepAsking.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

namespace {

using namespace gAllianceBWListType;

constexpr double kPitch = 100, kNewPitch = 150, kFootPerRow = 35;

std::string nameOf(int listType) {
  return i18n(listType == WHITE ? "common_text_1680" : "common_text_1679");
}

// One alliance in the list, with a button to take it off. It only sends requests; the answers
// arrive as messages at allianceBlackWhiteView, which redraws the rows.
class allianceBlackWhiteSingle : public basePanel {
 public:
  void ctor(const Args&) override {
    Button& remove = node().at<Button>("Button_delete");
    remove.setTitle(i18n("common_text_697"));
    // Set once per row, so the rank that counts is the one held when the row is made.
    remove.setVisible(allianceDesRead::checkRank(gAllianceRank::R4));
    bindCellTap(remove, [this] { ask(); });
    bindCellTap(node().at("Panel_single"), [this] {
      // The loading sign goes on the panel and not on this row, because the panel's handlers take
      // it off their own node when the answer comes. The "from" mark travels with the request and
      // lets the panel recognise its own answer.
      if (basePanel* list = VornDSearchPanelFromManagerByName("allianceBlackWhiteView"))
        VornDShowLoading(&list->node());
      module<allianceQuery>().reqAllianceByID(singleData["aid"], Table{{"from", "bwlist"}});
    });
  }

  // {{listData, listType}}
  void initData(const Args& args) override {
    singleData = args[0]["listData"];
    listType = args[0]["listType"].integer();
    Node& flag = node().at("Node_flag");
    // A row can be filled again with another alliance, so the former flag has to go first.
    flag.removeAllChildren();
    flag.addChild(allianceDesRead::createFlagNode(
        {singleData["flag"].integer(), singleData["allianceColour"].integer()}));
    Text& name = node().at<Text>("Text_name");
    name.setText(
        i18n("common_text_186", {{"abbr", singleData["abbr"]}, {"name", singleData["name"]}}));
  }

 private:
  void ask() {
    // The id and the list type are copied into the answer's handler. The row may have been
    // refilled while the box was open, and the alliance to remove is the one that the question
    // named.
    VornDShowMsgBox(
        i18n("common_text_1683", {{"alliance", singleData["name"]}, {"list", nameOf(listType)}}),
        i18n("common_text_054"), {}, onYes([aid = singleData["aid"], type = listType] {
          module<allianceBWList>().delAllianceBWList(aid, type);
        }));
  }

  int listType = BLACK;
  Value singleData;
};
VIEW_CLASS(allianceBlackWhiteSingle, .isPart = true);
VIEW_SAMPLE(allianceBlackWhiteSingle, [] {
  const Table alliance{
      {"aid", 3106}, {"abbr", "IRM"}, {"name", "Iron Meadow"}, {"flag", 3}, {"allianceColour", 4}};
  return Args{Table{{"listData", alliance}, {"listType", int(BLACK)}}};
});

// Shows one of the two lists at a time, chosen by curType. A tab saves the scroll position,
// changeState() switches the type with its colours and cost, and updateScrollWithData() draws from
// the lists that the controller holds. Requests go out through read(), and their answer comes back
// as a message that draws again. Changing tabs therefore needs no request.
class allianceBlackWhiteView : public basePanel {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("common_text_1678"));
    if (gzym()) node().at("Node_gap").removeFromParent();
    tabs_ = extendedChild<commonTypeBtn>(*this, "CCS_commonTypeBtn_type");
    tabOf(BLACK).setTitle(nameOf(BLACK));
    tabOf(WHITE).setTitle(nameOf(WHITE));
    for (int type : {BLACK, WHITE})
      bindClick(tabOf(type), [this, type] {
        // Must come before changeState(), which overwrites curType: the position belongs to the
        // list being left.
        offsetOf(curType) = list_->innerPosition();
        changeState(type == WHITE);
        updateScrollWithData();
      });
    bindClick(node().at("Button_help"), [] { openPanel("allianceBlackWhiteHelpView"); });
    bindClick(node().at("Button_jump"), [] { openPanel("allianceScienceView"); });
    bindClick(*add_, [this] { add(); });
    rows_ = createView<pagedList>(list_.get());
    rows_->init(
        {.row = {640, gzym() ? kNewPitch : kPitch}, .footPerRow = gzym() ? 0 : kFootPerRow},
        [](int) { return createView("allianceBlackWhiteSingle").node(); },
        [this](int index, Node& row) {
          // The table counts from 1, the row index from 0. The type goes along because the row
          // needs it for its question and its request.
          row.as<allianceBlackWhiteSingle>().initData(
              {Table{{"listData", tableItemList[index + 1]}, {"listType", curType}}});
        });
    notice_->setVisible(false);
    // This sign lies on the list and is closed by updateScrollWithData(). The one for an
    // alliance's profile lies on the whole panel and is closed by the handlers of that request.
    VornDShowLoading(list_.get());
    // Starts with the black list. The tabs, the button and the cost are right at once, before the
    // lists arrive.
    changeState(false);
    read();
  }

  void onMessageListener() override {
    // Requests both lists again after a change.
    auto changed = [this](const Table&) {
      read();
      updatePoint();
    };
    VornDAddMessage(this, "MESSAGE_ALLIACNE_GET_BWLIST_SUCCESS",
                    [this](const Table&) { updateScrollWithData(); });
    VornDAddMessage(this, "MESSAGE_ALLIACNE_ADD_BWLIST_SUCCESS", changed);
    VornDAddMessage(this, "MESSAGE_ALLIACNE_DEL_BWLIST_SUCCESS", [this, changed](const Table& off) {
      // A removal is drawn from the held lists straight away, then both lists are requested as
      // after an addition.
      updateScrollWithData();
      changed(off);
    });
    VornDAddMessage(this, "MESSAGE_ALLIANCE_SCIENCE_POINT_UPDATE",
                    [this](const Table&) { updatePoint(); });
    VornDAddMessage(this, "MESSAGE_ALLIANCE_REQ_INFO_BACK", [this](const Table& reply) {
      VornDCloseLoading(&node());
      // Other screens ask for alliances too; only an answer marked "bwlist" opens the profile from
      // here.
      if (reply["clientData"]["from"].text() == "bwlist")
        openPanel("allianceInfoView", {reply["alliance"]});
    });
    // The request can also end without an alliance to show, and then the sign must still go.
    VornDAddMessage(this, "MESSAGE_ALLIACNE_GET_ALLICNEINFO_CLOSE",
                    [this](const Table&) { VornDCloseLoading(&node()); });
  }

 private:
  void read() {
    keepAsking(*this, [] { return module<allianceBWList>().getAllianceBWDetailList(); });
  }
  std::optional<Point>& offsetOf(int type) { return type == WHITE ? whiteOffset_ : blackOffset_; }
  // White is the left tab and black the right one, although black is the list shown first.
  Button& tabOf(int type) { return type == WHITE ? tabs_->getBtnLeft() : tabs_->getBtnRight(); }
  static double score() { return module<allianceMgr>().getAllianceProperty("bonus").num(); }
  // Depends on the chosen tab, so the cost has to be shown again after each switch.
  double cost() const { return module<allianceBWList>().getScoreCost(curType); }

  void changeState(bool isWhite) {
    curType = isWhite ? WHITE : BLACK;
    for (int type : {BLACK, WHITE}) {
      // The chosen tab can't be tapped again, so a tap on a tab is always a real change of list.
      tabOf(type).setEnabled(type != curType);
      showChosenOnYellow(tabOf(type), type == curType);
    }
    // White gives the green or claim frame and black the red one, each in the look of the edition.
    // In the second edition the black list gets "zym_common_btn_red_long.png".
    const char* frame = isWhite
                            ? gzym() ? "zym_common_btn_claim_long.png" : "common_btn_green_long.png"
                        : gzym() ? "zym_common_btn_red_long.png"
                                 : "common_btn_red_long.png";
    add_->setImages(frame, frame,
                    gzym() ? "zym_common_btn_gray_long.png" : "common_btn_gray_long.png");
    setChildText(node(), "Text_add", i18n("common_text_1687", {{"list", nameOf(curType)}}));
    updatePoint();
  }

  void updatePoint() {
    setChildText(node(), "Text_needPoint", thousandsText(cost()));
    setChildText(node(), "Text_point", thousandsText(score()));
  }

  // Shows the chosen list at the position to which the player had scrolled it.
  void updateScrollWithData() {
    const allianceBWList::DetailList& lists = module<allianceBWList>().bwDetailList;
    tableItemList = curType == WHITE ? lists.whiteList() : lists.blackList();
    notice_->setText(i18n(curType == WHITE ? "common_text_1682" : "common_text_1681"));
    notice_->setVisible(tableItemList.isEmpty());
    rows_->show(tableItemList.size());
    // The position is set after the rows have been given their new number. A list that hasn't been
    // left yet has no saved position and starts at the top.
    if (const auto& offset = offsetOf(curType)) {
      list_->setInnerPosition(*offset);
    } else {
      list_->jumpToTop();
    }
    VornDCloseLoading(list_.get());
    updatePoint();
  }

  void add() {
    // Having exactly the cost is enough: with a cost of 500, a score of 500 goes on to the choice
    // of an alliance, while 499 leads to the question whether to open the science panel. Nothing
    // is spent here.
    if (score() >= cost()) {
      openPanel("allianceJoinView");
    } else {
      VornDShowMsgBox(i18n("common_text_273"), i18n("common_text_1684"), {},
                      onYes([] { openPanel("allianceScienceView"); }));
    }
  }

  int curType = BLACK;
  Table tableItemList;
  // Empty until the player first leaves the tab in question.
  std::optional<Point> blackOffset_, whiteOffset_;
  Handle<pagedList> rows_;
  Child<ScrollView> list_{this, "Top_Size_ScrollView_list"};
  Handle<commonTypeBtn> tabs_;
  Child<Button> add_{this, "Button_add"};
  Child<Text> notice_{this, "Text_notice"};
};
VIEW_CLASS(allianceBlackWhiteView);
VIEW_SAMPLE(allianceBlackWhiteView, [] {
  // The rank is set before the view is made, since the rows read it in their constructors. The
  // phase below does the same with a plain member's rank.
  module<memberMgr>().getOwnMember().minfo().rank(gAllianceRank::R5);
  return Args{};
});
VIEW_PHASE(allianceBlackWhiteView, plainMember, [] {
  module<memberMgr>().getOwnMember().minfo().rank(gAllianceRank::R1);
  return Args{};
});

// Explains the two lists in fixed texts. It requests nothing and keeps no state, so it can be
// opened at any time.
class allianceBlackWhiteHelpView : public touchBaseView {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("common_text_1678"));
    // The first pair names its type, which lets the bare braces after it convert to the same one.
    for (auto [label, text] : {std::pair{"Text_black", "common_text_1679"},
                               {"Text_blackDes", "common_text_1685"},
                               {"Text_white", "common_text_1680"},
                               {"Text_whiteDes", "common_text_1686"}})
      setChildText(node(), label, i18n(text));
    Button& ok = node().at<Button>("Button_ok");
    ok.setTitle(i18n("common_text_204"));
    bindClick(ok, [this] { closePanel(); });
  }
};
VIEW_CLASS(allianceBlackWhiteHelpView);
VIEW_SAMPLE(allianceBlackWhiteHelpView, [] { return Args{}; });

}  // namespace
