/*
 * Fills a panel with chat cells made from sample records, so that their looks can be compared
 * across skins, sides and kinds. The constructor first shows a turning page with a slider. A name
 * given to `initData` removes that page and calls the operation registered under the name. Most
 * tests then take the same path: a sample record gets its side from `setSide`, `makeCell` measures
 * it and builds the node, and `showColumn` lists the nodes in a scroll view. The side must be set
 * before the cell is made, because `makeCell` copies the direction for the column.
 */
#include "app/game/chat/chatRooms/chatTest.h"

#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/widgets/commonFramTitle.h"
#include "app/common/widgets/commonSlider.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/chat/chatNodeDef.h"
#include "app/constdef/textParserDef.h"
#include "app/facade/chat/chatFunctions.h"
#include "app/facade/chat/parsers/chatDataParser.h"
#include "app/facade/players/chatHeadNode.h"
#include "app/game/chat/chatRooms/cells/chatBubbleNode.h"
#include "app/game/chat/chatRooms/cells/chatMeasures.h"
#include "app/game/chat/chatRooms/cells/chatStatusNode.h"
#include "app/game/chat/chatRooms/chatTestSamples.h"
#include "app/state/chat/chatSkinRead.h"
#include "app/state/overall/textParser.h"
#include "engine/base/log.h"
#include "engine/effects/drawNode.h"
#include "engine/pictures/sprite.h"
#include "engine/scene/stage.h"
#include "engine/system/digest.h"
#include "engine/system/json.h"
#include "engine/widgets/scrollView.h"

VIEW_CLASS(chatTest, .layout = "commonTestView");
VIEW_OPERATION(chatTest, testPageTurn3DAnimation);
VIEW_OPERATION(chatTest, testAllBubbles);
VIEW_OPERATION(chatTest, testAllTextNodes);
VIEW_OPERATION(chatTest, testAllChatNodes);
VIEW_OPERATION(chatTest, testAudioNodes);
VIEW_OPERATION(chatTest, testAllRedPacketNodes);
VIEW_OPERATION(chatTest, testHeadNodes);
VIEW_OPERATION(chatTest, testNameNodes);
VIEW_OPERATION(chatTest, testDateAndSysTip);
VIEW_OPERATION(chatTest, testGroupNodes);
VIEW_OPERATION(chatTest, testAllGroupBubbles);
VIEW_OPERATION(chatTest, testParser);

VIEW_SAMPLE(chatTest, [] { return Args{}; });
// The phases pass an operation's name as text, so each name has to match one registered above.
VIEW_PHASE(chatTest, pageTurn, [] { return Args{"testPageTurn3DAnimation"}; });
VIEW_PHASE(chatTest, bubbles, [] { return Args{"testAllBubbles"}; });
VIEW_PHASE(chatTest, texts, [] { return Args{"testAllTextNodes"}; });
VIEW_PHASE(chatTest, emoticons, [] { return Args{"testAllChatNodes"}; });
VIEW_PHASE(chatTest, voices, [] { return Args{"testAudioNodes"}; });
VIEW_PHASE(chatTest, redPackets, [] { return Args{"testAllRedPacketNodes"}; });
VIEW_PHASE(chatTest, heads, [] { return Args{"testHeadNodes"}; });
VIEW_PHASE(chatTest, names, [] { return Args{"testNameNodes"}; });
VIEW_PHASE(chatTest, notices, [] { return Args{"testDateAndSysTip"}; });
VIEW_PHASE(chatTest, rows, [] { return Args{"testGroupNodes"}; });
VIEW_PHASE(chatTest, row, [] { return Args{"testAllGroupBubbles"}; });

using namespace chatTestSamples;

namespace {

// Turns 0 into 1 and 1 into 0, so the cells of a column alternate between the two sides.
int otherSide(int direction) { return (direction + 1) % 2; }

// The record is const, but its table is a shared handle: what is set through `fields` arrives in
// the caller's record.
void setSide(const ChatRecord& record, int direction, bool isRA, bool isDebug) {
  Table fields = record.table;
  fields.set("direction", direction);
  fields.set("isRA", isRA);
  fields.set("isDebug", isDebug);
  fields.set("textAlign", int(isRA ? Align::Right : Align::Left));
}

}  // namespace

void chatTest::ctor(const Args&) {
  extendedChild<commonFramTitle>(*this, "CCS_commonFramTitle_title")->setTitle("chatTest");
  testPageTurn3D();
}

