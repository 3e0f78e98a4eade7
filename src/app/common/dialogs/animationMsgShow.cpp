/*
 * Shows short notices that rise over the scene, fade and are removed. A message brings the data of
 * each notice to saveMsgList(), which sorts it by type: shown at once, started a short time after
 * the one before, or put in one of two lines that bring in one notice after another. A notice is a
 * copy of a hidden template in the layout, filled by the createNode functions and moved by a tab
 * that plays an action on it. Flags hold back the next waiting notice until a tab opens them
 * again, and tabMain() opens them all whenever it starts.
 */
#include "app/common/dialogs/animationMsgShow.h"

#include <algorithm>
#include <cmath>

#include "app/common/dialogs/tips.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/tabMachine/g_t.h"
#include "app/common/widgets/HtmlRichText.h"
#include "app/constdef/wholeDefine.h"
#include "engine/scene/action.h"
#include "engine/scene/stage.h"

VIEW_CLASS(animationMsgShow);
VIEW_SAMPLE(animationMsgShow, [] {
  // Replaces the main scene's own panel. The notices are sent at the end of the frame, when the
  // sample's panel is on screen.
  if (Node* other = Stage::get().scene()->find("animationMsgShow")) other->removeFromParent();
  Stage::get().atFrameEnd([] {
    const Table gains = Table::list({Table{{"iconSprite", "common_icon_gold.png"}, {"msg", 120}},
                                     Table{{"iconSprite", "common_icon_wood.png"}, {"msg", 4500}}});
    VornDShowMsgMultiTip("Octavia leads the alliance now");
    VornDShowMsgMultiTip(
        "Octavia helped with your Barracks", {},
        Table{{"type", "queue"}, {"node_type", gAniNodeType::text_pic}, {"help_num", 30}});
    VornDShowMsgMultiTip(
        "", {},
        Table{{"type", "queue"}, {"node_type", gAniNodeType::multi_pic}, {"MultiConfig", gains}});
  });
  return Args();
});

