/*
 * Tests what members of an alliance share at home: gifts and the honour box, the log, mutual help,
 * the black and white lists and the donation ranking. The tests send requests through the
 * controllers and read the results from the answering messages or from the controllers' own lists.
 * Several let hours or days pass with tick() so that the simulated allies act, and then check that
 * their deeds are told apart from the player's. Messages have to be listened for before the
 * request that causes them.
 */
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/statusDef.h"
#include "app/state/alliance/allianceBWList.h"
#include "app/state/alliance/allianceLog.h"
#include "app/state/alliance/allianceSetting.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/allianceWorks/allianceCounterAttackCtrl.h"
#include "app/state/allianceWorks/allianceGiftCtrl.h"
#include "app/state/allianceWorks/allianceGiftRead.h"
#include "app/state/allianceWorks/allianceHelp.h"
#include "app/state/allianceWorks/allianceRank.h"
#include "app/state/city/queueCtrl.h"
#include "app/state/items/playerGoods.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/player/settingCtrl.h"
#include "app/state/shop/rechargeActivityCtrl.h"
#include "app/state/shop/rechargeRead.h"
#include "realmTest.h"

namespace {

class AllianceHomeTest : public RealmTest {
 protected:
  // Most tests need this controller many times. A local variable of the same name hides it, and
  // then it has to be called through this->.
  allianceGiftCtrl& gifts() { return module<allianceGiftCtrl>(); }
};

TEST_F(AllianceHomeTest, ClaimsGifts) {
  List<AllianceGift> normal = gifts().getItemListByType(gAllianceGiftType::NORMAL);
  // A handle on the gift in the list: its status and points below change with the claim, without a
  // new lookup.
  AllianceGift first = normal[1];
  ASSERT_TRUE(first.isClaimable());
  int total = gifts().getGiftRedPointNum().total;
  double point = gifts().getBaseGiftInfo().point();
  listen("MESSAGE_ALLIANCE_GIFT_GET_REWARD");
  listen("MESSAGE_ALLIACNE_GIFT_LIST_SINGLE_CHANGE");
  gifts().reqGiveReward(first.id());
  Table answer = reply("MESSAGE_ALLIANCE_GIFT_GET_REWARD");
  EXPECT_FALSE(answer["oneKey"].isTrue());
  EXPECT_GT(answer["rewardList"][1]["goodsList"].table().size(), 0);
  EXPECT_EQ(first.status(), 1);
  // The base gift gains exactly the points of the claimed gift.
  EXPECT_EQ(first.point(), gifts().getBaseGiftInfo().point() - point);
  EXPECT_EQ(gifts().getGiftRedPointNum().total, total - 1);
  gifts().reqGiveReward(first.id());  // a gift can be claimed only once
  // The second claim gets no answer at all, so a caller mustn't wait for one.
  EXPECT_TRUE(reply("MESSAGE_ALLIANCE_GIFT_GET_REWARD").isEmpty());

  // Claims what is left before the deletion, after which no normal gift remains. The two rare ones
  // show that deleting keeps to the type given.
  gifts().reqOnekeyReward();
  EXPECT_EQ(gifts().getGiftRedPointNum().byType[gAllianceGiftType::NORMAL].num(), 0);
  gifts().reqDeleteGift(gAllianceGiftType::NORMAL);
  EXPECT_EQ(gifts().getItemListByType(gAllianceGiftType::NORMAL).size(), 0);
  EXPECT_EQ(gifts().getItemListByType(gAllianceGiftType::RARE).size(), 2);
}

TEST_F(AllianceHomeTest, FillsTheHonourBox) {
  int boxes = gifts().getItemListByType(gAllianceGiftType::HONOR).size();
  // One short of the 600 that fill the box, so the first point gained adds a box. What is left
  // over counts towards the next one and must be below 600.
  gifts().getBaseGiftInfo().point(599);
  gifts().reqOnekeyReward();
  EXPECT_EQ(gifts().getItemListByType(gAllianceGiftType::HONOR).size(), boxes + 1);
  EXPECT_LT(gifts().getBaseGiftInfo().point(), 600);
}

// A box of a higher level takes more honour to fill, so it must also hold more.
TEST_F(AllianceHomeTest, ABetterHonourBoxHoldsMore) {
  // Sets the level, puts the honour one short of that level's limit and claims a normal gift to
  // fill the box. Returns how much of item 100402 the new box held.
  const auto gold = [&](int level) {
    gifts().getBaseGiftInfo().lv(level);
    gifts().getBaseGiftInfo().point(allianceGiftRead::getHonerLimitById(level) - 1);
    gifts().reqGiveReward(gifts().getItemListByType(gAllianceGiftType::NORMAL)[1].id());
    const List<AllianceGift> boxes = gifts().getItemListByType(gAllianceGiftType::HONOR);
    // Counted after the normal gift is claimed, so that its content isn't taken for that of the
    // box.
    const double before = playerGoods::count(100402);
    // The newest honour box is the last in the list, which was fetched after the box had been
    // filled.
    gifts().reqGiveReward(boxes[boxes.size()].id());
    return playerGoods::count(100402) - before;
  };
  const double first = gold(1);
  EXPECT_GT(first, 0);
  EXPECT_GT(gold(9), first);
}

TEST_F(AllianceHomeTest, APlayerWhoBuysAPackageSendsAGiftToAllMembers) {
  // Returns how many gifts the purchase added to those waiting. The receipt uses the rid as its
  // token, so 8101 and 8103 are separate purchases.
  const auto buy = [&](int rid) {
    const int before = gifts().getGiftRedPointNum().total;
    const std::string sku = rechargeRead::getSku(rid);
    module<rechargeActivityCtrl>().rechargeGooglePlayVerify(
        rid, R"({"productId":")" + sku + R"(","purchaseToken":")" + std::to_string(rid) + "\"}", "",
        "", "", {});
    return gifts().getGiftRedPointNum().total - before;
  };
  // Goes by the highest id and not by the place in the list. The list must hold at least one gift,
  // because the search starts from its first entry.
  const auto newest = [&](int type) {
    const List<AllianceGift> all = gifts().getItemListByType(type);
    AllianceGift last = all[1];
    for (const AllianceGift& gift : all)
      if (gift.id().num() > last.id().num()) last = gift;
    return last;
  };
  EXPECT_EQ(buy(8001), 0) << "gold alone is no package";
  EXPECT_EQ(buy(8101), 1);
  AllianceGift gift = newest(gAllianceGiftType::NORMAL);
  EXPECT_EQ(gift.sourceInfo().params()["rid"], 8101);
  EXPECT_EQ(gift.playerBaseInfo().nickName(),
            module<memberMgr>().getOwnMember().uinfo().nickName());
  EXPECT_EQ(gift.playerBaseInfo().isAnonymous(), gStatus::NO);
  module<settingCtrl>().hideAllianceGiftNickname();
  EXPECT_EQ(gift.playerBaseInfo().isAnonymous(), gStatus::YES) << "also on what he has sent";
  // The name changes while it is hidden. A gift that was matched by the player's current name
  // would then be missed when he shows it again.
  module<lordInfoCtrl>().setNickName("Another");
  module<settingCtrl>().showAllianceGiftNickname();
  EXPECT_EQ(gift.playerBaseInfo().isAnonymous(), gStatus::NO) << "also under his former name";
  module<settingCtrl>().hideAllianceGiftNickname();
  // Bought while the name is hidden, so this gift has to be anonymous from the start. Its package
  // brings a rare gift, unlike 8101.
  EXPECT_EQ(buy(8103), 1);
  gift = newest(gAllianceGiftType::RARE);
  EXPECT_EQ(gift.sourceInfo().params()["rid"], 8103);
  EXPECT_EQ(gift.playerBaseInfo().isAnonymous(), gStatus::YES);
}

