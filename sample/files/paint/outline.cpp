/*
 * Keeps shapes as a list of steps in their own units and replays them on a cairo pen whenever they
 * are painted. The list comes from path text, from the path that stands on a pen, or from
 * ready-made figures. In a step's numbers the point where it ends comes first and a curve's two
 * control points follow, while a turn holds its centre, radius and two angles. The constructors,
 * Moved and PutOn must agree on that layout.
 */
#include "sample/files/paint/outline.h"

#include <algorithm>
#include <cctype>
#include <charconv>
#include <cmath>
#include <numbers>
#include <stdexcept>
#include <string>

namespace sample {
namespace {

// Walks through the text by shortening a view of it, so the text must outlive the reader. Ask
// Ended before each Command: Command looks at the first character and needs one to be there.
class PathReader {
 public:
  explicit PathReader(std::string_view path) : rest_(path) {}

  bool Ended() {
    SkipBlanks();
    return rest_.empty();
  }
  // Numbers after a command repeat it.
  char Command(char last) {
    SkipBlanks();
    // No letter here means that the last command goes on. After M the further pairs are lines, so
    // M0 0 10 0 moves to 0 0 and then draws to 10 0. Nothing is taken off, as Number has yet to
    // read that character.
    if (std::isalpha(static_cast<unsigned char>(rest_.front())) == 0)
      return last == 'M' ? 'L' : last;
    const char command = rest_.front();
    rest_.remove_prefix(1);
    return command;
  }
  double Number() {
    SkipBlanks();
    double value = 0;
    // Parsing stops at the first character that can't belong to the number, so 76V20 gives 76 and
    // leaves V20, and 10-5 gives 10 and then -5.
    const auto [end, error] = std::from_chars(rest_.data(), rest_.data() + rest_.size(), value);
    if (error != std::errc())
      throw std::invalid_argument("No number in a path: " + std::string(rest_));
    rest_.remove_prefix(end - rest_.data());
    return value;
  }