namespace {

constexpr double kTabletHeight = 920;  // notices rise less on screens up to this height
constexpr double kInWaitSeconds = 0.3;
constexpr double kGroupGap = 200;  // between pictures that are shown side by side
constexpr double kMostTextWidth = 500;
constexpr double kStripHeight = 36, kStripMargin = 140, kMostStripWidth = 640;
constexpr double kHelpIconScale = 0.4;
const Key kStrip("Image_1");

bool isTablet() { return Stage::get().display().height <= kTabletHeight; }
double middleX() { return Stage::get().display().width / 2; }
// Shortens movements on lower screens: a rise of 105 becomes 73.5 when the display is at most 920
// high.
double scaled(double distance) { return isTablet() ? distance * 0.7 : distance; }
// The heights at which notices start: a single notice, and a notice of a `Line`.
double baseY() { return Stage::get().display().height / 2 + (isTablet() ? 60 : 150); }
double lineY() { return Stage::get().display().height * 0.7; }

// ---- movements; `k` is the part of the time that has passed, the result the opacity, both 0 to 1

double appearing(double k) { return k; }
double fading(double k) { return 1 - k; }
double solid(double) { return 1; }
// The opacity follows half a sine wave: 0 at the start, 1 at half the time and 0 again at the end.
double comingAndGoing(double k) { return std::sin(M_PI * k); }

// A single value running from 0 to 1 drives both height and opacity. The height is set outright,
// so a y given to the node earlier is lost with the first step. The action refers to the node
// without owning it; it must run on that node or on one that doesn't outlive it.
Action fly(Node& node, double seconds, double fromY, double rise, Curve look) {
  return tween(seconds, 0, 1, [&node, fromY, rise, look](double way) {
    node.setY(fromY + rise * way);
    node.setOpacity(255 * look(way));
  });
}

// The easing acts on the shared value, so the opacity slows down together with the rise.
Action flyEased(Node& node, double seconds, double fromY, double rise, Curve look) {
  return fly(node, seconds, fromY, rise, look).eased(curve::quadEaseOut);
}

// Sinks a little and rests. Both parts begin together and the longer one decides the time, so with
// 1.5 the whole lasts 1.5 seconds, the 0.3 seconds of sinking included.
Action settle(double restSeconds) {
  return parallel({moveBy(0.3, {0, -scaled(5)}), delay(restSeconds)});
}

// Plays the action on the node; the tab ends when the action does.
Tab tabPlay(Node& node, const Action& action) {
  return {{"s1",
           [&node, action](Context& c) {
             node.run(sequence({action, c.ending()}));
           }},
          {"event", g_t::empty_event}};
}

// ---- notices of a `Line`

// How far a notice rises when it leaves, to make room for the next one.
double riseOf(const Node& node) {
  // Only notices with a strip as a direct child have a height of their own here; rows of pictures,
  // for instance, use the usual 36.
  const Node* strip = node.child(kStrip);
  return strip ? strip->height() : kStripHeight;
}

Tab tabMsgFlyIn(Node& node) {
  return tabPlay(node,
                 sequence({flyEased(node, 0.4, lineY(), scaled(105), appearing), settle(1.5)}));
}

Tab tabMsgFlyOut(Node& node) {
  return tabPlay(node, flyEased(node, 0.4, lineY() + scaled(100), riseOf(node), fading));
}

// Moves out a notice that the next one pushes away.
Tab tabMsgFlyOutByCollision(Node& node) {
  // Rises at full opacity first and then fades on the spot, with a rise of 0, which takes 0.8
  // seconds in all. The plain way out fades while it rises and takes 0.4.
  const double from = lineY() + scaled(100), rise = riseOf(node);
  return tabPlay(node, sequence({flyEased(node, 0.4, from, rise, solid),
                                 flyEased(node, 0.4, from + rise, 0, fading)}));
}

// ---- notices of each kind

Tab tabFlyInAndOut(Node& node) {
  const double top = baseY() + scaled(65);
  return tabPlay(node, sequence({flyEased(node, 0.4, baseY(), scaled(65), appearing), settle(0.5),
                                 flyEased(node, 0.4, top, 60, fading)}));
}

// Fades from the start while it rises, and is gone after one second.
Tab tabOnlyFlyIn(Node& node, double offsetY) {
  return tabPlay(node, flyEased(node, 1, baseY() + offsetY, scaled(100), fading));
}

Tab tabHelpFlyIn(Node& node) {
  // Rises evenly, without easing. It is brightest after 0.75 seconds, halfway up.
  return tabPlay(node, fly(node, 1.5, baseY(), scaled(250), comingAndGoing));
}

Tab tabFly(Node& node, const Value& aniShowType, double offsetY) {
  // A kind that is missing or unknown flies in, rests and flies out.
  if (aniShowType == gAniShowType::flyIn) return tabOnlyFlyIn(node, offsetY);
  if (aniShowType == gAniShowType::helpflyIn) return tabHelpFlyIn(node);
  return tabFlyInAndOut(node);
}

// ---- contents of notices

Text* label(const Ref<Node>& node, const char* name) {
  // Gives null both when no child has the name and when that child is no Text, so a template may
  // lack a label that setRichText() or setAmount() would fill.
  return dynamic_cast<Text*>(VornDGetChildByName(node.get(), name));
}

void setRichText(Text* label, const Value& markup) {
  if (label) VornDChangeTextToHtml(*label)->label().setText(markup.text());
}

void setAmount(const Ref<Node>& node, const Value& amount) {
  // The plus sign is added here, so callers pass the bare amount: 120 is shown as "+120".
  if (Text* text = label(node, "fnt_label_msg")) text->setText("+" + amount.text());
}

void setPicture(const Ref<Node>& node, const Value& frame, double scale) {
  Node* picture = VornDGetChildByName(node.get(), "Sprite_pic");
  // Without a frame name the template's own picture stays, at its own scale.
  if (!picture || !frame.isText()) return;
  picture->showFrame(frame.view());
  picture->setScale(scale);
}

void centreHelp(const Ref<Node>& msgNode) {
  VornDToCenter(VornDGetChildByName(msgNode.get(), "Node_rescue_station_sort"), 0, VornDFIsRA(),
                true);
}

}  // namespace

void animationMsgShow::ctor(const Args&) {
  useController = true;
  notAddToManager = true;
  node().setTouchEnabled(false);
  Node* root = node().child("ccsView");
  if (!root) return;
  // The children of the layout are templates. They stay hidden, and copyOf() makes its copies
  // visible.
  for (const Ref<Node>& pattern : root->children()) pattern->setVisible(false);
}

void animationMsgShow::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_ALLIANCE_HELP_MSG_TIP",
                  [this](const Table& m) { saveMsgList(m["msgData"].table()); });
}

