#include "engine/devices/audio.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <future>
#include <memory>
#include <optional>
#include <unordered_set>

#include "engine/base/error.h"
#include "engine/base/log.h"
#include "engine/devices/soundRules.h"
#include "engine/scene/stage.h"
#include "engine/system/clock.h"
#include "engine/system/files.h"
#include "engine/system/native.h"

// ---- common to all devices

namespace {

Audio* inUse = nullptr;

double volumeOf(const Value& value) { return std::clamp(value.num(1), 0.0, 1.0); }

}  // namespace

void Audio::use(Audio* audio) { inUse = audio; }

SoundId Audio::play(const std::string& name, const SoundStyle& style, Fn<void()> ended) {
  SoundId id = ++last_;
  begin(id, name, style);
  playing_.push_back({id, std::move(ended)});
  return id;
}

void Audio::stop(SoundId id, double fadeOut) {
  if (isPlaying(id)) end(id, fadeOut);
}

bool Audio::isPlaying(SoundId id) const {
  return std::any_of(playing_.begin(), playing_.end(),
                     [id](const Playing& sound) { return sound.id == id; });
}

void Audio::playMusic(const std::string& name, bool isLooped) {
  stopMusic();
  music_ = name;
  beginMusic(name, isLooped);
  if (isMusicPaused_) holdMusic(true);
}

void Audio::stopMusic() {
  if (music_.empty()) return;
  music_.clear();
  endMusic();
}

void Audio::pauseMusic() {
  if (!std::exchange(isMusicPaused_, true)) holdMusic(true);
}

void Audio::resumeMusic() {
  if (std::exchange(isMusicPaused_, false)) holdMusic(false);
}

void Audio::setMusicVolume(const Value& volume) {
  musicVolume_ = volumeOf(volume);
  changeVolume(musicVolume_, effectsVolume_);
}

void Audio::setEffectsVolume(const Value& volume) {
  effectsVolume_ = volumeOf(volume);
  changeVolume(musicVolume_, effectsVolume_);
}

void Audio::update() {
  step();
  if (playing_.empty()) return;
  std::vector<Playing> ended;
  std::erase_if(playing_, [&](Playing& sound) {
    if (isHeard(sound.id)) return false;
    ended.push_back(std::move(sound));
    return true;
  });
  for (const Playing& sound : ended) guarded([&] { sound.ended(); });
}

// ---- the device's sound

