#pragma once
#include <stdexcept>

#include "engine/frame/Log.h"

namespace engine::cloud {

/// What a failed call raises. An absent document is no error: get answers none.
struct Error : std::runtime_error {
  using std::runtime_error::runtime_error;
};
/// The service cannot be reached, or what it holds cannot be read.
struct Unavailable : Error, log::Ordinary {
  using Error::Error;
};
/// The service answers, but what it holds here makes no sense.
struct Unreadable : Unavailable {
  using Unavailable::Unavailable;
};
/// The store has no room, or may not be written; what it holds can still be read.
struct Unwritable : Unavailable {
  using Unavailable::Unavailable;
};
/// An update of a document that does not exist.
struct Absent : Error {
  using Error::Error;
};
/// A sign-in or a link that the service turned down.
struct Refused : Error {
  using Error::Error;
};
/// The person left a sign-in unfinished.
struct Cancelled : Error, log::Ordinary {
  using Error::Error;
};
/// A file that the storage does not have or does not hand out.
struct StorageError : Error {
  using Error::Error;
};

}  // namespace engine::cloud