// Resumes the notices that have waited since the panel left the screen.
Tab animationMsgShow::tabMain() {
  return {{"s1", [this](Context&) {
             // A notice or gate that was cut short may have left its flag closed, and its list
             // would then wait forever. The flags must be open before the calls below, which
             // otherwise return at once.
             helpList_.canShowMsg = queue_.canShowMsg = canShowInWaitMsg_ = true;
             showNext(helpList_);
             showNext(queue_);
             showNextInWait();
           }}};
}

void animationMsgShow::saveMsgList(const Table& msgData) {
  // Without a controller no tab can be started, and the notice is dropped, not kept for later.
  if (!c()) return;
  // A type other than the four below is ignored.
  const Value type = msgData["type"];
  if (type == "normal") {
    c()->call(tabShowMsg(msgData, msgData["extraParms"]["offsetY"].num()), "showMsg");
  } else if (type == "normalInWait") {
    msgDataInWait_.push_back(msgData);
    showNextInWait();
  } else if (type == "helpList" || type == "queue") {
    Line& line = type == "queue" ? queue_ : helpList_;
    // Added at the end and taken from the front, so notices appear in the order in which they
    // arrived. If the line is busy, showNext() does nothing now and the tab of the present notice
    // calls it later.
    line.waiting.push_back(msgData);
    showNext(line);
  }
}

// ---- single notices, and notices that start shortly after each other

Tab animationMsgShow::tabShowMsg(const Table& msgData, double offsetY) {
  const Ref<Node> msgNode = createNode(msgData);
  msgNode->setPosition(middleX(), baseY() + offsetY);
  // Invisible until the movement sets the opacity, so that it doesn't flash up when it is added.
  msgNode->setOpacity(0);
  // The tab holds the notice by Ref, because tabFly() and its actions work with a plain reference
  // to it. The notice is added in the first step and taken off the panel in "final".
  return {{"s1",
           [this, msgNode, offsetY, how = msgData["extraParms"]["aniShowType"]](Context& c) {
             node().addChild(msgNode);
             c.call(tabFly(*msgNode, how, offsetY), "s2");
           }},
          {"final", [msgNode](Context&) { msgNode->removeFromParent(); }}};
}

// Starts the first waiting notice and closes the gate for 0.3 seconds. The gate doesn't wait for
// the notice to finish, so several can be on screen together: three that arrive at once start at
// about 0, 0.3 and 0.6 seconds.
void animationMsgShow::showNextInWait() {
  if (!canShowInWaitMsg_ || msgDataInWait_.empty()) return;
  // Copied before the erase, which would leave a reference to the first item dangling.
  const Table msgData = msgDataInWait_.front();
  msgDataInWait_.erase(msgDataInWait_.begin());
  canShowInWaitMsg_ = false;
  c()->call(tabShowMsg(msgData, 0), "showMsgInWait");
  const Tab gate{{"s1", [](Context& c) { c.call(g_t::delay(kInWaitSeconds), "s2"); }},
                 {"s3", [this](Context&) {
                    // Opened before the next try. When nothing waits, the flag stays open and the
                    // next notice to arrive is shown without delay.
                    canShowInWaitMsg_ = true;
                    showNextInWait();
                  }}};
  c()->call(gate, "gate");
}

// ---- notices of a `Line`

void animationMsgShow::showNext(Line& line) {
  // At most one notice of a line is flying in or resting. The flag is closed here and opened by
  // tabShowInLine() once that part is over.
  if (!line.canShowMsg || line.waiting.empty()) return;
  const Table msgData = line.waiting.front();
  line.waiting.erase(line.waiting.begin());
  line.canShowMsg = false;
  // The two lines differ in content: the help line shows only a text and heeds `offsetY`, while
  // the queue takes the kind of node from `extraParms` and has no offset.
  const bool isHelp = &line == &helpList_;
  const Ref<Node> msgNode = isHelp ? createMsgNode(msgData["msg"]) : createNode(msgData);
  const double offsetY = isHelp ? msgData["extraParms"]["offsetY"].num() : 0;
  c()->call(tabShowInLine(line, msgNode, offsetY), "show1");
}

Tab animationMsgShow::tabShowInLine(Line& line, const Ref<Node>& msgNode, double offsetY) {
  // The offset sits on a parent node, because the movements set the notice's own y outright and
  // would wipe it out.
  const Ref<Node> holder = make<Node>();
  holder->setY(offsetY);
  holder->addChild(msgNode);
  msgNode->setX(middleX());
  msgNode->setOpacity(0);
  return {{"s1",
           [this, holder, msgNode](Context& c) {
             node().addChild(holder);
             c.call(tabMsgFlyIn(*msgNode), "s2");
           }},
          {"s3",
           [this, &line, msgNode](Context& c) {
             // Reached when the notice has flown in and rested, about 1.9 seconds after its start.
             // The flag has to be open before showNext(), or the next notice would not start while
             // this one leaves. `line` is a member of the panel, which is why the tab can keep a
             // reference to it.
             line.canShowMsg = true;
             showNext(line);
             c.call(
                 line.waiting.empty() ? tabMsgFlyOut(*msgNode) : tabMsgFlyOutByCollision(*msgNode),
                 "s4");
           }},
          {"final", [holder](Context&) { holder->removeFromParent(); }}};
}

