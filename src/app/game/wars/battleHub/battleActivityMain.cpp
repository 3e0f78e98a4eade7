/*
 * Runs a carousel of battle activities in which a position, counted from 1, ties together an entry
 * of dataList, a slot with its button, and a page in innerPages. setDataList builds all three;
 * initData calls it if the list is still empty, then selects the starting position. Taps and
 * arrows ask switcher_ to turn. Its events return through onEllipseSwitchToTargetPos, which slides
 * the pages and, on arrival, has reached() update curIndex, the title, the effects and the page.
 */
#include "app/game/wars/battleHub/battleActivityMain.h"

#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/services/sound.h"
#include "app/common/tabMachine/context.h"
#include "app/constdef/uiGroupIDDefine.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/state/base/soundFileRead.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "engine/scene/secondTap.h"
#include "engine/scene/stage.h"

VIEW_CLASS(battleActivityMain);
VIEW_OPERATION(battleActivityMain, setDataList);
VIEW_OPERATION(battleActivityMain, switchToPyramidBattle);
VIEW_OPERATION(battleActivityMain, switchToDevilValley);
VIEW_OPERATION(battleActivityMain, btnSwithToRemainsWar);
VIEW_SAMPLE(battleActivityMain, [] { return Args{1}; });
VIEW_PHASE(battleActivityMain, comingSoon, [] { return Args{2}; });
VIEW_PHASE(battleActivityMain, fighting, [] {
  module<pyramidWarCtrl>().setState(gRegularSeasonState::WAIT_APPLY_NEXT,
                                    gRegularSeasonAllianceState::RUNNING);
  return Args{1};
});

namespace {

constexpr int kLeastActivities = 3;
constexpr double kTall = 1136, kPageDesign = 1236;
constexpr double kPageWidth = 640;
constexpr double kTapSeconds = 0.3;
constexpr const char *kButton = "activityBtn", *kPage = "activityContentNode";
constexpr const char* kComingSoon = "battleActivityComingSoon";
enum SwitchSound { Arrived = 1, ArrivedAtClosed = 2, Turned = 3 };

void playSwitch(SwitchSound sound) {
  VornDPlaySound(soundFileRead::getBattleActivitySwitchSound(sound));
}

double screenHeight() { return Stage::get().display().height; }

}  // namespace

void battleActivityMain::ctor(const Args&) {
  isHideCurrentSceneView = true;
  isHidePrePanel = true;
  initUi();
  bindClick(node().at("Button_Left"), [this] { turn(-1); });
  bindClick(node().at("Button_Right"), [this] { turn(1); });
  switcher_ = createView<ellipseSwitchNode>(&node().at("Node_Switcher"));
  switcher_->setHandler([this](int event, int index, const ellipseSwitchNode::Place& place) {
    onEllipseSwitchToTargetPos(event, index, place);
  });
  switcher_->setTouchPanel(Value(touchArea_.get()));
  template_->setVisible(false);
  pages_->setPosition(0, 0);
  VornDCreatAnimation("battleActivityMain", &node());
}

void battleActivityMain::initUi() {
  node().at("Node_Group").setGroupID(gBattleActivityMainUIDef::TopLayerGroupId);
  bindClick(asCloser(node().at("Button_Return")), [this] { closePanel(); });
}

void battleActivityMain::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_HC_WARSTATE_CHANGE", [this](const Table&) {
    // setDataList may lower curIndex, so the title and the turn come after it. The effects are
    // cleared before the centre button's starts, because newly made buttons start theirs too.
    setDataList(battleActivityListModule::getBattleActivityDataList());
    initTitle();
    switcher_->switchIndexToCenter(curIndex);
    removeAllButtonEffect();
    playCenterButtonEffect();
  });
}

void battleActivityMain::onEnterPanel() { module<pyramidWarCtrl>().resetCacheData(); }

// Null means that curIndex has no entry. The pointer leads into dataList, so it is no longer valid
// once setDataList refills the list.
const BattleActivity* battleActivityMain::current() const {
  return curIndex >= 1 && curIndex <= int(dataList.size()) ? &dataList[curIndex - 1] : nullptr;
}

// ---- the activities

BattleActivity battleActivityMain::filler(int position) const {
  // With an empty list, position 1 is a filler too and shares the pictures of position 3.
  const bool isSecond = position == 2;
  return Table{{"ctrlName", ""},
               {"eventState", 0},
               {"eventName", "common_text_1036"},
               {"buttonIcon", isSecond ? "kuafu_huodong2.png" : "kuafu_huodong3.png"},
               {"pageNode", kComingSoon},
               {"isComingsoon", true},
               {"bannerCcs", isSecond ? "battlActivityBanner_2" : "battlActivityBanner_3"}};
}

