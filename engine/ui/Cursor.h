#pragma once

struct PointerEvent;

enum class Cursor { Arrow, Hand, Text };

// The cursor that tells what a click would do where the pointer is.
Cursor CursorFor(const PointerEvent& pointer);