void chatTest::initData(const Args& name) {
  // Without a name, the page made by the constructor stays.
  if (!name[0].isTrue()) return;
  clearPages();
  call(name[0].text());
}

// ---- a page that turns

PageTurn& chatTest::addPage(const char* frame) {
  // The picture is shown at half its size. The page gets 200 more in height than the picture,
  // while the outline below has just the picture's size.
  constexpr double kScale = 0.5, kRoom = 200;
  Ref<Sprite> picture = make<Sprite>(frame);
  picture->setAnchor(0, 0);
  picture->setScale(kScale);
  const Size shown{picture->width() * kScale, picture->height() * kScale};
  Ref<PageTurn> page = make<PageTurn>(Size{shown.width, shown.height + kRoom});
  page->setName("bg_activity");
  page->setPosition(320, 480);
  page->page().addChild(picture);
  node().addChild(page, 35);
  // Whatever a page test adds to the panel also goes into `pageParts_`, or `clearPages` would
  // leave it on the screen.
  pageParts_.push_back(page);

  Ref<DrawNode> outline = make<DrawNode>();
  // The yellow outline starts at the page's own position but lies at depth 2, behind the page at
  // 35. It stays in place while the page turns.
  outline->rectangle({320, 480, shown.width, shown.height}, {255, 255, 0});
  node().addChild(outline, 2);
  pageParts_.push_back(outline);
  return *page;
}

void chatTest::testPageTurn3D() {
  PageTurn& page = addPage("#bg_activity_03.png");
  Text* label = page.page().add(make<Text>(i18n("common_text_2731"), 18));
  label->setPosition(0, 150);
  label->setDepth(1);
  // One round takes 35 + 5 + 80 = 120 frames at 60 per second, so 2 seconds. The moving label
  // shows that the page's content stays live while it is bent.
  label->run(repeatForever(
      sequence({rotateTo(35 / 60.0, 36.5), rotateTo(5 / 60.0, 0), delay(80 / 60.0)})));
  // The front and the back are two pages at the same position, each drawn from one side only. They
  // look like one sheet because `setProgress` turns both alike.
  page.setSides(MeshNode::Sides::Front);
  pages_.push_back(&page);

  Handle<commonSlider> slider = createView<commonSlider>(ViewTarget("cityBuildSliderChange"));
  slider->node().setPosition(50, 150);
  node().addChild(slider.node(), 35);
  pageParts_.push_back(slider.node());
  constexpr double kLeast = 1, kMost = 255;
  // Maps the slider's range of 1 to 255 to a progress of 0 to 1: the value 128 gives 127 / 254 =
  // 0.5.
  slider->setSliderCallBack(
      [this](double value) { setProgress((value - kLeast) / (kMost - kLeast)); });
  slider->initData({.maxValue = kMost, .minValue = kLeast, .curValue = kLeast});
  testPageTurn3DBack();
  // Comes after the back was added to `pages_`, so that both sides start at the same tenth of the
  // turn.
  setProgress(0.1);
}

void chatTest::testPageTurn3DBack() {
  PageTurn& page = addPage("#bg_activity_06.png");
  page.setSides(MeshNode::Sides::Back);
  pages_.push_back(&page);
}

// This page turns by its own action and isn't entered in `pages_`, so `setProgress` leaves it
// alone. `addPage` has still noted it for `clearPages`.
void chatTest::testPageTurn3DAnimation() {
  PageTurn& page = addPage("#bg_activity_03.png");
  page.page().add(make<Text>(i18n("common_text_2731"), 18))->setPosition(0, 150);
  page.run(page.turn(6));
}

void chatTest::setProgress(double progress) {
  for (PageTurn* page : pages_) page->setProgress(progress);
}

// `pages_` holds plain pointers to nodes that `pageParts_` keeps alive, so the two lists must be
// emptied together. The slider is one of the parts and goes, too.
void chatTest::clearPages() {
  for (const Ref<Node>& part : pageParts_) part->removeFromParent();
  pageParts_.clear();
  pages_.clear();
}

// ---- cells

chatTest::Cell chatTest::makeCell(int nodeType, ChatRecord record) {
  Handle<chatBaseNode> cell = chatNodeFactory::createNode(nodeType);
  // The size is measured before `init`, so that the cell can be laid out from it. `record` is a
  // copy of the handle, so the measures belong to the caller's record as well.
  chatNodeFactory::measureSize(nodeType, record);
  cell->init(record);
  return {cell.node(), record.direction()};
}

