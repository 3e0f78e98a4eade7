// The player's mails: the list, and the content of a mail. Battles can be watched from their
// reports.
#include <algorithm>
#include <cmath>
#include <set>
#include <vector>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/language/valueTexts.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/messages/gameTimerManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/lists/pagedList.h"
#include "app/constdef/chat/mailDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/panelDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/world/watchTowerDef.h"
#include "app/facade/battle/battle3d.h"
#include "app/facade/battle/battleReplays.h"
#include "app/facade/battle/defenderNames.h"
#include "app/facade/chat/chatScreens.h"
#include "app/facade/world/navigation.h"
#include "app/game/chat/mail/mailTexts.h"
#include "app/state/alliance/allianceQuery.h"
#include "app/state/battles/mailMgr.h"
#include "app/state/battles/reportedArmy.h"
#include "app/state/chat/mailCtrl.h"
#include "app/state/chat/mailFunctions.h"
#include "app/state/chat/mailLogic.h"
#include "app/state/others/realmWorld.h"
#include "app/state/overall/publicRead.h"
#include "app/state/player/ownUid.h"
#include "engine/layout/layout.h"
#include "engine/scene/touch.h"
#include "engine/widgets/scrollView.h"

using mailTexts::hasFought, mailTexts::isInvitation, mailTexts::isOwnAttack, mailTexts::isReport,
    mailTexts::nameOf;

namespace {

constexpr Size kRow{600, 104};
constexpr double kSpoils = 560, kSpoilGap = 56, kLeastGap = 18;

// Goods that the player won in a fight, or lost if `num` is below 0: {id, num}.
Ref<Node> makeSpoilCell(const Value& goods) {
  constexpr Color kWon{126, 224, 96}, kLost{255, 112, 88};
  const double num = goods["num"].num();
  Ref<Node> cell = loadLayout("mailSpoil");
  cell->at("Image_icon").showFrame(publicRead::getIcon(goods["id"]));
  Text& amount = cell->at<Text>("Text_amount");
  amount.setText((num < 0 ? "-" : "+") + thousandsText(std::abs(num)));
  amount.setTextColor(num < 0 ? kLost : kWon);
  cell->setAnchor(0.5, 0.5);
  return cell;
}

// Returns the width of the picture and the amount; the cell itself is as wide as a column.
double spoilWidth(const Node& cell) {
  double width = 0;
  for (const Ref<Node>& part : cell.children()) width += part->width();
  return width;
}

// The soldiers of one side in a battle, without heroes, walls and traps.
struct Soldiers {
  double all = 0, left = 0;
  double fallen() const { return all - left; }
};

Soldiers soldiersOf(const Value& armies) {
  Soldiers sum;
  for (const ReportedArmy& army : List<ReportedArmy>(armies))
    for (const ReportedTroop& troop : army.detailInfo()) {
      if (!troop.isSoldier()) continue;
      sum.left += troop.survive();
      sum.all += troop.survive() + troop.fallen();
    }
  return sum;
}

// Returns the lord's name and, for a joint army, the number of other lords whose soldiers are
// counted with hers: "Maren +2".
std::string nameOfSide(const Value& lord, const List<ReportedArmy>& armies) {
  int others = 0;
  for (const ReportedArmy& army : armies)
    if (!(army.uinfo()["id"] == lord["uinfo"]["id"])) ++others;
  return nameOf(lord) + (others ? " " + leftToRight("+" + std::to_string(others)) : "");
}

// Whether a player wrote the mail, to another player or to the whole alliance.
bool isLetter(const Mail& mail) {
  const int type = mail.property().mailType();
  return type == gMailType::CHAT || type == gMailType::ALLIANCE_GROUP_MAIL;
}
bool isOwnLetter(const Mail& mail) {
  return isLetter(mail) && mail.property().sender() == ownUid();
}

// Returns the newest mails first, with only the last letter of each conversation.
std::vector<Mail> allMails() {
  std::vector<Mail> mails;
  const List<Mail> all = module<mailMgr>().getMails();
  for (int i = all.size(); i > 0; --i) mails.push_back(all[i]);
  std::ranges::stable_sort(mails, std::ranges::greater(),
                           [](const Mail& mail) { return mail.property().time(); });
  std::set<std::string> conversations;
  std::erase_if(mails, [&](const Mail& mail) {
    if (!mail.isInMailbox()) return true;
    return isLetter(mail) && !conversations.insert(mailLogic::conversationOf(mail)).second;
  });
  return mails;
}

bool isNew(const Mail& mail) {
  if (!isLetter(mail)) return !mail.property().isRead();
  const std::string conversation = mailLogic::conversationOf(mail);
  for (const Mail& other : module<mailMgr>().getMails())
    if (!other.property().isRead() && isLetter(other) &&
        mailLogic::conversationOf(other) == conversation)
      return true;
  return false;
}

// The player at the other end of a conversation, by their present name: {nickName, allianceAbbr}.
Table partnerOf(const Mail& letter) {
  const auto lord = module<realmWorld>().lord(mailLogic::partnerOf(letter));
  return lord ? lord->uinfo().table : letter.property().data()["playerInfo"].table();
}

std::string textOf(const Mail& mail) {
  std::string text = mailTexts::text(mail);
  for (const Value& row : mail.property().data()["goods"].table().values())
    text += "\n" + i18n("common_text_1000", {{"name", publicRead::getName(row["id"])},
                                             {"msg", thousandsText(row["num"])}});
  return text;
}

std::string titleInList(const Mail& mail) {
  if (!isLetter(mail)) return mailTexts::title(mail);
  if (mail.property().mailType() == gMailType::ALLIANCE_GROUP_MAIL) return i18n("mail_to_alliance");
  const Table partner = partnerOf(mail);
  return mailFunctions::getWrappedName(partner["allianceAbbr"], partner["nickName"]);
}

void openConversation(const Mail& letter) {
  const Table partner = partnerOf(letter);
  VornDCreateChatView(Table{{"targetType", letter.property().mailType()},
                            {"target", mailLogic::partnerOf(letter)},
                            {"nickName", partner["nickName"]},
                            {"allianceAbbr", partner["allianceAbbr"]}});
}

// Returns the name of the place of a battle: the name of a stronghold, or the kind of place, such
// as a city or a field.
std::string nameOfPlace(const Value& place) {
  const std::string name = place["objId"].isNothing() ? "" : mailFunctions::getMapBuildName(place);
  const auto kind = gClientTargetBuildName.find(place["mapType"].integer());
  return name.empty() && kind ? i18n(*kind) : name;
}

}  // namespace

