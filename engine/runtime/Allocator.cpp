#include "engine/runtime/Allocator.h"

#include <malloc.h>
#include <sys/mman.h>
#include <unistd.h>

#include <cstdint>
#include <cstdlib>
#include <vector>

void ShareOneHeap() {
  mallopt(M_ARENA_MAX, 1);
  // Larger blocks get pages of their own, which return to the system when they are freed. Most pictures of cards are
  // smaller, so that the next card finds the pages of the last one.
  mallopt(M_MMAP_THRESHOLD, 2 << 20);
  mallopt(M_TRIM_THRESHOLD, 16 << 20);
}

// This doesn't call `malloc_trim`, because that holds the heap's lock for the whole time, and a frame that needs memory
// would wait for it.
void ReturnFreeMemory() {
  constexpr std::size_t Size = 1 << 20, Page = 4096;
  constexpr std::size_t Kept = 4;  // for the next pictures
  // Free parts are found by taking them, until one comes from beyond the heap's end.
  const char* const end = static_cast<char*>(sbrk(0));
  std::vector<char*> blocks;
  do blocks.push_back(static_cast<char*>(std::malloc(Size)));
  while (blocks.back() && blocks.back() + Size < end);
  for (std::size_t i = Kept; i < blocks.size(); ++i) {
    char* const firstPage = blocks[i] + Page - reinterpret_cast<std::uintptr_t>(blocks[i]) % Page;
    if (blocks[i]) madvise(firstPage, Size - Page, MADV_DONTNEED);
  }
  for (char* const block : blocks) std::free(block);
}
