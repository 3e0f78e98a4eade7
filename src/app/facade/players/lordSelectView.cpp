// Lets the player choose other players, from a list or by searching for their names.
#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/services/sound.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/lists/dynamicScroll.h"
#include "app/constdef/player/lordDef.h"
#include "app/facade/players/playerHeads.h"
#include "app/state/base/awaitContents.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"
#include "engine/layout/layout.h"
#include "engine/widgets/scrollView.h"
#include "engine/widgets/textField.h"

// Shows players page by page and collects the ids of those chosen. Every search goes through
// request, which either filters the given players at once or asks the server, whose answer returns
// as a message. Both paths gather the records in found_ and end in applyData, which filters them
// and rebuilds the rows. A choice is kept by id in chosen_, not in the rows, so it outlasts
// scrolling and new searches.
class lordSelectView : public touchBaseView {
 public:
  // The lordSearchType of the first list, or a table with the only players to choose from, then how
  // many may be chosen, and the title of the confirm button.
  void initData(const Args& data) override {
    // Given players are searched locally, so no search type is needed for them.
    if (data[0].isTable()) {
      given_ = data[0].table();
    } else {
      // Both types start out equal. A later setSearchType changes only searches with a text,
      // because the list for an empty text keeps listType_.
      listType_ = searchType_ = data[0].integer();
    }
    // The limit must be known before request, since that can run applyData, which cuts the choice
    // down to it.
    setMaxCount(data[1].integer(1));
    ok_->setTitle(data[2].text());
    field_->setPlaceholder(i18n("common_text_search_player"));
    request("", 1);
  }

  // The lordSearchType in which names are searched for.
  void setSearchType(int type) { searchType_ = type; }
  void setTitleText(const std::string& text) { showTitle(*this, text); }
  void showOwnKingdom(bool isShown) {
    showsKingdom_ = isShown;
    applyData();
  }
  void setHandle(const Function& chosen) { handle_ = chosen; }
  void setLimitCasteLV(int lv) { leastCastle_ = lv; }
  // Whether the player may choose themselves.
  void setOwnSelect(bool isAllowed) { isOwnAllowed_ = isAllowed; }
  // Whether a confirmed choice closes the window.
  void setCloseSelfType(bool closes) { closesSelf_ = closes; }
  // The players who can't be chosen, as {[uid] = true}.
  void setShieldMap(const Table& shielded) { shielded_ = shielded; }
  // A negative count becomes 0, with which nobody can be chosen.
  void setMaxCount(int count) { maxCount_ = std::max(count, 0); }

