#pragma once

namespace App::Enum {

/// The playable characters. There is no 1012.
namespace UnitID {
enum : int {
  RuzoRazirIvi = 1000,  ///< the touch-controlled hero
  BangBaDa = 1001,
  JuSa = 1002,
  SeobJiKoJi = 1003,
  JiLyong = 1004,
  GaePyeong = 1005,
  ImJa = 1006,
  SeSe = 1007,
  Hero1008 = 1008,
  NajDoKaeBi = 1009,
  YeoPo = 1010,
  HukJo = 1011,
  BaegSeo = 1013,
};
}  // namespace UnitID

/// The tiles of the infinity dungeon's map.
namespace InfDGTileType {
enum : int { Start = 0, Battle = 1, Box = 2, Buff = 3, Heal = 4, Revive = 5, Clear = 99 };
}  // namespace InfDGTileType

}  // namespace App::Enum
