/*
 * Pages through seventeen records, five at a time, and removes two ids after each page to show how
 * the reading position copes. The agent fetches pages from the list and remembers the last id it
 * returned. When that very record is removed, the caller passes on its predecessor, whose id
 * becomes the new position. Results are only logged, not checked.
 */
#include "app/game/lord/developer/testSegmentRequire.h"

#include "app/common/rules/segmentDataLinkList.h"
#include "app/common/rules/segmentRequireAgent.h"
#include "app/constdef/errDef.h"
#include "app/game/lord/developer/printing.h"

namespace {

// Reads the list page by page. The flag, after which the next page begins, is the id of the last
// record that was returned.
class userSegmentRequireAgent : public segmentRequireAgent {
 public:
  explicit userSegmentRequireAgent(segmentDataLinkList& list) : list_(list) {}

  Segment getSegmentData(const Value& flag, int count) override {
    Segment segment{list_.getDataForward(flag, count)};
    // An empty page has no last record, so its flag stays unset.
    if (!segment.page.values.empty()) segment.flag = segment.page.values.back()["id"];
    return segment;
  }
  void updateFlag(const Value& removedKey, const Value& predecessor) override {
    // Removing another record leaves the position usable, so the flag moves only when its own
    // record goes.
    if (getFlag() == removedKey) setFlag(predecessor["id"]);
  }

 private:
  segmentDataLinkList& list_;
};

}  // namespace

void testSegmentRequire() {
  constexpr int kFirst = 2, kLast = 18, kPage = 5;
  segmentDataLinkList list;
  list.initialize();
  list.setCompare([](const Value& a, const Value& b) { return a["id"].num() > b["id"].num(); });
  // Id 2 gets the text "a" and id 18 gets "q".
  for (int id = kFirst; id <= kLast; ++id)
    list.insert(id, Table{{1, std::string(1, char('a' + id - kFirst))}, {"id", id}});

  userSegmentRequireAgent agent(list);
  for (int pass = 0; pass < 5; ++pass) {
    const SegmentPage page = agent.getMoreData(kPage);
    print({"getMoreData", std::string(page.code), double(page.values.size()), page.more});
    if (page.code == gErrDef::Err_None) dump(Table::listOf(page.values), "data", 5);
    for (int removed : {6, 7}) {
      const segmentDataListAPI::Removal removal = list.remove(removed);
      print({"remove", removed, removal.isRemoved, removal.previous["id"]});
      // Without a predecessor there is no id to fall back on.
      if (removal.isRemoved && !removal.previous.isNothing())
        agent.updateFlag(removed, removal.previous);
      print({"flag", agent.getFlag()});
    }
  }
  list.destroy();
}
