#pragma once

struct PointerEvent;

enum class Cursor { Arrow, Hand, Text };

// The one that tells what a click would do there.
Cursor CursorFor(const PointerEvent& pointer);
