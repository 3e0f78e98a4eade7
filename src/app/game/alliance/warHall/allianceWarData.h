// The list of one tab of the war hall: its entries in sections, and the positions of their rows.
// Entries that the player's settings filter out have sections of their own at the end. Heights are
// in points, and y runs upwards from the lower end of the scrolled content.
#pragma once

#include <array>
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

#include "app/state/world/kingdomMapCell.h"

// An entry of the war hall. It stays the same object while it is in the list, and so identifies its
// row.
struct WarListItem : Object {
  Value indexID;
  List<MarchQueue> data;
  bool isFilter = false, isMass = false;
};

class allianceWarData {
 public:
  // The screen that shows the list.
  struct Owner {
    // Called when rows were added, removed or moved. `item` is null after the deletion of an entry
    // that wasn't in the list.
    virtual void refreshByData(int classType, const Ref<WarListItem>& item, bool isDelete) = 0;
    // Called when only the row of `item` has changed.
    virtual void refreshSinggleByData(int classType, const Ref<WarListItem>& item) = 0;
  };
  // A section and its place in the list.
  struct Section {
    const std::vector<Ref<WarListItem>>* queue = nullptr;
    double beginHeight = 0;  // the section's upper edge
    double singleH = 0;      // height of a row
    bool isAllianceBuild = false;
  };
  struct Heights {
    double all = 0;
    double filtered = 0;  // from the lower end to the header of the filtered entries; 0 without any
  };

  allianceWarData(Owner* view, int newClassType, double scrollH);
  void clean();

  // With `noRefresh` the owner isn't notified.
  void dataLinkAdd(const Value& indexID, const WarHallEntry& entry, bool noRefresh = false);
  void dataLinkUpdate(const Value& indexID, const WarHallEntry& entry, bool noRefresh = false);
  void dataLinkDelete(const Value& indexID);

  bool isHasQueue() const;
  const std::vector<Section>& getTableData();
  Heights getScrollMaxHeight();
  // Returns the upper edge of the entry's row, or nothing if it has no row.
  std::optional<double> getQueuePosByID(const Value& indexID);

 private:
  using Queue = std::vector<Ref<WarListItem>>;
  enum Kind { Mass, AllBuild, ShownBuild, Single, MassFilter, SingleFilter, Kinds };
  struct Place {
    Kind queue;
    int index;
  };

  static double heightOf(Kind kind);
  void insert(const Ref<WarListItem>& item, bool isFilter);
  Ref<WarListItem> take(const std::string& id);
  void showBuildings();

  Owner* view_;
  int newClassType_;
  double scrollH_;
  std::array<Queue, Kinds> queues_;
  std::unordered_map<std::string, Place> queueIndex_;
  bool isLaidOut_ = false;
  std::vector<Section> tableData_;
  Heights maxHeight_;
};
