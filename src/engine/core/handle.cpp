/*
 * The target counts as one holder of its token; the last holder frees it.
 */
#include "engine/core/handle.h"

namespace engine {

Mortal::Mortal() {
  static std::uint64_t lastId = 0;
  token_ = new Token{this, ++lastId, 1};
}

Mortal::~Mortal() {
  token_->Target = nullptr;
  if (--token_->Holders == 0) delete token_;
}

}  // namespace engine
