// Joins what touches each other on a page to pictures: images, paths, grounds and frames.
#pragma once

#include <vector>

#include "platform/interface/types.h"

namespace host {

/// What is smaller in either direction is a sign or an ornament.
constexpr float kSmallestPicture = 20;
bool IsPicture(const FloatRect& box);

struct Cluster {
  FloatRect box;
  /// -1 as long as there are only grounds and frames, which are no picture.
  int textsBefore;
  /// As far as it is made of paths. Words there are labels, while words on an image are read like any others.
  FloatRect drawn;
  bool hasImage = false;
  /// Nothing else.
  bool isArrow = false;
  /// A ground beside an image is none.
  bool hasDrawing = false;
  /// An image that is more than a sign.
  bool hasPhoto = false;
};

/// Pictures stand close to each other; the parts of one lie a little apart only where they are small.
bool AreParts(const FloatRect& a, const FloatRect& b);
/// True for boxes that touch and don't cover each other.
bool AreStrips(const FloatRect& a, const FloatRect& b);
using BelongTogether = bool (*)(const FloatRect& a, const FloatRect& b);

/// Of pages with very many clusters the rest is left out.
void AddCluster(const Cluster& added, BelongTogether belong, std::vector<Cluster>* clusters);
/// Until nothing belongs together any more.
void JoinClusters(BelongTogether belong, std::vector<Cluster>* clusters);

}  // namespace host
