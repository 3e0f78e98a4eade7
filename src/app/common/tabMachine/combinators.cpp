// Tabs made of other tabs. Their steps use `thenCall` and `thenStart`, which wait until the step
// has returned, so that a loop whose body ends immediately doesn't nest ever deeper.
#include "app/common/tabMachine/context.h"
#include "app/common/tabMachine/g_t.h"

namespace {

const Key kIndex("index"), kFlowCode("flowCode"), kEntries("entries"), kTab1("tab1");
constexpr std::string_view kSelectSub = "__select_sub";

// Setting a nickname allocates the context's Extra, so contexts get one only in debug mode.
void nameIt(Context& c, const char* nickName) {
  if (g_t::debug) c.setNickName(nickName);
}

Args anyOutputs(const Context& c) {
  Args outputs;
  for (Key name : g_t::anyOutputVars()) outputs.push_back(c.v[name]);
  return outputs;
}

// Clears the flow code before each pass, so that the value of an earlier pass can't end the loop.
// The body's first output is stored in it: `break_` outputs `flowCodeBreak`, which `isBroken` then
// finds.
void runBody(Context& c, const Tab& body, const char* name, Args args = {}) {
  c.v.set(kFlowCode, {});
  c.thenCall(body, name, {kFlowCode}, std::move(args));
}

// Wraps a tab together with its arguments, so that it can be called without any. The tab runs as
// "tab1" with its outputs stored in a1 to a10, and the step that follows, "tab2", passes them on
// as the wrapper's own outputs.
class Bind : public Context {
 public:
  Bind(Tab tab, Args args) : bound_(std::move(tab)), args_(std::move(args)) {}

 private:
  Tab steps() override {
    // One table of steps serves all instances; what differs between them is in `bound_` and
    // `args_`.
    static const Tab tab{{"s1", &Bind::s1}, {"tab2", &Bind::tab2}};
    return tab;
  }
  void s1() {
    nameIt(*this, "bind");
    thenCall(bound_, kTab1, g_t::anyOutputVars(), args_);
  }
  void tab2() { output(anyOutputs(*this)); }

  Tab bound_;
  Args args_;
};

bool isBroken(const Context& c) { return c.v[kFlowCode] == g_t::flowCodeBreak; }

}  // namespace

// Lets a tab with arguments stand wherever a plain Tab is expected, such as in the lists and loop
// bodies below.
TabCall::operator Tab() const { return g_t::bindArgs(tab, args); }

