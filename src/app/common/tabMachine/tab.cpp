/*
 * Turns a tab's list of named entries into slots that can be run without parsing names again. Each
 * entry gets a slot, and its name decides what else it sets: a hook of another slot or of the tab,
 * an interval, or a link from the preceding step. Lookups then go through `place`, which scans
 * short tabs and hashes long ones. Adding entries builds a new table from the merged list, so
 * existing tabs stay as they are.
 */
#include "app/common/tabMachine/tab.h"

#include <charconv>

#include "app/common/tabMachine/context.h"
#include "app/common/tabMachine/tabData.h"
#include "app/common/tabMachine/tabException.h"

namespace {

constexpr std::size_t kUnindexedNames = 12;

struct LabelWord {
  std::string_view ending;
  TabSlot::Label label;
  TabFunction TabSlot::*function;
};
constexpr LabelWord kLabelWords[] = {
    {"_update", TabSlot::Update, &TabSlot::update}, {"_tick", TabSlot::Tick, &TabSlot::tick},
    {"_event", TabSlot::Event, &TabSlot::event},    {"_catch", TabSlot::Catch, &TabSlot::catch_},
    {"_final", TabSlot::Final, &TabSlot::final},
};
constexpr std::string_view kIntervalEnding = "_updateInterval";

// Sets the label even if the part has no function, as with an empty event; the label alone makes a
// step count as waiting.
void setLabel(TabSlot& slot, const LabelWord& word, const Tab::Part& part) {
  slot.*word.function = part.function;
  slot.labels |= word.label;
}

}  // namespace

// ---- arguments of hooks

const Args& TabInput::asArgs() const {
  // Builds the arguments on demand for a hook that was given a message or seconds. An exception
  // leaves them empty.
  if (message_) made_ = {*message_};
  if (!message_ && !exception_) made_ = {seconds_};
  return made_;
}

const Value& TabInput::first() const {
  return message_ ? *message_ : (args_ ? *args_ : asArgs())[0];
}

TabInput::operator const TabException&() const {
  static const TabException* none = new TabException;
  return exception_ ? *exception_ : *none;
}

// ---- tabs

Tab::Tab(std::initializer_list<Entry> entries) : Tab(TabData::ofEntries({entries})) {}

Tab::Tab(const Value& value) : data_(dynamic_cast<TabData*>(value.object())) {}

Tab Tab::with(std::initializer_list<Entry> entries) const { return TabData::with(*this, entries); }

Value Tab::operator[](Key name) const {
  const TabSlot* slot = data_ ? TabData::of(*this)->find(name) : nullptr;
  return slot ? slot->value : Value();
}

bool Tab::has(Key name) const {
  const TabSlot* slot = data_ ? TabData::of(*this)->find(name) : nullptr;
  // A slot may exist only because a hook or a numbered step referred to its name; that doesn't
  // count as an entry.
  return slot && (slot->function || !slot->value.isNothing());
}

Tab::operator Value() const { return Value(data_.get()); }

// ---- tables of tabs

Tab TabData::ofEntries(std::vector<Tab::Entry> entries) {
  auto* data = new TabData;
  Tab tab(data);
  data->entries = std::move(entries);
  for (const Tab::Entry& entry : data->entries) data->sort(entry);
  return tab;
}

Tab TabData::ofClass(Fn<Context*()> create) {
  auto* data = new TabData;
  data->create = std::move(create);
  data->isClass = true;
  return Tab(data);
}

Tab TabData::with(const Tab& tab, std::span<const Tab::Entry> entries) {
  if (entries.empty()) return tab;
  const TabData* old = of(tab);
  std::vector<Tab::Entry> all;
  if (old) all = old->entries;
  for (const Tab::Entry& entry : entries) {
    // A replaced entry moves to the end of the list instead of keeping its place.
    std::erase_if(all, [&](const Tab::Entry& e) { return e.name == entry.name; });
    all.push_back(entry);
  }
  Tab result = ofEntries(std::move(all));
  if (old && old->isClass) {
    auto& data = static_cast<TabData&>(*result.data_);
    data.create = old->create;
    data.isClass = true;
  }
  return result;
}

