#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "hud/registry/framed_window.h"
#include "hud/windows/amount/number_keypad.h"

namespace hud {

// How many of some trade goods are bought or sold, and what that comes to.
class DealWindow final : public FramedWindow {
 public:
  using Amount = std::int64_t;
  struct Deal {
    std::string Name;
    std::uint32_t RefId = 0;
    bool Buys = true;
    Amount UsualPrice = 0, Price = 0;  // of one of it; the second is paid
    Amount Start = 1, Limit = 1;       // a limit of 0: not even one can be paid
    int Stack = 1;                     // so many lie in one slot
    int Tax = 0;                       // percent, in the price already
    int PartySize = 1;
    std::string Transport;  // that takes or gives them
  };
  using Answer = std::function<void(Amount count)>;

  explicit DealWindow(HudKit& kit) : FramedWindow("Deal", kit) {}

  void Ask(Deal deal, Answer answer);  // opens
  // For scripts: as typed and pressed.
  void SetCount(int count) { count_.Set(count); }
  Amount Count() const { return count_.Value; }
  void Confirm();

  void Sample(std::string_view text) override;
  void Members(MemberTable& table) override;
  void OnClosed() override;
  void ForgetCharacter() override;

 protected:
  void DrawBody(engine::Gui& gui, engine::Vec2 size) override;
  std::string_view Title() const override;

 private:
  void DrawGoods(engine::Gui& gui, engine::Rect at) const;
  void DrawSteps(engine::Gui& gui, engine::Rect at);
  void DrawFooter(engine::Gui& gui, engine::Rect at);

  Deal deal_;
  TypedNumber count_;
  Answer answer_;
};

}  // namespace hud
