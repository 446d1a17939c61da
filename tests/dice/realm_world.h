/*
 * Declares the world whose server is a practice realm run by the test itself, with the times until
 * which its troubles last.
 */
#pragma once

#include <memory>

#include "dice/audit.h"
#include "dice/world.h"
#include "engine/core/random.h"
#include "sample/server/practice_world.h"

namespace dice {

// The realm itself, in this thread.
class RealmWorld final : public World {
 public:
  RealmWorld(std::uint64_t seed, std::filesystem::path game);

  std::shared_ptr<net::Line> Dial(net::ServerKind server) override;
  void Strike(Disaster what, double seconds) override;
  RealmView Look(const std::string& name) override;
  std::map<std::string, int> Lived(const std::string& name) override;

 private:
  void Step() override;
  void JoinMishaps();

  engine::Random dice_;
  // Stands before the audit, which is built on its realm, and so is destroyed after it.
  std::unique_ptr<sample::PracticeWorld> server_;
  std::unique_ptr<Audit> audit_;
  double spoiltUntil_ = 0, downUntil_ = 0, auditAt_ = 0;
};

}  // namespace dice
