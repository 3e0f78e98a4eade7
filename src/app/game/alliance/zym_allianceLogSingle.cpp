/*
 * Adds a translate button and its own tone colours to an alliance log entry. Only a notice hands
 * its text to the button.
 */
#include "app/game/alliance/zym_allianceLogSingle.h"

#include "app/constdef/allianceDef.h"

VIEW_OVERLAY(allianceLogSingle);

void zym_allianceLogSingle::ctor(const Args& params) {
  allianceLogSingle::ctor(params);
  translate_ = createView<translateToggle>(node().find("Button_translate"));
}

void zym_allianceLogSingle::showLog(const AllianceLogRecord& log) {
  // The callback is emptied before the content changes and set again only if the button ends up
  // visible, so a hidden button is left without one.
  translate_->onShow({});
  translate_->setContent(log.tp() == gALogType::NOTICE ? log.data()["content"].text() : "",
                         log.data());
  allianceLogSingle::showLog(log);
  if (!translate_->node().isVisible()) return;
  translate_->onShow([this](const std::string& text) { showText(text); });
}

void zym_allianceLogSingle::showTranlateBtn(bool isShown) {
  translate_->node().setVisible(isShown && !log_.data()["content"].text().empty());
}

Color zym_allianceLogSingle::toneColor(LogTone tone) const {
  if (tone == LogTone::Alert) return {255, 19, 19};
  if (tone == LogTone::Recycling) return {34, 107, 131};
  return {221, 219, 199};
}
