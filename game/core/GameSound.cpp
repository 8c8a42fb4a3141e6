// Music and effects: the part of the application object that every room asks for sound.
#include "engine/sound/Sound.h"
#include "game/core/Game.h"
#include "game/core/GameManager.h"
#include "game/core/Resource.h"
#include "game/core/SoundEnum.h"
#include "game/core/text/Base64Zip.h"
#include "game/core/text/ReadLocalJsonData.h"
#include "game/services/options/GameOption.h"
#include "game/tables/Sounds.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"

namespace {

constexpr float lowered = 0.1f;
constexpr float effectFade = 0.03f;  // of an effect that begins anew: what it rang of before does not break off
constexpr double rest = 0.3;         // of its length, before it begins anew: a held button would make it stutter
constexpr double ofOnePress = 0.12;  // seconds from the first to the last sound that a finger sets off
constexpr float musicFade = 0.8f;    // one piece gives way to the next, and steps back behind a page, without a jolt

/// A piece that comes back within this time goes on where it was left: a trip of two minutes does not play its first
/// bars again.
constexpr double musicPatience = 300;

struct LeftMusic {
  double position, when;  // in seconds: of the piece, and real ones since the start
};

std::shared_ptr<Excel::SheetList> early;
std::map<int, LeftMusic> leftMusic;
FORGET([] {
  early.reset();
  leftMusic.clear();
});

template <class Table>
std::shared_ptr<Table> fromPack(const char* sheet) {
  return Excel::TableReader::Read<Table>(Base64Zip::UnZip((*ReadLocalJsonData::TotalReadJsonString)[sheet].text()),
                                         sheet);
}

/// The registry. Until the first one stands, the two tables that sound needs come from the pack on this device, so that
/// the title has its music from its first moment.
std::shared_ptr<Excel::SheetList> tables() {
  if (Excel::SheetList::Inst) {
    early.reset();
    return Excel::SheetList::Inst;
  }
  if (!early && ReadLocalJsonData::TotalReadJsonString) {
    early = std::make_shared<Excel::SheetList>();
    guarded("the first sounds", [] {
      early->dic_Sound = fromPack<Excel::SoundDic>("Sound");
      early->dic_CONST = fromPack<Excel::CONSTDic>("CONST");
    });
  }
  return early;
}

std::shared_ptr<const Excel::SoundDic> soundTable() {
  auto all = tables();
  return all ? all->dic_Sound : nullptr;
}

float constant(float Excel::CONSTDic::* name) {
  auto all = tables();
  return all && all->dic_CONST ? (*all->dic_CONST).*name : 1;
}

}  // namespace

ClipPtr Resource::LoadAudioClip(int idx) {
  auto sounds = soundTable();
  const Excel::Sound* row = sounds ? sounds->TryGetValue(idx) : nullptr;
  return row ? LoadAudioClip(row->Resource) : nullptr;
}

ClipPtr Resource::LoadAudioClip(std::string_view name) {
  bool music = name.find("BGM") != name.npos;
  if (music ? !GameOption::Bgm() : !GameOption::EffectSound()) return nullptr;
  return Game::World().part<Sounds>().clip(name);
}

void Resource::LoadAudioClip(int idx, bool ignoreVolumeDown) {
  GameManager::PlayEffectSound(LoadAudioClip(idx), ignoreVolumeDown);
}

void Resource::LoadAudioClip(int idx, float volume, bool ignoreVolumeDown) {
  GameManager::PlayEffectSound(LoadAudioClip(idx), volume, ignoreVolumeDown);
}

