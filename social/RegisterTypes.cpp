/*
 * Registers the user info box's mapping under the name "UserInfoBoxMapping".
 */
#include "social/RegisterTypes.h"

#include "social/userinfo/UserInfoBoxView.h"

void RegisterSocialTypes() { Class::Name<UserInfo::Views::UserInfoBoxMapping>("UserInfoBoxMapping"); }
