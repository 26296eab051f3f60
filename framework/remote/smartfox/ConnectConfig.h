#pragma once

#include <optional>
#include <string>

#include "engine/realtime/RealtimeClient.h"

namespace Qel::Remote::Smartfox {

// Where the realtime server is, and as whom to log in there.
struct ConnectConfig {
  struct TransportConfig {
    std::string Host;
    int Port = 0;
    std::string Zone;
    bool Debug = false;
    bool Secure = false;      // the HTTP tunnel uses HTTPS
    bool Encryption = false;  // before the login
    bool WebSocketBinary = false;
    int WebSocketPort = 0;
    int WebSocketSecurePort = 0;
    bool BlueBoxActive = false;  // the client may fall back to its HTTP tunnel
    int BlueBoxPort = 0;
    int BlueBoxSecurePort = 0;
  };
  struct LoginConfig {
    std::string Uid;
    std::string Token;
    std::optional<Dictionary<std::string, std::string>> Data;  // sent along

    bool IsValid() const { return !Uid.empty() && !Token.empty() && Data; }
  };

  TransportConfig Transport;
  LoginConfig Login;
  RealtimeClient::LogLevel LoggingLevel = RealtimeClient::Info;

  bool IsValid() const { return Login.IsValid(); }
  std::string ToString() const;  // names no host, user or token
};

}  // namespace Qel::Remote::Smartfox
