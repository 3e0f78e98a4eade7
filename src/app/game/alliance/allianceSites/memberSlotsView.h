// The screen of a mine or a garden: its progress, and the members who work there. Their marches are
// loaded page by page; rows exist only near the view.
#pragma once

#include "app/common/widgets/lists/nextPageNotice.h"
#include "app/game/alliance/allianceSites/memberSlotSingle.h"
#include "app/game/alliance/allianceSites/memberSlots.h"
#include "app/state/base/request.h"
#include "engine/widgets/windowedList.h"

class memberSlotsView : public basePanel {
 protected:
  void ctor(const Args& params) override;

  virtual MemberSite site() const = 0;
  virtual Handle<memberSlotSingle> makeRow() = 0;
  // Requests the marches with these ids. Without ids, requests the ids of all marches and the first
  // records.
  virtual Request request(const Table& ids) = 0;
  virtual bool hasOwnMarch() const = 0;
  virtual bool isLockedOnceBuilt() const { return false; }
  virtual void restarted() {}

  // Handle the messages of a mine or a garden about its marches.
  void updateList(const Table& message);
  void addMarch(const Table& message);
  void removeMarch(const Table& message);
  // Requests the marches that haven't been loaded yet. With `anew`, requests all of them, because
  // the places have changed.
  void load(bool anew = false);
  // Tells the rows how many soldiers work there, and how many may.
  void tellRoom(double soldiers, double most);

  bool cantJoin = true;

 private:
  bool isMeant(const Table& message) const;
  void changed();
  void relayout();
  std::vector<RowSlot> rowSlots();
  void fill(int index, Node& row);
  void showLoading();

  Child<ScrollView> list_{this, "Size_ScrollView_list"};
  Handle<nextPageNotice> notice_;
  Ref<WindowedList> rows_;
  MemberSlots slots_;
  double rowHeight_ = 0;    // the height of a folded row
  std::vector<int> shown_;  // the places that have rows, from the bottom up
};
