// The playoffs' knockout rounds: a page for each of the four groups.
#include <algorithm>
#include <cmath>
#include <map>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/widgets/commonScrollIndicatorNumber.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/facade/native/userSDKManager.h"
#include "app/game/wars/pyramidPlayoffs/pyramidPlayoffsGroupNode.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "engine/scene/action.h"
#include "engine/scene/touch.h"
#include "engine/widgets/scrollView.h"

namespace {

constexpr int kPages = 4;
constexpr double kPageHeight = 900, kDots = 50;
// kMiddle is half of kWidth: a page rests at x = 320 and moves by a full 640 when it is turned.
constexpr double kTurn = 0.2, kMiddle = 320, kWidth = 640;
// A swipe must cover more than kSwipe sideways and stray less than kStray up or down.
constexpr double kSwipe = 30, kStray = 100;

pyramidWarCtrl& war() { return module<pyramidWarCtrl>(); }

// Pages count from 1 and groups are letters: page 1 is "A", page 4 is "D".
std::string keyOf(int page) { return std::string(1, char('A' + page - 1)); }

}  // namespace

// Shows one group at a time. Pages are built on their first visit and kept in groupNodes; a swipe
// goes through touchPanelClick() to turnPage(), which slides the old page out and the new one in.
class pyramidPlayoffsView : public basePanel {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("common_text_3301"));
    bindClick(*rule_, [] {
      userSDKManager::showFAQSection(userSDKManager::FAQSectionType::PYRAMID_BATTLE);
    });
    bindClick(*price_, [] { openPanel("pyramidPlayoffsPriceView"); });
    node().at("Panel_touch").onTouch([this](const Touch& touch) { touchPanelClick(touch); });

    // Opens on the own alliance's group by reversing keyOf(): 'C' - 'A' + 1 = 3. An alliance
    // without a group starts on page 1.
    const auto own = war().findPostSeasonKnockoutGroup(module<allianceMgr>().getOwnAid());
    curPageNum = own ? (*own)[0] - 'A' + 1 : 1;
    // Has to be set before the first getGroupNode(), which uses it to place the page vertically.
    scrollHeigh = std::max(list_->height(), kPageHeight);
    list_->setInnerSize({list_->width(), scrollHeigh});
    list_->jumpToTop();
    curGroupNode = getGroupNode(curPageNum);
    curGroupNode->node().setPosition(kMiddle, scrollHeigh / 2);
    pagePoint = createView<commonScrollIndicatorNumber>(&node().at("Node_pagePoint"));
    pagePoint->initData(
        ScrollIndicatorData{.count = kPages, .intervalWidth = kDots, .begin = curPageNum});
  }

  void onMessageListener() override {
    VornDAddMessages(
        this, {"MESSAGE_SERVER_PYRAMIDBATTLE_MAINSTATECHANGE", "MESSAGE_ALLIANCE_JOIN_FRESH"},
        [this](const Table&) {
          // Hidden pages are updated too, because turning back to one shows it again without
          // refilling it.
          for (auto& [page, group] : groupNodes) group->updateView();
        });
    listenForAlliance(*this);
  }

 private:
  Handle<pyramidPlayoffsGroupNode> getGroupNode(int page) {
    // try_emplace finds the page or adds an empty slot in one step. A new slot is filled below
    // through the same iterator.
    auto [place, isNew] = groupNodes.try_emplace(page);
    if (!isNew) return place->second;
    Ref<Node> made = VornDCreateCSBNode("pyramidPlayoffsGroupNode");
    made->setAnchor(0.5, 0.5);
    // At x = -960 a new page waits out of view until the caller places it.
    made->setPosition(-1.5 * kWidth, scrollHeigh / 2);
    list_->addChild(made);
    place->second = createView<pyramidPlayoffsGroupNode>(made);
    place->second->fillBlockInfo(war().getPostSeasonKnockoutMatchInfo(keyOf(page)), keyOf(page));
    return place->second;
  }

  void touchPanelClick(const Touch& touch) {
    // Only the end of a touch counts, so one swipe turns at most one page.
    if (touch.phase != TouchPhase::Ended && touch.phase != TouchPhase::Canceled) return;
    // Start minus end, so dx is positive when the finger moved left.
    const double dx = touch.begin.x - touch.at.x, dy = touch.begin.y - touch.at.y;
    if (std::fabs(dx) <= kSwipe || std::fabs(dy) >= kStray) return;
    // A swipe to the left means the next page, or the previous one in right-to-left languages,
    // where the comparison flips the result.
    turnPage((dx > 0) != VornDFIsRA() ? 1 : -1);
  }

  // Turns to the next page (1) or the previous one (-1). In right-to-left languages the pages come
  // in from the other side.
  void turnPage(int direction) {
    // Swipes during a slide are dropped, since curGroupNode still names the outgoing page until
    // the slide has ended.
    if (!isTurnning) return;
    curPageNum = std::clamp(curPageNum + direction, 1, kPages);
    pagePoint->setCurLight(curPageNum);
    Handle<pyramidPlayoffsGroupNode> next = getGroupNode(curPageNum);
    // At either end the clamp leaves the number unchanged: page 4 plus 1 is still 4. This return
    // must stay ahead of the lock below, because only a finished slide releases it.
    if (next.get() == curGroupNode.get()) return;
    isTurnning = false;
    // Turning forward left to right, way is 640: the new page slides from 960 to 320 and the old
    // one from 320 to -320. Right to left, the signs swap.
    const double way = (VornDFIsRA() ? -direction : direction) * kWidth;
    const double y = scrollHeigh / 2;
    // A page visited before was hidden at the end of its last slide.
    next->node().setVisible(true);
    next->node().setPosition(kMiddle + way, y);
    next->node().run(moveTo(kTurn, {kMiddle, y}));
    // When the slide ends, the old page is hidden before curGroupNode is replaced; the other way
    // round, the new page would vanish.
    curGroupNode->node().run(sequence({moveTo(kTurn, {kMiddle - way, y}), own([this, next] {
                                         curGroupNode->node().setVisible(false);
                                         curGroupNode = next;
                                         isTurnning = true;
                                       })}));
  }

  bool isTurnning = true;  // whether the page can be turned
  std::map<int, Handle<pyramidPlayoffsGroupNode>> groupNodes;
  int curPageNum = 1;
  Handle<pyramidPlayoffsGroupNode> curGroupNode;
  Handle<commonScrollIndicatorNumber> pagePoint;
  double scrollHeigh = 0;
  Child<ScrollView> list_{this, "Top_Size_ScrollView_content"};
  Child<Button> rule_{this, "Button_rule"}, price_{this, "Button_price"};
};

VIEW_CLASS(pyramidPlayoffsView);

namespace {

Args in(int allianceState, int round) {
  // Lets the samples differ only in the alliance's state and the round.
  war().setPlayoffs(gPostSeasonState::WAIT_APPLY_NEXT, allianceState, round);
  return {};
}

}  // namespace

VIEW_SAMPLE(pyramidPlayoffsView, [] { return in(gPostSeasonAllianceState::RUNNING, 3); });
VIEW_PHASE(pyramidPlayoffsView, begin, [] {
  war().setPlayoffs(gPostSeasonState::APPLY_ING, gPostSeasonAllianceState::NOT_APPLY, 1);
  return Args{};
});
VIEW_PHASE(pyramidPlayoffsView, decided, [] { return in(gPostSeasonAllianceState::FINISH, 3); });
