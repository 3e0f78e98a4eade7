#include "app/game/city/research/warTechnologyScrollLine.h"

#include <array>

#include "app/common/messages/gameMessageManager.h"
#include "app/state/city/technologyCtrl.h"
#include "engine/scene/action.h"

VIEW_CLASS(warTechnologyScrollLine);

namespace {

constexpr Color kGray{87, 87, 87}, kOrange{255, 105, 13};
constexpr double kBend = 0.45, kAboveSingle = 50, kRadius = 1.5, kPieceSeconds = 1;

// Returns the corners of the line that leads from the required technology, at `needed`, to the
// technology that requires it, at {0, 0}.
std::array<Point, 4> cornersOf(Point needed) {
  const double bend = kBend * needed.y;
  return {needed, {needed.x, bend}, {0, bend}, {0, kAboveSingle}};
}

}  // namespace

void warTechnologyScrollLine::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_UPDATE_TECHNOLOGY", [this](const Table&) { updateLine(); });
}

void warTechnologyScrollLine::initData(const Way& way, DrawNode* grayLines, DrawNode* litLines) {
  way_ = way;
  lineLight_ = isEarned();
  addLine(lineLight_, grayLines, litLines);
}

bool warTechnologyScrollLine::isEarned() const {
  const technologyCtrl& research = module<technologyCtrl>();
  const auto technology = research.getTechnoDataByID(way_.id, way_.type);
  const auto needed = research.getTechnoDataByID(way_.toid, way_.type);
  return technology && technology->isOpened() && needed && needed->currentLevel() > 0;
}

void warTechnologyScrollLine::updateLine() {
  if (lineLight_ || way_.id.isNothing() || !becomesLit()) return;
  lineLight_ = true;
  addHightlight();
}

void warTechnologyScrollLine::addLine(bool isLit, DrawNode* grayLines, DrawNode* litLines) {
  const std::array<Point, 4> corners = cornersOf(way_.pos);
  for (int i = 0; i < 3; ++i)
    (isLit ? litLines : grayLines)
        ->segment(node().position() + corners[i], node().position() + corners[i + 1], kRadius,
                  isLit ? kOrange : kGray);
}

void warTechnologyScrollLine::addHightlight() {
  const std::array<Point, 4> corners = cornersOf(way_.pos);
  for (int i = 0; i < 3; ++i) {
    DrawNode* piece = node().add(make<DrawNode>());
    piece->setPosition(corners[i]);
    piece->segment({0, 0}, corners[i + 1] - corners[i], kRadius, kOrange);
    const bool isAcross = i == 1;
    piece->setScale(isAcross ? 0 : 1, isAcross ? 1 : 0);
    piece->run(sequence({delay(i * kPieceSeconds), scaleTo(kPieceSeconds, 1)}));
  }
}
