#pragma once
enum class REWARD_TYPE : int;

/// Whether the purse holds it (PriceAssetList): it is a CURRENCY in RewardTypes.inc.
bool IsCurrency(REWARD_TYPE type);