  // Updates the list after the limits have changed.
  void applyData() {
    // The rows are filtered from found_ each time and found_ itself stays whole, so a limit that
    // is loosened later brings players back without a new request.
    Table shown;
    for (const Value& lord : found_.values())
      if (isOffered(lord.table())) shown.push(lord);
    std::erase_if(chosen_, [&](PlayerId uid) { return shielded_.byId(uid).isTrue(); });
    // The earliest choices stay: with four chosen and a limit that drops to 3, the last one goes.
    if (int(chosen_.size()) > maxCount_) chosen_.resize(std::size_t(maxCount_));
    // The text for an empty list has to wait while a first page is awaited or another page can
    // still be loaded, as either may bring players.
    empty_->setVisible(shown.isEmpty() && !isNewSearch_ && !next_);
    // The offset is read before the rows are rebuilt and restored afterwards, so that adding a
    // page doesn't move the player away from the rows they were reading.
    Point place = list_->scroll().offset();
    list_->init(shown, [this](int, const Value& lord, Node* reused) { return row(lord, reused); },
                {kRowWidth, kRowHeight});
    list_->scroll().setOffset(place);
    showCount();
    // Loads the next page immediately if the list is too short to be scrolled for it.
    if (next_ && list_->scroll().innerSize().height <= list_->scroll().height())
      request(key_, next_);
  }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_ITEM_LORD_SEARCH_BACK", [this](const Table& answer) {
      const Value search = answer["clientData"];
      // An answer counts only if it belongs to the latest request. After a new search or page,
      // key_ or from_ differs, and a late answer would mix other players into the list.
      if (search["text"].text() != key_ || search["from"].integer() != from_) return;
      Table data = answer["data"].table();
      // The first page replaces what was found, headed by the player's own record if they may
      // choose themselves and their name matches. Later pages are appended.
      if (isNewSearch_) found_ = isOwnFound() ? Table::list({ownRecord()}) : Table();
      isNewSearch_ = false;
      for (const Value& lord : data["uinfolist"].table().values()) found_.push(lord);
      // Zero means that there is no further page.
      next_ = data["nextindex"].integer();
      applyData();
    });
  }

 protected:
  void ctor(const Args&) override {
    isHaveTextField = true;
    showTitle(*this, i18n("common_text_players"));
    empty_->setVisible(false);  // hidden until the first answer
    ok_->setEnabled(false);
    list_ = createView<dynamicScroll>(node().find("ScrollView_list"));
    // next_ is zero while a page is awaited, so bouncing again at the bottom doesn't request it
    // twice.
    list_->scroll().onScroll([this](ScrollEvent event) {
      if (event == ScrollEvent::BounceBottom && next_) request(key_, next_);
    });
    search_->onClick([this] {
      VornDPlaySound();
      request(field_->text(), 1);
    });
    ok_->onClick([this] { confirm(); });
  }

 private:
  static constexpr double kRowWidth = 560, kRowHeight = 96, kHeadScale = 0.6;

  // Brings the lord's own data into the shape of a found player. The fields that rows and filters
  // read are added to a copy, which leaves the lord's table unchanged.
  static Table ownRecord() {
    LordInfo own = module<lordInfoCtrl>().getLordInfo();
    Table record = own.base().table.copy();
    record.set("totalFc", own.fcInfo().totalFc());
    record.set("cityLevel", own.cityLevel());
    record.set("allianceAbbr", own.abbr());
    return record;
  }

  bool isOwnFound() const {
    return isOwnAllowed_ && isNameFound(ownRecord()["nickName"].text(), key_);
  }

  // Starts a search at position 1 or continues one at a later position. The key and position are
  // stored first, because the answer is compared with them.
  void request(const std::string& key, int from) {
    key_ = key;
    from_ = from;
    isNewSearch_ = from == 1;
    // Blocks further loading until the answer names the next page.
    next_ = 0;
    if (!given_.isEmpty()) return findGiven();
    bool isList = key.empty();
    int type = isList ? listType_ : searchType_;
    // The alliance type is always sent as the type for alliance members, for lists and for name
    // searches.
    if (type == lordSearchType::ALLIANCE) type = lordSearchType::ALLIANCE_MEMBER;
    const auto ask = [this, key, from, type] {
      const auto isAwaited = [this, key, from] { return key == key_ && from == from_; };
      // This function is handed to awaitContents, so it checks again when it runs: nothing is sent
      // if the player has since searched for something else or the first page has already arrived.
      if (!isAwaited() || (from == 1 && !isNewSearch_)) return Request();
      return module<lordInfoCtrl>()
          .searchLordInKingdomReq(key, from, type)
          .then(own([this, from, isAwaited](const Answer& answer) {
            // If the page didn't arrive, the player can scroll for it again.
            if (!answer.isDone() && isAwaited()) next_ = from;
          }));
    };
    // A later page is requested without clearing the list, so the rows already loaded stay
    // visible.
    if (!isNewSearch_) return void(ask());
    found_ = Table();
    applyData();
    awaitContents(*this, list_->scroll(), ask);
  }

  void findGiven() {
    // Must be cleared before applyData, or the text for an empty list would stay hidden when no
    // name matches.
    isNewSearch_ = false;
    found_ = Table();
    for (const Value& lord : given_.values())
      if (isNameFound(lord["nickName"].text(), key_)) found_.push(lord);
    applyData();
  }

  bool isOffered(const Table& lord) const {
    return lord["cityLevel"].num() >= leastCastle_ && !shielded_.byId(lord["uid"]).isTrue();
  }

  bool isChosen(PlayerId uid) const { return std::ranges::find(chosen_, uid) != chosen_.end(); }

  // Builds a row or refills a reused one. Everything that depends on the player is set each time,
  // including the mark and the tap, since a reused row still carries another player's.
  Ref<Node> row(const Value& record, Node* reused) {
    Ref<Node> row = reused ? Ref<Node>(reused) : loadLayout("lordSelectRow");
    PlayerInfo lord(record);
    Table headOf{{"base", record}};
    // The head expects the lord's fields under "base", while the found records are flat. Its own
    // button is turned off so that a tap on the portrait chooses the player instead of requesting
    // their information.
    VornDCreatePlayerHeadBox(row->at("Node_head"), kHeadScale, &headOf)->setBtnTouchEnabled(false);
    std::string abbr = lord.allianceAbbr().empty() ? "" : "(" + lord.allianceAbbr() + ")";
    row->at<Text>("Text_name").setText(abbr + lord.nickName());
    std::string info = i18n("common_text_lord_info",
                            {{"power", thousandsText(lord.totalFc())}, {"lv", lord.cityLevel()}});
    if (showsKingdom_)
      info += "  " + i18n("common_text_342", {{"kid", module<lordInfoCtrl>().getMapSourceKid()}});
    row->at<Text>("Text_info").setText(info);
    row->at("Image_chosen").setVisible(isChosen(record["uid"]));
    row->setSwallowsTouches(false);
    // The mark is held weakly because the row may be gone by the time it is used.
    row->onClick([this, uid = record["uid"], mark = Weak<Node>(row->find("Image_chosen"))] {
      VornDPlaySound();
      choose(uid);
      // With a single choice the previous player's row has to lose its mark too, so all rows are
      // refreshed. Otherwise only the tapped row changes.
      if (maxCount_ == 1) return applyData();
      if (mark) mark->setVisible(isChosen(uid));
    });
    return row;
  }

  // Adds the player to those chosen, or removes a player who was already chosen. If only one may be
  // chosen, the new choice replaces the previous one.
  void choose(PlayerId uid) {
    if (isChosen(uid)) {
      std::erase(chosen_, uid);
    } else {
      if (maxCount_ == 1) chosen_.clear();
      // At the limit a further tap changes nothing: with 3 of 3 chosen, one must be removed first.
      if (int(chosen_.size()) < maxCount_) chosen_.push_back(uid);
    }
    showCount();
  }

  void showCount() {
    count_->setText(std::to_string(chosen_.size()) + "/" + std::to_string(maxCount_));
    ok_->setEnabled(!chosen_.empty());
  }

  // Takes copies of the handler and the choice, and holds the node, before closing, because the
  // view's members may not outlive closePanel. The handler runs last and receives the ids, their
  // number and the node.
  void confirm() {
    VornDPlaySound();
    Function handle = handle_;
    Value uids = Table::listOf(chosen_);
    double count = double(chosen_.size());
    Ref<Node> self(&node());
    if (closesSelf_) closePanel();
    handle({uids, count, self});
  }

  Child<TextField> field_{this, "EditBox_search"};
  Child<Button> search_{this, "Button_search"};
  Child<Node> empty_{this, "Text_empty"};
  Child<Text> count_{this, "Text_count"};
  Child<Button> ok_{this, "Button_ok"};
  Handle<dynamicScroll> list_;
  Function handle_;
  std::string key_;
  int from_ = 0;  // the awaited page begins with the player at this position
  // found_ holds all records received for the current key, before the castle level and shielded_
  // filter them.
  Table given_, found_, shielded_;
  std::vector<PlayerId> chosen_;
  int listType_ = lordSearchType::ALL_LORDS, searchType_ = lordSearchType::ALL_LORDS;
  // next_ is the position where the next page begins, or 0 if there is none or a page is being
  // awaited.
  int maxCount_ = 1, leastCastle_ = 0, next_ = 0;
  bool isNewSearch_ = true, isOwnAllowed_ = false, closesSelf_ = true, showsKingdom_ = false;
};

VIEW_CLASS(lordSelectView);
VIEW_OPERATION(lordSelectView, setSearchType);
VIEW_OPERATION(lordSelectView, setTitleText);
VIEW_OPERATION(lordSelectView, showOwnKingdom);
VIEW_OPERATION(lordSelectView, setHandle);
VIEW_OPERATION(lordSelectView, setLimitCasteLV);
VIEW_OPERATION(lordSelectView, setOwnSelect);
VIEW_OPERATION(lordSelectView, setCloseSelfType);
VIEW_OPERATION(lordSelectView, setShieldMap);
VIEW_OPERATION(lordSelectView, setMaxCount);
VIEW_OPERATION(lordSelectView, applyData);
VIEW_SAMPLE(lordSelectView, [] {
  return Args{lordSearchType::ALLIANCE, 3, i18n("common_text_073")};
});
