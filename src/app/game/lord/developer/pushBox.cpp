/*
 * Solves a box-pushing puzzle in two ways and shows the first result on the scene. The first
 * search goes by pushes: solve() queues positions of the box, findWalk() leads the man to the side
 * he must push from, and one push is kept for each cell that the box leaves. bfsPushBox() follows
 * these pushes back from the target into a path, which Replay plays starting from the path's end.
 * The second search goes by single steps, with a board of its own for each, and only logs. The
 * replay needs the named pieces that createGraph() draws.
 */
#include "app/game/lord/developer/pushBox.h"

#include <algorithm>
#include <array>
#include <deque>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "app/common/services/gameFlow.h"
#include "app/common/tabMachine/g_t.h"
#include "app/game/lord/developer/demoStage.h"
#include "app/game/lord/developer/printing.h"
#include "engine/pictures/sprite.h"

namespace {

struct Cell {
  int row = 0, column = 0;
  // Orders cells by row and then by column, which lets them be keys of maps and members of sets.
  auto operator<=>(const Cell&) const = default;
  Cell operator+(Cell step) const { return {row + step.row, column + step.column}; }
  Cell operator-(Cell step) const { return {row - step.row, column - step.column}; }
};

constexpr char kWall = '#', kFloor = '.', kBox = 'B', kMan = 'S', kTarget = 'T', kNowhere = 0;
constexpr int kSide = 6;
constexpr double kCellSize = 100;

// Rows and columns count from 1.
class Board {
 public:
  // Answers kNowhere outside the grid, so callers may ask about cells past the edge without a
  // check of their own. set() has no such check and needs a cell inside.
  char at(Cell cell) const {
    const bool isInside =
        std::min(cell.row, cell.column) >= 1 && std::max(cell.row, cell.column) <= kSide;
    return isInside ? rows_[cell.row - 1][cell.column - 1] : kNowhere;
  }
  void set(Cell cell, char mark) { rows_[cell.row - 1][cell.column - 1] = mark; }
  Table rows() const {
    Table rows;
    for (const std::string& row : rows_) rows.push(row);
    return rows;
  }
  bool isBlocked(Cell cell) const { return at(cell) == kWall || at(cell) == kNowhere; }
  Cell take(char mark) {
    Cell found = find(mark);
    set(found, kFloor);
    return found;
  }
  Cell find(char mark) const {
    // Reads row by row from the top left. The mark must be on the board, as finding it is what
    // ends the loop.
    Cell cell{1, 1};
    while (at(cell) != mark) cell = cell.column < kSide ? cell + Cell{0, 1} : Cell{cell.row + 1, 1};
    return cell;
  }

