// The marches that the watch tower lists: the usual ones and, below a header, those that the
// player's war filter sets aside. Lays out both as one column of rows of fixed height, measured
// from the bottom of the content, and notifies the owner of each change.
#pragma once

#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

#include "app/constdef/ids.h"
#include "app/state/world/marchQueue.h"
#include "engine/base/object.h"

struct WatchTowerRow : Object {
  MarchQueue::Shown data;  // the march as the tower's level lets the player see it
  bool isFilter = false;
  MarchId id;
};

class WatchTowerOwner {
 public:
  virtual ~WatchTowerOwner() = default;
  // Called when the layout has changed.
  virtual void refreshByData() = 0;
  // Called when only the content of a row has changed.
  virtual void refreshSinggleByData(const WatchTowerRow& row) = 0;
};

class watchTowerData {
 public:
  using Queue = std::vector<Ref<WatchTowerRow>>;
  static constexpr double NODE_QUEUE_HEIGHT = 150;

  struct ScrollHeight {
    double maxHeight = 0;          // the height of the content
    double queueFilterHeight = 0;  // the height of the part set aside, at the bottom
  };
  // One list's part of the column, and its upper edge.
  struct Segment {
    const Queue* queue;
    double beginHeight;
  };

  watchTowerData(WatchTowerOwner& owner, double viewHeight)
      : owner_(owner), viewHeight_(viewHeight) {}

  void clean();
  void resetCache();
  bool isHasQueue() const { return !queue_.empty() || !queueFilter_.empty(); }
  const Queue& getQueueByType(bool isFilter) const { return isFilter ? queueFilter_ : queue_; }

  ScrollHeight getScrollMaxHeight();
  const std::vector<Segment>& getTableData();

  // With `noRefresh` the owner isn't notified.
  void dataLinkAdd(MarchId id, const MarchQueue& record, bool noRefresh = false);
  void dataLinkUpdate(MarchId id, const MarchQueue& record, bool noRefresh = false);
  void dataLinkDelete(MarchId id);

  // ---- the warnings of the marches
  bool checkIgnore() const;  // whether any warning is still on
  void ignoreQueue(MarchId qid);
  void noIgnoreQueue(MarchId qid);

 private:
  struct Place {
    bool isFilter;
    int position;  // from 0
  };
  Queue& queueOf(bool isFilter) { return isFilter ? queueFilter_ : queue_; }
  void append(const Ref<WatchTowerRow>& row);
  Ref<WatchTowerRow> takeOut(MarchId id);
  template <class F>
  void changeFirst(MarchId qid, F&& change);

  WatchTowerOwner& owner_;
  double viewHeight_;
  Queue queue_, queueFilter_;
  std::unordered_map<std::string, Place> queueIndex_;
  std::optional<ScrollHeight> height_;
  std::optional<std::vector<Segment>> tableData_;
};