namespace {

constexpr int kRate = 44100;
constexpr int kBuffer = 1024;                     // samples, about 23 ms
constexpr int kChannels = 32;                     // sounds that can play together; more are dropped
constexpr std::size_t kKeptBytes = 16 * 1048576;  // the most bytes of unpacked sounds that are kept
constexpr double kBetweenTries = 30;              // seconds between attempts to open a device

int milliseconds(double seconds) { return int(seconds * 1000); }

bool isMade(const std::future<std::string>& music) {
  return music.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

// Set when the output device disappears, such as a headset that is unplugged while it plays.
std::atomic<bool> isDeviceGone = false;

int noteGoneDevice(void*, SDL_Event* event) {
  const SDL_AudioDeviceEvent& device = event->adevice;
  if (event->type == SDL_AUDIODEVICEREMOVED && !device.iscapture && device.which != 0)
    isDeviceGone = true;
  return 0;
}

void choosePhonesWays() {
  // On an iPhone the mute switch silences the game, and the player's own music keeps playing.
  SDL_SetHint(SDL_HINT_AUDIO_CATEGORY, "AVAudioSessionCategoryAmbient");
  // Android gets the older driver: the newer one falls silent for good when headphones are
  // connected or removed.
  if (Native::current().platform() == "android") SDL_SetHint(SDL_HINT_AUDIODRIVER, "openslES");
}

class Speaker : public Audio {
 public:
  ~Speaker() override { close(); }

 protected:
  bool begin(SoundId id, const std::string& name, const SoundStyle& style) override {
    Mix_Chunk* chunk = load(name);
    if (!chunk) return false;
    int loops = style.isLooped ? -1 : 0;
    int channel = style.fadeIn > 0 ? Mix_FadeInChannel(-1, chunk, loops, milliseconds(style.fadeIn))
                                   : Mix_PlayChannel(-1, chunk, loops);
    if (channel < 0) return false;
    channels_[channel] = id;
    return true;
  }
  void end(SoundId id, double fadeOut) override {
    int channel = channelOf(id);
    if (channel < 0) return;
    fadeOut > 0 ? Mix_FadeOutChannel(channel, milliseconds(fadeOut)) : Mix_HaltChannel(channel);
  }
  bool isHeard(SoundId id) override { return channelOf(id) >= 0; }

  void beginMusic(const std::string& name, bool isLooped) override {
    isMusicLooped_ = isLooped;
    isMusicWaiting_ = false;
    std::string path = files::fullPath(name);
    if (!path.empty()) {
      if (openForMusic()) startMusic(SDL_RWFromFile(path.c_str(), "rb"));
    } else if (std::optional<SoundScore> score = soundByRules(name); !score) {
      noteMissing(name);
    } else if (openForMusic()) {
      // Generates the music in a thread: a minute of it takes longer than a frame.
      made_ = std::async(std::launch::async,
                         [score = std::move(*score)] { return ::play(score, true); });
    }
  }
  void step() override {
    if (isDeviceGone.exchange(false)) {
      const bool isCutShort = made_.valid() || (isOpen_ && Mix_PlayingMusic());
      close();
      isMusicWaiting_ = isCutShort;
    }
    if (isMusicWaiting_ && canOpen()) beginMusic(music(), isMusicLooped_);
    std::erase_if(replaced_, isMade);
    if (!made_.valid() || !isMade(made_)) return;
    musicBytes_ = made_.get();
    startMusic(SDL_RWFromConstMem(musicBytes_.data(), int(musicBytes_.size())));
  }
  void endMusic() override {
    isMusicWaiting_ = false;
    music_.reset();
    if (made_.valid()) replaced_.push_back(std::move(made_));
    musicBytes_ = {};
  }
  void holdMusic(bool isHeld) override {
    if (isOpen_) isHeld ? Mix_PauseMusic() : Mix_ResumeMusic();
  }
  void changeVolume(double music, double effects) override {
    musicVolume_ = int(music * MIX_MAX_VOLUME);
    effectsVolume_ = int(effects * MIX_MAX_VOLUME);
    if (isOpen_) applyVolume();
  }

 private:
  struct FreeChunk {
    void operator()(Mix_Chunk* chunk) const { Mix_FreeChunk(chunk); }
  };
  struct FreeMusic {
    void operator()(Mix_Music* music) const { Mix_FreeMusic(music); }
  };
  struct Kept {
    std::string name;
    std::unique_ptr<Mix_Chunk, FreeChunk> chunk;
  };

  // The device is opened for the first sound that can be played. There may be no device yet, for
  // instance when the game is started during a phone call.
  bool open() {
    if (isOpen_ || !canOpen()) return isOpen_;
    nextTry_ = steadyTime() + kBetweenTries;
    choosePhonesWays();
    isOpen_ = Mix_OpenAudio(kRate, MIX_DEFAULT_FORMAT, 2, kBuffer) == 0;
    if (!isOpen_) {
      if (!std::exchange(isSilenceTold_, true)) logNote(std::string("no sound: ") + Mix_GetError());
      return false;
    }
    SDL_AddEventWatch(noteGoneDevice, nullptr);
    Mix_AllocateChannels(kChannels);
    applyVolume();
    return true;
  }
  bool canOpen() const { return isOpen_ || steadyTime() >= nextTry_; }
  bool openForMusic() {
    isMusicWaiting_ = !open();
    return isOpen_;
  }

  void close() {
    if (!isOpen_) return;
    SDL_DelEventWatch(noteGoneDevice, nullptr);
    Mix_HaltChannel(-1);
    endMusic();
    chunks_.clear();
    Mix_CloseAudio();
    Mix_Quit();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    isOpen_ = false;
    nextTry_ = 0;
  }

  void applyVolume() {
    Mix_VolumeMusic(musicVolume_);
    Mix_Volume(-1, effectsVolume_);
  }

  void noteMissing(const std::string& name) {
    if (missing_.insert(name).second) logNote(name + ": no such sound");
  }

  void startMusic(SDL_RWops* file) {
    if (file) music_.reset(Mix_LoadMUS_RW(file, 1));
    if (!music_ || Mix_PlayMusic(music_.get(), isMusicLooped_ ? -1 : 1))
      logError(music() + ": " + Mix_GetError());
    if (isMusicPaused()) Mix_PauseMusic();
  }

  // The content of the sound's file or, without one, the sound that the rules make from its name.
  std::string bytesOf(const std::string& name) {
    if (std::optional<std::string> bytes = files::read(name)) return std::move(*bytes);
    const std::optional<SoundScore> score = soundByRules(name);
    if (!score) noteMissing(name);
    return score ? ::play(*score, false) : "";
  }

  Mix_Chunk* load(const std::string& name) {
    auto found = std::find_if(chunks_.begin(), chunks_.end(),
                              [&](const Kept& kept) { return kept.name == name; });
    if (found != chunks_.end()) {
      std::rotate(found, found + 1, chunks_.end());  // the most recently used is last
      return chunks_.back().chunk.get();
    }
    if (!canOpen()) return nullptr;
    const std::string bytes = bytesOf(name);
    if (bytes.empty() || !open()) return nullptr;
    SDL_RWops* file = SDL_RWFromConstMem(bytes.data(), int(bytes.size()));
    Mix_Chunk* chunk = Mix_LoadWAV_RW(file, 0);
    SDL_RWclose(file);
    if (!chunk) {
      if (missing_.insert(name).second) logError(name + ": " + Mix_GetError());
      return nullptr;
    }
    makeRoom();
    chunks_.push_back({name, std::unique_ptr<Mix_Chunk, FreeChunk>(chunk)});
    return chunk;
  }

  // Drops the least recently used sounds, except those that are playing.
  void makeRoom() {
    std::size_t bytes = 0;
    for (const Kept& kept : chunks_) bytes += kept.chunk->alen;
    std::erase_if(chunks_, [&](const Kept& kept) {
      if (bytes <= kKeptBytes || isInUse(kept.chunk.get())) return false;
      bytes -= kept.chunk->alen;
      return true;
    });
  }

  static bool isInUse(const Mix_Chunk* chunk) {
    for (int i = 0; i < kChannels; ++i) {
      if (Mix_Playing(i) && Mix_GetChunk(i) == chunk) return true;
    }
    return false;
  }

  int channelOf(SoundId id) const {
    for (int i = 0; i < kChannels; ++i) {
      if (channels_[i] == id) return Mix_Playing(i) ? i : -1;
    }
    return -1;
  }

  std::vector<Kept> chunks_;
  std::string musicBytes_;  // must live while the music plays
  std::unique_ptr<Mix_Music, FreeMusic> music_;
  std::future<std::string> made_;  // music that is still being generated
  // Music that is no longer wanted, but still being made: destroying its future now would block the
  // frame until the music is ready.
  std::vector<std::future<std::string>> replaced_;
  bool isMusicLooped_ = false;
  bool isMusicWaiting_ = false;              // the music begins once a device can be opened
  std::unordered_set<std::string> missing_;  // sounds whose absence is already in the log
  SoundId channels_[kChannels] = {};
  int musicVolume_ = MIX_MAX_VOLUME;
  int effectsVolume_ = MIX_MAX_VOLUME;
  bool isOpen_ = false;
  double nextTry_ = 0;  // the time of the next attempt to open a device
  bool isSilenceTold_ = false;
};

}  // namespace

Audio& Audio::current() {
  static Speaker speaker;
  [[maybe_unused]] static const bool isStepped =
      (Stage::get().addStep([](double) { current().update(); }), true);
  return inUse ? *inUse : speaker;
}