class mailView : public basePanel {
 public:
  // `data` is empty, or holds a mail or the ids of the reports of an arena fight.
  using basePanel::initData;
  void initData(const Args& data) override {
    if (data[0]["property"].isTable()) return initWithReport(data[0]);
    data[0].isTable() ? initWithArena(data[0].table(), false) : initWithData();
  }

  void initWithData() { listAll(); }
  // Lists the reports of an arena fight, one mail for each round.
  void initWithArena(const Table& mailIdList, const Value&) {
    mails_.clear();
    for (const Value& id : mailIdList.values())
      if (auto mail = module<mailMgr>().query(id)) mails_.push_back(*mail);
    isArena_ = true;
    showList();
  }
  void initWithReport(const Value& mail) {
    shown_ = mail;
    if (shown_.getID()) module<mailCtrl>().viewMail(shown_.getID());
    showMail();
  }

  void onReveal() override { listNew(); }  // a conversation may have been read
  void onCloseByReturnBtn() override { isFromList_ ? backToList() : closePanel(); }
  void close(const Touch& touch) override {
    if (touch.phase == TouchPhase::Ended) onCloseByReturnBtn();
  }
  void onMessageListener() override {
    VornDEnterBattleToHidePanel(*this);
    VornDAddMessage(this, "MESSAGE_GREEN_POINT_UPDATE", [this](const Table& m) {
      // Several mails may arrive at the same time.
      if (m["type"] == Value(GREEN_POINT_NOTICE_TYPE::MAIL))
        VornDDelayCallOnce("mailView", own([this] { listNew(); }));
    });
  }

