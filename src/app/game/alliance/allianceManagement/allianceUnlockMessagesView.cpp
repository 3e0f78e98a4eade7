// The players and alliances whose messages are blocked on the alliance's board, with buttons to
// unblock them.
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/basePanel.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/session/gamePlayerHeadManager.h"
#include "app/common/widgets/lists/pagedList.h"
#include "app/common/widgets/yellowTab.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/edition.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/awaitContents.h"
#include "app/state/chat/allianceMsg.h"
#include "app/state/others/realmWorld.h"
#include "engine/scene/secondTap.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

namespace {

constexpr Size kRow{640, 120};
constexpr double kLordNameX = 143, kAllianceNameX = 173, kRowWidth = 627;

// A row for either kind of entry. initData may fill the same row again, so it sets the visibility
// of both the head and the flag each time.
class allianceUnlockMessagesSingle : public basePanel {
 public:
  void ctor(const Args&) override {
    bindCellTap(*unlock_, [this] {
      if (isSecondTap()) return;  // the first tap may have moved another row here
      // The field's name tells which kind is meant: the sample row sends uid 4711, while an
      // alliance's row sends its aid.
      const Key id = isLord ? "uid" : "aid";
      module<allianceMsg>().reqOperateShieldList(gAShieldListOperate::del,
                                                 Table{{id, singleData[id]}});
    });
  }

  // {a lord or an alliance, whether it is a lord}
  void initData(const Args& args) override {
    // The flag must match the list from which the entry comes, since it decides which fields are
    // read here, in name() and when the button is tapped.
    singleData = args[0];
    isLord = args[1].isTrue();
    node().at("Image_headBg").setVisible(isLord);
    Node &head = node().at("Sprite_icon"), &flag = node().at("Node_flag");
    head.setVisible(isLord);
    flag.setVisible(!isLord);
    // Without this, a row that is filled twice would keep the earlier flag below the new one, or
    // carry it along while it shows a lord.
    flag.removeAllChildren();
    if (isLord) {
      VornDGetHeadFromManager(&head, singleData["iconID"], singleData["avatar"], false,
                              singleData["uid"]);
    } else {
      flag.addChild(allianceDesRead::createFlagNode(
          {singleData["flag"].integer(), singleData["allianceColour"].integer()}));
    }
    name_->setText(name());
    // Set for both kinds, because a row that changes from an alliance to a lord has to move its
    // name back from 173 to 143.
    if (gzym()) name_->setX(VornDFPosXForRight(isLord ? kLordNameX : kAllianceNameX, kRowWidth));
  }

 private:
  // A lord without an abbreviation gets the bare name, so the combined text never shows an empty
  // abbreviation.
  std::string name() const {
    if (!isLord) return singleData["aname"].text();
    const Value name = singleData["nickName"], abbr = singleData["abbr"];
    if (abbr.text().empty()) return name.text();
    return i18n("common_text_186", {{"abbr", abbr}, {"name", name}});
  }

  Value singleData;
  bool isLord = true;
  Child<Text> name_{this, "Text_name"};
  Child<Button> unlock_{this, "Button_unlock"};
};
VIEW_CLASS(allianceUnlockMessagesSingle, .isPart = true);
VIEW_SAMPLE(allianceUnlockMessagesSingle, [] {
  return Args{Table{{"uid", 4711}, {"nickName", "Loud Larry"}, {"iconID", 3}}, true};
});

// Both lists share one scroll view. The tabs decide which list updateScrollWithData copies from
// allianceMsg into tableListData, and the rows are filled from that copy. A change of tab
// therefore needs no new request.
class allianceUnlockMessagesView : public basePanel {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("common_text_077"));
    for (Button* tab : {&*alliances_, &*lords_}) {
      bindClick(*tab, [this, tab] {
        // Has to come before the update, which asks the tabs which list to show.
        changeState(tab == &*lords_);
        updateScrollWithData();
        list_->jumpToTop();
      });
    }
    rows_ = createView<pagedList>(list_.get());
    rows_->init(
        {.row = kRow}, [](int) { return createView("allianceUnlockMessagesSingle").node(); },
        [this](int index, Node& row) {
          // Rows count from 0 and the table from 1, so row 0 shows entry 1.
          row.as<allianceUnlockMessagesSingle>().initData({tableListData[index + 1], isLords()});
        });
    // Hidden until a list has been read, so that the player isn't told that nobody is blocked
    // while the answer is still awaited. changeState sets the text but leaves the visibility
    // alone.
    empty_->setVisible(false);
    changeState(true);
    awaitContents(*this, *list_,
                  [] { return module<allianceMsg>().reqAllianceMessageShieldList(); });
  }

  void onMessageListener() override {
    // Both handlers ignore the message's table and read aMsgList again, so allianceMsg must have
    // updated it before the message is sent.
    VornDAddMessage(this, "MESSAGE_ALLIACNE_GET_SHIELD_LIST_SUCCESS",
                    [this](const Table&) { updateScrollWithData(); });
    VornDAddMessage(this, "MESSAGE_ALLIACNE_UNLOCK_SHIELD_SUCCESS",
                    [this](const Table&) { updateScrollWithData(); });
  }

 private:
  // The chosen tab is the disabled one: if the alliances' button can be touched, the lords are on
  // show. No other field holds this choice, so enabling or disabling a tab for another reason
  // would switch the list.
  bool isLords() const { return alliances_->isTouchEnabled(); }

  void changeState(bool isLord) {
    alliances_->setEnabled(isLord);
    lords_->setEnabled(!isLord);
    showChosenOnYellow(*alliances_, !isLord);
    showChosenOnYellow(*lords_, isLord);
    empty_->setText(i18n(isLord ? "alliance_unlock_1" : "alliance_unlock_2"));
  }

  void updateScrollWithData() {
    const Table lists = module<allianceMsg>().aMsgList;
    // Replaces the whole copy before show() gets the new size, so that the rows' index never
    // refers to the list of the other tab.
    tableListData = lists[isLords() ? "shieldlord" : "shieldalliance"].table();
    empty_->setVisible(tableListData.isEmpty());
    rows_->show(tableListData.size());
  }

  Table tableListData;
  Handle<pagedList> rows_;
  Child<ScrollView> list_{this, "Top_Size_ScrollView_lock"};
  Child<Button> alliances_{this, "Button_lockAlliance"}, lords_{this, "Button_lockLord"};
  Child<Text> empty_{this, "textNoPeople"};
};
VIEW_CLASS(allianceUnlockMessagesView);
VIEW_SAMPLE(allianceUnlockMessagesView, [] {
  module<realmWorld>().setLeader(module<allianceMgr>().getAllianceInfo(),
                                 module<realmWorld>().own());
  return Args{};
});

}  // namespace
