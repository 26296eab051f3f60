// What the leak checker has to leave out: libraries that keep what they have read until the process ends.
#ifdef WITH_SANITIZERS

extern "C" const char* __lsan_default_suppressions() { return "leak:libfontconfig\nleak:libdbus\n"; }
extern "C" const char* __lsan_default_options() { return "print_suppressions=0"; }

#endif
