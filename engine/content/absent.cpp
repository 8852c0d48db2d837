// The content model is not part of this build: documents have no content tree.
#include "engine/content/content_mgr.h"

namespace lumarch {

IPDF_ContentMgr* GetContentMgr() { return nullptr; }

}  // namespace lumarch
