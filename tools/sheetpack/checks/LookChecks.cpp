// What units, blows and effects look like: puppets, clips and templates that are missing. A clip without the key that
// its skill waits for makes a unit swing forever and never hit, and nobody would be told.
#include <set>

#include "engine/device/DrivenDevice.h"
#include "engine/frame/World.h"
#include "engine/motion/DataFiles.h"
#include "engine/puppets/PuppetData.h"
#include "engine/templates/Element.h"
#include "game/shop/tables/ShopProducts.h"
#include "game/tables/Buffs.h"
#include "game/tables/Looks.h"
#include "game/tables/Sounds.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/stages/AttackTypes.h"
#include "game/tables/stages/Monsters.h"
#include "tools/sheetpack/Checks.h"

using engine::PuppetData;
using Excel::SheetList;
using sheetpack::HasFile;
using sheetpack::Refuse;

namespace {

/// Reads puppets as the game does.
class Puppets {
 public:
  Puppets() { device_.content = sheetpack::content; }

  /// The puppet in a template; none when there is neither.
  std::shared_ptr<const PuppetData> In(const std::string& path) {
    std::string problem;
    auto file = engine::readTemplate(sheetpack::content / (path + ".xml"), path, problem);
    const std::string* puppet = file && file->root.tag == "puppet" ? file->root.attribute("file") : nullptr;
    return puppet && HasFile(*puppet + ".puppet.xml") ? world_.part<engine::DataFiles<PuppetData>>().get(*puppet)
                                                      : nullptr;
  }

 private:
  engine::DrivenDevice device_;
  engine::World world_{device_};
};

/// Short ones lie there as they are, long ones packed.
bool HasSound(const std::string& path) { return HasFile(path + ".wav") || HasFile(path + ".ogg"); }

constexpr std::int64_t Never = std::numeric_limits<std::int64_t>::max();

std::int64_t TimeOf(const PuppetData::Clip& clip, std::string_view key) {
  auto found = std::ranges::find(clip.keys, key, &PuppetData::Key::name);
  return found == clip.keys.end() ? Never : found->time;
}

/// A skill darkens the field from "skill_start" to "skill_end", and a dying boss slows time: what begins must also end,
/// and nothing comes after "attack_end".
bool LeavesOpen(const PuppetData::Clip& clip, std::string_view begin, std::string_view end) {
  return TimeOf(clip, begin) != Never && (TimeOf(clip, end) == Never || TimeOf(clip, end) > TimeOf(clip, "attack_end"));
}

/// Bars, shots and effects go by these places. The game reads them once, so no clip may move them.
constexpr const char* Marks[] = {"eff_head", "eff_hit", "eff_talk", "Fx_particle", "projectile"};

bool Moves(const PuppetData& puppet, const PuppetData::Clip& clip, const char* mark) {
  for (int bone = puppet.bone(mark); bone >= 0; bone = puppet.bones[std::size_t(bone)].parent)
    for (auto& motion : clip.bones)
      if (int(motion.bone) == bone) return true;
  return false;
}

/// Characters whose skill throws them at a place. It is made of four clips, and the blow falls in the third.
constexpr int Leapers[] = {1008, 1009};
constexpr std::size_t LeapLands = 5;
/// The touch hero's jump and dash (SkillNumber) strike where they end, whatever the clip says.
constexpr int Journeys[] = {6, 17};

template <class Unit>
void CheckAction(const SheetList& sheets, const Refuse& refuse, Puppets& puppets, const Unit& unit, int id) {
  const Excel::Ani* looks = sheets.dic_Ani->TryGetValue(unit.Ani);
  auto puppet = looks ? puppets.In(looks->Prefab) : nullptr;
  const Excel::Active* action = sheets.dic_Active->TryGetValue(id);
  if (!puppet || !action) return;
  bool leaps = action->IsSkill == 1 && std::ranges::find(Leapers, unit.ID) != std::end(Leapers);
  std::size_t number = leaps ? LeapLands : std::size_t(action->SeqNo);
  auto* clip = number <= looks->Skills.size() ? puppet->clip(looks->Skills[number - 1]) : nullptr;
  if (!clip) return refuse("Ani", looks->Idx, "Skills", fmt::format("action {} needs a clip number {}", id, number));
  if (leaps && TimeOf(*clip, "hit_end") > clip->length)
    refuse("Ani", looks->Idx, "Skills",
           fmt::format("without a \"hit_end\" in {} the hero never comes back", clip->name));
  if (std::ranges::find(Journeys, action->SkillNumber) != std::end(Journeys)) return;
  for (int group : action->ActiveDataGroup) {
    auto* part = sheets.dic_ActiveDataGroup->TryGetValue(group);
    if (part && TimeOf(*clip, part->KeyName) > std::min(TimeOf(*clip, "attack_end"), clip->length))
      refuse("ActiveDataGroup", group, "KeyName",
             fmt::format("the clip {} of {} has no \"{}\" before its end", clip->name, looks->Prefab, part->KeyName));
  }
}

template <class Unit>
void CheckActions(const SheetList& sheets, const Refuse& refuse, Puppets& puppets, const Unit& unit) {
  for (int id : unit.skill) CheckAction(sheets, refuse, puppets, unit, id);
}

/// Where the row of what a hero does by himself names an action, and whether his next blow becomes that action: then it
/// has a clip. The others fly along with a blow that has one.
struct NamedAction {
  int hero;
  std::size_t value;
  bool isBlow;
};
constexpr NamedAction NamedActions[] = {{1002, 2, true}, {1004, 1, true},  {1007, 1, true}, {1008, 0, true},
                                        {1009, 0, true}, {1010, 0, false}, {1011, 0, false}};

}  // namespace

