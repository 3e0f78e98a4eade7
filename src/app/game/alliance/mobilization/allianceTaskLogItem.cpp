/*
 * Writes one line of the task log: it picks the sentence for the operation, fills in the member,
 * the task and its points, and fits the result into the label. An entry without a task kind gives
 * the notice for an empty log instead.
 */
#include "app/game/alliance/mobilization/allianceTaskLogItem.h"

#include "app/common/language/i18n.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/constdef/alliance/mobilizationDef.h"
#include "app/state/contests/mobilizationltCtrl.h"

VIEW_CLASS(allianceTaskLogItem, .isPart = true);

namespace {

constexpr double kTextWidth = 400, kTextHeight = 30, kEmptyHeight = 40;

// Returns null for an operation it does not know, which init turns into the text "undefined".
const char* textKeyOf(int operateType) {
  using namespace gMobilizationOperateType;
  switch (operateType) {
    case OPERATE_ACCEPT:
      return "common_text_3622";
    case OPERATE_ABORT:
      return "common_text_3624";
    case OPERATE_COMMIT:
      return "common_text_3623";
    case OPERATE_DELETE:
      return "common_text_3637";
    case OPERATE_BUYTIMES:
      return "common_text_3674";
    default:
      return nullptr;
  }
}

}  // namespace

void allianceTaskLogItem::init(const Table& row) {
  const Table entry = row["logData"].table();
  // Judged by the task kind alone: an entry with a name and an operation but no kind still counts
  // as empty.
  const bool isEmpty = !entry["tasktypeid"].isTrue();
  score_->setVisible(!isEmpty);
  if (isEmpty) {
    text_->setText(i18n("common_text_3629"));
    return void(VornDAutoFitLabel(*text_, kTextWidth, kEmptyHeight)
                    ->setAutoFitString(i18n("common_text_3629")));
  }
  const int type = entry["operateType"].integer(), kind = entry["tasktypeid"].integer();
  const char* key = textKeyOf(type);
  std::string task, score;
  // Buying more times concerns no task, so the task's name and points stay empty and the points
  // label shows nothing.
  if (key && type != gMobilizationOperateType::OPERATE_BUYTIMES) {
    if (auto name = mobilizationltCtrl::getTaskName(kind)) task = i18n(*name);
    score = mobilizationltCtrl::getTaskInfo(kind)["point"].text();
  }
  const std::string text =
      key ? i18n(key, {{"name", entry["name"]}, {"task", task}, {"score", score}, {"time", 1}})
          : "undefined";
  VornDAutoFitLabel(*text_, kTextWidth, kTextHeight)->setAutoFitString(text);
  score_->setText(score);
}
