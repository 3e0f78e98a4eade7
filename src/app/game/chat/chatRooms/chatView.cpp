/*
 * Runs the chat screen: a row of tabs for the channels, a page for the chosen one, and the phrases
 * and emoticons that open below it. All changes of channel go through `select`, which closes open
 * input, stores the choice, updates the tabs and shows the page or, without an alliance, a prompt
 * to join one. A page is created when its channel is first shown and is then only hidden, so that
 * it keeps its state. `current_` links the parts: the input bar, the offsets and the sending all
 * refer to the channel it names. `chatSendOneMessage` checks the player's level and, for some
 * kinds, the interval before it hands a message on.
 */
#include "app/game/chat/chatRooms/chatView.h"

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/constdef/chat/chatConst.h"
#include "app/facade/chat/chatFunctions.h"
#include "app/facade/chat/chatStart.h"
#include "app/facade/chat/chatThemeMgr.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/base/tellLoss.h"
#include "app/state/chat/kingdomSettingAPI.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/scene/secondTap.h"

VIEW_CLASS(chatView);
VIEW_OPERATION(chatView, init);
VIEW_SAMPLE(chatView, [] {
  startChat();
  chatMgr<chatThemeMgr>().changeToChatTheme(gChatTheme::normal);
  return Args{Table{{"chatChannel", gChatChannel::KINGDOM}}};
});
VIEW_PHASE(chatView, alliance, [] {
  startChat();
  return Args{Table{{"chatChannel", gChatChannel::ALLIANCE}}};
});
VIEW_PHASE(chatView, night, [] {
  startChat();
  chatMgr<chatThemeMgr>().changeToChatTheme(gChatTheme::dark);
  return Args{Table{{"chatChannel", gChatChannel::AREA}}};
});

namespace {

namespace Type = chatConst::ChatInputType;

// Returns the gChatSendIntervalType of emoticons in the channel. The input bar checks the interval
// between texts.
int emoticonInterval(int chatChannel) {
  switch (chatChannel) {
    case gChatChannel::KINGDOM:
      return gChatSendIntervalType::kingdomEmotion;
    case gChatChannel::ALLIANCE:
      return gChatSendIntervalType::allianceEmotion;
    case gChatChannel::AREA:
      return gChatSendIntervalType::areaEmotion;
  }
  // Every channel not named above counts as the camp.
  return gChatSendIntervalType::campEmotion;
}

bool hasAlliancePage() {
  // Being in a team counts like an alliance here, so such a player gets the page and not the
  // prompt.
  return module<allianceMgr>().hasJoinAlliance() || worldMapDefine::isInTeamStatus();
}

// Whether the player's castle has the level for writing in the channel. If not, tells the player
// which level that is.
bool maySpeak(int chatChannel) {
  // Only the kingdom and the alliance have a required level. For other channels this default
  // stands, so writing is allowed.
  kingdomSettingAPI::Permission allowed{true, 0};
  if (chatChannel == gChatChannel::KINGDOM) allowed = kingdomSettingAPI::canChatInWorld();
  if (chatChannel == gChatChannel::ALLIANCE) allowed = kingdomSettingAPI::canChatInAlliance();
  const char* text = chatChannel == gChatChannel::KINGDOM ? "common_text_3669" : "common_text_3667";
  if (!allowed.isAllowed) VornDShowMsgTip(i18n(text, {{"lv", allowed.level}}));
  return allowed.isAllowed;
}

}  // namespace

void chatView::ctor(const Args&) {
  initHost(i18n("chat_title"));
  phrases_ = extendedChild<chatSelectBottomView>(*this, "CCS_chatSelectBottomView_node");
  phrases_->init(this);
  // The phrases are created once with the screen and stay hidden until `toogleSelectBottomUI`
  // shows them.
  phrases_->node().setVisible(false);
  bindClick(node().at("Top_Button_theme"), [this] {
    const bool isDark = gCurrentChatTheme == gChatTheme::dark;
    chatMgr<chatThemeMgr>().changeToChatTheme(isDark ? gChatTheme::normal : gChatTheme::dark);
    // Called after the change, because it reads the new theme from `gCurrentChatTheme`.
    showTheme();
  });
  showTheme();
  makeTabs();
}

void chatView::showTheme() {
  const bool isDark = gCurrentChatTheme == gChatTheme::dark;
  node()
      .at<Button>("Top_Button_theme")
      .setNormalImage(isDark ? "chat_btn_sun.png" : "chat_btn_moon.png");
}

// ---- channels

