// The contents of a tab, arranged for running it. Only for use inside the tab machine.
#pragma once

#include <span>
#include <vector>

#include "app/common/tabMachine/tab.h"

// What a tab defines for one name.
struct TabSlot {
  enum Label : unsigned { Update = 1, Tick = 2, Event = 4, Catch = 8, Final = 16 };

  bool has(unsigned anyOf) const { return labels & anyOf; }
  // Whether the step needs no context of its own.
  bool isPlain() const { return !has(Update | Tick | Event | Catch); }
  bool isWaiting() const { return has(Update | Tick | Event); }

  Key name;
  TabFunction function;  // the step or operation
  Value value;           // the constant, if the entry is one
  TabFunction update, tick, event, catch_, final;
  double updateInterval = 0;
  unsigned labels = 0;  // the hooks that exist; an empty event has its label, but no function
  int next = -1;        // index of the successor's slot, or -1
};

struct TabData : Object {
  static const TabData* of(const Tab& tab) { return static_cast<const TabData*>(tab.data_.get()); }
  static Tab ofEntries(std::vector<Tab::Entry> entries);
  static Tab ofClass(Fn<Context*()> create);
  static Tab with(const Tab& tab, std::span<const Tab::Entry> entries);

  const TabSlot* find(Key name) const;
  bool has(Key name) const { return find(name) != nullptr; }
  const TabSlot* successor(const TabSlot& slot) const {
    return slot.next < 0 ? nullptr : &slots[slot.next];
  }
  const TabSlot* successor(Key name) const {
    const TabSlot* slot = find(name);
    return slot ? successor(*slot) : nullptr;
  }

  std::vector<Tab::Entry> entries;
  std::vector<TabSlot> slots;
  TabSlot own;               // the hooks of the tab itself
  bool isEventPure = false;  // whether the tab may end although it has an event hook
  Fn<Context*()> create;     // creates the context, if the tab is a subclass of Context
  bool isClass = false;      // the entries are added to the steps of that subclass

 private:
  int slotOf(Key name);
  void sort(const Tab::Entry& entry);
  int place(Key name) const;

  std::vector<Key> names_;            // the names of `slots`, in the same order
  std::vector<std::uint32_t> index_;  // a hash table for finding names, if there are many
};
