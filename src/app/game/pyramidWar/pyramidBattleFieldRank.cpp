// The ranking of all alliances. It is loaded around the place that one looks at, and grows where
// one pulls it.
#include <algorithm>
#include <cmath>

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/game/pyramidWar/pyramidRanking.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "engine/widgets/textField.h"

namespace {

// A pull at either end asks for up to kWindow further places. kNone in ready2Jump means that no
// jump is pending.
constexpr int kWindow = 50, kNone = -1;
constexpr Size kTitle{140, 60};

}  // namespace

class pyramidBattleFieldRank : public pyramidRanking {
 public:
  void ctor(const Args&) override {
    isHaveTextField = true;
    initForm({"common_text_851", "Top_Size_ScrollView_rank", "PyramidBattleFieldRank", true,
              "common_text_971", "name"});
    list_->addEventListener([this](ScrollEvent event) { scrollEventCallBack(event); });
    notice_->setText(i18n("common_text_074"));
    notice_->setVisible(false);
    bind("Button_page", "common_text_382", [this] { btnJumpClick(); });
    bind("Button_king", "common_text_3413", [] { openPanel("pyramidBattleMyRank"); });
    bind("Button_search", "common_text_166", [] { openPanel("pyramidBattleSearch"); });
    bindMyRank([this] { btnMyRankClick(); });
    showMyRank();
    // The first request is around place 1. The real number of places comes with the answer, so
    // until then topIndex holds the most that can be shown.
    req4Info(rangFactory(1, topIndex));
  }

