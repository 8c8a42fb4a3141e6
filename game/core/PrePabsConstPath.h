/*
 * Names templates and other resources by path, so that callers need not spell them out. The
 * strings are used as they stand, and Resource keeps one pool for each path within a scope, so
 * constants with equal text share a pool.
 */
#pragma once

/// Resource paths that code asks for by name.
namespace PrePabsConstPath {
inline constexpr char PopGoldEff[] = "Effects/Common/eff_PopGold";
inline constexpr char GoldAddEff[] = "Effects/Common/eff_DropGoldAdd";
inline constexpr char PopKarmaEff[] = "Effects/Common/eff_PopKarma";
inline constexpr char KarmaAddEff[] = "Effects/Common/eff_DropKarmaAdd";
// Has to be formatted before it is loaded: 1 gives eff_ground_blood01, the same path as
// BloodGrountEffect, and 12 gives eff_ground_blood12.
inline constexpr char BloodEffect[] = "Effects/Common/eff_ground_blood{:02}";  ///< fmt: a two-digit number
inline constexpr char BloodGrountEffect[] = "Effects/Common/eff_ground_blood01";
inline constexpr char SkillStartEffect[] = "Effects/Common/eff_skill_start";
inline constexpr char ReviveEffect[] = "Effects/Common/eff_Revive";
inline constexpr char CharacterLevlUp[] = "Effects/Common/eff_Char_Lvup";
inline constexpr char UIFont[] = "Font/NotoSansCJKkr-Black";
inline constexpr char FloatingValue[] = "Effects/Common/eff_floating_value";
inline constexpr char FloatingResource[] = "Effects/Common/eff_floating_Resource";
inline constexpr char UISpeechBubble[] = "UI/SpeechBubble";
inline constexpr char DumyEffect[] = "Effects/Common/eff_dia";
inline constexpr char BossHPBarPath[] = "UI/Character/RaidBossHPBar";
inline constexpr char GuildBossHPBarPath[] = "UI/Character/GuildRaidBossHPBar";
// Pools are looked up by exact text: HpBar and HPBar would be two different paths.
inline constexpr char HPBarPath[] = "UI/Character/HpBar";
inline constexpr char HPBarBuffIcon[] = "UI/Character/BuffIcon";
inline constexpr char HPBarTarget[] = "UI/Character/Target";
// The space and the word after it belong to the path. An instance is named after all that follows
// the last slash, here "Fx_pill_twinkle Variant".
inline constexpr char CONFirmBtn_Effect_KARMA[] = "Effects/AssetFx/Fx_pill_twinkle Variant";
inline constexpr char CONFirmBtn_Effect_GOLD[] = "Effects/AssetFx/Fx_glod_twinkle Variant";
inline constexpr char CONFirmBtn_Effect_ACCOUNT_LEVEL_POINT[] = "Effects/AssetFx/Fx_bolt_twinkle Variant";
inline constexpr char CONFirmBtn_Effect_STONE[] = "Effects/AssetFx/Fx_iron_twinkle Variant";
inline constexpr char CONFirmBtn_Effect_DungeonTicket[] = "Effects/AssetFx/Fx_key_twinkle Variant";
inline constexpr char CONFirmBtn_Effect_PvpTicket[] = "Effects/AssetFx/Fx_PvPKey_twinkle Variant";
inline constexpr char CONFirmBtn_Effect_BuildingTicket[] = "Effects/AssetFx/Fx_BuildingTicket_twinkle Variant";
inline constexpr char CONFirmBtn_Effect_FirstApple[] = "Effects/AssetFx/Fx_energy_twinkle Variant";
inline constexpr char CONFirmBtn_Effect_Accessory[] = "Effects/AssetFx/Fx_ring_twinkle Variant";
inline constexpr char WeaponSkillText[] = "UI/UIContent/Item_WeaponSkillText";
}  // namespace PrePabsConstPath
