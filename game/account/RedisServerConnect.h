#pragma once

/// Stand-in until the client of the ranking server is built.
class RedisServerConnect {};