// `index_` holds positions plus one, so 0 marks a free cell and ends the search. `slotOf` keeps at
// least half of the cells free, so there is one to find.
int TabData::place(Key name) const {
  if (index_.empty()) {
    for (std::size_t i = 0; i < names_.size(); ++i)
      if (names_[i] == name) return int(i);
    return -1;
  }
  std::size_t mask = index_.size() - 1;
  for (std::size_t at = name.hash() & mask; index_[at]; at = (at + 1) & mask)
    if (names_[index_[at] - 1] == name) return int(index_[at]) - 1;
  return -1;
}

const TabSlot* TabData::find(Key name) const {
  int at = place(name);
  return at < 0 ? nullptr : &slots[at];
}

int TabData::slotOf(Key name) {
  if (int at = place(name); at >= 0) return at;
  names_.push_back(name);
  slots.emplace_back().name = name;
  std::size_t count = names_.size();
  if (count > kUnindexedNames && count * 2 > index_.size()) {
    // The size must stay a power of two for the masks: 64 cells from the 13th name on, 128 from
    // the 33rd.
    index_.assign(index_.empty() ? 64 : index_.size() * 2, 0);
    // Leaves out the newest name, which is inserted below whether or not the table has grown.
    for (std::size_t i = 0; i + 1 < count; ++i) {
      std::size_t mask = index_.size() - 1, at = names_[i].hash() & mask;
      while (index_[at]) at = (at + 1) & mask;
      index_[at] = std::uint32_t(i + 1);
    }
  }
  if (!index_.empty()) {
    std::size_t mask = index_.size() - 1, at = name.hash() & mask;
    while (index_[at]) at = (at + 1) & mask;
    index_[at] = std::uint32_t(count);
  }
  return int(count) - 1;
}

// Refers to slots by index, because `slotOf` may add one and move the others in memory.
void TabData::sort(const Tab::Entry& entry) {
  std::string_view name = entry.name.name();
  int at = slotOf(entry.name);
  slots[at].function = entry.part.function;
  slots[at].value = entry.part.value;

  for (const LabelWord& word : kLabelWords) {
    // Without its underscore, the word names the tab's own hook: "update" sets `own`, but
    // "s1_update" the slot "s1".
    if (name == word.ending.substr(1)) return setLabel(own, word, entry.part);
    if (name.size() > word.ending.size() && name.ends_with(word.ending)) {
      return setLabel(slots[slotOf(name.substr(0, name.size() - word.ending.size()))], word,
                      entry.part);
    }
  }
  if (name == "updateInterval") own.updateInterval = entry.part.value.num();
  if (name.size() > kIntervalEnding.size() && name.ends_with(kIntervalEnding)) {
    slots[slotOf(name.substr(0, name.size() - kIntervalEnding.size()))].updateInterval =
        entry.part.value.num();
  }
  if (name == "pureEvent") isEventPure = entry.part.value.isTrue();
  if (name == "class") {
    const Tab tab(entry.part.value);
    if (tab) create = of(tab)->create;
  }

  // Makes a numbered step the successor of the step with the preceding number.
  std::size_t digits = name.size();
  while (digits > 0 && name[digits - 1] >= '0' && name[digits - 1] <= '9') --digits;
  long long number = 0;
  // Names without a number at the end, or with one too large for `number`, follow no step.
  if (digits == name.size() ||
      std::from_chars(name.data() + digits, name.data() + name.size(), number).ec != std::errc()) {
    return;
  }
  std::string base(name.substr(0, digits));
  // "s2" becomes the successor of "s1", whose slot is created here if its entry comes later or not
  // at all.
  slots[slotOf(base + std::to_string(number - 1))].next = at;
  // "s1" also follows plain "s", so a tab called under the name "s" leads on to "s1".
  if (number == 1 && !base.empty()) slots[slotOf(base)].next = at;
}