 private:
  std::array<std::string, kSide> rows_{"######", "#T####", "#..B.#", "#.##.#", "#..S.#", "######"};
};

Table describe(Cell cell) { return Table::list({cell.row, cell.column}); }

// ---- the fewest pushes

constexpr Cell kWays[] = {{0, 1}, {0, -1}, {-1, 0}, {1, 0}};

// The cells that the man passes, from his own to the box's, which he enters by pushing the box on.
using Walk = std::vector<Cell>;

// Searches breadth first, so the first arrival at pushFrom is by a shortest way. The box is an
// obstacle until the last step, which enters its cell. Returns nothing if walls or the box cut the
// man off.
std::optional<Walk> findWalk(const Board& board, Cell man, Cell pushFrom, Cell box) {
  // Also serves as the list of visited cells. The start is its own predecessor, so the search
  // doesn't enter it again.
  std::map<Cell, Cell> cameFrom{{man, man}};
  std::deque<Cell> open{man};
  while (!open.empty()) {
    Cell cell = open.front();
    open.pop_front();
    if (cell == pushFrom) {
      // Collected from the end and then reversed. With the man at (5,4) and the box at (3,4),
      // pushed from (3,5), the walk is (5,4), (5,5), (4,5), (3,5), (3,4): five cells, four steps.
      // A man already at pushFrom gets a walk of two cells.
      Walk walk{box, cell};
      for (; cell != man; walk.push_back(cell)) cell = cameFrom[cell];
      std::ranges::reverse(walk);
      return walk;
    }
    for (Cell way : kWays) {
      const Cell next = cell + way;
      if (!board.isBlocked(next) && next != box && cameFrom.try_emplace(next, cell).second)
        open.push_back(next);
    }
  }
  return {};
}

// The push with the fewest steps that moved the box off a cell.
struct Push {
  Cell man;  // where the man was before the walk
  Walk walk;
  int steps() const { return walk.empty() ? 0 : int(walk.size()) - 1; }
};
using Pushes = std::map<Cell, Push>;

// Returns the best push off each cell, or nothing if the box can't reach the target.
Pushes solve(const Board& board, Cell box, Cell man, Cell target) {
  // After a push the man stands on the cell that the box has just left, so `man` is also the box's
  // previous cell in all states but the first.
  struct State {
    Cell box, man;
  };
  Pushes best;
  std::set<std::pair<Cell, Cell>> seen{{box, man}};
  std::deque<State> open{{box, man}};
  while (!open.empty()) {
    const State state = open.front();
    open.pop_front();
    // The queue is in order of pushes, so the first state with the box on the target has the
    // fewest. Its entry has an empty walk: it links the target to the last push and adds no steps.
    if (state.box == target) {
      best[target] = {state.man, {}};
      return best;
    }
    for (Cell way : kWays) {
      const Cell next = state.box + way, pushFrom = state.box - way;
      // The box's new cell and the cell pushed from together fix the direction. The box may
      // therefore reach a cell again from another side, but the same push isn't queued twice.
      if (board.isBlocked(next) || board.isBlocked(pushFrom) || seen.contains({next, pushFrom}))
        continue;
      const std::optional<Walk> walk = findWalk(board, state.man, pushFrom, state.box);
      if (!walk) continue;
      const Push push{state.man, *walk};
      // The first push found off a cell stays unless a later one takes fewer steps. From (3,4) the
      // push to the right is found first, with 6 steps, and the one to the left replaces it with
      // 4.
      auto [kept, isNew] = best.try_emplace(state.box, push);
      if (!isNew && push.steps() < kept->second.steps()) kept->second = push;
      open.push_back({next, state.box});
      seen.insert({next, pushFrom});
    }
  }
  return {};
}

// One cell of the path, which is listed backwards from the target.
struct PathEntry {
  Cell cell;
  std::optional<Cell> box = {};
  Walk walk = {};
};

Table describe(const std::vector<PathEntry>& path) {
  Table all;
  for (const PathEntry& entry : path) {
    Table walk;
    for (Cell cell : entry.walk) walk.push(describe(cell));
    all.push(Table{{"pos", describe(entry.cell)},
                   {"box", entry.box ? Value(describe(*entry.box)) : Value()},
                   {"manPath", walk}});
  }
  return all;
}

// ---- played on the board

class Replay {
 public:
  explicit Replay(Node& board) : man_(board.child("man")), box_(board.child("box")) {}

  void play(const std::vector<PathEntry>& path) {
    // The path lists the target first, so playing starts at its last entry, where the man begins.
    for (int i = int(path.size()) - 1; i >= 0; --i) {
      const Walk& walk = path[i].walk;
      move(man_, path[i].cell, "test");
      for (int k = 1; k <= int(walk.size()); ++k) {
        move(man_, walk[k - 1], "test" + std::to_string(k));
        // On the last cell but one the man stands beside the box. The box moves on now, before he
        // enters its cell, to the place that the next entry to be played holds.
        if (k == int(walk.size()) - 1 && i > 0 && path[i - 1].box)
          move(box_, *path[i - 1].box, "test");
      }
    }
  }

 private:
  // Moves the piece to a cell. Each move begins one second after the previous one.
  void move(const Weak<Node>& piece, Cell to, const std::string& name) {
    // The moves run after the Replay is gone, so these functions hold copies and a weak reference
    // to the piece, and check that it still exists.
    auto hold = [piece](char axis, double place) {
      return [piece, axis, place](Context& c) {
        if (!piece) return c.thenStop();
        const std::string value = std::string(1, axis) + "=" + std::to_string(int(place));
        c.call(g_t::timeline(*piece.lock(), "t=0," + value + "|t=0.5," + value),
               axis == 'x' ? "s4" : "s6");
      };
    };
    // `second_` gives each move its own starting second. The column is then held for half a second
    // and the row for another half.
    callTabOnStage({{"s1", [second = second_++](Context& c) { c.call(g_t::delay(second), "s2"); }},
                    {"s3", hold('x', to.column * kCellSize)},
                    {"s5", hold('y', -to.row * kCellSize)}},
                   name);
  }

  Weak<Node> man_, box_;
  int second_ = 0;
};

}  // namespace