void battleActivityMain::setDataList(const Table& list) {
  // One activity gives three positions, with fillers at 2 and 3; four activities need no filler.
  const int count = std::max(kLeastActivities, list.size());
  dataList.clear();
  for (int i = 1; i <= count; ++i) {
    dataList.push_back(i <= list.size() ? BattleActivity(list[i]) : filler(i));
    // The id is the entry's position, which switchTo later uses as curIndex.
    dataList.back().id(i);
  }
  // Done before the pages are built, because tellPage compares positions with curIndex. Going from
  // five entries to three turns a curIndex of 5 into 3.
  curIndex = std::min(curIndex, count);
  switcher_->setEllipseNodeCount(count);
  while (int(innerPages.size()) > count) {
    innerPages.back()->removeFromParent();
    innerPages.pop_back();
  }
  // The order matters: initSinglePage adds at most one container per call, so the pages before a
  // position must exist already.
  for (int i = 1; i <= count; ++i) initSingleEllipseNodeBtn(i);
  touchArea_->setTouchEnabled(count > 1);
}

void battleActivityMain::initData(const Args& index) {
  if (dataList.empty()) setDataList(battleActivityListModule::getBattleActivityDataList());
  // A missing index counts as 1, and one outside the list, such as 5 with three entries, also
  // falls back to 1.
  const int position = index[0].integer(1);
  curIndex = position >= 1 && position <= int(dataList.size()) ? position : 1;
  initTitle();
  switcher_->switchIndexToCenter(curIndex);
  playCenterButtonEffect();
}

void battleActivityMain::initTitle() {
  if (current()) setChildText(node(), "Text_Title", i18n(current()->eventName()));
}

// The slot must already hold its button, which is why removeAllButtonEffect checks for it first.
battleActivitySingleButton& battleActivityMain::buttonOf(int position) const {
  return switcher_->getEllipseNodeByIndex(position)->at(kButton).as<battleActivitySingleButton>();
}

void battleActivityMain::initSingleEllipseNodeBtn(int position) {
  const BattleActivity& entry = dataList[position - 1];
  Node& slot = *switcher_->getEllipseNodeByIndex(position);
  // A slot keeps its button when the list is set again and just gets new data. The click handler
  // captures the position, not the entry, so it stays right after such a change.
  if (!slot.child(kButton)) {
    auto button = createView<battleActivitySingleButton>();
    button->node().setName(kButton);
    button->node().setPosition(0, 0);
    // Low screens shrink the button in proportion: a height of 960 gives about 0.85.
    if (screenHeight() < kTall) button->node().setScale(screenHeight() / kTall);
    slot.addChild(button.node(), -1);
    button->getButton().setTag(position);
    bindClick(button->getButton(), [this, position] {
      switcher_->switchIndexToCenter(position, false, kTapSeconds);
      if (position == curIndex) playCenterButtonEffect();  // the button may already be at the front
    });
    button->setActityDispaly(entry);
    button->playEffect();
  }
  buttonOf(position).setActityDispaly(entry);
  initSinglePage(position);
}

// ---- the pages

basePanel* battleActivityMain::pageOf(int position) const {
  if (position < 1 || position > int(innerPages.size())) return nullptr;
  Node* page = innerPages[position - 1]->at("Node_Content").child(kPage);
  return page ? page->view<basePanel>() : nullptr;
}

// Creates the page for the activity at `position`, unless the page there already has its class.
void battleActivityMain::initSinglePage(int position) {
  const BattleActivity& entry = dataList[position - 1];
  if (position > int(innerPages.size())) {
    Ref<Node> container = template_->clone();
    container->setVisible(true);
    container->setAnchor(0, 0);
    container->setPosition(0, 0);
    container->setTag(position);
    pages_->addChild(container);
    innerPages.push_back(container);
  }
  Node& content = innerPages[position - 1]->at("Node_Content");
  basePanel* old = pageOf(position);
  // A page of the same class keeps its state and isn't given the entry here; reached() does that
  // on arrival. Coming-soon pages share one class but differ in banner, so they are built anew.
  if (old && old->className() == entry.pageNode() && entry.pageNode() != kComingSoon) return;
  content.removeAllChildren();
  // Pages shrink against 1236, not 1136: a height of 960 gives about 0.78, while 1136 and above
  // give 1.
  const double height = screenHeight(), scale = height < kTall ? height / kPageDesign : 1;
  content.setScale(scale);
  content.setY(height - pageDrop(scale));
  Handle<basePanel> page = VornDCreatePanel(entry.pageNode());
  Node& shown = page->node();
  shown.setName(kPage);
  // Anchored at the top centre, the page hangs down from the content node, whose y is the screen
  // height less pageDrop.
  shown.setAnchor(0.5, 1);
  shown.setPosition(0, 0);
  shown.setTouchEnabled(false);  // lets drags beside its buttons turn the carousel
  placePage(shown);
  content.addChild(page.node());
  // Has to follow setName and addChild, since tellPage finds the page through pageOf.
  tellPage(position);
}

