#pragma once

namespace realm {

class Realm;

// Made-up parties in the fields of the vale that look for people on the board, where the scenario
// has some. They are there from the first time that somebody reads it.
class Companies {
 public:
  explicit Companies(Realm& realm) : realm_(realm) {}
  void Come();

 private:
  Realm& realm_;
  int come_ = 0;
};

}  // namespace realm
