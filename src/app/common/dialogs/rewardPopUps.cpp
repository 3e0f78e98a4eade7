/*
 * Turns reward data of several shapes into the records that the reward panels take, then creates
 * and fills the panel. Counts by id go through rows, and lists of records through firstOf, so that
 * a panel meets one set of field names. VornDPopGainItem and VornDShowPackContents reshape their
 * input and leave the panel to VornDMailGainItems and VornDOpenGiftView.
 */
#include "app/common/dialogs/rewardPopUps.h"

#include <algorithm>

#include "app/common/panels/panelFactory.h"

namespace {

constexpr int kSpecialItems[] = {706524, 706525, 706536, 706537, 706538, 706539};

// The value of the first of these fields that the record has.
Value firstOf(const Value& record, std::initializer_list<const char*> names) {
  for (const char* name : names)
    if (Value value = record[name]; !value.isNothing()) return value;
  return {};
}

// Converts counts by id into a list of records.
Table rows(const Table& countsById, const char* idName) {
  Table list;
  for (auto [id, count] : countsById) {
    // An id for which parseNumber finds no number is kept as it is.
    Value number = parseNumber(id.text());
    list.push(Table{{idName, number.isNothing() ? Value(id) : number}, {"itemCount", count}});
  }
  return list;
}

}  // namespace

Handle<basePanel> VornDMailGainItems(const Table& itemList, bool isArray, Fn<void()> endCallback,
                                     const Value& param) {
  if (itemList.isEmpty()) return {};
  Table entries = isArray ? Table() : rows(itemList, "iid");
  if (isArray) {
    for (const Value& item : itemList.values())
      entries.push(Table{{"iid", firstOf(item, {"id", "itemID", "itemId"})},
                         {"itemCount", firstOf(item, {"count", "num"})},
                         {"quality", item["quality"]}});
  }
  Handle<basePanel> panel = VornDCreatePanel("animationMailGainItems");
  // Contents and callback are handed over before show, so the panel has both when it appears.
  panel->call("initView", {entries, param});
  if (endCallback)
    panel->call("setEndCallback", {Value([endCallback](const Args&) { endCallback(); })});
  panel->show();
  return panel;
}

void VornDPopGainItem(ThingId itemID, double count) {
  VornDMailGainItems(Table::list({Table{{"itemID", itemID}, {"count", count}}}), true);
}

void VornDOpenGiftView(const Table& itemList, const Value& params) {
  Handle<basePanel> panel = VornDCreatePanel("commonOpenGiftView");
  panel->initData({rows(itemList, "itemID"), params});
  panel->show();
}

void VornDShowPackContents(const Table& items) {
  if (items.size() == 0) return;
  Table counts;
  // Adds up repeated ids, because the gift view takes one count per id: {7, 2} and {7, 3} become 7
  // with a count of 5.
  for (const Value& item : items.values())
    counts.setById(item["id"], counts.byId(item["id"]).num() + item["count"].num());
  VornDOpenGiftView(counts);
}

Handle<basePanel> VornDSpecialItemView(const Table& itemList) {
  Table ids;
  for (const Value& item : itemList.values())
    if (std::ranges::find(kSpecialItems, int(item["itemID"].num())) != std::end(kSpecialItems))
      ids.push(item["itemID"]);
  // Without a special item no panel is created, and the caller gets an empty handle.
  if (ids.isEmpty()) return {};
  Handle<basePanel> panel = VornDCreatePanel("specialItemBox");
  panel->show();
  panel->initData({ids});
  return panel;
}
