#include "engine/devices/audio.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <chrono>
#include <future>
#include <memory>
#include <optional>
#include <unordered_set>

#include "engine/base/error.h"
#include "engine/base/log.h"
#include "engine/devices/soundRules.h"
#include "engine/scene/stage.h"
#include "engine/system/files.h"

// ---- what holds for every device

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

// ---- the device's own

namespace {

constexpr int kRate = 44100;
constexpr int kBuffer = 1024;                     // samples, some 23 ms
constexpr int kChannels = 32;                     // sounds at once; more than that go unheard
constexpr std::size_t kKeptBytes = 16 * 1048576;  // of unpacked sounds

int milliseconds(double seconds) { return int(seconds * 1000); }

class Speaker : public Audio {
 public:
  ~Speaker() override {
    if (!isOpen_) return;
    Mix_HaltChannel(-1);
    endMusic();
    chunks_.clear();
    Mix_CloseAudio();
    Mix_Quit();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
  }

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
    std::string path = files::fullPath(name);
    if (!path.empty()) {
      if (open()) startMusic(SDL_RWFromFile(path.c_str(), "rb"), name, isLooped);
    } else if (std::optional<SoundScore> score = soundByRules(name); !score) {
      noteMissing(name);
    } else if (open()) {
      // A minute of it takes longer than a frame.
      made_ = {name, isLooped, std::async(std::launch::async, [score = std::move(*score)] {
                 return ::play(score, true);
               })};
    }
  }
  void step() override {
    using namespace std::chrono_literals;
    if (!made_.bytes.valid() || made_.bytes.wait_for(0s) != std::future_status::ready) return;
    musicBytes_ = made_.bytes.get();
    startMusic(SDL_RWFromConstMem(musicBytes_.data(), int(musicBytes_.size())), made_.name,
               made_.isLooped);
    if (isMusicPaused()) Mix_PauseMusic();
  }
  void endMusic() override {
    music_.reset();
    made_ = {};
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
  struct Made {
    std::string name;
    bool isLooped = false;
    std::future<std::string> bytes;
  };
  struct Kept {
    std::string name;
    std::unique_ptr<Mix_Chunk, FreeChunk> chunk;
  };

  // The device is opened for the first sound that can be heard, and once only.
  bool open() {
    if (std::exchange(isTried_, true)) return isOpen_;
    isOpen_ = Mix_OpenAudio(kRate, MIX_DEFAULT_FORMAT, 2, kBuffer) == 0;
    if (!isOpen_) {
      logNote(std::string("no sound: ") + Mix_GetError());
      return false;
    }
    Mix_AllocateChannels(kChannels);
    applyVolume();
    return true;
  }

  void applyVolume() {
    Mix_VolumeMusic(musicVolume_);
    Mix_Volume(-1, effectsVolume_);
  }

  void noteMissing(const std::string& name) {
    if (missing_.insert(name).second) logNote(name + ": no such sound");
  }

  void startMusic(SDL_RWops* file, const std::string& name, bool isLooped) {
    if (file) music_.reset(Mix_LoadMUS_RW(file, 1));
    if (!music_ || Mix_PlayMusic(music_.get(), isLooped ? -1 : 1))
      logError(name + ": " + Mix_GetError());
  }

  // The content of its file or, without one, what the rules make of its name.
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
      std::rotate(found, found + 1, chunks_.end());  // the one used last stands last
      return chunks_.back().chunk.get();
    }
    if (isTried_ && !isOpen_) return nullptr;
    const std::string bytes = bytesOf(name);
    if (bytes.empty() || !open()) return nullptr;
    SDL_RWops* file = SDL_RWFromConstMem(bytes.data(), int(bytes.size()));
    Mix_Chunk* chunk = Mix_LoadWAV_RW(file, 0);
    SDL_RWclose(file);  // the library forgets it when the sound is bad
    if (!chunk) {
      if (missing_.insert(name).second) logError(name + ": " + Mix_GetError());
      return nullptr;
    }
    makeRoom();
    chunks_.push_back({name, std::unique_ptr<Mix_Chunk, FreeChunk>(chunk)});
    return chunk;
  }

  // Drops the sounds unused for longest; those that are heard stay.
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
  std::string musicBytes_;  // read while it plays
  std::unique_ptr<Mix_Music, FreeMusic> music_;
  Made made_;                                // the music that is being made
  std::unordered_set<std::string> missing_;  // told already
  SoundId channels_[kChannels] = {};
  int musicVolume_ = MIX_MAX_VOLUME;
  int effectsVolume_ = MIX_MAX_VOLUME;
  bool isTried_ = false;
  bool isOpen_ = false;
};

}  // namespace

Audio& Audio::current() {
  static Speaker speaker;
  [[maybe_unused]] static const bool isStepped =
      (Stage::get().addStep([](double) { current().update(); }), true);
  return inUse ? *inUse : speaker;
}