void chatView::makeTabs() {
  const chatFunctions::AreaChannel area = chatFunctions::isAreaChannelOpen();
  // These two channels are always in the list. `init` falls back on the kingdom, and the message
  // listener uses the alliance's entry without a check.
  channels_ = {{gChatChannel::KINGDOM, "chat_tab_kingdom", Type::Input_Text_Emo_Horn},
               {gChatChannel::ALLIANCE, "chat_tab_alliance", Type::Input_Text_Emo_Audio_Horn}};
  // The camp takes precedence over the area, so there are never more than three tabs.
  if (area.showCamp) {
    channels_.push_back({gChatChannel::CAMP, "chat_tab_camp", Type::Input_Text_Emo});
  } else if (area.isOpen) {
    channels_.push_back({gChatChannel::AREA, "chat_tab_area", Type::Input_Text_Emo});
  }
  Node& tabs = node().at("Top_Node_tabs");
  // Buttons without a channel are hidden. The layout must have at least as many buttons as there
  // are channels, because `select` uses each channel's button unchecked.
  for (std::size_t i = 0; i < tabs.children().size(); ++i) {
    auto& button = static_cast<Button&>(*tabs.children()[i]);
    button.setVisible(i < channels_.size());
    if (i >= channels_.size()) continue;
    channels_[i].button = &button;
    button.setTitle(i18n(channels_[i].tab));
    // The handler keeps the channel's number and not a pointer into `channels_`.
    bindClick(button, [this, chatChannel = channels_[i].chatChannel] { select(chatChannel); });
  }
}

// The pointer leads into the vector and holds only as long as no channel is added or removed. A
// channel without a tab gives null.
chatView::Channel* chatView::channel(int chatChannel) {
  for (Channel& channel : channels_)
    if (channel.chatChannel == chatChannel) return &channel;
  return nullptr;
}

void chatView::init(const Table& data) {
  const int asked = data["chatChannel"].integer(chatMgr<chatDataMgr>().getGChatChannel());
  // The stored channel may have no tab now, for example the area while the camp is shown. The
  // kingdom is chosen then.
  select(channel(asked) ? asked : gChatChannel::KINGDOM);
}

// Most callers open the chat without calling `init`.
void chatView::onEnterPanel() {
  // If the caller has used `init`, a channel is already chosen and must not be replaced by the
  // stored one.
  if (!current_) init({});
}

void chatView::select(int chatChannel) {
  // Open input is closed while `current_` still names the old channel, because `bottomView` finds
  // the input bar through it.
  if (isOpenEmotion()) hideEmotionUI();
  hideSelectBottomUI();
  if (chatBottomView* bottom = bottomView()) bottom->closeIME();
  current_ = chatChannel;
  enterChannel({{"chatChannel", chatChannel}, {"chatSet", gChatSet::TOTAL}});
  auto& store = chatMgr<chatDataMgr>();
  store.setGChatChannel(chatChannel);
  store.saveGChatChannel();
  VornDSendMessage("MESSAGE_CHAT_GO_TO_CHANNEL", {{"channel", chatChannel}});
  // The chosen tab is disabled, so it can't be tapped again. Pages of other channels are hidden
  // but kept.
  for (Channel& each : channels_) {
    const bool isChosen = each.chatChannel == chatChannel;
    each.button->setEnabled(!isChosen);
    if (each.page) each.page->node().setVisible(isChosen);
  }
  const bool hasPage = chatChannel != gChatChannel::ALLIANCE || hasAlliancePage();
  showPrompt(!hasPage);
  // For the alliance without a page, only the prompt appears, and no page is created for it yet.
  if (hasPage) showPage(*channel(chatChannel));
}

void chatView::showPage(Channel& channel) {
  // The page is made on the first visit. Later visits only show it again and refresh its offset
  // and its top.
  if (!channel.page) {
    channel.page = createView<chatContentView>();
    channel.page->node().setAnchor(0, 0);
    channel.page->node().setPosition(0, 0);
    pages_->addChild(channel.page.node());
    channel.page->initInputView(channel.inputType);
    channel.page->init(channel.chatChannel, this);
  }
  channel.page->node().setVisible(true);
  // Makes room for the text in the page's field, which may have more lines by now.
  channel.page->onOffsetUI(0, 0);
  channel.page->initTop(channel.chatChannel);
}

void chatView::showPrompt(bool isShown) {
  // The prompt is created when it is first needed, so a player in an alliance never gets one.
  if (isShown && !prompt_) {
    prompt_ = createView<chatJoinAlliance>();
    prompt_->node().setAnchor(0, 0);
    prompt_->node().setPosition(0, 0);
    pages_->addChild(prompt_.node());
  }
  if (prompt_) prompt_->node().setVisible(isShown);
}

