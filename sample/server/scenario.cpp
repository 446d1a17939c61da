/*
 * Turns lines of text such as "port 15779" into the fields of a Scenario. Read cuts the text into
 * lines and hands a name and a value to Set, which finds the setter of that name in one table and
 * runs it on the scenario. Into makes most of these setters, and the type of the field decides
 * which overload reads the value. Failures of a setter come out of Set as std::invalid_argument,
 * with the name and value in front.
 */
#include "sample/server/scenario.h"

#include <charconv>
#include <functional>
#include <map>
#include <stdexcept>

#include "engine/platform/texts.h"
#include "sample/server/places.h"

namespace sample {
namespace {

template <class Number>
Number Parse(std::string_view text, int base = 10) {
  // std::from_chars takes no "0x" itself, so the prefix is cut off and overrides the base that was
  // asked for: "0x0E" is read as "0E" in base 16, which is 14.
  if (text.starts_with("0x")) {
    text.remove_prefix(2);
    base = 16;
  }
  Number value{};
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value, base);
  // Reading stops at the first character that doesn't fit, so the end is compared too: "12ab" is
  // refused instead of passing as 12. Empty text and 70000 for a 16-bit field set the error.
  if (error != std::errc{} || end != text.data() + text.size())
    throw std::invalid_argument("not a number that fits");
  return value;
}

using Setter = std::function<void(Scenario&, std::string_view)>;

// Of its own, or of every realm's.
template <class Field, class Owner>
Setter Into(Field Owner::*field) {
  return [field](Scenario& scenario, std::string_view value) {
    scenario.*field = Parse<Field>(value);
  };
}
template <class Owner>
Setter Into(std::string Owner::*field) {
  return [field](Scenario& scenario, std::string_view value) { scenario.*field = value; };
}
template <class Owner>
Setter Into(bool Owner::*field) {
  // A bare name switches the field on, since an empty value isn't "0" either.
  return [field](Scenario& scenario, std::string_view value) { scenario.*field = value != "0"; };
}
template <class Owner>
Setter Into(std::chrono::milliseconds Owner::*field) {
  return [field](Scenario& scenario, std::string_view value) {
    scenario.*field = std::chrono::milliseconds(Parse<std::uint32_t>(value));
  };
}
template <class Owner>
Setter Into(std::set<std::uint16_t> Owner::*field) {
  // Adds to the set instead of replacing it, so a name may come on several lines. Digits are
  // hexadecimal even without a prefix: "7001" is 0x7001.
  return [field](Scenario& scenario, std::string_view value) {
    (scenario.*field).insert(Parse<std::uint16_t>(value, 16));
  };
}

const std::map<std::string, Setter, std::less<>>& Setters() {
  // Built at the first call and shared from then on; std::less<> lets find take a string_view
  // without making a string of it.
  static const std::map<std::string, Setter, std::less<>> setters = {
      {"port", Into(&Scenario::Port)},
      {"security", Into(&Scenario::Security)},
      {"version", Into(&Scenario::Version)},
      {"land", Into(&Scenario::Land)},
      {"update", Into(&Scenario::Update)},
      {"image-code", Into(&Scenario::ImageCode)},
      {"delay", Into(&Scenario::Delay)},
      {"jitter", Into(&Scenario::Jitter)},
      {"drop", Into(&Scenario::Drop)},
      {"cut", Into(&Scenario::Cut)},
      {"lose", [](Scenario& s,
                  std::string_view value) { s.Line.LosesOneIn = Parse<std::uint32_t>(value); }},
      {"flip", [](Scenario& s,
                  std::string_view value) { s.Line.FlipsOneIn = Parse<std::uint32_t>(value); }},
      {"crowd", Into(&Scenario::Crowd)},
      {"outside", Into(&Scenario::Outside)},
      {"people", Into(&Scenario::People)},
      {"monsters", Into(&Scenario::Monsters)},
      {"seed", Into(&Scenario::Seed)},
      {"logout", Into(&Scenario::LogoutSeconds)},
      {"pin", Into(&Scenario::Pin)},
      {"pin-at-join", Into(&Scenario::PinAtJoin)},
      {"pin-silent", Into(&Scenario::PinSilent)},
      {"min-build", Into(&Scenario::MinimumBuild)},
      {"build-link", Into(&Scenario::BuildLink)},
      {"send", [](Scenario& s,
                  std::string_view value) { s.OnEntry.push_back(realm::ParseMessage(value)); }},
  };
  return setters;
}

}  // namespace

Scenario::Scenario() {
  Square = TownSquare;
  Arrival = sample::Arrival;
  Patience =
      std::chrono::seconds(120);  // frames take seconds in a debugger, or on a crowded machine
}

void Scenario::Set(std::string_view name, std::string_view value) {
  auto found = Setters().find(name);
  if (found == Setters().end()) throw std::invalid_argument("unknown: " + std::string(name));
  try {
    found->second(*this, engine::Trim(value));
  } catch (const std::exception& error) {
    throw std::invalid_argument(std::string(name) + " " + std::string(value) + ": " + error.what());
  }
}

void Scenario::Read(std::string_view text) {
  for (auto line : engine::SplitLines(text)) {
    line = engine::Trim(line);
    if (line.empty() || line.starts_with('#')) continue;
    // Only the first space divides, so a value may hold spaces itself. It still has that first
    // space in front, which Set trims off.
    auto space = line.find(' ');
    Set(line.substr(0, space), space == line.npos ? "" : line.substr(space));
  }
}

}  // namespace sample
