#pragma once
#include <string>

/// The four lands of the guild raid, as screens show them. Empty for any other number.
namespace GuildRaidAreas {

std::string Name(int area);
std::string Picture(int area);   ///< of the atlas Atlas/GuildStage
std::string Painting(int area);  ///< the same land, larger, as a path

}  // namespace GuildRaidAreas