TEST_F(AllianceHomeTest, KeepsItsLogNewestFirst) {
  allianceLog& log = module<allianceLog>();
  // Larger than any time in the log, so the first record passes. It isn't reset between groups,
  // which makes the order hold across them too; equal times are allowed.
  double before = 1e18;
  int notices = 0;
  for (const AllianceLogGroup& group : log.getLogList())
    for (const AllianceLogRecord& record : group.data()) {
      EXPECT_LE(record.time(), before);
      before = record.time();
      notices += record.tp() == gALogType::NOTICE;
    }
  EXPECT_EQ(notices, 1);
  listen("MESSAGE_ALLIACNE_NOTICE_CHANGE_SUCCESS");
  module<allianceSetting>().reqModifyNotice("Hello");
  EXPECT_FALSE(reply("MESSAGE_ALLIACNE_NOTICE_CHANGE_SUCCESS").isEmpty());
  // The newest record is the first one of the first group.
  AllianceLogRecord newest = log.getLogList()[1].data()[1];
  EXPECT_EQ(newest.data()["content"], "Hello");
}

// What allies have done mustn't be reported as the player's doing.
TEST_F(AllianceHomeTest, TellsOfAlliesWhatTheyDid) {
  const std::string own = module<memberMgr>().getOwnMember().uinfo().nickName();
  const double before = serviceFunctions::systemTime();
  for (int hour = 0; hour < 48; ++hour) tick(3600);
  int gifts = 0;
  for (const AllianceGift& gift : this->gifts().getItemListByType(gAllianceGiftType::NORMAL)) {
    // Gifts that end less than two days after the start were there before it, and the player may
    // have sent them. For example, one ending 47 hours after the start is skipped.
    if (gift.limitTime() < before + 2 * 86400) continue;
    ++gifts;
    EXPECT_NE(gift.playerBaseInfo().nickName(), own);
  }
  // Without this the loop could pass with nothing to check; the count of research records below
  // serves the same end.
  EXPECT_GT(gifts, 5);
  int researched = 0;
  for (const AllianceLogGroup& group : module<allianceLog>().getLogList())
    for (const AllianceLogRecord& log : group.data()) {
      // Records from before the start are passed over for the same reason as the older gifts.
      if (log.tp() != gALogType::TECHNOLOGY_REACH || log.time() < before) continue;
      ++researched;
      EXPECT_NE(log.data()["user"], own);
    }
  EXPECT_GT(researched, 0);
}

