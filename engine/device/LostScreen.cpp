#include "engine/device/LostScreen.h"

#include <dlfcn.h>

#include <cstdlib>

namespace engine {

static std::function<void()> toDo;

/// Xlib never comes back from here, whatever this does.
static int end(void* /*display*/) {
  if (auto last = std::exchange(toDo, nullptr)) last();
  std::_Exit(0);  // nothing that belongs to the screen can be closed in order
}

void whenScreenIsLost(std::function<void()> last) {
  toDo = std::move(last);
  // SDL has loaded the library by itself, on a machine that has it; the program does not link to it.
  void* library = dlopen("libX11.so.6", RTLD_LAZY | RTLD_NOLOAD);
  using Handler = int (*)(void* display);
  using Set = Handler (*)(Handler handler);
  if (auto set = library ? reinterpret_cast<Set>(dlsym(library, "XSetIOErrorHandler")) : nullptr)
    set(toDo ? end : nullptr);
}

}  // namespace engine
