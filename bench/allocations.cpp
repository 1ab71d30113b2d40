// Counts what the measured program allocates. The game itself is built without this.
#include <cstdlib>
#include <new>

#include "run.h"

uint64_t allocations = 0;

void* operator new(size_t size) {
    ++allocations;
    if (void* const found = std::malloc(size ? size : 1)) return found;
    throw std::bad_alloc();
}
void operator delete(void* place) noexcept { std::free(place); }
void operator delete(void* place, size_t) noexcept { std::free(place); }