 protected:
  void ctor(const Args&) override {
    useController = true;
    showTitle(*this, i18n("mainUI_mail"));
    list_ = createView<pagedList>(&node().at("Top_Size_ScrollView_mails"));
    list_->init(
        {.row = kRow, .left = 20}, [this](int) { return makeRow(); },
        [this](int i, Node& row) { fillRow(row, mails_[std::size_t(i)]); });
    bindClick(node().at("Button_back"), [this] { backToList(); });
    bindClick(node().at("Button_watch"), [this] { run("battle1"); });
    bindClick(node().at("Button_details"), [this] { run("result1"); });
    bindClick(node().at("Button_reply"), [this] { openConversation(shown_); });
    // The chat opens the alliance's screen when the answer arrives.
    bindClick(node().at("Button_alliance"), [this] {
      module<allianceQuery>().reqAllianceByID(shown_.property().data()["uinfo"]["aid"],
                                              Table{{"from", "chat"}});
    });
    bindClick(node().at("Button_watchAll"),
              [] { VornDSendMessage("MESSAGE_UI_ARENA_PLAY_BATTLE_REPORT"); });
    initWithData();
  }

 private:
  void showPage(bool isList) {
    node().at("Node_mail").setVisible(!isList);
    node().at("Top_Size_ScrollView_mails").setVisible(isList);
    node().at("Text_none").setVisible(isList && mails_.empty());
    node().at("Button_watchAll").setVisible(isList && isArena_ && !mails_.empty());
  }

  void listNew() {
    if (!isArena_ && node().at("Top_Size_ScrollView_mails").isVisible()) listAll();
  }
  // The mails keep their places in the view, even on the way back from a mail.
  void listAll() {
    const int before = isArena_ ? 0 : int(mails_.size());
    mails_ = allMails();
    isArena_ = false;
    showList(before ? std::max(0, int(mails_.size()) - before) : 0);
  }

  void backToList() { isArena_ ? showList() : initWithData(); }
  void showList(int added = 0) {
    // A battle that the player wanted to watch may still be loading.
    if (const Ref<Context> flow = c(); flow && flow->hasSub("battle")) flow->stop("battle");
    isFromList_ = false;
    showPage(true);
    list_->show(int(mails_.size()), false, added);
  }

  Ref<Node> makeRow() {
    Ref<Node> row = node().at("Node_row").clone();
    row->setVisible(true);
    return row;
  }

  void fillRow(Node& row, const Mail& mail) {
    row.at("Image_kind").showFrame(mailTexts::picture(mail));
    setChildText(row, "Text_title", titleInList(mail));
    setChildText(row, "Text_time",
                 VornDConvertTimeToDate(mail.property().time(), false, true, true));
    row.at("Image_new").setVisible(isNew(mail));
    bindCellTap(row.at("Image_row"), [this, mail] {
      if (isLetter(mail)) return openConversation(mail);
      initWithReport(mail);
      isFromList_ = true;
    });
  }

  void showMail() {
    showPage(false);
    const bool hasBattle = isReport(shown_);
    setChildText(node(), "Text_mailTitle", mailTexts::title(shown_));
    node().at("Node_report").setVisible(hasBattle);
    node().at("Node_letter").setVisible(!hasBattle);
    showPlace(shown_.property().data()["place"]);
    if (!hasBattle) {
      node().at("Button_reply").setVisible(isLetter(shown_) && !isOwnLetter(shown_));
      node().at("Button_alliance").setVisible(isInvitation(shown_));
      return setChildText(node(), "Text_letter", textOf(shown_));
    }
    const Table data = shown_.property().data();
    const bool isAtkWin = data["result"] == 0;
    const Value attack = data["battleInfo"]["attackArmyInfo"],
                defence = data["battleInfo"]["defenceArmyInfo"];
    showSide("Atk", data["playerInfo1"], attack, soldiersOf(defence).fallen());
    showSide("Def", data["playerInfo2"], defence, soldiersOf(attack).fallen());
    // The result appears on the player's own side, or for other players' battles on the winner's
    // side.
    const bool isTold = hasFought(shown_) ? isOwnAttack(shown_) : isAtkWin;
    showResult("Atk", isTold, isAtkWin);
    showResult("Def", !isTold, !isAtkWin);
    node().at("Button_watch").setVisible(!data["recordKey"].text().empty());
    showSpoils(data["spoils"].table());
  }

  // Shows the place that the report is about, as a link to the map.
  void showPlace(const Value& place) {
    Text& link = node().at<Text>("Text_place");
    link.setVisible(place.isTable());
    if (!place.isTable()) return;
    const std::string name = nameOfPlace(place);
    const std::string at = i18n("common_text_2155", {{"x", place["x"]}, {"y", place["y"]}});
    link.setText(name.empty() ? at : i18n("common_text_1000", {{"name", name}, {"msg", at}}));
    bindClick(link, [place] {
      VornDGotoWorldMapPoint(Table{{"x", place["x"]}, {"y", place["y"]}}, true, place["kingdomId"]);
      VornDRemoveAllPanelFromManager();
    });
  }

