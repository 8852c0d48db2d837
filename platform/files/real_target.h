// Which file a path leads to when something is to be written there.
#pragma once

#include <optional>
#include <string>

namespace files {

/// The path without its links. What it names need not exist. Nothing, with the reason in `errno`, when that cannot be
/// found out. Nothing also for a link that somebody else may have laid so that a file of this user is written. A link
/// to the file itself counts when it belongs to this user, to the owner of its folder, or to the system. A link to a
/// folder on the way must do so only where everybody may lay links, as in /tmp. In a folder that somebody else has made
/// at such a place, no link of others counts.
std::optional<std::string> FindRealTarget(const std::string& path);

}  // namespace files
