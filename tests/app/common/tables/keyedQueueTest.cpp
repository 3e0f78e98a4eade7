/*
 * Checks a queue that is also looked up by key: pushing puts an entry at the head, and popBack
 * takes the oldest from the tail. After each change order() walks the links both ways, so a link
 * broken in one direction is noticed.
 */
#include <gtest/gtest.h>

#include "app/common/tables/keyedQueue.h"

namespace {

using Queue = keyedQueue<std::string, int>;

std::string order(const Queue& queue) {  // the oldest first; checks both directions
  std::string keys, back;
  for (Queue::Entry* e = queue.tail(); e; e = e->preNode.get()) keys += e->key;
  for (Queue::Entry* e = queue.head(); e; e = e->nextNode) back = e->key + back;
  EXPECT_EQ(keys, back);
  EXPECT_EQ(int(keys.size()), queue.size());
  return keys;
}

}  // namespace

TEST(KeyedQueue, KeepsTheOrderOfTheLastPush) {
  Queue queue;
  EXPECT_TRUE(!queue.popBack() && !queue.remove("A") && !queue.get("A") && !queue.head());
  for (const char* key : {"A", "B", "C"}) queue.pushFront(key, 1);
  // Pushing a key that is there replaces its value and makes it the newest, so "ABC" becomes "BCA"
  // and the size stays 3.
  queue.pushFront("A", 2);
  EXPECT_EQ(order(queue), "BCA");
  EXPECT_EQ(*queue.get("A"), 2);
  queue.pushFront("A", 3);
  EXPECT_EQ(order(queue), "BCA");
  queue.frontToBack();
  EXPECT_EQ(order(queue), "ABC");
  queue.backToFront();
  EXPECT_EQ(order(queue), "BCA");
  EXPECT_EQ(queue.popBack(), 1);
  EXPECT_EQ(queue.remove("A"), 3);
  queue.frontToBack();
  EXPECT_EQ(order(queue), "C");
  EXPECT_EQ(queue.popBack(), 1);
  EXPECT_EQ(order(queue), "");
  EXPECT_FALSE(queue.tail());
}

TEST(KeyedQueue, AWalkGoesOnFromWhatWasRemoved) {
  Queue queue;
  for (const char* key : {"A", "B", "C"}) queue.pushFront(key, 1);
  // The Ref keeps the entry alive after its removal, and its preNode still leads to the newer C.
  Ref<Queue::Entry> at(queue.find("B"));
  queue.remove("B");
  EXPECT_EQ(at->preNode->key, "C");
}
