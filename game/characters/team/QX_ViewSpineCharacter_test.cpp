#include "game/characters/team/QX_ViewSpineCharacter.h"

#include <gtest/gtest.h>

#include "engine/puppets/Puppet.h"
#include "game/core/Prelude.h"
#include "game/core/TestGame.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/sheets/TestTable.h"

namespace {

struct Wardrobe : TestGame {
  const Picture& sword = Drawn("Sword");
  const Picture& shield = Drawn("Shield");

  Wardrobe() {
    Drawn("Fist"), Drawn("Glove"), Drawn("Hand"), Drawn("Knife");
    // Two hands hold something, a third slot belongs to skills, and one holds nothing at first.
    AddPuppet("hero", R"(
        <slot name="weapon" bone="root" part="blade" picture="Atlas/Fist" turn="90"/>
        <slot name="skill_weapon" bone="root" part="blade" picture="Atlas/Fist"/>
        <slot name="weapon_empty" bone="root"/>
        <slot name="weapon2" bone="root" part="second" picture="Atlas/Glove"/>
        <slot name="skill_warhand" bone="root"/>
        <skin> <part slot="skill_warhand" name="images/skill_warhand" picture="Atlas/Hand"/> </skin>
        <skin name="plain"> <part slot="skill_warhand" name="other" picture="Atlas/Hand"/> </skin>
        <skin name="cook"> <part slot="weapon2" name="second" picture="Atlas/Knife"/> </skin>)");
    AddPuppet("shot", R"(<slot name="weapon" bone="root" part="blade" picture="Atlas/Fist" turn="-45"/>)");
  }

  const Picture& Drawn(const std::string& name) {
    std::filesystem::create_directories(folder / "Atlas");
    std::ofstream(folder / "Atlas" / (name + ".svg"))
        << R"(<svg xmlns="http://www.w3.org/2000/svg" width="8" height="8"><rect width="8" height="8"/></svg>)";
    return world.part<Pictures>().get("Atlas/" + name);
  }
  void AddPuppet(const std::string& name, std::string_view slots) {
    std::ofstream(folder / (name + ".puppet.xml")) << R"(<puppet><bone name="root"/>)" << slots << "</puppet>";
  }
  Puppet& Make(const std::string& name) {
    World::Building building(world);  // it reads its file when it first shows
    Puppet& puppet = world.make(name).add<Puppet>();
    puppet.file = name;
    return puppet;
  }
};

/// The name of the picture in a slot; empty for an empty slot.
std::string In(Puppet& puppet, std::string_view slot) {
  auto part = puppet.part(slot);
  return part ? part->picture->path.substr(6) : "";
}

TEST(QX_ViewSpineCharacter, TheSecondPictureGoesIntoTheFirstHand) {
  Wardrobe game;
  struct {
    const char* what;
    QX_ViewSpineCharacter::WeaponSprites sprites;
    const char *skin, *weapon, *weapon2;
  } cases[] = {
      {"both", {&game.sword, &game.shield}, "plain", "Shield", "Sword"},
      {"one", {&game.sword, nullptr}, "plain", "Sword", "Glove"},
      {"without a skin", {&game.sword, nullptr}, "", "Sword", "Glove"},
      {"a costume keeps what it holds itself", {&game.sword, &game.shield}, "cook", "Shield", "Knife"},
      {"no picture changes nothing", {}, "plain", "Fist", "Glove"},
  };
  for (auto& [what, sprites, skin, weapon, weapon2] : cases) {
    SCOPED_TRACE(what);
    Puppet& hero = game.Make("hero");
    QX_ViewSpineCharacter::EquipWeapon(hero.data().skin(skin), hero, "hero", sprites);
    EXPECT_EQ(In(hero, "weapon"), weapon);
    EXPECT_EQ(In(hero, "weapon2"), weapon2);
    EXPECT_EQ(In(hero, "skill_weapon"), "Fist");
    EXPECT_EQ(In(hero, "weapon_empty"), "");
  }
}

TEST(QX_ViewSpineCharacter, AShotHoldsTheWeaponInItsOwnWay) {
  Wardrobe game;
  Puppet &hero = game.Make("hero"), &shot = game.Make("shot");
  QX_ViewSpineCharacter::WeaponSprites sprites{&game.sword, nullptr};
  QX_ViewSpineCharacter::EquipWeapon(nullptr, hero, "hero", sprites);
  QX_ViewSpineCharacter::EquipWeapon(nullptr, shot, "shot", sprites);
  EXPECT_EQ(In(shot, "weapon"), "Sword");
  EXPECT_EQ(shot.part("weapon")->turn, -45);
  EXPECT_EQ(hero.part("weapon")->turn, 90);
}

TEST(QX_ViewSpineCharacter, AWeaponComesByItsNumber) {
  Wardrobe game;
  auto sheets = std::make_shared<Excel::SheetList>();
  sheets->dic_Arms =
      TestTable<Excel::ArmsDic>({"ID=1 Atlas_Name=Atlas Arm_Icon=[Sword]", "ID=2 Atlas_Name=Atlas Arm_Icon=[Lost]"});
  Excel::SheetList::Publish(sheets);
  Puppet& hero = game.Make("hero");
  QX_ViewSpineCharacter::WeaponSprites held;
  EXPECT_TRUE(QX_ViewSpineCharacter::EquipWeapon(1, nullptr, hero, "hero", held));
  EXPECT_EQ(held[0], &game.sword);
  for (int missing : {2, 3}) {
    EXPECT_FALSE(QX_ViewSpineCharacter::EquipWeapon(missing, nullptr, hero, "hero", held)) << missing;
    EXPECT_FALSE(held[0] || held[1]);
  }
  EXPECT_EQ(In(hero, "weapon"), "Sword");
  Excel::SheetList::Publish(nullptr);
}

TEST(QX_ViewSpineCharacter, TheHandOfWarComesAndGoes) {
  Wardrobe game;
  Puppet &hero = game.Make("hero"), &shot = game.Make("shot");
  QX_ViewSpineCharacter::SetWarhandMask(hero, true);
  EXPECT_EQ(In(hero, "skill_warhand"), "Hand");
  QX_ViewSpineCharacter::SetWarhandMask(hero, false);
  EXPECT_EQ(In(hero, "skill_warhand"), "");
  QX_ViewSpineCharacter::SetWarhandMask(shot, true);  // has none
}

}  // namespace
