#pragma once

/// Stand-in until the stone dungeon is built. It is never stored with the account.
class DungeonRankingControl {};
