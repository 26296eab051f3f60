/*
 * Stores what an element asks of its group, and marks the layouts on its object and on the parent
 * whenever that changes or begins or ceases to hold.
 */
#include "engine/ui/LayoutElement.h"

#include "engine/ui/Layout.h"

void LayoutElement::SetStretch(float value) {
  stretch = value;
  Layout::MarkFor(GetObject());
}

void LayoutElement::SetIgnored(bool value) {
  ignored = value;
  Layout::MarkFor(GetObject());
}

void LayoutElement::OnEnable() { Layout::MarkFor(GetObject()); }
void LayoutElement::OnDisable() { Layout::MarkFor(GetObject()); }
