/*
 * Fills a paged list with players to invite, and sends single invitations or a paid announcement.
 * ask() requests a page under a new number, the answer arrives as a message, and addPage() appends
 * it through setPlayers(), which also tells the list whether more can be pulled. A search empties
 * the list and starts again at page 1 with the new key_. The number asked_ ties these steps
 * together, since an answer with another number is dropped.
 */
#include "app/game/alliance/allianceCreation/allianceInviteView.h"

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/services/sound.h"
#include "app/common/widgets/commonFramTitle.h"
#include "app/constdef/constValue.h"
#include "app/facade/costs/costChecks.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceQuery.h"
#include "app/state/base/keepAsking.h"

VIEW_CLASS(allianceInviteView);
VIEW_SAMPLE(allianceInviteView, [] { return Args{}; });

namespace {

constexpr double kPrice = gConstValue::ALLIANCE_NOTICEINVITEGOLD;

// Whether the player may invite others. If not, tells them that only officers may.
bool mayInvite() {
  if (allianceDesRead::checkRank()) return true;
  VornDShowMsgBox(i18n("common_text_203"), i18n("common_text_204"));
  return false;
}

}  // namespace

void allianceInviteView::ctor(const Args&) {
  isHaveTextField = true;
  extendedChild<commonFramTitle>(*this, "CCS_commonFramTitle_title")
      ->setTitle(i18n("common_text_202"));
  setChildText(node(), "Text_gold", Value(kPrice).text());
  searched_->setAlign(Align(VornDFLabelR()));
  searched_->onEdit([](EditEvent event) {
    if (event == EditEvent::Began) VornDPlaySound();
  });
  rows_ = createView<pagedList>(list_.get());
  rows_->init(
      initCfg().form, [this](int) { return makeRow(); },
      [this](int index, Node& row) {
        // Rows count from 0 and the table from 1, so row 0 shows players_[1].
        row.as<memberRow>().initData({nullptr, players_[index + 1]});
      });
  rows_->setNotice(node().find("Text_more"), [this] { ask(nextIndex_.integer()); });
  bindClick(node().at("Button_search"), [this] { search(); });
  bindClick(*announce_, [this] { announce(); });
  empty_->setVisible(false);
  ask(1);
}

void allianceInviteView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_ALLIACNE_GET_INVITE_LIST_SUCCESS", [this](const Table& message) {
    if (message["clientData"].num() == asked_) addPage(message["data"].table());
  });
  VornDAddMessage(this, "MESSAGE_ALLIANCE_NOTICE_INVITE_SUCCESS",
                  [this](const Table&) { VornDCloseLoading(announce_.get()); });
}

// A player who is away at war can't invite anybody.
void allianceInviteView::endShow() {
  if (allianceDesRead::isPlayerMigrated()) closePanel();
}

// ---- the list

// Requests a page of players. Requests the first page again until it arrives. If a later page
// fails, pulling the list requests it again.
void allianceInviteView::ask(int page) {
  // Remembers the requested page, so that a pull after a failure asks for the same one.
  nextIndex_ = page;
  VornDShowLoading(list_.get());
  auto ask = [this, page, asked = ++asked_] {
    // Ends the repetition as soon as a newer request or an arrived page has changed the number.
    if (asked != asked_) return Request();
    return module<allianceQuery>()
        .queryAllianceInviteList(module<allianceMgr>().getOwnAid(), page, key_, asked)
        .then(own([this, asked](const Answer& answer) {
          // A successful answer needs nothing here, because addPage() gets the players from the
          // message. After a failure, setting the same players again offers the next pull.
          if (answer.isDone() || asked != asked_) return;
          setPlayers(players_);
          VornDCloseLoading(list_.get());
        }));
  };
  players_.isEmpty() ? keepAsking(*this, ask) : void(ask());
}

void allianceInviteView::addPage(const Table& data) {
  // Makes the number just answered stale. If request 3 has arrived, asked_ becomes 4, so a second
  // answer to 3 is ignored and its repetition stops.
  ++asked_;
  nextIndex_ = data["nextindex"];
  Table players = players_;
  for (const Value& player : data["uinfolist"].table().values()) players.push(player);
  setPlayers(players);
  empty_->setVisible(players.isEmpty());
  VornDCloseLoading(list_.get());
}

void allianceInviteView::setPlayers(const Table& players) {
  players_ = players;
  rows_->show(players.size(), !nextIndex_.isNothing());
}

void allianceInviteView::search() {
  // An empty text changes nothing: the list and the earlier key_ stay.
  if (searched_->text().empty()) return;
  key_ = searched_->text();
  empty_->setVisible(false);
  // Must be cleared before setPlayers(), or the empty list would still offer a further page. The
  // empty list in turn makes ask(1) repeat until it succeeds.
  nextIndex_ = {};
  setPlayers({});
  list_->jumpToTop();
  ask(1);
}

// ---- inviting

Ref<Node> allianceInviteView::makeRow() {
  Handle<memberRow> row = VornDCreatePanel(initCfg().rowClass).as<memberRow>();
  row->setHandle([this](memberRow&, const Value& player) { invite(player); });
  return row.node();
}

void allianceInviteView::invite(const Value& player) {
  if (!mayInvite()) return;
  VornDShowMsgBox(
      i18n("common_text_2301"), i18n("common_text_204"), i18n("common_text_185"),
      onYes(own([this, uid = player["uid"]] {
        // The uid is captured on its own, so the answer can be matched to a player even if the
        // list has changed meanwhile.
        module<allianceMgr>().reqInviteJoin(uid).then(own([this, uid](const Answer& answer) {
          if (answer.isDone()) remove(uid);
        }));
      })));
}

// Keeps the order of the others and leaves nextIndex_ alone. A uid that is no longer listed
// changes nothing.
void allianceInviteView::remove(PlayerId uid) {
  Table left;
  for (const Value& other : players_.values())
    if (!(other["uid"] == uid)) left.push(other);
  setPlayers(left);
}

void allianceInviteView::announce() {
  if (!mayInvite()) return;
  VornDShowMsgBox(i18n("common_text_855"), i18n("common_text_204"), {}, onYes(own([this] {
                    // Checked after the confirmation, so the request is sent only if the gold
                    // suffices at that moment.
                    if (!VornDEnoughGold(kPrice)) return;
                    module<allianceMgr>().reqNoticeInvite();
                    VornDShowLoading(announce_.get());
                  })));
}
