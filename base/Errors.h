#pragma once

#include <stdexcept>

// Access to something gone: a destroyed scene thing, or an injected field that its ended context has emptied.
// Timers catch exactly this type and go on, so nothing else may be reported with it.
class DestroyedObjectError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

// A required argument that was not given; the text is the argument's name.
class MissingArgumentError : public std::invalid_argument {
 public:
  using std::invalid_argument::invalid_argument;
};

// An operation that the present state of its object does not allow.
class InvalidOperationError : public std::logic_error {
 public:
  using std::logic_error::logic_error;
};
