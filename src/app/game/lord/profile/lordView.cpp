// The profile of a player.
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/services/sound.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/player/lordDef.h"
#include "app/facade/army/infoRows.h"
#include "app/facade/chat/chatScreens.h"
#include "app/facade/players/playerHeads.h"
#include "app/state/alliance/allianceQuery.h"
#include "app/state/chat/chatCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"

class lordView : public touchBaseView {
 public:
  // Fills the view from the LordInfo in the first argument. It is stored before anything else
  // because isOwn(), showRows() and showBlocking() read lord_.
  void initData(const Args& data) override {
    lord_ = data[0].table();
    LordBase base = lord_.base();
    VornDCreatePlayerHeadBox(*head_, 1.1, &lord_.table)->setBtnTouchEnabled(false);
    name_->setText(base.nickName());
    alliance_->setText(lord_.abbr().empty()
                           ? i18n("common_text_no_alliance")
                           : i18n("common_text_alliance_of", {{"abbr", lord_.abbr()}}));
    id_->setText("ID " + std::to_string(base.uid()));
    showRows();
    // The two groups exclude each other: one's own profile has the options, and another player's
    // has the buttons for dealing with that player.
    buttons_->setVisible(!isOwn());
    options_->setVisible(isOwn());
    showBlocking();
    // The same test as for the alliance text, so a lord without an abbreviation has nothing to
    // open.
    allianceButton_->setEnabled(!lord_.abbr().empty());
  }

  void onMessageListener() override {
    // unblock() just sends a request and doesn't touch the button. These messages bring the button
    // up to date once the list has changed.
    VornDAddMessages(this, {"MESSAGE_CHAT_SHIELD_USER", "MESSAGE_CHAT_UNSHIELD_USER"},
                     [this](const Table&) { showBlocking(); });
  }

 protected:
  // The handlers read lord_ when they are clicked, not when they are bound, so they can be set up
  // here before initData() has stored a lord.
  void ctor(const Args&) override {
    showTitle(*this, i18n("common_text_lord"));
    mail_->onClick([this] {
      VornDPlaySound();
      LordBase base = lord_.base();
      VornDCreateChatView(Table{{"uid", base.uid()}, {"nickName", base.nickName()}});
    });
    allianceButton_->onClick([this] {
      VornDPlaySound();
      // A second tap during a request is dropped, so quick taps don't open the alliance several
      // times.
      if (asked_.isRunning()) return;
      asked_ = module<allianceQuery>().reqAllianceInfo(0, lord_.table["aid"], {});
      asked_.then(own([](const Answer& answer) {
        if (answer.isDone()) openPanel("allianceInfoView", {answer.data["alliance"]});
      }));
    });
    bindClick(*options_, [] { openPanel("optionsView"); });
    // One button has two jobs. On one's own profile it opens the list of blocked players, and on
    // another's it unblocks that player at once.
    bindClick(*unblock_, [this] { isOwn() ? chooseBlocked() : unblock(lord_.base().uid()); });
  }

 private:
  bool isOwn() const { return lord_.base().uid() == module<lordInfoCtrl>().getBaseInfo().uid(); }

  // Shows the button that unblocks players. The chat can't offer it, because it hides the lines of
  // a blocked player. It is on the blocked player's profile, and also on the player's own, because
  // a stranger's profile may be hard to find.
  void showBlocking() {
    // On one's own profile the button is there while at least one player is blocked. On another's
    // it is there while that very player is blocked.
    const chatCtrl& chat = module<chatCtrl>();
    unblock_->setTitle(i18n(isOwn() ? "lord_blocked" : "common_text_077"));
    unblock_->setVisible(isOwn() ? !chat.getAllianceShield().isEmpty()
                                 : chat.isShielded(lord_.base().uid()));
  }

  // Sends the request with the id and the nickname. The name comes from the list of blocked
  // players, which is keyed by the id as text, so it has to be read while the player is still in
  // that list.
  static void unblock(PlayerId uid) {
    const Table shielded = module<chatCtrl>().getAllianceShield();
    VornDSendMessage("MESSAGE_CHAT_REQUEST_UNSHIELD_USER",
                     {{"playerId", uid}, {"nickName", shielded[Key(uid.text())]["nickName"]}});
  }

  // Lets the player pick from the blocked ones and then unblocks each chosen id with a message of
  // its own.
  static void chooseBlocked() {
    Handle<basePanel> chooser = VornDCreatePanel("lordSelectView");
    Table blocked;
    // The list is keyed by player id, so its values are copied into a plain list for the chooser.
    for (const Table::Entry& e : module<chatCtrl>().getAllianceShield()) blocked.push(e.value);
    chooser->initData({blocked, blocked.size(), i18n("common_text_077")});
    chooser->call("setTitleText", {i18n("lord_blocked")});
    // The title and the handler are set after initData() and before show(), so the chooser is
    // complete when it appears.
    chooser->call("setHandle", {Value([](const Args& chosen) {
                    for (const Value& uid : chosen[0].table().values()) unblock(uid);
                  })});
    chooser->show();
  }

  void showRows() {
    // The rows are added as children, so without this a second initData() would put the new rows
    // below the old ones.
    rows_->removeAllChildren();
    LordBase base = lord_.base();
    // The total of fcInfo() has priority. If it is 0, the one in the base data is shown: with 0
    // and 52000 the row says 52000.
    double power = lord_.fcInfo().totalFc();
    addInfoRow(*rows_, i18n("common_text_power"),
               thousandsText(power > 0 ? power : base.totalFc()));
    addInfoRow(*rows_, i18n("common_text_castle_lv"), std::to_string(lord_.cityLevel()));
    // A level of 0 gets no row at all.
    if (base.leve() > 0)
      addInfoRow(*rows_, i18n("common_text_lord_lv"), std::to_string(base.leve()));
    addInfoRow(*rows_, i18n("common_text_kingdom"), std::to_string(base.partition()));
  }

  Child<Node> head_{this, "Node_head"};
  Child<Text> name_{this, "Text_name"};
  Child<Text> alliance_{this, "Text_alliance"};
  Child<Text> id_{this, "Text_id"};
  Child<Node> rows_{this, "Node_rows"};
  Child<Node> buttons_{this, "Node_buttons"};
  Child<Button> mail_{this, "Button_mail"};
  Child<Button> allianceButton_{this, "Button_alliance"};
  Child<Button> unblock_{this, "Button_unblock"};
  Child<Button> options_{this, "Button_options"};
  LordInfo lord_;
  // Kept as a member so that the next click can ask whether it is still running.
  Request asked_;  // the request for the lord's alliance
};

VIEW_CLASS(lordView);
VIEW_SAMPLE(lordView, [] { return Args{module<lordInfoCtrl>().getLordInfo()}; });
// The player is blocked before the arguments are built, so showBlocking() finds the block and
// shows the button on this stranger's profile.
VIEW_PHASE(lordView, blocked, [] {
  constexpr int kMember = 1200142;
  module<chatCtrl>().shieldUser(kMember);
  return Args{lordInfoOf(*module<realmWorld>().lord(kMember))};
});
// One's own profile with somebody blocked, which makes the button for the whole list visible.
VIEW_PHASE(lordView, whoBlocks, [] {
  module<chatCtrl>().shieldUser(1200142);
  return Args{module<lordInfoCtrl>().getLordInfo()};
});