TEST_F(AllianceHomeTest, RareGiftsKeepComing) {
  const auto waiting = [&] {
    return gifts().getGiftRedPointNum().byType[gAllianceGiftType::RARE].num();
  };
  tick(2 * 86400);  // the first gifts have expired
  // Goes on hour by hour until a rare gift is waiting. The bound of 1000 hours turns a realm that
  // sends none into a failed test instead of an endless loop.
  int hours = 0;
  while (!waiting() && hours < 1000) tick(3600), ++hours;
  EXPECT_LT(hours, 1000);
}

TEST_F(AllianceHomeTest, PagesThroughBattles) {
  listen("MESSAGE_ALLIANCE_GET_WAR_HISTORY_SUCCESS");
  int battles = 0;
  // Each answer names the index at which the next page starts, and 0 ends the loop. The pages
  // together must hold 26 battles, so none is lost or read twice.
  for (int index = 1; index;) {
    module<allianceLog>().reqBattleRecord(module<memberMgr>().getOwnMember().minfo().aid(), index);
    Table history = reply("MESSAGE_ALLIANCE_GET_WAR_HISTORY_SUCCESS")["historyList"].table();
    battles += history["msglist"].table().size();
    index = history["nextindex"].integer();
  }
  EXPECT_EQ(battles, 26);
}

TEST_F(AllianceHomeTest, HelpsOnceAndIsHelped) {
  allianceHelp& help = module<allianceHelp>();
  int others = help.getHelpList().otherhelplist().size();
  // More than two, so that some requests remain for reqHelpAll() after one has been answered
  // singly.
  ASSERT_GT(others, 2);
  HelpRequest first = help.getHelpList().otherhelplist()[1];
  // A request is named by the member and his queue together, since one member may have several
  // queues.
  help.reqHelpOne(first.uid(), first.queueTp());
  EXPECT_EQ(help.getHelpList().otherhelplist().size(), others - 1);
  EXPECT_GT(help.getHonorData(), 0);
  help.reqHelpAll();
  EXPECT_EQ(help.getHelpList().otherhelplist().size(), 0);
  int research = 1212;
  ASSERT_TRUE(module<queueCtrl>().isNeedReqHelp(research));
  // A queue can ask for help once: afterwards it no longer needs to. With the others' requests
  // gone, the one entry in the full list is the player's own.
  help.reqHelpQueue(research);
  EXPECT_FALSE(module<queueCtrl>().isNeedReqHelp(research));
  EXPECT_EQ(help.getHelpList().totalhelplist().size(), 1);
}

TEST_F(AllianceHomeTest, ListsAlliancesInBlackAndWhite) {
  allianceBWList& lists = module<allianceBWList>();
  listen("MESSAGE_ALLIACNE_GET_BWLIST_SUCCESS");
  // The details come with the message, so bwDetailList is read only after the reply has arrived.
  lists.getAllianceBWDetailList();
  ASSERT_FALSE(reply("MESSAGE_ALLIACNE_GET_BWLIST_SUCCESS").isEmpty());
  const auto black = as<long long>(lists.bwDetailList.blackList()[1]["aid"]);
  EXPECT_EQ(lists.isInBWList(black), gAllianceBWListType::BLACK);
  // The alliance leaves the black list before it joins the white one, and the check in between
  // shows that it is on neither.
  lists.delAllianceBWList(black, gAllianceBWListType::BLACK);
  EXPECT_FALSE(lists.isInBWList(black));
  lists.addAllianceBWList(black, gAllianceBWListType::WHITE);
  EXPECT_EQ(lists.isInBWList(black), gAllianceBWListType::WHITE);
}

TEST_F(AllianceHomeTest, RanksWhoGaveMost) {
  List<Member> week = module<allianceRank>().getDonateRank(gARankType::WEEK);
  // A short list would prove little about the order.
  ASSERT_GT(week.size(), 20);
  // Starts at 2 because each row is compared with the one above it, and lists count from 1.
  // Members with equal points may follow each other.
  for (int i = 2; i <= week.size(); ++i)
    EXPECT_LE(week[i].getProperty("sciPointWeek").num(),
              week[i - 1].getProperty("sciPointWeek").num());
}

}  // namespace
