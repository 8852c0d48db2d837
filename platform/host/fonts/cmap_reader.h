// Reads the text of a character map, a small PostScript program. What is damaged in it costs only the entries it is
// in.
#pragma once

#include <functional>
#include <memory>
#include <string_view>

#include "platform/host/fonts/cmap.h"

namespace host {

/// Finds the map that another one builds on ("usecmap") by its name; may answer null.
using CMapFinder = std::function<std::shared_ptr<const CMap>(std::string_view name)>;

/// `base` is the map that the stream dictionary names, null when it names none.
std::shared_ptr<const CMap> ReadCMap(std::string_view data, const CMapFinder& find,
                                     std::shared_ptr<const CMap> base = nullptr);

}  // namespace host
