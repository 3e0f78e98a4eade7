// The ranking of all alliances. It loads the places around the chosen place, and more when the list
// is pulled at either end.
#include <algorithm>
#include <cmath>
#include <vector>

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/game/wars/pyramidWar/pyramidRanking.h"
#include "app/state/base/keepAsking.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "engine/widgets/textField.h"

namespace {

constexpr int kWindow = 50, kNone = -1;

}  // namespace

class pyramidBattleFieldRank : public pyramidRanking {
 public:
  void ctor(const Args&) override {
    isHaveTextField = true;
    initForm({"common_text_851", "Top_Size_ScrollView_rank", "PyramidBattleFieldRank", true,
              "common_text_971", "name"});
    list_->addEventListener([this](ScrollEvent event) { scrollEventCallBack(event); });
    notice_->setVisible(false);
    bind("Button_page", "common_text_382", [this] { btnJumpClick(); });
    bind("Button_king", "common_text_3413", [] { openPanel("pyramidBattleMyRank"); });
    bind("Button_search", "common_text_166", [] { openPanel("pyramidBattleSearch"); });
    bindMyRank([this] { btnMyRankClick(); });
    showMyRank();
    // Requests that are repeated after a failure show no loading mark: it would keep the player
    // from leaving.
    VornDCreatrNewLoading(this);
    keepAsking(*this, [this] {
      const bool isWanted = myListData.isEmpty() && !page_.isRunning();
      return isWanted ? fetch(rangFactory(1, topIndex)) : Request();
    });
  }

 protected:
  void checkNoRecord(bool isEmpty) override {
    pyramidRanking::checkNoRecord(isEmpty);
    notice_->setVisible(!isEmpty);
  }

 private:
  void req4Info(const RankRange& window, int place = kNone, bool isNew = false) {
    VornDCreatrNewLoading(this);
    fetch(window, place, isNew);
  }

  // Requests the places of `window`. The list keeps its current rows until the answer arrives, and
  // then scrolls to `place`, if given.
  Request fetch(const RankRange& window, int place = kNone, bool isNew = false) {
    wanted_ = window;
    page_ = module<pyramidWarCtrl>().regularSeasonGetRankReq(
        gRegularSeasonRankReqType::RANGE,
        {{"startrank", window.startrank}, {"endrank", window.endrank}});
    return page_.then(own([this, window, place, isNew](const Answer& answer) {
      if (!(window == wanted_)) return;  // another window has been requested since
      VornDCloseLoading(this);
      if (!answer.isDone()) return;
      addRows(window, answer.data["info"].table(), isNew || myListData.isEmpty());
      if (place != kNone) jumpTo(place);
    }));
  }

  // Adds the rows at the matching end of the list, or replaces the list.
  void addRows(const RankRange& window, const Table& info, bool isNew) {
    myRank = info["myRank"].integer();
    topIndex = info["totalRank"].integer();
    const Table came = info["rankData"].table();
    RankRange& held = defaultRangTbl;
    const bool isBehind = !isNew && window.startrank == held.endrank + 1,
               isBefore = !isNew && window.endrank == held.startrank - 1;
    std::vector<Table> parts{came};
    if (isBehind) parts = {myListData, came};
    if (isBefore) parts = {came, myListData};
    Table rows;
    for (const Table& part : parts)
      for (const Value& row : part.values()) rows.push(row);
    myListData = rows;
    held = isBehind   ? RankRange{held.startrank, window.endrank}
           : isBefore ? RankRange{window.startrank, held.endrank}
                      : window;
    showRows(myListData);
    showMyRank();
  }

  void scrollEventCallBack(ScrollEvent event) {
    if (page_.isRunning() || myListData.isEmpty()) return;
    if (event == ScrollEvent::BounceTop || event == ScrollEvent::BounceBottom)
      rangForward(event == ScrollEvent::BounceBottom);
  }

  // Loads the next places at the lower end of the list or, keeping the former first row in view, at
  // the upper end.
  void rangForward(bool isToBig) {
    const RankRange held = defaultRangTbl;
    if (isToBig && held.endrank >= topIndex) return void(VornDShowMsgTip(i18n("common_text_3416")));
    if (isToBig)
      req4Info({held.endrank + 1, std::min(held.endrank + kWindow, topIndex)});
    else if (held.startrank > 1)
      req4Info({std::max(held.startrank - kWindow, 1), held.startrank - 1}, held.startrank);
  }

  void gotoRank(int place) { req4Info(rangFactory(place, topIndex), place, true); }

  void btnJumpClick() {
    const double written = parseNumber(place_->text()).value_or(0);
    if (!(written > 0 && written <= topIndex))
      return void(VornDShowMsgTip(i18n("common_text_3417")));
    const int place = int(std::ceil(written));
    place_->setText(std::to_string(place));
    gotoRank(place);
  }

  void btnMyRankClick() {
    if (myRank <= 0) return;
    if (myRank > topIndex)
      return void(VornDShowMsgTip(i18n("common_text_3415", {{"num", topIndex}})));
    gotoRank(myRank);
  }

  void bind(const char* name, const char* title, Fn<void()> act) {
    Button& button = node().at<Button>(name);
    button.setTitle(i18n(title));
    bindClick(button, std::move(act));
  }

  int topIndex = PYRAMIDBATTLE_MAX_SHOW;  // the last place
  Table myListData;
  RankRange defaultRangTbl;  // the places held in `myListData`
  Request page_;             // the latest request
  RankRange wanted_;         // the places requested by `page_`
  Child<TextField> place_{this, "TextField_page"};
  Child<Text> notice_{this, "Text_notice"};
};

VIEW_CLASS(pyramidBattleFieldRank);
VIEW_SAMPLE(pyramidBattleFieldRank, [] { return Args{}; });
