#pragma once
#include <string>
#include <string_view>
#include <vector>

/// What a file writes as "pose01, run": SETTING(NameList, clips, {}).
struct NameList : std::vector<std::string> {};
bool readSetting(std::string_view text, NameList& names);