void GameManager::PlayBGM(int idx) {
  if (!isEnableObj) return;
  if (!GameOption::Bgm() || !soundTable()) {
    StopBGM();
    NotPlayBgmIdx = idx;
    return;
  }
  if (idx == bgmNow) return;
  if (!bgPlay) {
    bgPlay = node().add<SoundSource>();
    bgPlay->setFade(musicFade);
  }
  const double now = time().real;
  const bool isChange = bgPlay->playing();
  if (isChange) leftMusic[bgmNow] = {bgPlay->position(), now};
  auto left = leftMusic.find(idx);
  bgmNow = NotPlayBgmIdx = idx;
  bgPlay->setClip(Resource::LoadAudioClip(idx));
  bgPlay->setLoop(true);
  bgPlay->setPitch(constant(&Excel::CONSTDic::BGMPitch));
  bgPlay->setVolume(constant(&Excel::CONSTDic::BGMVolume) * VolumeControl);
  const bool goesOn = left != leftMusic.end() && now - left->second.when < musicPatience;
  // Two keys at once would be no music: the new piece begins when the old one is hardly heard any more.
  bgPlay->play(goesOn ? left->second.position : 0, isChange ? musicFade * 0.7 : 0);
}

void GameManager::StopBGM() {
  if (bgPlay) bgPlay->stop();
}

void GameManager::StartBGM() {
  if (NotPlayBgmIdx <= 0) return;
  bgmNow = 0;
  leftMusic.erase(NotPlayBgmIdx);  // it was stopped, not left
  PlayBGM(NotPlayBgmIdx);
}

bool GameManager::IsPlayBGM() const { return bgPlay && bgPlay->playing(); }

void GameManager::SoundVolumeSizeDown() { SetVolumeControl(lowered); }
void GameManager::SoundVolumeSizeReset() { SetVolumeControl(1); }

void GameManager::SetVolumeControl(float factor) {
  VolumeControl = factor;
  if (GameOption::Bgm() && Inst && Inst->IsPlayBGM())
    Inst->bgPlay->setVolume(constant(&Excel::CONSTDic::BGMVolume) * factor);
}

void GameManager::PlayEffectSound(const ClipPtr& clip, bool ignoreVolumeDown) {
  PlayEffectSound(clip, constant(&Excel::CONSTDic::EffectVolume), ignoreVolumeDown);
}

void GameManager::PlayEffectSound(const ClipPtr& clip, float volume, bool ignoreVolumeDown) {
  PlayEffectSound(clip, volume, constant(&Excel::CONSTDic::EffectPitch), ignoreVolumeDown);
}

void GameManager::PlayEffectSound(const ClipPtr& clip, float volume, float pitch, bool ignoreVolumeDown) {
  if (clip && GameOption::EffectSound() && Inst)
    Inst->NowPlayEffectSound(clip, ignoreVolumeDown ? volume : volume * VolumeControl, pitch);
}

/// What any press or panel sounds like gives way to what comes of it: a purchase that closes one panel and opens
/// another sounds like its reward, not like all four at once. 0: takes no part, since it comes by itself all the time.
static int WeightOf(const ClipPtr& clip) {
  int weight = 0;
  for (int small :
       {SoundEnum::SCENARIO_WAVE_START, SoundEnum::UI_TOUCH, SoundEnum::UI_POPUP_CLOSE, SoundEnum::UI_POPUP_OPEN}) {
    if (clip == Resource::LoadAudioClip(small)) return weight;
    weight++;
  }
  return weight;
}

/// A clip that plays already starts again instead of sounding twice; its pitch stays. One that has only just begun
/// plays on.
void GameManager::NowPlayEffectSound(const ClipPtr& clip, float volume, float pitch) {
  for (auto& source : effectSound)
    if (source->playing() && source->position() < ofOnePress)
      if (int other = WeightOf(source->clip()); other > 0 && other < WeightOf(clip)) source->stop();
  auto free = std::find_if(effectSound.begin(), effectSound.end(),
                           [&](auto& source) { return !source->playing() || source->clip() == clip; });
  if (free == effectSound.end()) free = effectSound.insert(free, Ref<SoundSource>(node().add<SoundSource>()));
  SoundSource& source = **free;
  if (source.playing()) {
    if (source.position() < rest * clip->seconds()) return source.setVolume(std::max(source.volume(), volume));
  } else {
    source.setClip(clip);
    source.setPitch(pitch);
    source.setFade(effectFade);
  }
  source.setVolume(volume);
  source.play();
}
