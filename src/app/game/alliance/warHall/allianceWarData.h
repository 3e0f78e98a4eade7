// The war hall's list of one tab: its entries in sections, and where their rows stand. Heights are
// in points, y runs upwards from the lower end of what is scrolled.
#pragma once

#include <array>
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

#include "app/state/world/kingdomMapCell.h"

// An entry of the war hall, for as long as the list holds it: rows are known by it.
struct WarListItem : Object {
  Value indexID;
  List<MarchQueue> data;
  bool isFilter = false, isMass = false;
};

class allianceWarData {
 public:
  // The screen that shows the list.
  struct Owner {
    // Rows come, go or move. After the deletion of an entry that wasn't there, `item` is null.
    virtual void refreshByData(int classType, const Ref<WarListItem>& item, bool isDelete) = 0;
    // One row alone has changed.
    virtual void refreshSinggleByData(int classType, const Ref<WarListItem>& item) = 0;
  };
  // A section as it stands in the list.
  struct Section {
    const std::vector<Ref<WarListItem>>* queue = nullptr;
    int beginIndex = 0, endIndex = 0;       // rows from 0 over all sections
    double beginHeight = 0, endHeight = 0;  // its upper and its lower edge
    double singleH = 0;                     // of a row
    bool isAllianceBuild = false;
  };
  struct Heights {
    double all = 0;
    double filtered = 0;  // from the lower end to the header of what the filter sets aside, else 0
  };

  allianceWarData(Owner* view, int newClassType, double scrollH);
  void clean();

  // With `noRefresh` the screen isn't told.
  void dataLinkAdd(const Value& indexID, const WarHallEntry& entry, bool noRefresh = false);
  void dataLinkUpdate(const Value& indexID, const WarHallEntry& entry, bool noRefresh = false);
  void dataLinkDelete(const Value& indexID);

  bool isHasQueue() const;
  const std::vector<Section>& getTableData();
  Heights getScrollMaxHeight();
  // The upper edge of the entry's row; nothing without a row.
  std::optional<double> getQueuePosByID(const Value& indexID);
  // The row at a height. At the edge between two rows it is the lower one with `begin`, else the
  // upper one.
  int getQueueIndexByPos(double y, bool begin);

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