void battleActivityMain::tellPage(int position) {
  basePanel* page = pageOf(position);
  const BattleActivity& entry = dataList[position - 1];
  // An entry goes only to a page of the class it names. The page then hears whether it is at the
  // front, if it has that operation.
  if (!page || page->className() != entry.pageNode()) return;
  page->initData({entry});
  const char* operation = position == curIndex ? "dealPageForcused" : "dealPageNotForcused";
  if (page->has(operation)) page->call(operation);
}

// ---- the carousel

void battleActivityMain::onEllipseSwitchToTargetPos(int event, int index,
                                                    const ellipseSwitchNode::Place& place) {
  using namespace EllipseSwitchEvent;
  if (event == reachTargetPos) return reached(index);
  if (event == beganMoveTargetPos) return removeAllButtonEffect();
  // The slot count is set before the pages are added, so a slot may not have its page yet.
  if (index > int(innerPages.size())) return;
  // A posFactor of 0 puts the page at x 0, and 0.5 puts it at 320, half a page width.
  innerPages[index - 1]->setX(place.posFactor * kPageWidth);
  innerPages[index - 1]->setVisible(!place.isOutOfThreshold);
}

void battleActivityMain::reached(int index) {
  // Set first, because the title, the button effect, current() and tellPage all read it.
  curIndex = index;
  initTitle();
  playCenterButtonEffect();
  if (!current()) return;
  const bool isOpen = !current()->isComingsoon();
  if (isOpen)
    VornDCreatAnimation("battleActivityBottomBgLight", &node().at("battleActivityBottomBgLight"),
                        false);
  playSwitch(isOpen ? Arrived : ArrivedAtClosed);
  tellPage(index);
  onPageSwitchToCenter(*current());
}

void battleActivityMain::playCenterButtonEffect() { buttonOf(curIndex).playEffect(); }

void battleActivityMain::removeAllButtonEffect() {
  for (int i = 1; i <= int(dataList.size()); ++i)
    if (switcher_->getEllipseNodeByIndex(i)->child(kButton)) buttonOf(i).removeEffect();
}

void battleActivityMain::turn(int by) {
  playSwitch(Turned);
  const int count = int(dataList.size());
  // Adding count keeps the left side of % from going negative. With three entries, left from 1
  // gives (0 - 1 + 3) % 3 + 1 = 3, and right from 3 gives 1. curIndex itself changes on arrival.
  switcher_->switchIndexToCenter((curIndex - 1 + by + count) % count + 1);
}

// ---- jumps

void battleActivityMain::switchTo(std::string_view ctrlName, bool setsTitle) {
  // If no entry has this ctrlName, the carousel stays where it is. curIndex is set before the
  // turn, so initTitle can use it at once.
  for (const BattleActivity& entry : dataList) {
    if (entry.ctrlName() != ctrlName) continue;
    curIndex = entry.id();
    switcher_->switchIndexToCenter(curIndex, true);
    if (setsTitle) initTitle();
  }
}

Tab battleActivityMain::tabSwitchTo(std::string_view ctrlName) {
  // The name is copied into a string because the step may run after the caller's view has ended.
  return {{"s1", [this, name = std::string(ctrlName)](Context&) { switchTo(name, false); }}};
}

Node* battleActivityMain::gameGuide_getTarget(std::string_view itemName, const Table&) {
  // Only two of the names give a node: "newTrailStart" asks the trial page for its target, and
  // "Button_newTrailStart" gives the button at position 2. "jumpTo_remains" turns the carousel and
  // returns null.
  if (itemName == "newTrailStart") {
    for (int i = 1; i <= int(innerPages.size()); ++i)
      if (basePanel* page = pageOf(i); page && page->className() == "newTrialMainView")
        return page->gameGuide_getTarget("");
  } else if (itemName == "jumpTo_remains") {
    for (const BattleActivity& entry : dataList)
      if (entry.ctrlName() == "remainsTeamCtrl") switcher_->switchIndexToCenter(entry.id(), true);
  } else if (itemName == "Button_newTrailStart" && dataList.size() >= 2) {
    return &buttonOf(2).getButton();
  }
  return nullptr;
}
