#include "engine/runtime/Allocator.h"

#include <malloc.h>

void ShareOneHeap() {
  mallopt(M_ARENA_MAX, 1);
  // Larger blocks get pages of their own, which return to the system when they are freed. The holes that they would
  // leave in the heap add up to 50 MB in an hour.
  mallopt(M_MMAP_THRESHOLD, 1 << 20);
  mallopt(M_TRIM_THRESHOLD, 16 << 20);
}
