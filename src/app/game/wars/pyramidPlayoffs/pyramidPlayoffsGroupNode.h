// A group of the playoffs: eight alliances, the lines on which their winners go on, and the winner
// of all.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "app/game/wars/pyramidPlayoffs/playoffsActions.h"

// A line that grows until it is as long as in the layout.
class PyramidPlayoffsLine : public View {
 public:
  void ctor(const Args&) override;
  void reset();
  void setHandle(Fn<void()> handler) { ended_ = std::move(handler); }
  void run();

 private:
  double length_ = 0;
  TimerId timer_ = 0;
  Fn<void()> ended_;
};

class pyramidPlayoffsGroupNode : public View {
 public:
  void ctor(const Args&) override;
  // The pairs of the group's first round, and its letter.
  void fillBlockInfo(const Table& info, const std::string& groupKey);
  // Reads the results anew.
  void updateView();
  void reset();  // the lines

 private:
  static constexpr int kSides = 8, kLines = 29, kRounds = 3;
  struct Side {
    long long aid = 0;  // 0: nobody
    Value kid;
  };
  using Chain = std::vector<int>;  // lines that are lit one after the other

  void initSingleData(Node& block, const Side& side);
  void showKing(const Side& side);
  static void changeBlock(Node& block, int fid, bool isGray);
  void begin2Run();
  void runRound(int round);
  void runChain(const Chain& chain, std::size_t from, const Fn<void()>& ended);
  PyramidPlayoffsLine& line(int number) { return *lineOcx[std::size_t(number - 1)]; }

  std::string groupKey = "A";
  std::array<Side, kSides> sides_;
  bool isInit = false;
  double kingNameX_ = 0;
  std::array<Handle<PyramidPlayoffsLine>, kLines> lineOcx;
  std::array<std::vector<Chain>, kRounds> oldActArray;  // what was lit last
  Handle<playoffsActions> actions_;
};
