// The screen of a mine or a garden: how it goes on, and the members who work there. Their marches
// come page by page; rows stand only near the view.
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
  // Asks for the marches with these ids; without any for all ids, and the first marches.
  virtual Request request(const Table& ids) = 0;
  virtual bool hasOwnMarch() const = 0;
  virtual bool isLockedOnceBuilt() const { return false; }
  // The list has begun anew.
  virtual void restarted() {}

  // What the messages of a mine or a garden tell of its marches.
  void updateList(const Table& message);
  void addMarch(const Table& message);
  void removeMarch(const Table& message);
  // Asks for the marches that haven't come yet, or for all: `anew` when the places have changed.
  void load(bool anew = false);
  // Tells the rows how many soldiers work there, and may.
  void tellRoom(double soldiers, double most);

  bool cantJoin = true;

 private:
  bool isMeant(const Table& message) const;
  void changed();
  void relayout();
  std::vector<RowSlot> rowSlots();
  void place();
  void fill(int index, Node& row);
  void showLoading();

  Child<ScrollView> list_{this, "Size_ScrollView_list"};
  Handle<nextPageNotice> notice_;
  Ref<WindowedList> rows_;
  MemberSlots slots_;
  double rowHeight_ = 0;    // of a folded row
  std::vector<int> shown_;  // the places that have rows, the lowest first
};
