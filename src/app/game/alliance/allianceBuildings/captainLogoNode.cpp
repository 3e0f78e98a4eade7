/*
 * Opens and closes the tip at a captain's mark, and leads from the tip to the garrison's details.
 * A tap on the mark doesn't open the tip directly but sends a message that other marks can hear
 * too, so it can also close a tip of theirs. A tap on the tip starts tabOpenDetail, which requests
 * the captain's war bonuses and opens a panel with them. The setters must have supplied the
 * captain, march, mass and heroes by then, because the panel gets whatever is stored.
 */
#include "app/game/alliance/allianceBuildings/captainLogoNode.h"

#include <algorithm>

#include "app/common/dialogs/tipPlacement.h"
#include "app/common/language/i18n.h"
#include "app/common/language/markupText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/panels/panelFactory.h"
#include "app/facade/army/warBonusUser.h"
#include "app/state/player/lordInfoCtrl.h"

VIEW_CLASS(captainLogoNode);
VIEW_SAMPLE(captainLogoNode, [] { return Args{}; });

namespace {

// The tip that opens when the player taps the captain's mark.
class captainTip : public View {};

// Tags the messages of this kind of tip: openTip passes it to the alignment helper, and
// onMessageListener holds a tip open only for messages that carry it.
constexpr const char* kGroup = "captainLogoNode";
constexpr const char* kGreen = "#006401";

VIEW_CLASS(captainTip, .isPart = true);

}  // namespace

void captainLogoNode::ctor(const Args&) {
  useController = true;
  node().at("Node_tip").setVisible(false);
  bindCellTap(*leader_, [this] {
    VornDSendMessage("MESSAGE_UI_COMMON_SKILL_TIP",
                     {{"item", Value(&node())}, {"groupTag", kGroup}});
  });
  leader_->setSwallowsTouches(true);
}

void captainLogoNode::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_UI_COMMON_SKILL_TIP", [this](const Table& message) {
    const bool isOwn = message["item"].object() == &node();
    if (tip_) {
      // While the tip is open, every touch on the screen sends this message. Touches on the mark
      // and the tip don't close the tip here, because they have handlers of their own.
      const Point at{message["x"].num(), message["y"].num()};
      // A message from the mark itself is not held, so a second tap closes the tip that the first
      // one opened.
      const bool isHeld = !isOwn && message["groupTag"] == kGroup &&
                          (leader_->hits(at) || tip_->at("Image_bg").hits(at));
      if (!isHeld) tip_->removeFromParent(), tip_ = {};
    } else if (isOwn) {
      openTip();
    }
  });
}

void captainLogoNode::openTip() {
  const Node& pattern = node().at("Node_tip");
  Ref<Node> tip = pattern.clone();
  tip->setVisible(true);
  std::string text = i18n("ZYM_common_text_4946");
  // The link to the details is added only if there is a captain to ask about; openDetail makes the
  // same check.
  if (!uid_.isNothing())
    text += " " + VornDWrapHtmlTagByStyle(i18n("ZYM_common_text_4969"),
                                          Table{{"color", kGreen}, {"u", true}});
  Text& label = tip->at<Text>("Text_tip");
  const double least = label.height();
  label.setMarkup(true);
  label.setText(text);
  // The label doesn't go below its layout height, and the background grows by the same amount: if
  // 40 becomes 64, both gain 24.
  const double height = std::max(least, VornDGetAutoHeightLabelNew(label, label.width(), true));
  label.setSize({label.width(), height});
  Node& ground = tip->at("Image_bg");
  ground.setSize(ground.width(), ground.height() + height - least);
  // Undoes the scale of this node: at 0.5 the tip gets 2 and appears at its normal size.
  tip->setScale(1 / node().scaleX());
  Handle<captainTip> view = createView<captainTip>(ViewTarget(tip));
  VornDFAutoAlignHeroSkillTipsEx(*this, *leader_, *view, kGroup);
  tip->setPosition(pattern.position());
  bindClick(ground, own([this] { openDetail(); }));
  tip_ = Weak<Node>(tip.get());
}

void captainLogoNode::openDetail() {
  constexpr const char* kOpening = "open_detail";
  // The name marks the running work, so further taps are ignored until it has ended.
  if (!uid_.isNothing() && c() && !c()->hasSub(kOpening)) c()->call(tabOpenDetail(), kOpening);
}

Tab captainLogoNode::tabOpenDetail() {
  return {{"s1",
           [this](Context& c) {
             c.call(tabRequest(lordInfoCtrl::reqCaptainWarPlus, uid_, marchId_), "s2", {"retData"});
           }},
          {"s3", [this](Context& c) {
             const Value reply = c.v["retData"];
             // The tip closes even if the request failed; the panel needs a good answer.
             if (tip_) tip_->removeFromParent(), tip_ = {};
             if (reply["err"] != gErrDef::Err_None) return;  // `err` is missing if no answer came
             Handle<basePanel> detail = VornDCreatePanel("dispatchArmyDetailInfo");
             detail->show();
             detail->call("initMassData",
                          {mass_.massNum, mass_.power,
                           WarBonusUser::parseWarData(reply["rspData"].table()), heroes_});
           }}};
}
