// The titles of the alliance's ranks: the present title of each, and a field for a new one.
#include <algorithm>
#include <array>
#include <cctype>
#include <functional>
#include <optional>

#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/styledLabels.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/game/alliance/allianceManagement/settingsEditor.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceSetting.h"
#include "app/state/chat/shieldedWordsltCtrl.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/textField.h"

namespace {

std::string propertyOf(int rank) { return "r" + std::to_string(rank) + "Name"; }

// Whether a title may contain this byte of UTF-8: a letter, a digit, a space, or a byte of any
// character from U+0080 to U+06FF, where the Arabic letters end.
bool isTitleByte(unsigned char byte) {
  return std::isalnum(byte) || byte == ' ' || (byte >= 0x80 && byte <= 0xDB);
}

// Whether the text can be a title. It may begin or end with spaces, but a title of spaces alone
// would look empty.
bool isTitle(const std::string& text) {
  const int length = int(serviceFunctions::convertStringToArray(text).size());
  if (text.find_first_not_of(' ') == text.npos) return false;
  return length >= ALLIANCE_CHANGE_RANK_MIN && length <= ALLIANCE_CHANGE_RANK_MAX &&
         std::ranges::all_of(text, isTitleByte) && !shieldedWordsltCtrl::hasShieldedWord(text);
}

class changeAllianceRankTitleSingle : public basePanel {
 public:
  void ctor(const Args&) override {
    field_->setPlaceholder(i18n("common_text_4122"));
    field_->onEdit([this](EditEvent event) {
      if (event == EditEvent::Ended) check();
    });
  }
  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_ALLIACNE_SETTINGS_SUCCESS",
                    [this](const Table&) { showTitle(); });
  }
  // {rank}
  void initData(const Args& args) override {
    rank = args[0].integer();
    node().at("Image_lv").showFrame(allianceDesRead::getIcon(rank));
    field_->setText("");
    mark_->setVisible(false);
    showTitle();
  }
  void setHandle(Fn<void(int rank, bool isValid)> handle) { handle_ = std::move(handle); }
  // The new title, if there is one. It stays in the field until it is in effect.
  std::optional<std::string> getRankTitle() const { return title_; }

 private:
  void showTitle() {
    const std::string title = module<allianceMgr>().getAllianceProperty(propertyOf(rank)).text();
    setChildText(node(), "Text_old",
                 title.empty() ? i18n("common_text_205", {{"rank", rank}}) : title);
    if (title_ != title) return;
    title_.reset();
    mark_->setVisible(false);
    if (field_->text() == title) field_->setText("");  // the player may be writing the next title
  }
  void check() {
    const std::string text = field_->text();
    title_.reset();
    if (isTitle(text)) title_ = text;
    mark_->setVisible(true);
    mark_->showFrame(title_ ? "common_choose_right.png" : "common_choose_wrong.png");
    handle_(rank, title_.has_value());
  }

  int rank = 0;
  std::optional<std::string> title_;
  Fn<void(int, bool)> handle_;
  Child<TextField> field_{this, "TextField_new"};
  Child<Node> mark_{this, "Sprite_err"};
};
VIEW_CLASS(changeAllianceRankTitleSingle, .isPart = true);
VIEW_SAMPLE(changeAllianceRankTitleSingle, [] { return Args{3}; });

class changeAllianceRankTitleNode : public settingsEditor {
 public:
  void ctor(const Args&) override {
    tableRankErr.fill(true);
    for (int rank = gAllianceRank::R1; rank <= gAllianceRank::R5; ++rank) {
      auto row = extendedChild<changeAllianceRankTitleSingle>(
          *this, "CCS_changeAllianceRankTitleSingle_" + std::to_string(rank));
      row->initData({rank});
      row->setHandle([this](int rank, bool isValid) {
        tableRankErr[rank - 1] = isValid;
        updateChange();
      });
      rows_[rank - 1] = row;
    }
    bindClick(*change_, [this] { change(); });
    enableChange(false);
  }
  double getSingleH() const override { return 440; }

 private:
  Table newTitles() const {
    Table titles;
    for (int rank = gAllianceRank::R1; rank <= gAllianceRank::R5; ++rank)
      if (auto title = rows_[rank - 1]->getRankTitle()) titles.set(propertyOf(rank), *title);
    return titles;
  }
  void enableChange(bool isEnabled) {
    change_->setEnabled(isEnabled);
    if (gzym()) VornDSetButtonGrayTextColor(*change_);
  }
  void updateChange() {
    enableChange(std::ranges::all_of(tableRankErr, std::identity()) && !newTitles().isEmpty());
  }
  void change() {
    enableChange(false);
    module<allianceSetting>().reqModifyRankName(newTitles()).then(own([this](const Answer& answer) {
      if (!answer.isDone()) updateChange();  // titles that aren't in effect can be sent again
    }));
  }

  std::array<bool, 5> tableRankErr;
  std::array<Handle<changeAllianceRankTitleSingle>, 5> rows_;
  Child<Button> change_{this, "Button_change"};
};
VIEW_CLASS(changeAllianceRankTitleNode);
VIEW_SAMPLE(changeAllianceRankTitleNode, [] { return Args{}; });

}  // namespace