void chatTest::showColumn(const std::vector<Cell>& cells, double fromEdge, double below) {
  constexpr double kTop = 10, kBelow = 20, kTitle = 80;
  // On low screens the list is shorter, so that it doesn't cover the title's close button.
  const Size room{640, std::min(800.0, Stage::get().display().height - kTitle - kBelow)};
  Ref<ScrollView> list = make<ScrollView>();
  list->setSize(room);
  list->setAnchor(0.5, 0);
  list->setPosition(320, kBelow);
  node().addChild(list, 1);
  double height = kTop;
  for (const Cell& cell : cells) height += cell.node->height();
  // The cells are placed downwards from `height`. Taking at least the room's height makes a short
  // column start at the top instead of the bottom.
  height = std::max(height, room.height);
  list->setInnerSize(Size{room.width, height + below});
  double offset = kTop;
  for (const auto& [cell, direction] : cells) {
    // A cell's position is its lower edge, so its own height is added first. In a column of 700, a
    // first cell of 60 is placed at 700 - 70 = 630 and leaves `kTop` above it.
    offset += cell->height();
    const bool isLeft = direction == gChatDirection::left;
    // Cells on the right are measured from the right edge: one that is 200 wide, with `fromEdge`
    // 100, starts at 640 - 100 - 200 = 340.
    cell->setPosition(isLeft ? fromEdge : room.width - fromEdge - cell->width(), height - offset);
    list->addChild(cell);
  }
  list->jumpToTop();
}

// `recordOf` makes the sample for one skin, so tests for different cells share this loop. The
// first cell is on the right, and the text is aligned to the right on both sides.
void chatTest::testSkins(int nodeType, ChatRecord (*recordOf)(int bubbleId), bool isDebug) {
  std::vector<Cell> cells;
  int direction = gChatDirection::right;
  for (int bubbleId : chatSkinRead::bubble_cfg()) {
    ChatRecord record = recordOf(bubbleId);
    setSide(record, direction, true, isDebug);
    cells.push_back(makeCell(nodeType, record));
    direction = otherSide(direction);
  }
  showColumn(cells, 100);
}

void chatTest::testAllBubbles() {
  std::vector<Cell> cells;
  int direction = gChatDirection::right;
  for (int bubbleId : chatSkinRead::bubble_cfg()) {
    ChatRecord record = getBubbleData(bubbleId);
    setSide(record, direction, true, true);
    // The bubble is created directly and not by `makeCell`, so nothing is measured: it takes the
    // sizes that `getBubbleData` has drawn.
    Handle<chatBubbleNode> bubble = createView<chatBubbleNode>();
    bubble->init(record);
    cells.push_back({bubble.node(), direction});
    direction = otherSide(direction);
  }
  showColumn(cells, 100, 0);
}

void chatTest::testAllTextNodes() { testSkins(gChatNodeType::text, &getTextNodeData, false); }
void chatTest::testAllChatNodes() { testSkins(gChatNodeType::emoticon, &getOneEmotionData, false); }
void chatTest::testAudioNodes() { testSkins(gChatNodeType::audio, &getOneAudioData, true); }
void chatTest::testAllRedPacketNodes() {
  testSkins(gChatNodeType::redpacket, &getOneRedPacketData, false);
}

void chatTest::testHeadNodes() {
  std::vector<Cell> cells;
  int direction = gChatDirection::right;
  // `direction` is captured by reference, so the sides go on alternating from the loop to the two
  // extra heads after it.
  auto add = [&](const ChatRecord& record) {
    setSide(record, direction, false, true);
    Handle<chatHeadNode> head = createView<chatHeadNode>();
    head->init(record.table);
    cells.push_back({head.node(), direction});
    direction = otherSide(direction);
  };
  for (int frame : chatSkinRead::avatarframe_cfg()) {
    ChatRecord record = getHeadData();
    record.avatarFrameId(frame);
    // Half of the heads wear nothing, given as 0, and the others wear one of 1 to 3.
    record.headWearId(evenOdds() ? int(Random::whole(1, 3)) : 0);
    record.alv(double(Random::whole(1, 5)));
    add(record);
  }
  ChatRecord ofAlliance = getHeadData(), withoutFrame = getHeadData();
  ofAlliance.allianceFlag(3);
  // The value is emptied in the table itself, which gives a head whose record has no frame at all.
  withoutFrame.table.set("avatarFrameId", {});
  add(ofAlliance);
  add(withoutFrame);
  showColumn(cells, 100, 0);
}

