/*
 * Offers a button to join an alliance with a text above it, and answers a tap with a message that
 * opens the alliance's screen or with a tip.
 */
#include "app/game/chat/chatRooms/chatJoinAlliance.h"

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/facade/progress/mainScreenConditions.h"
#include "app/scene/mainUiMgr.h"
#include "engine/scene/stage.h"
#include "engine/widgets/button.h"

VIEW_CLASS(chatJoinAlliance, .isPart = true);
VIEW_SAMPLE(chatJoinAlliance, [] { return Args{}; });

namespace {

constexpr double kTextAboveButton = 110;

}  // namespace

void chatJoinAlliance::ctor(const Args&) {
  auto& join = node().at<Button>("btnJoin");
  join.setTitle(i18n("common_text_068"));
  const double middle = node().at("Size_JoinAlliance_Node").height() / 2;
  join.setY(middle);
  // In an area 800 high, the button is at y = 400 and the text at 510.
  node().at("textTip").setY(middle + kTextAboveButton);
  bindClick(join, [this] { onBtnJoin(); });
  // Comes last, so that an edition can change what was placed above.
  initUi();
}

void chatJoinAlliance::onBtnJoin() {
  // The return makes the two answers exclude each other: the tip appears only if this check fails.
  if (VornDGetZymMainBottomIsOpen())
    return VornDSendMessage("MESSAGE_CHAT_OPEN_UI_ALLIANCE", {{"info", "From Chat"}});
  TipOptions options;
  options.customY = Stage::get().display().height / 2;
  VornDShowMsgTip(mainUiMgr::lockTip("btnWorldCity"), {}, nullptr, options);
}