void createGraph() {
  struct Piece {
    char mark;
    const char *frame, *name;
    double scale;
  };
  // Replay finds the man and the box by these names. Floor has no entry here and so gets no
  // sprite.
  constexpr Piece kPieces[] = {{kWall, "zym_chongwu2_jinengdi_zhezhao.png", "", 1},
                               {kBox, "zym_chongwu2_jinengdi.png", "box", 1},
                               {kTarget, "zym_muchang_libaorukou02.png", "target", 1},
                               {kMan, "icon_pet_bust_1263.png", "man", 0.5}};
  const Board board;
  Ref<Node> view = make<Node>("board_FNoChange");
  view->setPosition(0, 1000);
  view->setScale(0.75);
  for (int row = 1; row <= kSide; ++row)
    for (int column = 1; column <= kSide; ++column)
      for (const Piece& piece : kPieces) {
        if (piece.mark != board.at({row, column})) continue;
        Node* sprite = view->add(make<Sprite>(piece.frame));
        sprite->setName(piece.name);
        sprite->setScale(piece.scale);
        // Rows are counted downwards, hence the negative height.
        sprite->setPosition(column * kCellSize, -row * kCellSize);
      }
  putOnScene(g_Node, view, kAboveScreens);
}

void bfsPushBox() {
  Board board;
  const Cell box = board.take(kBox), man = board.take(kMan), target = board.take(kTarget);
  const Pushes pushes = solve(board, box, man, target);
  if (pushes.empty()) return print({"无解====="});
  std::vector<PathEntry> path{{target}};
  int steps = 0;
  // The man's cell before a walk is the one the box left in the push before, so it's the key of
  // that push. The chain ends at his starting cell, which has no entry. On this board the three
  // pushes take 4 + 1 + 9 = 14 steps.
  for (auto push = pushes.find(target); push != pushes.end();) {
    path.push_back({push->second.man, push->first, push->second.walk});
    steps += push->second.steps();
    push = pushes.find(push->second.man);
  }
  if (g_Node) Replay(*g_Node.lock()).play(path);
  print({"移动步数=====", steps});
  dump(describe(path), "movePath=====", 10);
}

// ---- searching through all steps of the man

namespace {

struct Way {
  Cell step;
  const char *word, *index;
};
constexpr Way kSteps[] = {{{-1, 0}, "up", "matrix[upIdx][manY]==="},
                          {{1, 0}, "down", "matrix[downIdx][manY]==="},
                          {{0, 1}, "right", "matrix[rightIdx][manY]==="},
                          {{0, -1}, "left", "matrix[leftIdx][manY]==="}};

enum class Move { Refused, Made, Solved };

// Tries one step and changes the board and the man's cell only if it succeeds. A box moves only
// onto floor or the target, so not into a wall or a second box.
Move move(Board& board, Cell& man, const Way& way) {
  const Cell ahead = man + way.step, beyond = ahead + way.step;
  const char mark = board.at(ahead), behind = board.at(beyond);
  print({std::string(way.word) + "------manX,manY=====", man.row, man.column});
  if (mark != kNowhere) print({way.index, std::string(1, mark)});
  const bool isFree = mark == kFloor || mark == kTarget;
  const bool isPushed = mark == kBox && (behind == kFloor || behind == kTarget);
  if (!isFree && !isPushed) return Move::Refused;
  board.set(man, kFloor);
  board.set(ahead, kMan);
  if (isPushed) board.set(beyond, kBox);
  man = ahead;
  return isPushed && behind == kTarget ? Move::Solved : Move::Made;
}

}  // namespace

// Searches without remembering the places already reached, to show developers how much longer that
// takes.
void bfsPushBox2() {
  struct Tried {
    Cell man;
    std::optional<Cell> from;
    Board board;
  };
  const Board start;
  std::deque<Tried> open{{start.find(kMan), {}, start}};
  Table closed;
  while (!open.empty()) {
    // Moved out before the pop, which destroys the element at the front.
    const Tried node = std::move(open.front());
    open.pop_front();
    closed.push(Table{{"pos", describe(node.man)},
                      {"from", node.from ? Value(describe(*node.from)) : Value()},
                      {"board", node.from ? Value(node.board.rows()) : Value()}});
    for (const Way& way : kSteps) {
      // Each attempt gets its own copy of the board, because move() changes it in place and the
      // other directions must start from the same position.
      Tried next{node.man, node.man, node.board};
      const Move made = move(next.board, next.man, way);
      if (made == Move::Made) open.push_back(std::move(next));
      // A refused step is dropped, a made one is queued, and the first solving one ends the
      // search. The log then holds the positions tried, but not the solved board.
      if (made != Move::Solved) continue;
      print({"现在的step====", ""});
      return dump(closed, "closeList====", 10);
    }
  }
}
