#pragma once

namespace Excel {
struct Character;
}

/// A new hero says hello. Of several who come together each waits until the one before has finished.
void SayHello(const Excel::Character& hero);