void chatTest::testNameNodes() {
  std::vector<Cell> cells;
  int direction = gChatDirection::right;
  // Only the number of frames is used here, as the number of names to show. `dressUp` chooses the
  // decorations itself.
  for (std::size_t i = 0; i < chatSkinRead::avatarframe_cfg().size(); ++i) {
    ChatRecord record = getNameData();
    dressUp(record);
    setSide(record, direction, false, true);
    cells.push_back(makeCell(gChatNodeType::name, record));
    direction = otherSide(direction);
  }
  showColumn(cells, 100, 0);
}

void chatTest::testDateAndSysTip() {
  // The date is placed at 400 and the system tip at 500, both centred on x = 320.
  double y = 400;
  for (auto [nodeType, record] :
       {std::pair{gChatNodeType::date, getDateData()}, {gChatNodeType::systip, getSysTipData()}}) {
    setSide(record, gChatDirection::left, false, true);
    Ref<Node> cell = makeCell(nodeType, record).node;
    cell->setAnchor(0.5, 0);
    cell->setPosition(320, y);
    node().addChild(cell, 2);
    y += 100;
  }
}

void chatTest::testGroupNodes() {
  using namespace gChatNodeType;
  constexpr int kTypes[] = {date,           systip,      group_text,      group_sys_text,
                            group_emoticon, group_audio, group_red_packet};
  std::vector<Cell> cells;
  int direction = gChatDirection::right;
  for (int bubbleId : chatSkinRead::avatarframe_cfg()) {
    // `wanted` only carries the skin and the kind. `getGroupNodeData` returns a new record with
    // the content that fits this kind.
    ChatRecord wanted;
    wanted.bubbleId(bubbleId);
    // Both bounds of the random number are possible results, hence the size minus 1.
    wanted.nodeType(kTypes[Random::whole(0, std::size(kTypes) - 1)]);
    ChatRecord record = getGroupNodeData(wanted);
    dressUp(record);
    setSide(record, direction, false, false);
    cells.push_back(makeCell(record.nodeType(), record));
    direction = otherSide(direction);
  }
  showColumn(cells, 40, 0);

  using namespace gChatNetStatus;
  double x = 40;
  // The -1 is no network status. It stands for the extra mark of an unread message, whose network
  // status is stored as 0.
  for (int status : {normal, sending, warn_sending, translating, -1}) {
    ChatRecord record;
    record.netStatus(std::max(status, 0));
    record.readStatus(status < 0 ? gChatReadStatus::unread : gChatReadStatus::normal);
    setSide(record, gChatDirection::left, false, true);
    Ref<Node> mark = makeCell(gChatNodeType::status, record).node;
    mark->setPosition(x, node().height() - 160);
    node().addChild(mark, 10);
    // The five marks are at 40, 150, 260, 370 and 480.
    x += 110;
  }
}

void chatTest::testAllGroupBubbles() {
  constexpr int kBubble = 15;
  ChatRecord wanted;
  wanted.bubbleId(kBubble);
  wanted.nodeType(gChatNodeType::group_text);
  ChatRecord record = getGroupNodeData(wanted);
  record.text("Hello");
  dressUp(record);
  setSide(record, gChatDirection::left, false, false);
  // The skin that is shown may differ from the chosen one, so the original id is stored before
  // `bubbleId` is replaced.
  record.oriBubbleId(kBubble);
  record.bubbleId(chatFunctions::getShowBubbleId(record).bubbleId);
  record.showBubbleId(record.bubbleId());
  ChatMeasures::of(record).contentSize = Size{83, 23};
  Cell cell = makeCell(record.nodeType(), record);
  // The node exists only after `makeCell`, so the record gets its link to it here, before the
  // table is logged.
  record.itemNode(cell.node->view<chatBaseNode>());
  showColumn({cell}, 40, 0);
  logNote(json::write(record.table));
}

// Shows nothing on the panel: both parsed texts go to the log. No phase leads here, only the
// operation's name.
void chatTest::testParser() {
  const Table soldier{{"trtype", gTextAttrType::soldierid}, {"trid", 403}};
  logNote(i18n("common_text_848", textParser::parseValues({{"army", soldier}})));
  auto plain = [](int number) { return Table{{"trtype", 1}, {"trvalue", number}}; };
  const Table notice{{"textType", gChatTextType::text_auto},
                     {"kingdomMsgType", gSystemNoticeKingdomMsgTypeDef::remains_war_score},
                     {"values", Table{{"minPoint", plain(1)}, {"winPoint", plain(5)}}}};
  logNote(chatDataParser::parseChatContentText(notice, false, {}));
}
