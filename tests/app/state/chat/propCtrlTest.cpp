/*
 * Tries to buy red packets with various types, share counts and rids, and tells from the messages
 * sent whether each try led to a payment or to a failed check.
 */
#include "app/state/chat/propCtrl.h"
#include "app/state/shop/rechargeRead.h"
#include "clientTest.h"

using PropCtrlTest = ClientTest;

TEST_F(PropCtrlTest, OnlyARedPacketThatCanBeSharedIsPaidFor) {
  auto& packets = module<propCtrl>();
  const Value rid = packets.getRechargeRedEnvelopesList()[1]["rid"];
  EXPECT_EQ(rechargeRead::getRechargePrice(rid), 4.99);
  struct Case {
    int type, shares;
    Value rid;
    bool isPaid;
  };
  // Type 2 accepts 200 shares but neither 9 nor 201; type 3 and rid 1 fail with the 10 shares that
  // type 1 accepts.
  for (const Case& c : {Case{1, 10, rid, true},
                        {2, 200, rid, true},
                        {2, 9, rid, false},
                        {2, 201, rid, false},
                        {3, 10, rid, false},
                        {1, 10, 1, false}}) {
    forget();
    packets.checkRechargeGoldGift(c.type, c.shares, "For you", c.rid);
    step(0.1);
    // The bool counts as 1 or 0, so each case must send exactly one of the two messages, once.
    EXPECT_EQ(sent("MESSAGE_SERVER_RECHARGECENTER_REDPACKETRECHARGE").size(), c.isPaid) << c.shares;
    EXPECT_EQ(sent("MESSAGE_SERVER_RECHARGECENTER_REDPACKETNEXTCEHCKFAIL").size(), !c.isPaid);
  }
}
