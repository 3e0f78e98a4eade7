/*
 * Fills the layout of the item tips with hero texts: a skill tip with title and content, and a tip
 * with content alone, which VornDCreateHeroTitieTip creates and places for a button.
 */
#include "app/facade/army/heroTips.h"

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/strings/htmlEscape.h"
#include "app/facade/items/commonItemTips.h"

class heroSkillTip : public commonItemTips {
 public:
  // {title, content, isHtml}
  void initData(const Args& data) override {
    std::string content = data[0]["content"].text();
    // Plain content is escaped so that a character such as "<" appears as itself instead of
    // starting a tag.
    customData(data[0]["title"].text(),
               data[0]["isHtml"].isTrue() ? content : VornDHtmlEscape(content));
  }
};
VIEW_CLASS(heroSkillTip, .layout = "commonItemTips");
VIEW_SAMPLE(heroSkillTip, [] {
  return Args{Table{{"title", "Iron Discipline"}, {"content", "Infantry defence +12%"}}};
});

// A tip without a title.
class heroTitleTip : public commonItemTips {
 public:
  void initData(const Args& data) override { customData("", VornDHtmlEscape(data[0].text())); }
};
VIEW_CLASS(heroTitleTip, .layout = "commonItemTips");
VIEW_SAMPLE(heroTitleTip, [] { return Args{"Leads the infantry"}; });

Handle<basePanel> VornDCreateHeroTitieTip(Node& button, double x, double y) {
  Handle<basePanel> tip = VornDCreatePanel("heroTitleTip");
  tip->initData({i18n(button.field("titleDes").text())});
  // Only the button's size counts here, not its place in the scene. x is added after the
  // mirroring, so its sign means the same side in both reading directions.
  tip->node().setPosition(VornDFPosXForRight(0, button.width()) + x, button.height() + y);
  return tip;
}
