#include "platform/host/recognition/scans/picture_lines.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "platform/host/recognition/scans/line_tracer.h"

namespace host {

namespace {

FloatPoint PointAt(double x, double y) { return {static_cast<float>(x), static_cast<float>(y + 0.5)}; }

bool IsPartOf(const LineTrace& trace, const PictureLine& line, double near) {
  const double middle = (trace.From() + trace.To()) / 2.0;
  if (middle < line.from.x || middle > line.to.x) return false;
  const double share = (middle - line.from.x) / (line.to.x - line.from.x);
  return std::abs(line.from.y + share * (line.to.y - line.from.y) - trace.HeightAt(middle)) < near;
}

/// Follows a line to its ends, since a faint line shows only in parts. The line reaches as far as its shade is nearer
/// to that of these parts than to that of the paper, be it through letters or a dark ground.
class LineFollower {
 public:
  LineFollower(const Shades& shades, const LineTrace& trace, int beside)
      : shades_(shades), trace_(trace), beside_(beside) {
    double ink = 0;
    double paper = 0;
    for (int x = trace.From(); x < trace.To(); ++x) {
      const double y = trace.HeightAt(x);
      ink += shades.At(x, y);
      paper += (shades.At(x, y - beside) + shades.At(x, y + beside)) / 2.0;
    }
    lightest_ = (ink + paper) / 2 / trace.Length();
  }

  /// Whether there is paper above and below the line. A row of serifs has letters on one side.
  bool StandsFree() const {
    constexpr double kMost = 0.7;
    int free = 0;
    for (int x = trace_.From(); x < trace_.To(); ++x) {
      const double y = trace_.HeightAt(x);
      free += std::min(shades_.At(x, y - 2 * beside_), shades_.At(x, y + 2 * beside_)) > lightest_;
    }
    return free > kMost * trace_.Length();
  }

  /// Returns the left end of the line if `step` is below 0, and else the right one. `step` is how many pixels are
  /// looked at together.
  FloatPoint End(int step) const {
    int x = step < 0 ? trace_.From() : trace_.To();
    double y = trace_.HeightAt(x);
    const double rise = trace_.Slope() * step;
    for (int next = x + step; next >= 0 && next <= shades_.Width(); next += step) {
      double darkest = lightest_;
      double height = -1;
      for (const double aside : {0, -1, 1}) {
        const double shade = Shade(std::min(x, next), std::abs(step), y + rise / 2 + aside);
        if (shade >= darkest) continue;
        darkest = shade;
        height = y + rise + aside / 2;
      }
      if (height < 0) break;
      x = next;
      y = height;
    }
    return PointAt(x, y);
  }

 private:
  double Shade(int x, int count, double y) const {
    double sum = 0;
    for (int i = x; i < x + count; ++i) sum += shades_.At(i, y);
    return sum / count;
  }

  const Shades& shades_;
  const LineTrace& trace_;
  int beside_;
  double lightest_;
};

std::vector<PictureLine> FindLines(const Shades& shades, double point) {
  constexpr int kDarker = 14;
  constexpr double kOneLine = 1.5;  // in points, as the next one
  constexpr double kStep = 4;
  const int step = std::max(3, static_cast<int>(kStep * point));
  constexpr size_t kMost = 2000;  // more are a drawing, or what a photo consists of
  const LineTracer tracer(shades, point, LineTracer::kDarkLine, kDarker);
  const std::vector<LineTrace> traces = tracer.Traces();
  if (traces.size() > kMost) return {};
  std::vector<PictureLine> lines;
  for (const LineTrace& trace : traces) {
    if (std::ranges::any_of(lines, [&](const PictureLine& line) { return IsPartOf(trace, line, kOneLine * point); }))
      continue;
    const LineFollower follower(shades, trace, tracer.Beside());
    if (follower.StandsFree()) lines.push_back({follower.End(-step), follower.End(step), trace.Width() / point});
  }
  return lines;
}

/// Whether most of what lies below the edge is darker than `lightest`. There may be light letters on it.
bool IsFilled(const Shades& shades, const LineTrace& top, double height, int lightest) {
  constexpr double kMost = 0.7;
  constexpr int kStep = 3;
  int count = 0;
  int dark = 0;
  for (int x = top.From(); x < top.To(); x += kStep)
    for (double y = kStep; y < height - kStep; y += kStep) {
      ++count;
      dark += shades.At(x, top.HeightAt(x) + y) < lightest;
    }
  return dark > kMost * count;
}

std::vector<PictureGround> FindGrounds(const Shades& shades, double point) {
  constexpr int kDarker = 16;
  constexpr double kLetter = 4;  // in points, as the next ones
  constexpr double kSameEnd = 8;
  constexpr double kInside = 3.5;
  const int near = static_cast<int>(kLetter * point);
  const Shades grounds = shades.Grounds(near);
  const std::vector<LineTrace> bottoms = LineTracer(grounds, point, LineTracer::kLowerEdge, kDarker).Traces();
  const auto lineOf = [near](const LineTrace& edge) {
    const double left = edge.From() - near;
    const double right = edge.To() + near;
    return PictureLine{PointAt(left, edge.HeightAt(left)), PointAt(right, edge.HeightAt(right))};
  };
  std::vector<PictureGround> found;
  for (const LineTrace& top : LineTracer(grounds, point, LineTracer::kUpperEdge, kDarker).Traces()) {
    const double middle = (top.From() + top.To()) / 2.0;
    const auto shadeAt = [&](double away) {
      int sum = 0;
      for (int x = top.From(); x < top.To(); ++x) sum += grounds.At(x, top.HeightAt(x) + away);
      return sum / (top.To() - top.From());
    };
    const LineTrace* bottom = nullptr;
    double height = 0;
    for (const LineTrace& other : bottoms) {
      const double away = other.HeightAt(middle) - top.HeightAt(middle);
      if (std::abs(other.From() - top.From()) > kSameEnd * point ||
          std::abs(other.To() - top.To()) > kSameEnd * point || away <= 0 || (bottom && away > height))
        continue;
      bottom = &other;
      height = away;
    }
    const double inside = kInside * point;
    if (!bottom || height < 2 * inside) continue;
    const int shade = shadeAt(inside);
    const int paper = shadeAt(-inside);
    if (shade + kDarker < paper && IsFilled(grounds, top, height, (shade + paper) / 2))
      found.push_back({lineOf(top), lineOf(*bottom), shade});
  }
  return found;
}

}  // namespace

PictureLines::PictureLines(const QS_BitmapSource& picture, double point) {
  const Shades shades(picture);
  const auto place = [&](FloatPoint* point) {
    *point = {point->x / static_cast<float>(picture.width), 1 - point->y / static_cast<float>(picture.height)};
  };
  const auto placeLine = [&](PictureLine* line) {
    place(&line->from);
    place(&line->to);
  };
  lines = FindLines(shades, point);
  for (const PictureLine& line : FindLines(shades.Turned(), point))
    lines.push_back({{line.from.y, line.from.x}, {line.to.y, line.to.x}, line.width});
  grounds = FindGrounds(shades, point);
  for (PictureLine& line : lines) placeLine(&line);
  for (PictureGround& ground : grounds) {
    placeLine(&ground.top);
    placeLine(&ground.bottom);
  }
}

}  // namespace host
