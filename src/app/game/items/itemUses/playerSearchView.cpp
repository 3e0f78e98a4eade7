/*
 * Lists players from one of two sources, an alliance's members or a paged search by name, and lets
 * the derived class build and fill the rows. The players arrive as messages; the requests' own
 * answers are used only to handle failures. All results pass through players_, from which the rows
 * are filled by index. key_ and from_ identify the awaited search page, and aid_ the alliance.
 * Each source resets the other's marker, so a late answer to the source that was left is ignored.
 */
#include "app/game/items/itemUses/playerSearchView.h"

#include <algorithm>

#include "app/common/dialogs/loading.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/constdef/player/lordDef.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceQuery.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/base/keepAsking.h"
#include "app/state/player/lordInfoCtrl.h"
#include "engine/widgets/button.h"

void playerSearchView::ctor(const Args& head) {
  isHaveTextField = true;
  empty_->setVisible(false);
  field_->setAlign(Align(VornDFLabelR()));
  node().at<Button>("Button_search").setTitle(i18n("common_text_166"));
  rows_ = createView<pagedList>(list_.get());
  rows_->init(
      {.row = {320, 230}, .columns = 2, .left = 5, .head = head[0].num()},
      [this](int) { return makeRow(); },
      [this](int index, Node& row) { fillRow(row, players_[std::size_t(index)]); });
  rows_->setNotice(node().find("Text_notice"), [this] { ask(nextIndex_.integer()); });
}

void playerSearchView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_ITEM_LORD_SEARCH_BACK", [this](const Table& m) {
    const Value search = m["clientData"];
    // Drops answers to an older name or to a page that is no longer awaited.
    if (search["text"].text() == key_ && search["from"].integer() == from_)
      found(m["data"].table());
  });
  VornDAddMessage(this, "MESSAGE_ALLIACNE_GET_MEMBER_LIST_SUCCESS",
                  [this](const Table&) { showMembers(); });
}

Value playerSearchView::get(const Value& player, Key name) {
  return Member(player).getProperty(name);
}

Value playerSearchView::ownAid() {
  const Value aid = module<memberMgr>().getOwnMember().getProperty("aid");
  // An id of 0 means no alliance and is turned into nothing, so callers need only one test.
  return aid.num() != 0 ? aid : Value();
}

// ---- requests

void playerSearchView::askMembers(AllianceId aid) {
  aid_ = aid;
  from_ = 0;
  VornDShowLoading(list_.get());
  keepAsking(*this, [this, aid] {
    return module<allianceQuery>().reqMemberList(aid).then(own([this](const Answer& answer) {
      // A refusal that asking again can't change means that there is nobody to show.
      if (!answer.isDone() && !answer.hasFailed()) showPlayers();
    }));
  });
}

void playerSearchView::searchFor(const std::string& name) {
  key_ = name;
  empty_->setVisible(false);  // the text referred to the previous search
  ask(1);
}

void playerSearchView::ask(int from) {
  from_ = from;
  // Page 1 starts a new list, while a later page is added to the present one.
  fromLoadText_ = from > 1;
  VornDShowLoading(list_.get());
  module<lordInfoCtrl>()
      .searchLordInKingdomReq(key_, from, lordSearchType::PIGEON)
      .then(own([this, from](const Answer& answer) {
        // A newer request has its own loading sign and page index, so the failure of an older one
        // must not touch them.
        if (answer.isDone() || from != from_) return;
        nextIndex_ = from;  // pulling the list requests the page again
        rows_->show(int(players_.size()), true);
        VornDCloseLoading(list_.get());
      }));
}

// ---- answers

void playerSearchView::found(const Table& data) {
  aid_ = {};
  // The page is here, so a repeated answer no longer matches and isn't added again.
  from_ = 0;
  nextIndex_ = data["nextindex"];
  empty_->setText(i18n("common_text_963"));
  // Reads the flag and clears it in one step, so the next answer counts as a new search unless ask
  // sets the flag again.
  if (!std::exchange(fromLoadText_, false)) {
    list_->jumpToTop();  // before `players_` changes: the jump fills rows from it
    players_ = firstOfAll();
  }
  for (const Value& player : data["uinfolist"].table().values()) {
    // Skips players who are listed already, either from firstOfAll or from an earlier page.
    const auto isHe = [&](const Value& other) { return get(other, "uid") == player["uid"]; };
    if (std::ranges::none_of(players_, isHe)) players_.push_back(player);
  }
  showPlayers();
}

// Shows the newest member list, even if another screen asked for it.
void playerSearchView::showMembers() {
  if (aid_.isNothing()) return;
  players_.clear();
  const Table ranks = module<allianceMgr>().getMemberList(aid_);
  for (const char* rank : {"5", "4", "3", "2", "1"})
    for (const Value& member : ranks[rank].table().values()) players_.push_back(member);
  showPlayers();
}

void playerSearchView::showPlayers() {
  empty_->setVisible(players_.empty());
  // Without a next index there are no further pages to pull.
  rows_->show(int(players_.size()), !nextIndex_.isNothing());
  VornDCloseLoading(list_.get());
}
