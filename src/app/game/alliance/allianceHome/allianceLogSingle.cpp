#include "app/game/alliance/allianceHome/allianceLogSingle.h"

#include <algorithm>

#include "app/common/language/mirroring.h"
#include "app/common/language/writing.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/constdef/alliance/allianceDef.h"
#include "engine/scene/action.h"

VIEW_CLASS(allianceLogSingle);
VIEW_SAMPLE(allianceLogSingle, [] {
  List<AllianceLogGroup> groups = module<allianceLog>().getLogList();
  return Args{Table{{"log", groups[1].data()[2]}, {"time", groups[1].key()}}};
});

namespace {

constexpr double kAroundText = 20;  // the room above and below the text, which also takes taps
constexpr double kBetween = 10;
constexpr double kIconHeight = 52;
constexpr std::size_t kShortText = 40;  // in bytes; texts up to this length always fit
constexpr double kSpeed = 50;           // points per second
constexpr double kRunOut = 20;          // how far the text runs beyond its end

}  // namespace

void allianceLogSingle::ctor(const Args&) {
  time_ = extendedChild<allianceLogTimeSingle>(*this, "CCS_allianceLogTimeSingle");
  setArrow(true);
}

void allianceLogSingle::initData(const Args& args) {
  AllianceLogEntry entry = args[0];
  log_ = entry.log();
  setTime(args);
  showLog(log_);
}

void allianceLogSingle::showLog(const AllianceLogRecord& log) {
  AllianceLogLook look = allianceLogLook(log);
  icon_->setFrame(look.icon);
  icon_->setScale(kIconHeight / icon_->height());
  text_->setTextColor(toneColor(look.tone));
  showText(allianceLogText(log));
}

Color allianceLogSingle::toneColor(LogTone tone) const {
  switch (tone) {
    case LogTone::Normal:
      return {175, 175, 175};
    case LogTone::Alert:
      return {149, 72, 72};
    case LogTone::Recycling:
      return {34, 107, 131};
    default:
      return {58, 122, 79};
  }
}

// ---- the text

void allianceLogSingle::showText(const std::string& text) {
  std::string line = text;
  std::ranges::replace(line, '\n', ' ');
  text_->setText(line);
  runText();
}

// Scrolls a long text again and again, starting at its beginning. A notice may be in any language,
// and scrolls in the reading direction of that language.
void allianceLogSingle::runText() {
  const bool isLong = text_->text().size() > kShortText && text_->width() > window_->width();
  const bool isNotice = log_.tp() == gALogType::NOTICE;
  const bool runsLeft = isLong && isNotice ? beginsAtTheRight(text_->text()) : VornDFIsRA();
  double begin = runsLeft ? window_->width() : 0;
  text_->stopActions();
  text_->setAnchor(runsLeft ? 1 : 0, 0.5);
  text_->setX(begin);
  if (!isLong) return;
  double way = text_->width() + kRunOut;
  auto jump = [label = text_.get(), begin] { label->setX(begin); };
  text_->run(repeatForever(sequence({jump, moveBy(way / kSpeed, {runsLeft ? way : -way, 0})})));
}

// ---- for the view that contains the entry

void allianceLogSingle::setTouchEventCallBack(LogHandler handle) {
  bindCellTap(*touchArea_, [this, handle = std::move(handle)] { handle(log_); });
}

void allianceLogSingle::setArrow(bool isShown) {
  arrow_->setVisible(isShown);
  background_->setVisible(!isShown);
}

double allianceLogSingle::getSingleH() const { return window_->height() + kAroundText + kBetween; }
