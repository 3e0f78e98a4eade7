/*
 * Creates the tips that other code asks for: text messages, queued messages, item descriptions and
 * server messages. Text tips go straight to a commonPromptTip view, whereas VornDShowMsgMultiTip
 * packs its arguments into a message for whoever listens. Both first ask isSuppressed and do
 * nothing while it holds. Item tips follow the touches on a button and keep their state in the
 * fields of the panel's node.
 */
#include "app/common/dialogs/tips.h"

#include "app/common/dialogs/tipPlacement.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/services/gameFlow.h"
#include "app/common/services/sound.h"
#include "app/constdef/edition.h"
#include "engine/pictures/sprite.h"
#include "engine/scene/touch.h"

namespace {

constexpr double kIconWidth = 100;

// The second edition's main guide shows hints of its own, so no tips appear while it runs.
bool isSuppressed() {
  if (!gzym()) return false;
  Ref<Context> guide = g_gameFlow::getObject("gamePlay.guide");
  return guide && guide->invoke("isInMainGuide").isTrue();
}

// A given node takes precedence over a picture name. Without an explicit scale the icon is fitted
// to a width of 100, so one 250 wide is scaled by 0.4. A node without width keeps its scale, which
// avoids a division by zero.
Ref<Node> makeIcon(const TipIcon& icon, const TipOptions& options) {
  Ref<Node> node = icon.node;
  if (!node && !icon.sprite.empty()) node = make<Sprite>(icon.sprite);
  if (node && (options.scale || node->width() > 0))
    node->setScale(options.scale ? *options.scale : kIconWidth / node->width());
  return node;
}

}  // namespace

Handle<commonPromptTip> VornDShowMsgTip(const std::string& message, const TipIcon& iconSprite,
                                        Node* target, const TipOptions& other, bool isNotHtml) {
  if (isSuppressed()) return {};
  Handle<commonPromptTip> tip = createView<commonPromptTip>();
  tip->showTip(message, makeIcon(iconSprite, other), target, other, isNotHtml);
  return tip;
}

void VornDShowMsgTipCenter(const std::string& message, const TipIcon& iconSprite, Node* target,
                           const TipOptions& other) {
  // The handle is false while tips are suppressed, so there may be no text to centre.
  if (Handle<commonPromptTip> tip = VornDShowMsgTip(message, iconSprite, target, other))
    tip->setMegTxtCenter();
}

void VornDShowMsgMultiTip(const std::string& message, const std::string& iconSprite,
                          const Value& extraParms) {
  if (isSuppressed()) return;
  Value type = extraParms["type"];
  // A missing type becomes "normal", and an empty picture name becomes an empty value, so the
  // receiver can test for its absence.
  Table data{{"type", type.isNothing() ? Value("normal") : type},
             {"msg", message},
             {"iconSprite", iconSprite.empty() ? Value() : Value(iconSprite)},
             {"extraParms", extraParms}};
  VornDSendMessage("MESSAGE_ALLIANCE_HELP_MSG_TIP", {{"msgData", data}});
}

void VornDShowItemTip(View& panel, Node& btn, const ItemTipParams& params) {
  btn.onTouch(panel.own([owner = &panel, button = &btn, params](const Touch& touch) {
    // The open tip and the drag mark belong to the panel, not to the button, so buttons of one
    // panel share them and a new press removes the tip of another button.
    Table fields = owner->node().fields();
    auto removeTips = [&] {
      if (Ref<Node> tips = fields["tips"].object<Node>()) tips->removeFromParent();
      fields.set("tips", {});
    };
    if (touch.phase == TouchPhase::Began) {
      fields.set("singleIsMoved", false);
      removeTips();
      Handle<basePanel> tips = VornDCreatePanel("commonItemTips");
      fields.set("tips", tips.node());
      // Contents come before placement, because the placement asks the tip for its background
      // size. The custom name and description follow initData so that they replace the item's own.
      if (!params.itemId.isNothing()) tips->initData({params.itemId});
      if (!params.name.empty()) tips->call("customName", {params.name});
      if (!params.des.empty()) tips->call("customDes", {params.des});
      VornDFAutoAlignCommonItemTipsEx(&owner->node(), *button, *tips);
    } else if (touch.phase == TouchPhase::Moved) {
      // Remembers a drag until the touch is over; it doesn't close the tip.
      if (touch.isDragged) fields.set("singleIsMoved", true);
    } else {
      // Reached when the touch ends in whatever way. The mark is read before it is reset, and the
      // click sounds only if the finger wasn't dragged.
      removeTips();
      bool wasMoved = fields["singleIsMoved"].isTrue();
      fields.set("singleIsMoved", false);
      if (!wasMoved) VornDPlaySound();
    }
  }));
}

void VornDShowServerTip(const Table& data) {
  Handle<basePanel> panel = VornDCreatePanel("commonServerTip");
  panel->show();
  panel->call("init", {Table{{"title", data["title"]}, {"content", data["content"]}}});
}
