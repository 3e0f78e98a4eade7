/*
 * Tests a doubly linked list, a keyed list that is read in pages, and the agent that does the
 * paging. The agent keeps a flag for the place it has reached, passes it to `getSegmentData()` and
 * takes the next flag from the answer. The fixtures are agents themselves: one reads from a list
 * in memory, the other asks a local HTTP server that sometimes answers badly. Both call
 * `initialize()` before they read.
 */
#include <gtest/gtest.h>

#include <chrono>
#include <thread>

#include "app/common/rules/linkList.h"
#include "app/common/rules/segmentDataLinkList.h"
#include "app/common/rules/segmentRequireAgent.h"
#include "app/constdef/errDef.h"
#include "engine/base/error.h"
#include "engine/base/log.h"
#include "engine/network/http.h"
#include "engine/system/clock.h"
#include "engine/system/json.h"
#include "loopbackServer.h"

namespace {

// Walks the list by `next` and by `pre` and expects the same text, so a broken link in either
// direction shows. Values must be one character long, as the text's length is compared with the
// size.
std::string order(const linkList& list) {
  std::string forward, backward;
  for (linkList::Node n = list.front(); n; n = n->next) forward += n->data.text();
  for (linkList::Node n = list.last(); n; n = n->pre.lock()) backward = n->data.text() + backward;
  EXPECT_EQ(forward, backward);
  EXPECT_EQ(int(forward.size()), list.size());
  return forward;
}

bool isGreater(const linkNode& a, const linkNode& b) { return a.data.num() > b.data.num(); }

linkList listOf(std::initializer_list<int> values, linkList::Compare compare = {}) {
  linkList list("data", compare);
  for (int v : values) list.insert(list.newNode(v));
  return list;
}

}  // namespace

TEST(LinkList, KeepsItsOrder) {
  linkList list = listOf({2, 5, 3}, isGreater);
  EXPECT_EQ(order(list), "532");
  list.setCompare([](const linkNode& a, const linkNode& b) { return isGreater(b, a); });
  // `setCompare()` doesn't sort what is there. 4 goes before the first element it should precede,
  // which is 5, so the list reads 4532 until `sort()`.
  list.insert(list.newNode(4));
  EXPECT_EQ(order(list), "4532");
  list.sort();
  EXPECT_EQ(order(list), "2345");
  EXPECT_EQ(order(listOf({2, 5, 3})), "253");
  // Equal elements stay in the order of their insertion.
  linkList same = listOf({12, 11, 21, 22, 13}, [](const linkNode& a, const linkNode& b) {
    // Compares the tens alone, so 12, 11 and 13 are equal and keep that order.
    return a.data.integer() / 10 < b.data.integer() / 10;
  });
  same.sort();
  std::string text;
  for (linkList::Node n = same.front(); n; n = n->next) text += n->data.text() + " ";
  EXPECT_EQ(text, "12 11 13 21 22 ");
}

TEST(LinkList, RemovesAtEveryPlace) {
  linkList list = listOf({1, 2, 3, 4});
  // Positions count from 1. On 1 2 3 4 this takes out 2; then position 3 holds 4, and `pop()`
  // takes the first element.
  EXPECT_EQ(list.removePos(2)->data, 2);
  EXPECT_EQ(order(list), "134");
  EXPECT_EQ(list.removePos(3)->data, 4);
  EXPECT_EQ(list.pop()->data, 1);
  EXPECT_EQ(order(list), "3");
  EXPECT_EQ(list.getPos(list.front()), 1);
  EXPECT_EQ(list.getNode(0), nullptr);
  EXPECT_EQ(list.getNode(2), nullptr);
  EXPECT_EQ(list.removePos(2), nullptr);
  list.remove(list.front());
  EXPECT_TRUE(list.empty());
  EXPECT_EQ(list.last(), nullptr);
  EXPECT_EQ(list.pop(), nullptr);
}

TEST(LinkList, RefusesNodesThatAreLinkedOrStrange) {
  LogRecorder log;
  linkList list = listOf({1});
  list.insert(list.front());
  EXPECT_TRUE(log.has("linklist:insert: invalid node!"));
  list.remove(linkList::createNode(5));
  EXPECT_TRUE(log.has("linklist:remove: invalid node!"));
  EXPECT_EQ(order(list), "1");
  list.dump("numbers");
  EXPECT_TRUE(log.has("============numbers==========="));
  EXPECT_TRUE(log.has("first node:1"));
}

namespace {

// Reads a list of seventeen values page by page.
class SegmentTest : public testing::Test, public segmentRequireAgent {
 protected:
  void SetUp() override {
    list_.initialize();
    initialize();
    for (int i = 1; i <= 17; ++i) list_.insert(i, Table{{"id", i}});
  }
  Segment getSegmentData(const Value& flag, int count) override {
    ++asked_;
    Segment segment{list_.get(flag, count)};
    if (!segment.page.values.empty()) segment.flag = segment.page.values.back()["id"];
    return segment;
  }
  segmentDataLinkList list_;
  int asked_ = 0;
};

std::string ids(const SegmentPage& page) {
  std::string text;
  for (const Value& v : page.values) text += v["id"].text() + " ";
  return text + (page.more ? "…" : ".");
}

}  // namespace

TEST_F(SegmentTest, ReadsPageByPage) {
  for (const char* page : {"1 2 3 4 5 …", "6 7 8 9 10 …", "11 12 13 14 15 …", "16 17 ."}) {
    EXPECT_EQ(ids(getMoreData(5)), page);
  }
  EXPECT_EQ(getMoreData(5).code, gErrDef::Err_No_More_Data);
  // Three full pages and a short one make four requests. The fifth call knows the end and doesn't
  // ask again.
  EXPECT_EQ(asked_, 4);
}

