/*
 * Extends the log entry with a translation button and its own colours. The base class shows the
 * entry first, then the translator receives the notice's text and hands back the text to display
 * through showText.
 */
#include "app/game/alliance/allianceHome/zym_allianceLogSingle.h"

#include "app/constdef/alliance/allianceDef.h"

VIEW_OVERLAY(allianceLogSingle);

void zym_allianceLogSingle::ctor(const Args& params) {
  allianceLogSingle::ctor(params);
  translate_ = createView<translateToggle>(node().find("Button_translate"));
  translate_->onShow([this](const std::string& text) { showText(text); });
}

void zym_allianceLogSingle::showLog(const AllianceLogRecord& log) {
  allianceLogSingle::showLog(log);
  bool isNotice = log.tp() == gALogType::NOTICE;
  // Entries other than notices pass an empty text, so no earlier notice stays behind in the
  // translator.
  translate_->setContent(isNotice ? log.data()["content"].text() : "", log.data());
}

void zym_allianceLogSingle::setMainLogHandle(Fn<void(bool)> handle) {
  // The tapped record is dropped, as the handler needs only the request to open.
  setTouchEventCallBack([handle = std::move(handle)](const AllianceLogRecord&) { handle(true); });
}

void zym_allianceLogSingle::showTranlateBtn(bool isShown) {
  translate_->node().setVisible(isShown && !log_.data()["content"].text().empty());
}

Color zym_allianceLogSingle::toneColor(LogTone tone) const {
  if (tone == LogTone::Alert) return {255, 19, 19};
  if (tone == LogTone::Recycling) return {34, 107, 131};
  return {221, 219, 199};
}