CHECK(unitsCanStrike) {
  Puppets puppets;
  for (auto& unit : sheets.dic_Character->Values()) CheckActions(sheets, refuse, puppets, unit);
  for (auto& unit : sheets.dic_Monster->Values()) CheckActions(sheets, refuse, puppets, unit);
}

/// Nothing but a passive or a doll names these, so a wrong one is never missed.
CHECK(actionsOfOthersStrike) {
  Puppets puppets;
  for (auto& [id, row] : *sheets.dic_ActiveinPassive)
    for (const NamedAction& named : NamedActions) {
      if (row.SkillNumber != named.hero) continue;
      int number = named.value < row.Value.size() ? int(row.Value[named.value]) : 0;
      auto* action = sheets.dic_Active->TryGetValue(number);
      auto* hero = sheets.dic_Character->TryGetValue(named.hero);
      if (!action)
        refuse("ActiveinPassive", id, "Value", fmt::format("there is no action {}", number));
      else if (action->SkillNumber > 1)
        refuse("Active", number, "SkillNumber", "would be taken for what the hero does by himself");
      else if (named.isBlow && hero && row.SkillLevel == 1)
        CheckAction(sheets, refuse, puppets, *hero, number);
    }
  constexpr int Doll = 12;
  for (auto& [id, row] : *sheets.dic_Projectile) {
    if (row.Type != Doll) continue;
    auto* action = sheets.dic_Active->TryGetValue(row.Parameter.empty() ? 0 : int(row.Parameter[0]));
    if (!action) {
      refuse("Projectile", id, "Parameter", "names no action for the doll");
      continue;
    }
    for (int group : action->ActiveDataGroup)
      if (auto* part = sheets.dic_ActiveDataGroup->TryGetValue(group); part && part->KeyName != "projectile01")
        refuse("ActiveDataGroup", group, "KeyName", "a doll fires only with \"projectile01\"");
  }
}

CHECK(puppetsHaveWhatUnitsPlay) {
  Puppets puppets;
  for (auto& [id, row] : *sheets.dic_Ani) {
    auto refused = [&](const char* column, std::string problem) { refuse("Ani", id, column, problem); };
    auto puppet = puppets.In(row.Prefab);
    if (!puppet) {
      refused("Prefab", fmt::format("there is no puppet {}", row.Prefab));
      continue;
    }
    for (auto& clip : puppet->clips)
      for (const char* mark : Marks)
        if (Moves(*puppet, clip, mark))
          refused("Prefab", fmt::format("the clip {} of {} moves the bone {}", clip.name, row.Prefab, mark));
    if (!puppet->skinOf(row.Parts)) refused("Parts", fmt::format("{} has no skin {}", row.Prefab, row.Parts));
    auto check = [&](const char* column, const std::string& name, bool needed) {
      auto* clip = puppet->clip(name);
      if (!clip && (needed || !name.empty())) refused(column, fmt::format("{} has no clip \"{}\"", row.Prefab, name));
      if (!clip) return;
      if (LeavesOpen(*clip, "skill_start", "skill_end"))
        refused(column, fmt::format("the clip {} has a skill_start, but no skill_end before its end", name));
      if (LeavesOpen(*clip, "slow_start", "slow_end"))
        refused(column, fmt::format("the clip {} has a slow_start, but no slow_end", name));
    };
    check("Idle", row.Idle, true);
    check("Run", row.Run, true);
    check("Die", row.Die, true);  // one of the two is played by chance, and ends the unit
    check("Die2", row.Die2, true);
    check("Die3", row.Die3, false);
    check("Back", row.Back, false);
    check("Y_attack", row.Y_attack, false);
    check("Stun", row.Stun, true);
    for (auto& clip : row.Skills) check("Skills", clip, false);
    for (auto& sound : row.KeyEvent)
      if (!sound.empty() && !HasSound(sound)) refused("KeyEvent", fmt::format("there is no sound {}", sound));
    if (row.DIE_Effect && !sheets.dic_Effects->ContainsKey(row.DIE_Effect))
      refused("DIE_Effect", fmt::format("there is no effect {}", row.DIE_Effect));
    if (row.Scale <= 0) refused("Scale", "nobody would see the unit");
  }
}

