#pragma once

// A field of a component that its template fills: a reference into the tree, an asset or a value.
//
//   struct LoginMapping : Qel::Mediation::ViewMapping {
//     Field<CanvasGroup> Dialog{this, "Dialog"};              // an element; reading it while empty throws
//     Field<Label>       Hint{this, "Hint", Optional};        // may be missing: test it with `if (mapping.Hint)`
//     Field<float>       FadeTime{this, "FadeTime", 0.3f};    // a value with its default
//     Field<Sprite>      Star{this, "Star"};                  // an asset, shared
//     Fields<Button>     Slots{this, "Slots"};                // an array; order is data, entries may be empty
//   };
//
// A class is described once, from the first object of it that is made; after that a field costs its own value only.
