#include "app/game/chat/chatRooms/allianceChatView.h"

#include <algorithm>

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/chat/chatConst.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/facade/chat/chatFunctions.h"
#include "app/facade/chat/chatStart.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/explainedRefusal.h"
#include "app/state/base/keepAsking.h"
#include "app/state/base/tellLoss.h"
#include "app/state/chat/allianceMsg.h"
#include "app/state/chat/kingdomSettingAPI.h"

VIEW_CLASS(allianceChatView);
VIEW_OPERATION(allianceChatView, initWithData);
VIEW_SAMPLE(allianceChatView, [] {
  startChat();
  return Args{Table{{"allianceId", module<allianceMgr>().getAllianceProperty("aid")}}};
});

void allianceChatView::ctor(const Args&) {
  initSingle(i18n("common_text_181"), gChatChannel::ALLIANCEMSG, "allianceChatView",
             chatConst::ChatInputType::Input_Text, gChatMaxLength::allianceChatLength);
}

std::string allianceChatView::getChatKey(bool forceUpdate) {
  if (key_.empty() || forceUpdate)
    key_ =
        chatDataMgr::getAllianceMsgChatKey(gChatChannel::ALLIANCEMSG, gChatSet::TOTAL, allianceId_);
  return key_;
}

HistoryRequest allianceChatView::place() {
  return {.place = {gChatChannel::ALLIANCEMSG, gChatSet::TOTAL, getChatKey()}};
}

void allianceChatView::initWithData(const Table& data) {
  if (isAway_) return;
  allianceId_ = data["allianceId"];
  getChatKey(true);
  enterChannel({{"chatChannel", gChatChannel::ALLIANCEMSG},
                {"chatSet", gChatSet::TOTAL},
                {"key", key_},
                {"allianceId", allianceId_}});
  initSuccess_ = true;
  bottom_->keepDraft(key_);
  showBoard();
  requestNewest();
}

void allianceChatView::showBoard() {
  chatMgr<chatDataMgr>().cleanAllianceMsgData(key_);
  beginAtNewest();
  list_->initWithChatChannel(place(), true);
}

void allianceChatView::beginAtNewest() {
  chatMgr<chatDataMgr>().setSetParam(gChatChannel::ALLIANCEMSG, gChatSet::TOTAL, key_,
                                     {{"nextIndex", 1}, {"allianceId", allianceId_}});
}

void allianceChatView::requestNewest() {
  keepAsking(*this, [this] { return doRequestHistoryMsg(); });
}

// Only the first request shows a loading mark.
Request allianceChatView::doRequestHistoryMsg() {
  HistoryRequest page = place();
  page.isQuiet = std::exchange(hasAsked_, true);
  return chatMgr<chatSendMgr>().requestHistory(page);
}

// The entry appears when the server sends it back.
bool allianceChatView::chatSendOneMessage(const ChatSending& what) {
  int type = what.messageType;
  if (type == gChatTypeDef::chat_content_text) type = gAllianceChatMsgType::text;
  if (type == gChatTypeDef::chat_content_expression) type = gAllianceChatMsgType::emoticon;
  auto allowed = kingdomSettingAPI::canLeaveMsgInAlliance();
  if (!allowed.isAllowed) {
    VornDShowMsgTip(i18n("common_text_3671", {{"lv", allowed.level}}));
    return false;
  }
  std::string text = what.message.text();
  text.erase(0, text.find_first_not_of(" \t\n\v\f\r"));
  text = chatSendMgr::withoutShieldedWords(text);
  if (text.empty()) return true;
  module<allianceMsg>()
      .reqSendAllianceMsg(allianceId_, {{"contentType", type}, {"content", text}})
      .then(own([this, type, text, sent = serviceFunctions::systemTime()](const Answer& answer) {
        if (answer.isDone() || type != gAllianceChatMsgType::text) return;
        answer.isLost ? lookFor(text, sent) : bottom_->giveBack(text);
      }));
  return true;
}

void allianceChatView::lookFor(const std::string& text, double sent) {
  hideLoss();
  missing_.push_back({text, sent});
  keepAsking(*this, [this] {
    return hidesFailure(module<allianceMsg>().reqAllianceMsgList(allianceId_, 1))
        .then(own([this](const Answer& page) { settleMissing(page); }));
  });
}

void allianceChatView::settleMissing(const Answer& page) {
  const auto stands = [board = page.data["retdata"]["msglist"].table()](const Missing& missing) {
    return std::ranges::any_of(board.values(), [&missing](const Value& entry) {
      return chatFunctions::getIsPlayerSelf(entry["uid"]) == true &&
             entry["time"].num() >= missing.sent && entry["content"]["content"] == missing.text;
    });
  };
  for (Missing& missing : missing_) {
    if (stands(missing)) {
      bottom_->takeBack(missing.text);
    } else if (!std::exchange(missing.isTold, true)) {
      bottom_->giveBack(missing.text);
      tellLoss();
    }
  }
  if (!page.isDone()) return;
  missing_.clear();
  showBoard();  // the page fills it again
}

void allianceChatView::onMessageListener() {
  // The messages of a player who is no longer blocked are only on the server.
  VornDAddMessage(this, "MESSAGE_CHAT_UNSHIELD_USER", [this](const Table&) {
    if (!initSuccess_) return;
    beginAtNewest();
    requestNewest();
  });
  VornDAddMessage(this, "MESSAGE_ALLIANCE_REQ_INFO_BACK", [](const Table& m) {
    if (m["clientData"]["from"] == "allianceChat") openPanel("allianceInfoView", {m["alliance"]});
  });
}

void allianceChatView::endShow() {
  isAway_ = allianceDesRead::isPlayerMigrated(true);
  if (isAway_) closePanel();
}

void allianceChatView::onExitPanel() {
  // Nothing will look for the missing entries any more, so the player is told now.
  if (!std::ranges::all_of(missing_, &Missing::isTold)) tellLoss();
  if (initSuccess_) {
    auto& store = chatMgr<chatDataMgr>();
    store.cleanSetParam(gChatChannel::ALLIANCEMSG, gChatSet::TOTAL, key_);
    leaveSingle();
    store.cleanAllianceMsgData(key_);
  } else {
    leaveSingle();
  }
}
