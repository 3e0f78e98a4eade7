// The settings for this phone: music and sounds, night over the city, and the language.
#include "app/common/device/settings.h"
#include "app/common/language/i18n.h"
#include "app/common/language/language.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/utilAlign.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/mainSceneBase.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/services/sound.h"
#include "app/facade/chat/chatStart.h"
#include "app/facade/progress/dayAndNight.h"
#include "app/state/player/lordInfoCtrl.h"
#include "engine/devices/audio.h"
#include "engine/scene/stage.h"
#include "engine/widgets/checkBox.h"
#include "engine/widgets/slider.h"

namespace {

constexpr const char* kMusic = "System:GameOptionsView:musicVolume~float";
constexpr const char* kSounds = "System:GameOptionsView:soundVolume~float";
constexpr int kVolumeSteps = 20;  // few, because each step is saved immediately

// Changes the language. Everything that is open has texts in the previous language, so all panels
// are closed, and the scene and the profile are created again.
void speak(const std::string& language) {
  chooseLanguage(language);
  MainSceneBase* scene = MainSceneBase::running();
  if (!scene) return;
  scene->closeView();  // first, because the city offers its pop-ups when the last panel closes
  VornDRemoveAllPanelFromManager();
  startChat();  // the chat's lines would keep the words and the direction of the previous language
  scene->showView();
  openPanel("lordView", {module<lordInfoCtrl>().getLordInfo()});
  openPanel("optionsView");
}

}  // namespace

class optionsView : public touchBaseView {
 protected:
  void ctor(const Args&) override {
    showTitle(*this, i18n("options_title"));
    bindVolume(*music_, kMusic, [](double volume) { Audio::current().setMusicVolume(volume); });
    bindVolume(*sounds_, kSounds, [](double volume) {
      Audio::current().setEffectsVolume(volume);
      VornDPlaySound();
    });
    night_->setSelected(VornDIsNight());
    night_->hearWords(node().at("Text_night"));
    night_->onSelect([](bool isNight) {
      VornDPlaySound();
      chooseNight(isNight);
    });
    if (!canChooseNight()) node().at("Node_night").removeFromParent();
    addLanguage({kDeviceLanguage, i18n("options_phone")});
    for (const GameLanguage& language : gameLanguages()) addLanguage(language);
    arrangeAnew(*languages_);
    arrangeAnew(node().at("Node_settings"));
  }

 private:
  static void bindVolume(Slider& slider, const char* key, Fn<void(double volume)> apply) {
    const Value volume = VornDConfigGet(key);
    slider.setSteps(kVolumeSteps);
    slider.setPercent(volume.isNothing() ? 100 : volume.num() * 100);
    slider.onChange([key, apply](int percent) {
      VornDConfigSet(key, percent / 100.0);
      apply(percent / 100.0);
    });
  }

  void addLanguage(const GameLanguage& language) {
    Ref<Node> choice = node().at("Panel_choice").clone();
    choice->setVisible(true);
    choice->at<Text>("Text_choice").setText(language.name);
    const bool isChosen = language.code == chosenLanguage();
    choice->at<CheckBox>("CheckBox_choice").setSelected(isChosen);
    choice->setTouchEnabled(!isChosen);
    bindClick(*choice, [code = std::string(language.code)] {
      Stage::get().atFrameEnd([code] { speak(code); });  // `speak` also removes the tapped node
    });
    languages_->addChild(choice);
  }

  Child<Slider> music_{this, "Slider_music"};
  Child<Slider> sounds_{this, "Slider_sound"};
  Child<CheckBox> night_{this, "CheckBox_night"};
  Child<Node> languages_{this, "Node_languages"};
};

VIEW_CLASS(optionsView);
VIEW_SAMPLE(optionsView, [] { return Args{}; });
