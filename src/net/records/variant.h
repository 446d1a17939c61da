#pragma once

#include <array>
#include <span>
#include <string>

namespace net {

// For a message with many bodies: a table says which parts follow each kind, in the order of the
// wire, and the record holds every part once. Whoever sends fills in what his kind has; the kind
// alone decides what travels.
//
//   constexpr VariantBody<Kind, Part> Bodies[] = {{Kind::Drop, {Part::Source}}, ...};
//   void Fields(auto& f) {
//     f("Kind", Kind);
//     ListVariant(f, Bodies, Kind, [&](Part part) { ... f("Source", Source); ... });
//   }
template <class Kind, class Part>
struct VariantBody {
  Kind Of;
  std::array<Part, 8> Parts{};  // `Part{}` ends them
};

template <class Kind, class Part>
constexpr const VariantBody<Kind, Part>* FindBody(std::span<const VariantBody<Kind, Part>> bodies,
                                                  Kind kind) {
  for (const auto& body : bodies)
    if (body.Of == kind) return &body;
  return nullptr;
}

template <class Kind, class Part, std::size_t Count, class List>
void ListVariant(auto& f, const VariantBody<Kind, Part> (&bodies)[Count], Kind kind, List list) {
  const auto* body = FindBody(std::span<const VariantBody<Kind, Part>>(bodies), kind);
  if (!body) return f.Stop("unknown kind " + std::to_string(static_cast<int>(kind)));
  for (const Part part : body->Parts) {
    if (part == Part{}) return;
    list(part);
  }
}

}  // namespace net
