/*
 * Compares sorting algorithms on random numbers. Each check draws the numbers, keeps an unsorted
 * copy and gives dumpMsg() two functions: one that sorts in place and counts into a shared Work,
 * and one that describes the results afterwards.
 */
#include "app/game/lord/developer/sortChecks.h"

#include <algorithm>
#include <string>
#include <utility>
#include <vector>

#include "app/game/lord/developer/printing.h"
#include "engine/base/fn.h"
#include "engine/system/digest.h"

namespace {

using Numbers = std::vector<int>;

struct Work {
  int calc = 0, count = 0, exchange = 0;
};

Numbers draw() {
  Numbers numbers(1000);
  for (int& number : numbers) number = int(Random::whole(0, 100000));
  return numbers;
}

Value describe(const Numbers& numbers) {
  Table all;
  for (int number : numbers) all.push(number);
  return all;
}

Value describe(const Work& work) {
  return Table{{"calc", work.calc}, {"count", work.count}, {"exchange", work.exchange}};
}

void dumpMsg(const Numbers& sorted, const Fn<void()>& sort, const std::string& name,
             const Fn<std::vector<Value>()>& values) {
  const std::string prefix = "sortDumpInfosortDumpInfo ", line(17, '-');
  print({prefix + name + " 开始" + line});
  // `sorted` refers to the vector that this call changes. The values are asked for only
  // afterwards, so that they show the final counts and order.
  sort();
  print({prefix + name + " 结束" + line});
  int place = 0;
  for (const Value& value : values())
    dump(value, prefix + " " + name + " 第" + std::to_string(++place) + " 项", 10);
  // Points at the first number smaller than the one before it. For 3, 5, 4 that is index 2, logged
  // as place 3.
  auto wrong = std::ranges::is_sorted_until(sorted);
  if (wrong == sorted.end()) return print({prefix + name + " 排序  结果正确"});
  print(
      {prefix + name + " 排序 在第" + std::to_string(wrong - sorted.begin() + 1) + "出现了错误 "});
}

// Moves the number at place `v` of the heap down to where it belongs. Places count from 1, so that
// the children of v are 2v and 2v + 1.
void sift(Numbers& numbers, int v, int length, Work& work) {
  auto at = [&](int place) -> int& { return numbers[place - 1]; };
  for (;;) {
    // Counts rounds, including the last, while `calc` counts only rounds with a child. Sifting 1,
    // 5, 9 from place 1 gives 9, 5, 1 with count 2, calc 1 and exchange 1.
    ++work.count;
    int child = 2 * v;
    if (child > length) return;
    ++work.calc;
    if (child < length && at(child + 1) > at(child)) ++child;
    if (at(v) >= at(child)) return;
    std::swap(at(v), at(child));
    ++work.exchange;
    v = child;
  }
}

void sortByHeap(Numbers& numbers, Work& work) {
  const int size = int(numbers.size());
  // Places beyond half the size have no children and are heaps already. Going down to 1 ensures
  // that both subtrees are heaps before their parent is sifted.
  for (int v = size / 2; v >= 1; --v) sift(numbers, v, size, work);
  // Moves the greatest number behind the heap, then repairs the heap without it.
  for (int i = size; i >= 1; --i) {
    std::swap(numbers[i - 1], numbers[0]);
    ++work.exchange;
    sift(numbers, 1, i - 1, work);
  }
}

void sortQuickly(Numbers& numbers, int begin, int end, Work& work) {
  if (end <= begin) return;
  // `end` is inclusive. Numbers after `begin` up to `boundary` are at most the pivot at `begin`,
  // those from there to `i` are greater. So 5, 8, 3 becomes 5, 3, 8, and the last swap gives 3, 5,
  // 8.
  int boundary = begin;
  for (int i = begin + 1; i <= end; ++i) {
    ++work.count;
    ++work.calc;
    if (numbers[i] > numbers[begin]) continue;
    std::swap(numbers[i], numbers[++boundary]);
    ++work.exchange;
  }
  std::swap(numbers[begin], numbers[boundary]);
  ++work.exchange;
  sortQuickly(numbers, begin, boundary - 1, work);
  sortQuickly(numbers, boundary + 1, end, work);
}

}  // namespace

void heapSort() {
  Numbers numbers = draw();
  const Numbers unsorted = numbers;
  Work work;
  dumpMsg(
      numbers, [&] { sortByHeap(numbers, work); }, "堆排序",
      [&] {
        return std::vector{describe(work), describe(unsorted), describe(numbers)};
      });
}

void quickSort() {
  Numbers numbers = draw(), copy = numbers;
  Work work;
  dumpMsg(
      numbers, [&] { sortQuickly(numbers, 0, int(numbers.size()) - 1, work); }, "快速排序",
      [&] {
        return std::vector{describe(work), describe(copy), describe(numbers)};
      });
  work = {};
  // The sort may copy this function, so it counts through a reference. Swaps can't be seen from
  // here: `exchange` counts the comparisons answered with no.
  auto isLess = [&work](int a, int b) {
    ++work.calc;
    ++work.count;
    if (!(a < b)) ++work.exchange;
    return a < b;
  };
  dumpMsg(
      copy, [&] { std::ranges::sort(copy, isLess); }, "系统快速排序",
      [&] {
        return std::vector{describe(work), describe(copy)};
      });
}
