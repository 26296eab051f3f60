#pragma once

// Settings of the allocator jemalloc, which reads them before `main` begins. They hold for the programs that include
// this and are linked to the target `allocator`: the game and its benchmark.
//
// Each new picture needs some megabytes, on several threads and in the software driver, and getting fresh pages for
// them takes longer than drawing. So all threads share one heap, where a picture finds what the last one has left, and
// pages are large. What stays free for four seconds returns to the system, on a thread of the allocator's own.
extern "C" {
[[gnu::used]] inline const char* malloc_conf =
    "narenas:1,oversize_threshold:0,thp:always,retain:false,"
    "dirty_decay_ms:4000,muzzy_decay_ms:0,background_thread:true";
}
