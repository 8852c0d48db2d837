/*
 * Gathers boxes into clusters, with the caller's test deciding which two belong together.
 * AddCluster joins a new cluster with one known cluster at most, so one that has grown may then
 * touch a neighbour. JoinClusters settles this by going over the list until a pass joins nothing.
 */
#include "platform/host/recognition/figures/clusters.h"

#include <algorithm>
#include <utility>

#include "platform/host/base/boxes.h"

namespace host {

namespace {

/// Joins the cluster with the last of the others that it belongs to. Returns false when there is none.
bool JoinWith(const Cluster& cluster, BelongTogether belong, std::vector<Cluster>* others) {
  const auto other = std::find_if(others->rbegin(), others->rend(),
                                  [&](const Cluster& known) { return belong(known.box, cluster.box); });
  if (other == others->rend()) return false;
  // An arrow's line and its tip are two drawings, and stay an arrow when they are joined.
  other->isArrow = other->isArrow != cluster.isArrow && !IsPicture(other->isArrow ? cluster.box : other->box);
  // The box may grow only now: the arrow test above needs its size from before the join.
  other->box = Union(other->box, cluster.box);
  other->drawn = Union(other->drawn, cluster.drawn);
  other->hasImage |= cluster.hasImage;
  other->hasPhoto |= cluster.hasPhoto;
  other->hasDrawing |= cluster.hasDrawing;
  if (other->textsBefore < 0) other->textsBefore = cluster.textsBefore;
  return true;
}

}  // namespace

bool IsPicture(const FloatRect& box) {
  return box.right - box.left >= kSmallestPicture && box.top - box.bottom >= kSmallestPicture;
}

bool AreParts(const FloatRect& a, const FloatRect& b) {
  const float near = IsPicture(a) && IsPicture(b) ? 0.5F : 3;
  return Gap(a, b) <= near;
}

bool AreStrips(const FloatRect& a, const FloatRect& b) {
  constexpr double kLittle = 0.1;
  const double width = std::min(a.right, b.right) - std::max(a.left, b.left);
  const double height = std::min(a.top, b.top) - std::max(a.bottom, b.bottom);
  // Both sides are cut off at 0, as two negative ones would give a positive product. Two boxes of
  // 100 by 100 that share 100 by 9 are strips (900 < 1000); if they share 100 by 11, they are not.
  return AreParts(a, b) && std::max(width, 0.0) * std::max(height, 0.0) < kLittle * std::min(Area(a), Area(b));
}

void AddCluster(const Cluster& added, BelongTogether belong, std::vector<Cluster>* clusters) {
  constexpr size_t kMost = 500;
  if (!JoinWith(added, belong, clusters) && clusters->size() < kMost) clusters->push_back(added);
}

void JoinClusters(BelongTogether belong, std::vector<Cluster>* clusters) {
  // Each pass that joins anything shortens the list, so this comes to an end.
  for (bool isJoined = true; isJoined;) {
    isJoined = false;
    std::vector<Cluster> joined;
    for (const Cluster& cluster : *clusters) {
      if (JoinWith(cluster, belong, &joined))
        isJoined = true;
      else
        joined.push_back(cluster);
    }
    *clusters = std::move(joined);
  }
}

}  // namespace host
