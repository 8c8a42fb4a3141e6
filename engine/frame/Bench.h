#pragma once
// For benchmarks, each of which is a program of its own: include it in its one source file. It counts what the whole
// program allocates, and tells the time that this thread has worked.
#include <time.h>

#include <cstddef>
#include <cstdlib>
#include <new>

inline std::size_t allocations = 0;

void* operator new(std::size_t size) {
  allocations++;
  if (void* made = std::malloc(size)) return made;
  throw std::bad_alloc();
}
void operator delete(void* old) noexcept { std::free(old); }
void operator delete(void* old, std::size_t) noexcept { std::free(old); }

inline double microseconds() {
  timespec now;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
  return double(now.tv_sec) * 1e6 + double(now.tv_nsec) / 1e3;
}