  // Shows what was won, or what was lost in the city.
  void showSpoils(const Table& spoils) {
    node().at("Image_spoils").setVisible(!spoils.isEmpty());
    Node& row = node().at("Node_spoils");
    row.removeAllChildren();
    double widths = 0;
    for (const Value& goods : spoils.values()) widths += spoilWidth(*row.add(makeSpoilCell(goods)));
    const int gaps = std::max(1, spoils.size() - 1);
    const double gap = std::clamp((kSpoils - widths) / gaps, kLeastGap, kSpoilGap);
    const double all = widths + gap * (spoils.size() - 1);
    row.setScale(std::min(1.0, kSpoils / std::max(1.0, all)));
    double x = -all / 2;
    for (const Ref<Node>& cell : row.children()) {
      const double half = spoilWidth(*cell) / 2;
      cell->setX(VornDFIsRA() ? -x - half : x + half);
      x += 2 * half + gap;
    }
  }

  void showResult(const std::string& side, bool isTold, bool isWinner) {
    Node& ribbon = node().at("Image_result" + side);
    ribbon.setVisible(isTold);
    ribbon.showFrame(isWinner ? "battle_result_win.png" : "battle_result_lose.png");
    setChildText(node(), "Text_result" + side, i18n(isWinner ? "battle_won" : "battle_lost"));
  }

  void showSide(const std::string& side, const Value& lord, const Value& armies, double killed) {
    const Soldiers soldiers = soldiersOf(armies);
    showFighterHead(node().at("Image_head" + side), lord["uinfo"]);
    setChildText(node(), "Text_name" + side, nameOfSide(lord, armies));
    setChildText(node(), "Text_soldiers" + side, thousandsText(soldiers.all));
    setChildText(node(), "Text_killed" + side, thousandsText(killed));
    setChildText(node(), "Text_left" + side, thousandsText(soldiers.left));
  }

  // Plays the battle and then shows its result, from which the battle can be watched again.
  void run(const char* step) {
    const Ref<Context> flow = c();
    if (!flow) return;
    flow->abort("battle");  // the previous battle may still be loading
    flow->call(Tab{{"s1", [step](Context& c) { c.start(step); }},
                   {"battle1",
                    [this](Context& c) {
                      c.registerMsg("MESSAGE_UI_BATTLE_START",
                                    [](Context& c, const Table&) { c.v.set("hasBegun", true); });
                      c.call(gTabReplayBattle(shown_), "battle2", {"isLeft"});
                    }},
                   {"battle3",
                    [](Context& c) {
                      if (c.v["hasBegun"].isTrue() && !c.v["isLeft"].isTrue()) c.start("result1");
                    }},
                   {"result1",
                    [this](Context& c) {
                      askAfterBattle(c, "result2", Table{{"mail", shown_}}, "answer");
                    }},
                   {"result3",
                    [](Context& c) {
                      if (c.v["answer"] == "replay") c.start("battle1");
                    }}},
               "battle");
  }

  std::vector<Mail> mails_;
  Mail shown_;
  bool isArena_ = false, isFromList_ = false;  // `isFromList_`: the mail was opened from the list
  Handle<pagedList> list_;
};

VIEW_CLASS(mailView);
VIEW_OPERATION(mailView, initWithData);
VIEW_OPERATION(mailView, initWithArena);
VIEW_OPERATION(mailView, initWithReport);
VIEW_SAMPLE(mailView, [] { return Args{}; });
VIEW_PHASE(mailView, report, [] {
  Value last;
  for (const Mail& mail : module<mailMgr>().getMails())
    if (isReport(mail)) last = mail;
  const Table lost = Table::list(
      {Table{{"id", gIDDef::FOOD}, {"num", -92400}}, Table{{"id", gIDDef::WOOD}, {"num", -92400}}});
  Mail(last).property().data().merge(
      {{"spoils", lost},
       {"place", Table{{"mapType", gMapObjTypeDef::mapObjTypeResource}, {"x", 385}, {"y", 389}}}});
  return Args{last};
});
VIEW_PHASE(mailView, letter, [] { return Args{module<mailMgr>().getMails()[1]}; });
VIEW_PHASE(mailView, arena, [] { return Args{Table::list({5003, 5004})}; });
