// The teams that defend the player's rank.
#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/layoutCells.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/services/sound.h"
#include "app/constdef/panelDef.h"
#include "app/game/wars/arena/arenaRows.h"
#include "app/game/wars/arena/arenaTeamsView.h"
#include "app/state/arena/arenaCtrl.h"
#include "app/state/arena/arenaRead.h"
#include "app/state/player/lordInfoCtrl.h"
#include "engine/scene/secondTap.h"

namespace {

// The distance between the rows of the teams.
constexpr double kPitch = 206;
constexpr double kRankScale = 0.5;
constexpr Size kLockRoom{440, 100};
constexpr double kLockGap = 5;
constexpr Color kWhite{255, 255, 255}, kGray{200, 200, 200};

}  // namespace

// Edits a working copy of the saved teams, board_. A change goes into board_ first, then
// boardChanged() notes that there is something to save, and refreshOwnInfo() draws everything
// again from the board. Nothing reaches the server until tabSave() sends the whole board. The ways
// of closing the panel by hand go through leave(), which asks first if there are unsaved changes.
class arenaDefendView : public arenaTeamsView {
 public:
  void ctor(const Args&) override {
    useController = true;
    // The back key is handled in tabMain() instead, so that it too passes through leave().
    isCantCloseByReturn = true;
    showTitle(*this, i18n("Trial_new_text_06"));
    setEnableTouchCloseSelf(true);
    // A tap outside the panel mustn't drop unsaved changes, so it goes through leave() as well.
    setCloseCallBack([this] {
      leave();
      return true;
    });
    // The rows and the board both have to exist before refreshOwnInfo(), which draws each team of
    // the board into its row.
    makeRows(node().at("Node_teams"), "arenaDefendRow", kPitch, rows_);
    board_ = savedTeams();
    refreshOwnInfo();
    VornDAddNoMoveClick(*save_, own([this] {
      Ref<Context> flow = c();
      // Ignores the end of a drag, and a second tap while the first save is still under way.
      if (isDragging() || !flow || flow->hasSub("save")) return;
      VornDPlaySound();
      flow->call(tabSave(), "save");
    }));
  }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_UI_ARENA_RANK_CHANGE", [this](const Table&) {
      // The slots are opened first, so that the redraw already shows them without their locks.
      openReached();
      refreshOwnInfo();
    });
  }

  Tab tabMain() override {
    return {{"event", [this](Context&, const Table& event) {
               // Returning false leaves other events to whoever handles them next.
               if (!(event["name"] == "system_key_back")) return false;
               leave();
               return true;
             }}};
  }

  void onExitPanel() override { VornDSendMessage("MESSAGE_UI_ARENA_UPDATE_TOPTIP"); }

 protected:
  const char* background() const override { return "Image_156"; }
  void boardChanged() override { isChange = true; }

  void refreshOwnInfo() override {
    refreshPlayerInfo();
    // Teams count from 1 and rows from 0: team 1 is drawn in rows_[0].
    for (int i = 1; i <= arenaTeamBoard::kTeams; ++i) refreshTeamSingle(*rows_[i - 1], i);
    // This changes the look alone. The button still takes taps, and tabSave() then explains that a
    // team is needed.
    save_->setBright(board_.hasTeam());
    save_->setTitleColor(board_.hasTeam() ? kWhite : kGray);
  }

 private:
  static arenaTeamBoard savedTeams() {
    return arenaRead::withPresent(module<arenaCtrl>().getDefendData());
  }

  // Opens further slots for teams. The answer to an earlier fight may arrive only now, with a rank
  // that allows more teams.
  void openReached() {
    const arenaTeamBoard saved = savedTeams();
    // Touches just the slots that are closed on the board, so the unsaved teams in the others
    // survive. Setting an empty team is what opens a slot. isChange stays as it is, so a newly
    // opened slot alone doesn't cause a question on leaving.
    for (int i = 1; i <= arenaTeamBoard::kTeams; ++i)
      if (saved.isOpen(i) && !board_.isOpen(i)) board_.team(i, {});
  }

  void refreshPlayerInfo() {
    const LordInfo lord = module<lordInfoCtrl>().getLordInfo();
    arenaPlayerRow own;
    own.nickName(lord.base().nickName());
    own.abbr(lord.abbr());
    own.rank(module<arenaCtrl>().getCurRank());
    // Computed from the working copy, so the power follows each edit before it is saved.
    own.power(arenaRead::calcFightDataPower(board_));
    Node& header = node().at("Node_player");
    showArenaPlayer(header, own, {.isSelf = true});
    header.at("Node_head").children()[0]->as<chatHeadNode>().setBtnTouchEnabled(false);
    showArenaRank(header.at("Node_rank"), own.rank(), kRankScale);
    const ChildrenRange range = VornDCalcChildrenRange(header, true);
    // Shifts the header so that the middle of its contents lies at 0. Contents from -60 to 200
    // give x = -70. The name and the rank change the range, so they are filled in first.
    header.setX(-(range.left + range.right) / 2);
  }

  void refreshTeamSingle(Node& row, int index) {
    const bool isOpen = board_.isOpen(index);
    const arenaTeam team = board_.team(index);
    // A slot without a team shows the lock if it is closed and the invitation to set one up if it
    // is open. As soon as there is a team, the normal contents are shown.
    row.at("Node_lock").setVisible(!isOpen);
    row.at("Node_editor").setVisible(isOpen && team.isEmpty());
    row.at("Node_normal").setVisible(!team.isEmpty());
    if (!isOpen) showLock(row, index);
    showTeam(row, team, index);
    // Each place without a hero gets its own sign for adding one, so a team with a single hero
    // still shows one.
    for (int place : {1, 2}) headOf(row, place)->showAddHero(!team.hero(place).isTable());
    bindOwnRow(row, index);
    VornDAddNoMoveClick(row.at("Button_dismiss"), own([this, index] {
                          if (isDragging()) return;
                          VornDPlaySound();
                          // An empty team clears the slot but keeps it open, so the row can be
                          // filled again.
                          board_.team(index, {});
                          boardChanged();
                          refreshOwnInfo();
                        }));
    VornDAddNoMoveClick(row.at(background()), own([this, index] {
                          // A second quick tap on "Dismiss" isn't meant for the row, which is empty
                          // now.
                          if (isDragging() || isSecondTap() || !board_.isOpen(index)) return;
                          VornDPlaySound();
                          setUp(index);
                        }));
  }

  static void showLock(Node& row, int index) {
    Text& text = row.at<Text>("Text_lock");
    // If no rank is known for this slot, the text shows 0.
    text.setText(i18n_html("Trial_new_text_29",
                           {{"num", module<arenaCtrl>().getUnLockRank(index).value_or(0)}},
                           {{"num", Table{{"color", "#c05028"}}}}));
    // A short text keeps its size. One wider than 440 is fitted into the room, and this has to
    // precede the centering, which uses the final width.
    if (text.contentSize().width > kLockRoom.width)
      VornDAutoLabelSize(text, kLockRoom.width, kLockRoom.height, true);
    VornDToCenter(&row.at("Node_lockLine"), kLockGap, VornDFIsRA());
  }

  // ---- saving and leaving

  Tab tabSave() {
    // "s1" settles what needs no server: no team at all, or nothing changed. Otherwise the request
    // runs as "s2", and "s3" handles its reply.
    return {{"s1",
             [this](Context& c) {
               if (!board_.hasTeam()) return void(VornDShowMsgTip(i18n("Trial_new_text_65")));
               // With nothing to save, the button simply closes the panel.
               if (!isChange) return closePanel();
               VornDShowLoading(this);
               c.call(tabRequest(arenaCtrl::reqSaveDefend, Table{{"teams", getTeamsInfo(board_)}}),
                      "s2", {"reply"});
             }},
            {"s3", [this](Context& c) {
               // Ends the loading sign of "s1" before the reply is judged, so it goes away after
               // an error too.
               VornDCloseLoading(this);
               answered(c.v["reply"]["err"]);
             }}};
  }

  // Success closes the panel. So does the error that the player has changed, after its message.
  // After any other error the panel stays open with the edits still on the board, so the player
  // can correct them and save again.
  void answered(const Value& error) {
    if (error == gErrDef::Err_None) {
      VornDShowMsgTip(i18n("Trial_new_text_67"));
      return closePanel();
    }
    if (error == gErrDef::Err_HERO_NOT_HAVE) VornDShowMsgTip(i18n("pet_text_66"));
    if (error == gErrDef::Err_SET_COMPILE_EXPARMY_OVER) VornDShowMsgTip(i18n("exchange_text_01"));
    if (!(error == gErrDef::Err_LOCAL_ARENA_FIGHT_PLAYER_CHANGE)) return;
    VornDShowMsgTip(i18n("Trial_new_text_36"));
    closePanel();
  }

  void leave() {
    if (!isChange) return closePanel();
    MsgBoxData look;
    const std::string red = "zym_common_btn_red_long.png", plain = "zym_common_btn_claim_long.png";
    look.yesStyle = {red, red, red};
    look.noStyle = {plain, plain, plain};
    VornDShowMsgBox(i18n("Trial_new_text_66"), i18n("common_text_185"), i18n("common_text_204"),
                    own([this](int answer) {
                      // "No" closes the panel and gives up the changes. With any other answer the
                      // panel and the board stay as they are.
                      if (answer == MSGBOX_CALLBACK_NO) closePanel();
                    }),
                    {.data = look});
  }

  // Set by boardChanged() and never reset here, since a successful save closes the panel.
  bool isChange = false;
  Child<Button> save_{this, "Button_save"};
};

VIEW_CLASS(arenaDefendView, .height = 1136);
VIEW_SAMPLE(arenaDefendView, [] { return Args{}; });
VIEW_PHASE(arenaDefendView, none, [] {
  module<arenaCtrl>().setNewcomer();
  return Args{};
});