// ---- nodes of notices

// Copies a template. Searches the layout only, because notices on screen have the same names as
// their templates.
Ref<Node> animationMsgShow::copyOf(const char* templateName) const {
  Ref<Node> copy = node().at("ccsView").at(templateName).clone();
  copy->setVisible(true);
  // Drops the template's place in the layout; the caller then positions the notice as a whole.
  copy->setPosition(0, 0);
  return copy;
}

Ref<Node> animationMsgShow::createNode(const Table& msgData) const {
  const Value msg = msgData["msg"], icon = msgData["iconSprite"], extra = msgData["extraParms"];
  // A notice without a known `node_type` falls to the default and is shown as text.
  switch (extra["node_type"].integer()) {
    case gAniNodeType::pic:
      return createNode_pic(icon, msg);
    case gAniNodeType::multi_pic:
      return createNode_multi_pic(extra["MultiConfig"].table());
    case gAniNodeType::text_pic:
      return createNode_text_pic(msg, extra["help_num"]);
    case gAniNodeType::help_tip:
      return createNode_help_tip(msg, extra["help_num"], icon);
    default:
      return createNode_text(msg);
  }
}

// The simplest notice: unlike createNode_text(), it neither fits the text to a width nor sizes a
// strip.
Ref<Node> animationMsgShow::createMsgNode(const Value& msg) const {
  const Ref<Node> msgNode = copyOf("Node_msg");
  setRichText(label(msgNode, "Text_des"), msg);
  return msgNode;
}

Ref<Node> animationMsgShow::createNode_text(const Value& msg) const {
  const Ref<Node> msgNode = copyOf("Node_text");
  Text* text = label(msgNode, "Text_des");
  setRichText(text, msg);
  // The text has to be set and fitted before it is measured for the strip. A width of 300 gives a
  // strip of 300 + 140 = 440, and from 500 on the strip stays at 640.
  VornDAutoScaleLabel(text, kMostTextWidth);
  const double width = std::min(text->width() + kStripMargin, kMostStripWidth);
  msgNode->at(kStrip).setSize(width, kStripHeight);
  return msgNode;
}

Ref<Node> animationMsgShow::createNode_pic(const Value& iconSprite, const Value& msg) const {
  const Ref<Node> msgNode = copyOf("Node_pic");
  setPicture(msgNode, iconSprite, 1);
  setAmount(msgNode, msg);
  // Comes last, because the picture and the amount both affect how wide the notice is.
  VornDToCenter(msgNode.get(), 0);
  return msgNode;
}

Ref<Node> animationMsgShow::createNode_multi_pic(const Table& entries) const {
  const Ref<Node> row = make<Node>();
  // Each entry becomes a complete picture notice, centred in itself, and the row then spreads them
  // 200 apart around the middle. An empty list gives an empty row.
  for (const Value& entry : entries.values())
    row->addChild(createNode_pic(entry["iconSprite"], entry["msg"]));
  VornDToCenter(row.get(), kGroupGap);
  return row;
}

// A notice about help: a text, and the amount that the player has gained by it.
Ref<Node> animationMsgShow::createNode_text_pic(const Value& msg, const Value& number) const {
  const Ref<Node> msgNode = copyOf("Node_rescue_station");
  setRichText(label(msgNode, "Text_help_tip"), msg);
  setAmount(msgNode, number);
  centreHelp(msgNode);
  return msgNode;
}

// Like `createNode_text_pic`, with another picture.
Ref<Node> animationMsgShow::createNode_help_tip(const Value& msg, const Value& number,
                                                const Value& iconSprite) const {
  const Ref<Node> msgNode = createNode_text_pic(msg, number);
  // The picture is made smaller than in createNode_pic(), at 0.4 of its size.
  setPicture(msgNode, iconSprite, kHelpIconScale);
  // Centred a second time, because the new picture can change the width that createNode_text_pic()
  // went by.
  centreHelp(msgNode);
  return msgNode;
}
