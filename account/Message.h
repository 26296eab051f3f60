/*
 * Holds the action names under which requests are sent and replies are heard, so that both sides
 * use the same text. The arrays group actions whose replies go to one handler: a controller passes
 * an array to ListenForAnswers, which subscribes to each name in it.
 */
#pragma once

// The web actions of this module.
namespace Account::Message::Mobile {

namespace Session {
inline constexpr const char* LoginViaAccessToken = "session/login_via_access_token";
inline constexpr const char* LoginViaCredentials = "session/login_via_credentials";
inline constexpr const char* LoginViaDevice = "session/login_via_device";
inline constexpr const char* LoginViaFacebook = "session/login_via_facebook";
inline constexpr const char* LoginViaGoogle = "session/login_via_google";
inline constexpr const char* LoginViaGigya = "session/login_via_gigya";
// A new way to sign in must be added here as well, or LoginController and RememberMeController
// won't hear its replies.
inline constexpr const char* AnyLogin[] = {LoginViaAccessToken, LoginViaCredentials, LoginViaDevice,
                                           LoginViaFacebook,    LoginViaGoogle,      LoginViaGigya};
inline constexpr const char* Disconnect = "session/disconnect";
inline constexpr const char* ResetPassword = "session/reset_password";
}  // namespace Session

namespace Connect {
inline constexpr const char* WithSignup = "connect/with_signup";
inline constexpr const char* WithCredentials = "connect/with_credentials";
inline constexpr const char* WithFacebook = "connect/with_facebook";
inline constexpr const char* WithGoogle = "connect/with_google";
inline constexpr const char* WithGigya = "connect/with_gigya";
// ConnectController hears these and Merge::Any with the same handler.
inline constexpr const char* Any[] = {WithSignup, WithCredentials, WithFacebook, WithGoogle, WithGigya};
}  // namespace Connect

namespace Merge {
inline constexpr const char* WithToken = "merge/with_token";
// An array even for one action, because ListenForAnswers takes a span.
inline constexpr const char* Any[] = {WithToken};
}  // namespace Merge

namespace Push {
inline constexpr const char* RegisterDeviceToken = "push/register_device_token";
}  // namespace Push

}  // namespace Account::Message::Mobile
