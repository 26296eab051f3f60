#pragma once

// The base of everything that has `Field`s: components, records and data assets (see Field.h). While a class
// is being described, this notes the address of its first object.
class FieldOwner {
 protected:
  FieldOwner() {
    if (describing) Begin();
  }
  ~FieldOwner() = default;
  FieldOwner(const FieldOwner&) {}
  FieldOwner& operator=(const FieldOwner&) { return *this; }

 private:
  friend class FieldList;
  void Begin();
  static inline class FieldList* describing = nullptr;
};
