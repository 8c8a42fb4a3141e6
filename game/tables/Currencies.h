#pragma once
enum class REWARD_TYPE : int;

/// Whether the purse holds it (PriceAssetList). The one list of them.
bool IsCurrency(REWARD_TYPE type);
