/*
 * Adds to the basic message row what a text needs: the tip for translations, the strip for shared
 * places and rallies, and taps on parts of the text. A tap can reach both the rich text and the
 * bubble around it. The rich text's handler runs first and sets a flag if it has opened something,
 * and the bubble's handler uses up that flag instead of opening the menu as well.
 */
#include "app/game/chat/chatRooms/cells/chatGroupTextNode.h"

#include <utility>

#include "app/common/dialogs/tips.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/services/sound.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/analyticsDef.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/facade/chat/cards/chatCard.h"
#include "app/facade/chat/chatMenuHandlerMgr.h"
#include "app/facade/chat/parsers/coordinateLinks.h"
#include "app/facade/native/userSDKManager.h"
#include "app/facade/progress/mainScreenConditions.h"
#include "app/facade/world/writtenPlace.h"
#include "app/game/chat/chatRooms/cells/chatNodeFactory.h"
#include "app/game/chat/chatRooms/cells/chatTextNode.h"
#include "app/scene/mainUiMgr.h"
#include "engine/scene/stage.h"
#include "engine/scene/touch.h"

CHAT_CELL(chatGroupTextNode, gChatNodeType::group_text, gChatNodeType::group_sys_text);

Size chatGroupTextNode::measureSize(const ChatRecord& record) {
  // The tip takes part in the size of the bubble, so it has to be set before measuring, just as it
  // is before the cells are filled.
  prepare(record);
  return measureSizeWithContent(record, gChatNodeType::text);
}

int chatGroupTextNode::contentType() const { return gChatNodeType::text; }

void chatGroupTextNode::ctor(const Args& params) {
  chatGroupBaseNode::ctor(params);
  // The cast relies on contentType() naming the text cell; the two must change together.
  static_cast<chatTextNode&>(content()).setRichHandle(
      [this](HtmlRichText& text, const Touch& touch) { onRichEventHandler(text, touch); });
}

// Sets the tip beside the time, which names the original language of a translated message.
void chatGroupTextNode::prepare(const ChatRecord& record) {
  if (record.dataType() != gChatDataType::dataType_text) return;
  // Without a shown translation the tip is emptied, so one from an earlier state doesn't stay.
  // Messages of other data types keep the tip they have.
  ChatMeasures::of(record).bottomTextTip =
      record.isShowTranslate().isTrue() ? record.translation()["translateInfo"].text() : "";
}

void chatGroupTextNode::onBeforeInitCustom() { prepare(data_); }

void chatGroupTextNode::onAfterInitCustom() {
  Value data = data_.customData();
  bool isNeeded = isMapShare(data) || isRally(data);
  // The strip is created for the first message that needs it. Once it exists it is filled for
  // every message, because that is also what hides it for an ordinary text. It lies on layer 2,
  // above the row's cells on layer 1.
  if (isNeeded && !extra_) {
    extra_ = createView<chatExtraNode>();
    node().addChild(extra_.node(), 2);
  }
  if (extra_) extra_->init(data_);
}

// ---- taps

void chatGroupTextNode::onClickHandler() {
  // Reads the flag and clears it in one step, so it swallows a single tap.
  if (std::exchange(isClickOnRichText_, false)) return;
  if (data_.dataType() != gChatDataType::dataType_invite_time)
    return chatGroupBaseNode::onClickHandler();
  VornDPlaySound();
  chatMgr<chatMenuHandlerMgr>().onMenuCommonView_invite_alliance(data_);
}

void chatGroupTextNode::onRichEventHandler(HtmlRichText& text, const Touch& touch) {
  // Cleared at each event, so a flag that no tap has used up can't swallow a later one.
  isClickOnRichText_ = false;
  if (touch.phase != TouchPhase::Ended) return;
  Value element = text.getTouchMetaInfo(touch.at);
  // If nothing was hit or nothing opens, the flag stays false and the bubble handles the tap as
  // usual.
  if (element.isNothing() || !onRichClickHandler(element)) return;
  VornDPlaySound();
  isClickOnRichText_ = true;
}

bool chatGroupTextNode::onRichClickHandler(const Value& element) {
  const Value name = element["name"];
  const bool isLink = element["metatype"] == "link";
  // Coordinates come before the check of the data type, so they work in any message. Other parts
  // of the text open the common view only if the message's type opens something, and system icons
  // never do.
  if (isLink && name == gChatLinkName::coordinate) {
    onRichLink_coordinate(element);
    return true;
  }
  const bool isSystemIcon = !isLink && name == gChatReplaceName::iconSys;
  if (isSystemIcon || !opensSomething(data_.dataType())) return false;
  chatMgr<chatMenuHandlerMgr>().onMenuCommonView(data_);
  return true;
}

void chatGroupTextNode::onRichLink_coordinate(const Value& element) {
  Table place = chatDataParser::parseCoordinate(element["custom"].view());
  // While the world is locked, the tap only shows a tip at half the display's height. It still
  // counts as handled, so the menu doesn't open too.
  if (!VornDGetZymMainBottomIsOpen()) {
    TipOptions options;
    options.customY = Stage::get().display().height / 2;
    VornDShowMsgTip(mainUiMgr::lockTip("btnWorldCity"), {}, nullptr, options);
    return;
  }
  logBuildHelp();
  gotoWrittenPlace(place, place["k"]);
  VornDRemoveAllPanelFromManager();
}

void chatGroupTextNode::logBuildHelp() const {
  Value data = data_.customData(), values = data["values"];
  if (data["chatSysMsgType"] != gChatSysMsgType::alliance_building_ask_for_help) return;
  // Only requests for these three kinds of building are logged, with the building's id and its
  // position; others pass through without an event.
  switch (values["bid"].integer()) {
    case gAllianceBuilding::PALACE:
    case gAllianceBuilding::LOW_PALACE:
    case gAllianceBuilding::FLAG:
      userSDKManager::logEvent(
          TDonEvent::click_alliance_build_help_btn,
          Table{{"bid", values["bid"]}, {"x", values["x"]}, {"y", values["y"]}});
  }
}