TEST_F(SegmentTest, GoesOnWhereAValueWentAway) {
  getMoreData(5);
  segmentDataListAPI::Removal removal = list_.remove(5);
  EXPECT_TRUE(removal.isRemoved);
  // The flag points at 5, which is gone, so it moves to the predecessor 4, and the next page
  // starts with 6.
  updateFlag(5, removal.previous["id"]);
  EXPECT_EQ(ids(getMoreData(2)), "6 7 …");
  removal = list_.remove(1);
  EXPECT_TRUE(removal.isRemoved);
  EXPECT_EQ(removal.previous, Value());
  setFlag(2);
  // 1 is gone too, so 2 has no predecessor; the flag becomes empty and reading starts from the
  // beginning, at 3.
  updateFlag(2, list_.remove(2).previous["id"]);
  EXPECT_EQ(ids(getMoreData(1)), "3 …");
  EXPECT_FALSE(list_.remove(2).isRemoved);
}

TEST_F(SegmentTest, AnEmptyPageDoesNotEndThePaging) {
  setFlag(17);
  EXPECT_EQ(getMoreData(5).code, gErrDef::Err_No_More_Data);
  list_.insert(18, Table{{"id", 18}});
  // The empty page ended nothing, unlike a short page with values, so 18 is still found.
  EXPECT_EQ(ids(getMoreData(5)), "18 .");
}

TEST_F(SegmentTest, KeepsKeysAndOrder) {
  EXPECT_FALSE(list_.insert(3, Table{{"id", 99}}));
  EXPECT_FALSE(list_.insert({}, 1));
  EXPECT_FALSE(list_.valueExist({}));
  list_.clean();
  EXPECT_TRUE(list_.empty());
  EXPECT_FALSE(list_.valueExist(3));
  list_.setCompare([](const Value& a, const Value& b) { return a["id"].num() > b["id"].num(); });
  for (int id : {2, 3, 4}) list_.insert(id, Table{{"id", id}});
  EXPECT_EQ(ids(list_.get({}, 9)), "4 3 2 .");
  list_.destroy();
  EXPECT_EQ(list_.get({}, 9).code, gErrDef::Err_No_More_Data);
  EXPECT_THROW(segmentRequireAgent().getMoreData(1), Error);
}

namespace {

// A ranking on a server that answers every other request badly.
class RemoteSegmentTest : public testing::Test, public segmentRequireAgent {
 protected:
  void answer(const LoopbackServer::Request& request, LoopbackServer::Connection& connection) {
    // The path holds the last id seen: "/3" gives 4 5 6, and "/6" gives 7 8, since the ranking
    // ends at 8.
    const int first = std::atoi(request.path.c_str() + 1) + 1;
    Table ids;
    for (int id = first; id < first + 3 && id <= 8; ++id) ids.push(id);
    const std::string page = json::write(ids);
    const std::string head = "HTTP/1.1 200 OK\r\nContent-Length: ";
    // The first answer comes in two pieces but is whole; the second and fourth are bad.
    switch (asked_++) {
      case 0:
        connection.write(head + std::to_string(page.size()) + "\r\n\r\n" + page.substr(0, 2));
        connection.wait(0.1, server_);
        return connection.write(page.substr(2));
      case 1:
        return connection.write(head + "1000\r\n\r\n" + page);  // the connection closes too early
      case 3:
        return connection.answer(200, "<html>no list</html>");
    }
    connection.answer(200, page);
  }

  Segment getSegmentData(const Value& flag, int count) override {
    std::optional<HttpAnswer> answer;
    Http::current().send({.url = server_.url("/" + std::to_string(flag.integer()))},
                         [&](const HttpAnswer& a) { answer = a; });
    // The deadline keeps a missing answer from hanging the test.
    for (double end = steadyTime() + 20; !answer && steadyTime() < end;) {
      Http::current().update();
      std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    Value ids = answer && answer->isFine() ? json::parse(answer->body) : Value();
    // A failure carries no new flag, so the agent keeps its place and asks for the same page
    // again.
    if (!ids.isTable()) return {{gErrDef::Err_SERVICE_EXCEPTION}};
    std::vector<Value> values = ids.table().values();
    // A full page means there may be more. `values.back()` needs a value: the short page 7 8 ends
    // the paging before an empty one could come.
    return {{gErrDef::Err_None, values, int(values.size()) == count}, values.back()};
  }

  std::atomic<int> asked_ = 0;
  // Declared after `asked_`, so it is destroyed before the counter that its callback uses.
  LoopbackServer server_{[this](auto& request, auto& connection) { answer(request, connection); }};
};

}  // namespace

TEST_F(RemoteSegmentTest, AfterAFailureTheSamePageIsAskedForAgain) {
  initialize();
  std::string seen;
  for (int i = 0; i < 9 && moreData(); ++i) {
    SegmentPage page = getMoreData(3);
    if (page.code != gErrDef::Err_None) seen += "- ";
    for (const Value& id : page.values) seen += id.text() + " ";
  }
  EXPECT_EQ(seen, "1 2 3 - 4 5 6 - 7 8 ");
  EXPECT_EQ(getMoreData(3).code, gErrDef::Err_No_More_Data);
  // Three pages, two of them asked for twice, make five requests; the call after the end sends
  // none.
  EXPECT_EQ(asked_, 5);
}