chatBottomView* chatView::bottomView() const {
  // Gives null before a channel is chosen, and while the current one has no page, as with the
  // prompt. Callers have to check for this.
  for (const Channel& channel : channels_)
    if (channel.chatChannel == current_ && channel.page) return &channel.page->bottom();
  return nullptr;
}

void chatView::offsetPage(double y) {
  if (Channel* shown = channel(current_); shown && shown->page) shown->page->onOffsetUI(y);
}

void chatView::onMessageListener() {
  // The alliance's page is created anew when the player joins or leaves an alliance. A player who
  // has left voluntarily gets the kingdom's page.
  VornDAddMessages(this,
                   {"MESSAGE_ALLIANCE_JOIN_FRESH", "MESSAGE_ALLIACNE_CREATE_SUCCESS",
                    "MESSAGE_ALLIANCE_QUIT_SUCCESS", "MESSAGE_ALLIANCE_DISMISS_SUCCESS",
                    "MESSAGE_ALLIACNE_BE_KICKED"},
                   [this](const Table&) {
                     Channel& alliance = *channel(gChatChannel::ALLIANCE);
                     if (alliance.page) alliance.page->node().removeFromParent();
                     // Has to be empty before `select` runs, or the removed page would be shown
                     // again instead of a new one. If another tab is open, the new page waits
                     // until the alliance is chosen.
                     alliance.page = {};
                     if (current_ == gChatChannel::ALLIANCE)
                       select(chatMgr<chatDataMgr>().getGChatChannel());
                   });
}

// ---- phrases

void chatView::openEmotionUI() {
  // Phrases and emoticons use the same place at the bottom, so opening one closes the other.
  hideSelectBottomUI();
  chatHostView::openEmotionUI();
}

void chatView::showKeyboardMask() {
  hideSelectBottomUI();
  chatHostView::showKeyboardMask();
}

void chatView::toogleSelectBottomUI() {
  if (arePhrasesOpen_) return hideSelectBottomUI();
  if (isOpenEmotion()) hideEmotionUI();
  noteNewScreen();  // a quick second tap shouldn't close the phrases again
  arePhrasesOpen_ = true;
  phrases_->node().setVisible(true);
  // The phrases are loaded each time they open, and only then is the screen moved by the height of
  // their panel.
  phrases_->initData();
  phrases_->onOffsetUI(phrases_->panelHeight());
}

void chatView::hideSelectBottomUI() {
  // Clears the flag and goes on only if it was set. Many paths call this as a precaution, and
  // `noteOldScreen` must run just once for each `noteNewScreen`.
  if (!std::exchange(arePhrasesOpen_, false)) return;
  noteOldScreen();
  phrases_->node().setVisible(false);
  phrases_->onOffsetUI(0, 0);
}

// Closes one layer per call: first the phrases, then the page's system content, then whatever the
// base class has open. True means that something was closed.
bool chatView::closeSheet() {
  if (arePhrasesOpen_) {
    hideSelectBottomUI();
    return true;
  }
  const Channel* shown = channel(current_);
  return (shown && shown->page && shown->page->closeSysContentView()) || chatHostView::closeSheet();
}

// ---- sending

bool chatView::chatSendOneMessage(const ChatSending& what) {
  // The level is checked first, for all kinds of messages, and the player has already been told
  // the reason when this returns false.
  if (!maySpeak(current_)) return false;
  auto& sender = chatMgr<chatSendMgr>();
  if (what.messageType == gChatTypeDef::chat_content_expression &&
      !sender.checkIntervalTime(emoticonInterval(current_)))
    return false;
  if (what.messageType == gChatTypeDef::chat_content_devil_valley_battle) {
    // Each reader sees the phrase in their own language, so nothing is shown until the server's
    // copy arrives.
    if (sender.checkIntervalTime(gChatChannel2MsgInterval(current_)))
      tellLoss(chatSendMgr::sendToChannel(current_, {{"message", what.message}}, what.messageType));
    return true;
  }
  Value rank;
  // The rank goes only with messages to the player's own alliance. In a team, and in the other
  // channels, the value stays empty.
  if (current_ == gChatChannel::ALLIANCE && !worldMapDefine::isInTeamStatus())
    rank = module<memberMgr>().getOwnMember().minfo().rank();
  sender.sendMessage({.place = {current_},
                      .messageType = what.messageType,
                      .message = what.message,
                      .packetId = what.packetId,
                      .alv = rank});
  return true;
}
