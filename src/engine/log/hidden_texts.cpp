/*
 * Replaces secrets in a text with "***", first the texts registered through `HideText`, then
 * values that two patterns recognise by the name before them. Each change of the registered texts
 * publishes a new list instead of editing the current one.
 */
#include "engine/log/hidden_texts.h"

#include <algorithm>
#include <atomic>
#include <memory>
#include <mutex>
#include <vector>

#include "engine/platform/patterns.h"
#include "engine/platform/texts.h"

namespace engine {

namespace {

using Texts = std::vector<std::string>;

struct HiddenTexts {
  std::mutex Changing;
  std::atomic<std::shared_ptr<const Texts>> Current{std::make_shared<const Texts>()};

  template <class Edit>
  void Change(const Edit& edit) {
    // Without the lock two threads could copy the same list, and the later store would lose the
    // other's edit.
    const std::lock_guard lock(Changing);
    auto next = std::make_shared<Texts>(*Current.load());
    edit(*next);
    Current.store(std::move(next));
  }
  // As long as the process: threads log until its end.
  static HiddenTexts& Get() {
    static auto& all = *new HiddenTexts;
    return all;
  }
};

// A name, perhaps in quotes, its separator, and the value, which may be in quotes too.
constexpr const char* NamedSecret =
    R"re((?i)\b((?:[\w-]*(?:password|passwd|passcode|pwd|token|secret))|pass|pin|(?:\w+[_-])?pin|)re"
    R"re(auth(?:orization)?|session(?:id)?)(\b["']?\s*[:=]\s*)((?:bearer\s+)?)re"
    R"re((?:"[^"\n]*"?|'[^'\n]*'?|\S+)))re";
constexpr const char* DeviceId = R"((?i)(device id[^:\n]*:\s*)([0-9a-f]{16,}))";

}  // namespace

Subscription HideText(std::string text) {
  if (CountLetters(text) < 3) return {};
  HiddenTexts::Get().Change([&](Texts& all) { all.push_back(text); });
  return Subscription([text] {
    HiddenTexts::Get().Change([&](Texts& all) {
      // Only one entry goes, so a text that was hidden twice stays hidden until both subscriptions
      // have ended.
      const auto mine = std::ranges::find(all, text);
      if (mine != all.end()) all.erase(mine);
    });
  });
}

std::string MaskSecrets(std::string_view text) {
  static const auto& namedSecret = *new Pattern(NamedSecret);
  static const auto& deviceId = *new Pattern(DeviceId);
  std::string masked(text);
  for (const std::string& hidden : *HiddenTexts::Get().Current.load())
    for (const std::string& form : {hidden, ToUpper(hidden)})
      if (masked.find(form) != masked.npos) masked = ReplaceAll(masked, form, "***");
  // Both patterns need a separator, so most lines are spared the search.
  if (masked.find_first_of(":=") == masked.npos) return masked;
  // Name and separator stay, the value goes: "user_pin=1234" becomes "user_pin=***", and
  // "Authorization: Bearer abc" becomes "Authorization: ***".
  masked = namedSecret.Replace(masked, R"(\1\2***)");
  if (masked.size() > 16) masked = deviceId.Replace(masked, R"(\1***)");
  return masked;
}

}  // namespace engine