  void onMessageListener() override {
    pyramidRanking::onMessageListener();
    VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_RANKINFOBACK",
                    [this](const Table& m) { initData(m); });
  }

 protected:
  // The notice is shown just when there are rows, the opposite of the base class's sign for an
  // empty list.
  void checkNoRecord(bool isEmpty) override {
    pyramidRanking::checkNoRecord(isEmpty);
    notice_->setVisible(!isEmpty);
  }

  void requestFailed() override {
    pyramidRanking::requestFailed();
    forgetRequest();
  }

 private:
  // What was held before the request still is.
  void forgetRequest() {
    // Without an open request there is nothing to undo, and before_ may be out of date. Restoring
    // it then would throw away rows that have arrived since.
    if (!isWaiting_) return;
    isWaiting_ = false;
    myListData = before_.rows;
    defaultRangTbl = before_.range;
    ready2Jump = kNone;
  }

  void req4Info(const RankRange& window) {
    // With no rows held, the window becomes the held range. If there are rows, rangForward() has
    // already widened the range, and it mustn't be replaced by the new part alone.
    if (myListData.isEmpty()) defaultRangTbl = window;
    isWaiting_ = true;
    VornDCreatrNewLoading(this);
    module<pyramidWarCtrl>().regularSeasonGetRankReq(
        gRegularSeasonRankReqType::RANGE,
        {{"startrank", window.startrank}, {"endrank", window.endrank}});
  }

  using pyramidRanking::initData;
  void initData(const Table& message) {
    // The search panel's answers come under the same message and are skipped here. So is an answer
    // after forgetRequest(), since its rows would no longer fit the held range.
    if (message["addData"]["pyramidBattleSearch"].isTrue() || !isWaiting_) return;
    VornDCloseLoading(this);
    isWaiting_ = false;
    myRank = message["info"]["myRank"].integer();
    topIndex = message["info"]["totalRank"].integer();
    // The new rows go behind the held ones after a pull towards bigger places and in front of them
    // otherwise. After a jump the held list is empty, so the direction makes no difference.
    const Table held = myListData, came = message["info"]["rankData"].table();
    myListData = Table();
    for (const Table& part :
         insertDataDirection2Big ? std::vector{held, came} : std::vector{came, held})
      for (const Value& row : part.values()) myListData.push(row);
    initView();
  }

  void initView() {
    showMyRank();
    showRows(myListData);
    // The pending jump is cleared as it is used. Otherwise the next pull would throw the player
    // back to the same place.
    if (ready2Jump != kNone) jumpTo(std::exchange(ready2Jump, kNone));
  }

  void scrollEventCallBack(ScrollEvent event) {
    // While the loading sign is up, the request may still be answered, so scrolling neither undoes
    // it nor starts another.
    if (VornDGetLoading(this)) return;
    forgetRequest();  // one that nobody has answered
    if (myListData.isEmpty()) return;
    if (event == ScrollEvent::BounceTop || event == ScrollEvent::BounceBottom)
      rangForward(event == ScrollEvent::BounceBottom);
  }

  // The next places at that end.
  void rangForward(bool isToBig) {
    // Remembered until the answer arrives, when initData() joins the rows on this side.
    insertDataDirection2Big = isToBig;
    RankRange& held = defaultRangTbl;
    if (isToBig && held.endrank >= topIndex) return void(VornDShowMsgTip(i18n("common_text_3416")));
    if (!isToBig && held.startrank <= 1) return;
    // Saved before the range is widened below, so that forgetRequest() can take back a widening
    // whose rows never came.
    before_ = {myListData, held};
    // With 51 to 100 held and 130 places in all, a pull to the bigger end asks for 101 to 130, and
    // one to the smaller end for 1 to 50. Both ends are cut to places that exist.
    const RankRange next =
        isToBig ? RankRange{held.endrank + 1, std::min(held.endrank + kWindow, topIndex)}
                : RankRange{std::max(held.startrank - kWindow, 1), held.startrank - 1};
    (isToBig ? held.endrank : held.startrank) = isToBig ? next.endrank : next.startrank;
    req4Info(next);
  }

  // An open request is undone first, so that before_ saves a range that matches its rows. The
  // emptied list makes req4Info() take over the new window. ready2Jump is set after
  // forgetRequest(), which may clear it.
  void gotoRank(int place) {
    forgetRequest();
    before_ = {myListData, defaultRangTbl};
    myListData = Table();
    ready2Jump = place;
    req4Info(rangFactory(place, topIndex));
  }

  void btnJumpClick() {
    // Text that isn't a number counts as 0 and is refused. Fractions are rounded up: 0.4 gives
    // place 1, and with 100 places 99.5 gives 100, while 100.5 is refused. So the rounded place
    // can't pass topIndex.
    const double written = parseNumber(page_->text()).value_or(0);
    if (!(written > 0 && written <= topIndex))
      return void(VornDShowMsgTip(i18n("common_text_3417")));
    const int place = int(std::ceil(written));
    page_->setText(std::to_string(place));
    gotoRank(place);
  }

  void btnMyRankClick() {
    // Without a rank the button does nothing. A rank behind the last place of the list gets a tip,
    // since there is no row to jump to.
    if (myRank <= 0) return;
    if (myRank > topIndex)
      return void(VornDShowMsgTip(i18n("common_text_3415", {{"num", topIndex}})));
    gotoRank(myRank);
  }

  void bind(const char* name, const char* title, Fn<void()> act) {
    Button& button = node().at<Button>(name);
    button.setTitle(i18n(title));
    VornDAutoSizeButtonText(&button, kTitle);
    bindClick(button, std::move(act));
  }

  int topIndex = PYRAMIDBATTLE_MAX_SHOW;  // the last place
  Table myListData;
  RankRange defaultRangTbl;  // the places that the rows are of
  bool insertDataDirection2Big = true;
  int ready2Jump = kNone;
  // The rows and their range as they were before the open request. They belong together and are
  // saved and restored as a pair.
  struct {
    Table rows;
    RankRange range;
  } before_;
  bool isWaiting_ = false;
  Child<TextField> page_{this, "TextField_page"};
  Child<Text> notice_{this, "Text_notice"};
};

VIEW_CLASS(pyramidBattleFieldRank);
VIEW_SAMPLE(pyramidBattleFieldRank, [] { return Args{}; });