 private:
  void SkipBlanks() {
    while (!rest_.empty() && (rest_.front() == ' ' || rest_.front() == ',')) rest_.remove_prefix(1);
  }
  std::string_view rest_;
};

}  // namespace

Outline::Outline(std::string_view path) {
  PathReader reader(path);
  Point at;
  char command = 'M';
  while (!reader.Ended()) {
    command = reader.Command(command);
    Step step;
    switch (command) {
      case 'M':
      case 'L':
        step.What = command == 'M' ? Step::Move : Step::Line;
        at.X = reader.Number();
        at.Y = reader.Number();
        break;
      case 'H':
        step.What = Step::Line;
        at.X = reader.Number();
        break;
      case 'V':
        step.What = Step::Line;
        at.Y = reader.Number();
        break;
      case 'Q': {
        step.What = Step::Curve;
        const double x = reader.Number(), y = reader.Number();
        const Point from = at;
        at.X = reader.Number();
        at.Y = reader.Number();
        // A curve with one control point becomes cairo's kind with two, each two thirds of the way
        // from an end to it. From 0 to 60 with the control at 30, they are at 20 and 40.
        const double curve[] = {from.X + (x - from.X) * 2 / 3, from.Y + (y - from.Y) * 2 / 3,
                                at.X + (x - at.X) * 2 / 3, at.Y + (y - at.Y) * 2 / 3};
        std::copy(std::begin(curve), std::end(curve), step.At + 2);
        break;
      }
      case 'C':
        step.What = Step::Curve;
        for (int i = 2; i < 6; ++i) step.At[i] = reader.Number();
        at.X = reader.Number();
        at.Y = reader.Number();
        break;
      case 'Z':
        step.What = Step::Close;
        break;
      default:
        throw std::invalid_argument("Unknown command in a path: " + std::string(path));
    }
    step.At[0] = at.X;
    step.At[1] = at.Y;
    steps_.push_back(step);
  }
}

Outline::Outline(cairo_t* pen) {
  cairo_path_t* const path = cairo_copy_path(pen);
  // A record's length counts its header and its points together, so adding it lands on the next
  // header; the points begin at index 1.
  for (int i = 0; i < path->num_data; i += path->data[i].header.length) {
    const cairo_path_data_t* const at = path->data + i;
    const auto point = [&](int n) { return at[n].point; };
    switch (at->header.type) {
      case CAIRO_PATH_MOVE_TO:
        steps_.push_back({Step::Move, {point(1).x, point(1).y}});
        break;
      case CAIRO_PATH_LINE_TO:
        steps_.push_back({Step::Line, {point(1).x, point(1).y}});
        break;
      case CAIRO_PATH_CURVE_TO:
        steps_.push_back(
            {Step::Curve,
             {point(3).x, point(3).y, point(1).x, point(1).y, point(2).x, point(2).y}});
        break;
      case CAIRO_PATH_CLOSE_PATH:
        steps_.push_back({Step::Close, {}});
        break;
    }
  }
  cairo_path_destroy(path);
}

Outline Outline::Box(double x, double y, double width, double height, double radius) {
  using std::numbers::pi;
  // Corners can't take more than half of the shorter side: 100 by 20 with a radius of 15 gets 10.
  // A negative radius counts as none.
  const double r = std::clamp(radius, 0.0, std::min(width, height) / 2);
  if (r <= 0) {
    const Point corners[] = {{x, y}, {x + width, y}, {x + width, y + height}, {x, y + height}};
    return Polygon(corners);
  }
  Outline box;
  // cairo_arc joins its start to the point before with a line, so the straight sides need no steps
  // of their own.
  box.steps_ = {{Step::Move, {x + width - r, y}},
                {Step::Turn, {x + width - r, y + r, r, -pi / 2, 0}},
                {Step::Turn, {x + width - r, y + height - r, r, 0, pi / 2}},
                {Step::Turn, {x + r, y + height - r, r, pi / 2, pi}},
                {Step::Turn, {x + r, y + r, r, pi, 1.5 * pi}},
                {Step::Close, {}}};
  return box;
}

Outline Outline::Disc(double x, double y, double radius) {
  Outline disc = Arc(x, y, radius, 0, 2 * std::numbers::pi);
  disc.steps_.push_back({Step::Close, {}});
  return disc;
}

Outline Outline::Oval(double x, double y, double radiusX, double radiusY) {
  constexpr int Corners = 48;
  std::vector<Point> points;
  for (int i = 0; i < Corners; ++i) {
    const double angle = 2 * std::numbers::pi * i / Corners;
    points.push_back({x + std::cos(angle) * radiusX, y + std::sin(angle) * radiusY});
  }
  return Polygon(points);
}

Outline Outline::Arc(double x, double y, double radius, double from, double to) {
  Outline arc;
  arc.steps_ = {{Step::Move, {x + radius * std::cos(from), y + radius * std::sin(from)}},
                {Step::Turn, {x, y, radius, from, to}}};
  return arc;
}

Outline Outline::Polygon(std::span<const Point> points, bool closed) {
  Outline shape;
  for (const Point& point : points)
    shape.steps_.push_back({shape.steps_.empty() ? Step::Move : Step::Line, {point.X, point.Y}});
  if (closed) shape.steps_.push_back({Step::Close, {}});
  return shape;
}

Outline Outline::Moved(double x, double y) const {
  Outline moved = *this;
  for (Step& step : moved.steps_) {
    // For a turn the centre alone moves; its radius and angles sit in the next slots and must stay
    // as they are.
    const int points = step.What == Step::Curve ? 3 : 1;
    for (int i = 0; i < points; ++i) {
      step.At[2 * i] += x;
      step.At[2 * i + 1] += y;
    }
  }
  return moved;
}

Outline& Outline::Add(const Outline& other) {
  steps_.insert(steps_.end(), other.steps_.begin(), other.steps_.end());
  return *this;
}

void Outline::PutOn(cairo_t* pen) const {
  // Whatever path stood on the pen is dropped, and the numbers go through the pen's transformation
  // of this moment.
  cairo_new_path(pen);
  for (const Step& step : steps_) {
    const double* at = step.At;
    switch (step.What) {
      case Step::Move:
        cairo_move_to(pen, at[0], at[1]);
        break;
      case Step::Line:
        cairo_line_to(pen, at[0], at[1]);
        break;
      case Step::Curve:
        cairo_curve_to(pen, at[2], at[3], at[4], at[5], at[0], at[1]);
        break;
      case Step::Turn:
        cairo_arc(pen, at[0], at[1], at[2], at[3], at[4]);
        break;
      case Step::Close:
        cairo_close_path(pen);
        break;
    }
  }
}

}  // namespace sample
