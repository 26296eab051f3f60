/*
 * Ties view mappings to their names in templates; some differ from the type's, such as
 * AppHeaderLeftMapping for LeftMapping.
 */
#include "meta/RegisterTypes.h"

#include "meta/appheader/AppHeaderView.h"

void RegisterMetaTypes() {
  Class::Name<AppHeader::Views::AppHeaderMapping>("AppHeaderMapping");
  Class::Name<AppHeader::Views::LeftMapping>("AppHeaderLeftMapping");
  Class::Name<AppHeader::Views::RightMapping>("AppHeaderRightMapping");
  Class::Name<XpProgress::Views::XpProgressBoxMapping>("XpProgressBoxMapping");
}