CHECK(shotsHit) {
  static const std::set<int> flights = {1, 3, 4, 7, 8, 9, 11, 12, 13, 14, 15, 16, 99, 111, 991, 992, 993, 995, 996};
  for (auto& [id, row] : *sheets.dic_Projectile) {
    auto refused = [&](const char* column, std::string problem) { refuse("Projectile", id, column, problem); };
    if (!row.Prefab.empty() && !HasFile(row.Prefab + ".xml"))
      refused("Prefab", fmt::format("there is no template {}", row.Prefab));
    if (!flights.contains(row.Type)) refused("Type", "nothing flies like that");
    if (row.Type == 8) {  // it lies where it has landed until its clip says that it hits
      auto puppet = Puppets().In(row.Prefab);
      auto* clip = puppet ? puppet->clip("hit") : nullptr;
      if (!clip || TimeOf(*clip, "hit") == Never) refused("Prefab", "it has no clip \"hit\" with a key \"hit\"");
    }
    if (row.Buff_Par && !sheets.dic_Buff->ContainsKey(row.Buff_Par)) refused("Buff_Par", "there is no such buff");
    if (row.AtkRate <= 0 && !row.Buff_Par) refused("AtkRate", "is a factor: 0 takes all effect");
    if (row.Velocity <= 0) refused("Velocity", "the shot would never arrive");
    if (row.IfCrit && !sheets.dic_Active->ContainsKey(row.IfCrit)) refused("IfCrit", "there is no such action");
    auto* effect = sheets.dic_Effects->TryGetValue(row.AttackEffect);
    if (row.AttackEffect && !effect) refused("AttackEffect", fmt::format("there is no effect {}", row.AttackEffect));
    bool heals = row.Type == 11 || row.Type == 111;  // the barricade, which shows a template of its own
    if (heals && effect && !HasFile(effect->Prefab + "2.xml"))
      refused("AttackEffect", fmt::format("there is no template {}2 for the barricade", effect->Prefab));
    if (!row.DamagedSound.empty() && !HasSound(row.DamagedSound))
      refused("DamagedSound", fmt::format("there is no sound {}", row.DamagedSound));
  }
  for (auto& [id, row] : *sheets.dic_Buff) {
    if (row.Apply_Time <= 0) refuse("Buff", id, "Apply_Time", "the buff is over at once");
    if (row.Effect && !sheets.dic_Effects->ContainsKey(row.Effect))
      refuse("Buff", id, "Effect", "there is no such effect");
    if (!row.Icon.empty() && !sheetpack::HasPicture("Atlas/Buff", row.Icon))
      refuse("Buff", id, "Icon", fmt::format("there is no picture Atlas/Buff/{}", row.Icon));
    if (!row.ParticleAniPrefab.empty() && !HasFile(row.ParticleAniPrefab + ".xml"))
      refuse("Buff", id, "ParticleAniPrefab", fmt::format("there is no template {}", row.ParticleAniPrefab));
  }
  for (auto& [id, row] : *sheets.dic_Effects)
    if (!HasFile(row.Prefab + ".xml"))
      refuse("Effects", id, "Prefab", fmt::format("there is no template {}", row.Prefab));
  for (auto& [id, row] : *sheets.dic_Sound)
    if (!HasSound(row.Resource)) refuse("Sound", id, "Resource", fmt::format("there is no sound {}", row.Resource));
}

CHECK(iconsOfTypesAndHeadingsExist) {
  auto exists = [&](const char* sheet, int id, const char* column, std::string_view atlas, std::string_view name) {
    if (!sheetpack::HasPicture(atlas, name))
      refuse(sheet, id, column, fmt::format("there is no picture {}/{}", atlas, name));
  };
  for (auto& [id, row] : *sheets.dic_AttackTypeUI) {
    exists("AttackTypeUI", id, "icon", row.Atlas, row.icon);
    exists("AttackTypeUI", id, "BossIcon", row.Atlas, row.BossIcon);
  }
  for (auto& [id, row] : *sheets.dic_ShopCategoryTitle)
    if (!row.Category_text_Icon.empty() && row.Category_text_Icon != "0")
      exists("ShopCategoryTitle", id, "Category_text_Icon", row.Category_text_Atlas, row.Category_text_Icon);
}

CHECK(codeFindsItsSounds) {
  constexpr std::pair<const char*, int> asked[] = {
#define SOUND(name, id) {#name, id},
#include "game/core/SoundNames.inc"
  };
  for (auto& [name, id] : asked)
    if (!sheets.dic_Sound->ContainsKey(id)) refuse("Sound", id, "Idx", fmt::format("the game asks for {}", name));
}
