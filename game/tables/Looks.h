#pragma once
// How units and their blows look on the battlefield.
#include "game/tables/sheets/CustomDic.h"

namespace Excel {

/// The puppet of a unit, its skins, and the clip of each of its states. Skills holds the clips of its skills by their
/// sequence number from 1. KeyName and KeyEvent belong together: the sounds that play at the keys of the clips.
struct Ani {
  COLUMNS((int, Idx), (std::string, Prefab), (std::string, Parts), (int, Xreverse), (float, Scale), (std::string, Idle),
          (std::string, Run), (std::string, Damaged), (std::string, Die), (std::string, Die2), (std::string, Die3),
          (std::string, Back), (std::string, Y_attack), (std::vector<std::string>, Skills), (std::string, Stun),
          (int, DIE_Effect), (std::vector<std::string>, KeyName), (std::vector<std::string>, KeyEvent),
          (float, OutlineWidth), (float, OutlineThreshold), (float, OutLineSmoothness), (std::string, OutLineColor),
          (float, Char8_Shield_SpineSize))
};
class AniDic : public CustomDic<int, Ani> {};

/// A visual effect. IsChild says where it stands, the rest how the camera shakes with it.
struct Effects {
  COLUMNS((int, Idx), (std::string, Prefab), (int, IsChild), (float, shake_dur), (float, shake_pow), (int, shake_type),
          (float, CustomPositionX), (float, CustomPositionY))
};
class EffectsDic : public CustomDic<int, Effects> {};

/// What a skill lets go: its flight, whom it hits, and what that does.
struct Projectile {
  COLUMNS((int, Idx), (std::string, Prefab), (int, RangeType), (std::vector<float>, RangeValue),
          (std::vector<float>, Parameter), (std::uint64_t, Buff_Par), (int, IfCrit), (float, AtkRate), (int, Type),
          (int, Pass), (float, PosX), (float, PosY), (float, PosZ), (float, Height), (float, Velocity), (float, Scale),
          (int, AttackEffect), (std::string, DamagedSound), (float, KnockbackDistance_Min),
          (float, KnockbackDistance_Max))
};
class ProjectileDic : public CustomDic<int, Projectile> {};

}  // namespace Excel
