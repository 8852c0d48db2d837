// Windows paths on this machine: the drive `Z:\` is the root folder. Everything that opens a file whose path the
// plug-in knows goes through these two functions.
#pragma once

#include <string>
#include <string_view>

namespace text {

/// The path on this machine: "Z:\tmp\a.pdf" gives "/tmp/a.pdf". A path without a drive stays relative unless it starts
/// with a separator; slashes count as backslashes. Empty for every other drive and for network paths: nothing is there.
std::string RealPath(std::u16string_view windowsPath);

/// The Windows path: "/tmp/a.pdf" gives "Z:\tmp\a.pdf". A relative path stays relative.
std::u16string WindowsPath(std::string_view realPath);

}  // namespace text
