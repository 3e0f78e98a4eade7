// The embassy: members of the alliance ask for help here, and helping earns honour.
#include <algorithm>

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/basePanel.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/lists/commonLayout.h"
#include "app/constdef/city/guideTaskDef.h"
#include "app/constdef/edition.h"
#include "app/game/city/embassy/embassyViewSingle.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/constantRead.h"
#include "app/state/base/keepAsking.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

namespace {

constexpr Size kRow{640, 116};
constexpr int kHelpChapter = 4103500, kHelpTask = 4103505;
constexpr double kDayEnds = 2;  // in the last seconds of a day, the day's honour shows as 0

}  // namespace

// Lists the open requests and lets a member help with them one at a time or all at once. postReq
// chooses between the view for members and the one for players without an alliance, and asks for
// the list. The list itself is announced by a message to updateList, which fills the rows, the
// button and the honour.
class embassyView : public basePanel {
 public:
  void ctor(const Args&) override {
    useController = true;
    isHideCurrentSceneView = true;
    showTitle(*this, i18n("common_text_193"));
    bindClick(node().at("Button_helpAll"), [this] { await(module<allianceHelp>().reqHelpAll()); });
    bindClick(node().at("Button_join"), [] { join(); });
    bindClick(node().at("Button_rules"), [] { VornDShowMsgBox(i18n("alliance_help_rules_01")); });
    postReq();
  }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_ALLIACNE_GET_ALLIANCE_HELP_LIST_SUCCESS",
                    [this](const Table&) { updateList(); });
    // Joining while the panel is open switches it to the member's view and asks for the list.
    VornDAddMessage(this, "MESSAGE_ALLIANCE_JOIN_FRESH", [this](const Table&) { postReq(); });
    VornDAddMessage(this, "MESSAGE_ALLIACNE_BE_KICKED", [this](const Table&) { closePanel(); });
  }

  // Offers the guide a target only to members and only under the button's own name; otherwise it
  // gets nullptr.
  Node* gameGuide_getTarget(std::string_view itemName, const Table&) override {
    const bool isMeant = itemName == "Button_helpAll" && module<allianceMgr>().hasJoinAlliance();
    return isMeant ? &node().at("Button_helpAll") : nullptr;
  }

 private:
  void postReq() {
    const bool isMember = module<allianceMgr>().hasJoinAlliance();
    node().at("Button_join").setVisible(!isMember);
    node().at("Bottom_Node_bottom").setVisible(isMember);
    node().at("Center_Node_empty").setVisible(!isMember);
    // The member's text is for an empty list, which updateList may find later.
    setChildText(node(), "Text_empty", i18n(isMember ? "common_text_578" : "common_text_583"));
    if (!isMember) return;
    keepAsking(*this, [this] { return await(module<allianceHelp>().reqAllianceHelpData()); });
  }

  Request await(const Request& request) {
    VornDCreatrNewLoading(this);
    // Only a failure takes the loading display away here. After a success it stays until the
    // list's message reaches updateList.
    return request.then(own([this](const Answer& answer) {
      if (!answer.isDone()) VornDCloseLoading(this);
    }));
  }

  void updateList() {
    VornDCloseLoading(this);
    requests_ = module<allianceHelp>().getHelpList().totalhelplist().table;
    const Value me = module<lordInfoCtrl>().getBaseInfo().uid();
    const bool isEmpty = requests_.isEmpty();
    node().at("Center_Node_empty").setVisible(isEmpty);
    // Only requests of others count, so a list with nothing but the player's own request disables
    // the button, as an empty one does.
    enableHelpAll(std::ranges::any_of(requests_.values(), [&](const Value& request) {
      return request["uid"].num() != me.num();
    }));
    // With an empty list there is nobody to help, so the guide's task is reported from here.
    if (isEmpty) completeChapterTask();
    // The layout is built once, with the first list that has entries. Later lists only replace the
    // data, and an empty one then clears the rows.
    if (!rows_ && !isEmpty) makeLayout(me);
    if (rows_) rows_->replace(requests_.copy());
    list_->jumpToTop();
    updateHonor();
  }

  void enableHelpAll(bool isEnabled) {
    Button& button = node().at<Button>("Button_helpAll");
    button.setEnabled(isEnabled);
    if (gzym()) button.setTitleColor(isEnabled ? Color{255, 255, 255} : Color{200, 200, 200});
  }

  // Reports the task only while the help chapter is the current one and the task is unfinished, so
  // that further empty lists don't report a finished task again.
  static void completeChapterTask() {
    if (askModule("newPlayerTaskCtrl", "getCurChapterID") == kHelpChapter &&
        askModule("newPlayerTaskCtrl", "isTaskFinish", {kHelpTask}) == false)
      askModule("newPlayerTaskCtrl", "sendCompleteChapterTask", {gEverydayTaskType::ALLIANCE_HELP});
  }

  void makeLayout(const Value& me) {
    rows_ = make<eventTable>();
    const double side = VornDFIsRA() ? -2 : 2;
    VornDCreateLayout(
        list_->inner(),
        {.eTable = rows_,
         .scroll = list_.get(),
         .createCell = [](const CellInfo&) { return createView<embassyViewSingle>().node(); },
         .refreshCell =
             [this, me](const CellInfo& info) {
               // A cell may be refreshed with another request, so the row gets its data and its
               // handler anew each time.
               const HelpRequest request = info.getData();
               embassyViewSingle& row = info.cell->as<embassyViewSingle>();
               row.showRequest(request, request.uid() == me.num());
               row.setHelpHandl(own([this](PlayerId uid, int queueTp) {
                 await(module<allianceHelp>().reqHelpOne(uid, queueTp));
               }));
             },
         .getCellSize = [](const Value&) { return kRow; },
         .padding = {.left = side, .top = 8}});
  }

  // ---- the day's honour

  void updateHonor() {
    const double most = constantRead::getValueByKey("ALLIANCE_HELP_REWARD_DAYMAX").num();
    Text& value = node().at<Text>("Text_honor");
    // showTimeLeft calls this method again in these seconds, so the figure drops to 0 without a
    // new list.
    const bool isOver = serviceFunctions::getTodayRemainTime() <= kDayEnds;
    const double honor = isOver ? 0 : module<allianceHelp>().getHonorData();
    value.setText(thousandsText(honor) + "/" + thousandsText(most));
    // The shift starts from the row's present place, so it is applied once; repeated, it would
    // push the row further each time. The text has to be set before, because its width counts: a
    // value 100 wide and a tip 60 wide give (123.29 - 83.88) / 2, about 19.7, to the left, or to
    // the right in mirrored languages.
    if (!isCentred_) {
      isCentred_ = true;
      const double tip = node().at("Text_honorTip").width();
      const double shift = (23.29 + value.width() - (tip + 23.88)) / 2;
      Node& row = node().at("Node_honor");
      row.setX(row.x() + shift * (VornDFIsRA() ? 1 : -1));
    }
    // Starts the countdown a single time, as this method runs after each list and is also called
    // by the countdown itself.
    if (c() && !c()->hasSub("refresh_time")) c()->call(tabRefreshTime(), "refresh_time");
  }

  Tab tabRefreshTime() {
    return {{"s1", [this](Context&) { showTimeLeft(); }},
            {"tick", [this](Context&) { showTimeLeft(); }}};
  }

  void showTimeLeft() {
    const double left = serviceFunctions::getTodayRemainTime();
    setChildText(node(), "Text_time",
                 i18n_html("common_text_439", {{"time", VornDConvertSecondToString(left)}},
                           {{"time", Table{{"color", "#37DF16"}}},
                            {"__default", Table{{"color", "#FFFFFF"}}}}));
    if (left <= kDayEnds) updateHonor();
  }

  // ---- buttons

  static void join() {
    // In the remains the player gets a tip, and the join view isn't opened.
    if (worldMapDefine::isInRemains()) return void(VornDShowMsgTip(i18n("dragonbattle_text_169")));
    openPanel("allianceJoinView");
  }

  Table requests_;
  Ref<eventTable> rows_;
  bool isCentred_ = false;
  Child<ScrollView> list_{this, "Size_ScrollView_list"};
};

VIEW_CLASS(embassyView);
VIEW_SAMPLE(embassyView, [] { return Args{}; });
