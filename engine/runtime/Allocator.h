#pragma once

// Lets all threads share one heap. Programs that draw call it first in `main`, before any thread begins.
//
// Each new picture needs some megabytes, on several threads and in the software driver, and fresh pages for them cost
// far more than the drawing. In one heap the next picture finds what the last one has left; with a heap for each thread
// the game held 150 MB more after one match.
void ShareOneHeap();

// Returns large free parts of the heap to the system. The allocator itself does so only at the heap's end. On any
// thread; the others can go on meanwhile.
void ReturnFreeMemory();
