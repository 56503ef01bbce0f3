#pragma once
// The network threads and one connection on them. Heavy: only for the source files of transports.
#include <boost/asio.hpp>
#include <boost/asio/ssl.hpp>
#include <memory>
#include <optional>
#include <string>

#include "platform/Clock.h"

namespace Platform::Network {

namespace asio = boost::asio;
using tcp = asio::ip::tcp;
using boost::system::error_code;

struct Url {
  std::string scheme, host, port, target;
  bool secure = false;
  std::string HostHeader() const;
};
// Raises an error unless it is a complete URL of the scheme or its secure form.
Url ParseUrl(const std::string& text, const std::string& scheme);

std::shared_ptr<asio::ssl::context> ClientTls();

// One connection on the network's threads. All members belong to the strand.
struct Connection : std::enable_shared_from_this<Connection> {
  using Strand = asio::strand<asio::io_context::executor_type>;
  using Secure = asio::ssl::stream<tcp::socket&>;

  // Raises an error once the network was stopped. The coroutine that uses the connection takes
  // `work` and holds it until its end: stopping waits for that.
  static std::shared_ptr<Connection> Make();
  explicit Connection(asio::io_context& io) : work(io.get_executor()), strand(io.get_executor()) {}

  asio::executor_work_guard<asio::io_context::executor_type> work;
  Strand strand;
  asio::steady_timer answered{strand};  // ends the wait for a look-up
  tcp::socket socket{strand};
  std::shared_ptr<asio::ssl::context> tls;
  std::optional<Secure> secure;
  bool aborted = false;

  // Raises an error when it fails. `busy` learns the local port.
  asio::awaitable<void> Open(const Url& url, const Busy& busy);
  void Abort();  // what runs on the connection ends with an error

 private:
  asio::awaitable<tcp::resolver::results_type> LookUp(const Url& url);
};

}  // namespace Platform::Network
