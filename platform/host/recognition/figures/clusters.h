// Joins what touches each other on a page to pictures: images, paths, grounds and frames.
#pragma once

#include <vector>

#include "platform/interface/types.h"

namespace host {

/// Whatever is smaller in either direction is a sign or an ornament.
constexpr float kSmallestPicture = 20;
bool IsPicture(const FloatRect& box);

struct Cluster {
  FloatRect box;
  /// -1 as long as there are only grounds and frames, which are no picture.
  int textsBefore;
  /// The box of its paths. Words there are labels, while words on an image are read like any others.
  FloatRect drawn;
  bool hasImage = false;
  /// Whether it consists of an arrow alone.
  bool isArrow = false;
  /// Whether it has a drawing. A ground beside an image doesn't count as one.
  bool hasDrawing = false;
  /// Whether one of its images is larger than a sign.
  bool hasPhoto = false;
};

/// Whether the two boxes are parts of one picture. Parts may lie a little apart where one is small; two large boxes
/// have to touch.
bool AreParts(const FloatRect& a, const FloatRect& b);
/// Whether the boxes touch and hardly cover each other.
bool AreStrips(const FloatRect& a, const FloatRect& b);
using BelongTogether = bool (*)(const FloatRect& a, const FloatRect& b);

/// Joins the new cluster with one that it belongs to, or adds it. On pages with very many clusters the rest is left
/// out.
void AddCluster(const Cluster& added, BelongTogether belong, std::vector<Cluster>* clusters);
/// Joins clusters until none belongs to another any more.
void JoinClusters(BelongTogether belong, std::vector<Cluster>* clusters);

}  // namespace host