namespace g_t {

const std::vector<Key>& anyOutputVars() {
  static const std::vector<Key> names{"a1", "a2", "a3", "a4", "a5", "a6", "a7", "a8", "a9", "a10"};
  return names;
}

Tab bindArgs(const Tab& tab, Args args) {
  // Arguments beyond the tenth are dropped.
  if (args.size() > anyOutputVars().size()) args.resize(anyOutputVars().size());
  return tabOfWith<Bind>(tab, std::move(args));
}

// Runs the entries one after the other. Step "s3" calls one entry and is reached again through
// "s2" when that entry has ended. With two entries it runs three times: for "ss1", for "ss2", and
// with index 3, where it returns without a new call and so lets the tab end.
Tab seqWithArray(Entries list) {
  return {{"s1",
           [](Context& c) {
             nameIt(c, "seq");
             c.v.set(kIndex, 1);
             c.thenStart("s3");
           }},
          {"s3", [list = std::move(list)](Context& c) {
             const int index = c.v[kIndex].integer();
             if (index > int(list.size())) return;
             if (index == 2) {
               c.notify(Table{{"name", "concurrentSteps_step_start"}, {"target", &c}}, 1);
             }
             Key name("ss" + std::to_string(index));
             // The join is set up before the call, so it is in place however soon the entry ends.
             // The index is advanced before the call for the same reason: the next "s3" must find
             // the next entry.
             c.join({name}, "s2");
             c.v.set(kIndex, index + 1);
             c.thenCall(list[index - 1].tab, name);
           }}};
}

// Calls all entries within one step, each under a name of its own. No step follows, so the tab
// lasts as long as its entries do.
Tab joinWithArray(Entries list) {
  return {{"s1", [list = std::move(list)](Context& c) {
             nameIt(c, "join");
             int index = 0;
             for (const Entry& entry : list)
               c.thenCall(entry.tab, "ss_" + std::to_string(++index) + "ss");
           }}};
}

// Runs all entries at once and ends with the first that stops. Its outputs are that entry's
// number, counted from 1, followed by a1 to a10: if the second entry outputs "x", the result
// begins with 2, "x".
Tab selectWithArray(Entries list) {
  return {{"s1",
           [list = std::move(list)](Context& c) {
             nameIt(c, "select");
             int index = 0;
             for (const Entry& entry : list) {
               Key name(std::string(kSelectSub) + std::to_string(++index));
               // Registered before the call, so that an entry which ends immediately is noticed
               // too.
               c.registerLifeTimeListener(name, c);
               c.thenCall(entry.tab, name, anyOutputVars());
             }
           }},
          {"event", [](Context& c, const Value& message) {
             if (!(message["eventType"] == tabMachine::event_context_stop)) return;
             std::string name = message["name"].text();
             // Stops of other sub-contexts pass through here as well; the prefix tells the entries
             // apart, and the digits after it are the entry's number.
             if (!name.starts_with(kSelectSub)) return;
             Args outputs = anyOutputs(c);
             outputs.insert(outputs.begin(), std::stoi(name.substr(kSelectSub.size())));
             c.output(std::move(outputs));
             c.thenStop();
           }}};
}

// The body runs under the name "s2", so "s3" follows when it ends and goes back to "s1". Once the
// condition is false, "s1" calls nothing, "s3" is never reached, and the tab ends. The other loops
// below are built the same way, with a gap in the step names where the body belongs.
Tab tabWhile(Fn<bool()> condition, const Tab& body) {
  return {{"s1",
           [condition = std::move(condition), body](Context& c) {
             nameIt(c, "while");
             if (condition()) runBody(c, body, "s2");
           }},
          {"s3", [](Context& c) {
             if (!isBroken(c)) c.thenStart("s1");
           }}};
}

Tab tabDoWhile(const Tab& body, Fn<bool()> condition) {
  return {{"s1",
           [body](Context& c) {
             nameIt(c, "doWhile");
             runBody(c, body, "s2");
           }},
          {"s3", [condition = std::move(condition)](Context& c) {
             // After a break the condition isn't evaluated any more.
             if (!isBroken(c) && condition()) c.thenStart("s1");
           }}};
}

// Both bounds are included: from 2 to 3 the body runs with 2 and 3, and index 4 ends the loop. If
// `from` is greater than `to`, the body doesn't run at all.
Tab tabForIndex(int from, int to, const Tab& body) {
  return {{"s1",
           [from](Context& c) {
             nameIt(c, "forNum");
             c.v.set(kIndex, from);
           }},
          {"s2",
           [to, body](Context& c) {
             Value index = c.v[kIndex];
             if (index.num() <= to) runBody(c, body, "s3", {index});
           }},
          {"s4", [](Context& c) {
             if (isBroken(c)) return;
             c.v.set(kIndex, c.v[kIndex].num() + 1);
             c.thenStart("s2");
           }}};
}

// The body receives the index and the element. The size is read anew in each pass, not once at the
// start.
Tab tabForIpairs(const Table& array, const Tab& body) {
  return {{"s1",
           [](Context& c) {
             nameIt(c, "forIpairs");
             c.v.set(kIndex, 1);
           }},
          {"s2",
           [array, body](Context& c) {
             const int index = c.v[kIndex].integer();
             if (index <= array.size()) runBody(c, body, "s3", {index, array[index]});
           }},
          {"s4", [](Context& c) {
             if (isBroken(c)) return;
             c.v.set(kIndex, c.v[kIndex].num() + 1);
             c.thenStart("s2");
           }}};
}

// Visits the keys that were collected at the start, but looks up each value just before its pass,
// so the body gets the current one. The index starts at 0 because "s2" advances it before each
// pass, the first included.
Tab tabForPairs(const Table& map, const Tab& body) {
  return {{"s1",
           [map](Context& c) {
             nameIt(c, "forPairs");
             Table keys;  // entries added during the loop aren't visited
             for (const Table::Entry& entry : map) keys.push(entry.key);
             c.v.set(kEntries, keys);
             c.v.set(kIndex, 0);
           }},
          {"s2", [](Context& c) { c.v.set(kIndex, c.v[kIndex].num() + 1); }},
          {"s3",
           [map, body](Context& c) {
             Table keys = c.v[kEntries].table();
             int index = c.v[kIndex].integer();
             for (; index <= keys.size(); ++index) {
               Value key = keys[index], value = map.byId(key);
               if (value.isNothing()) continue;  // the entry was removed during the loop
               // Stores the position after skipped entries, from which "s2" goes on. If the second
               // of three keys is removed in the first pass, 3 is stored here, and the next "s2"
               // makes it 4, which ends the loop.
               c.v.set(kIndex, index);
               return runBody(c, body, "s4", {key, value});
             }
           }},
          {"s5", [](Context& c) {
             if (!isBroken(c)) c.thenStart("s2");
           }}};
}

}  // namespace g_t
