#pragma once

// Settings of the allocator jemalloc, which reads them before `main` begins. The game and the benchmark that plays it
// include this where their `main` is, and are linked to the target `allocator`.
//
// Each new picture needs some megabytes, on several threads and in the software driver, and getting fresh pages for
// them takes longer than drawing. So all threads share one heap, where a picture finds what the last one has left, and
// large pages keep the number of faults low. What stays free for 1.5 seconds returns to the system, on a thread of the
// allocator's own.
extern "C" {
[[gnu::used]] inline const char* malloc_conf =
    "narenas:1,oversize_threshold:0,thp:always,retain:false,"
    "dirty_decay_ms:1500,muzzy_decay_ms:0,background_thread:true";
}
