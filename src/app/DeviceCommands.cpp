/*
 * Adds script commands that play the part of the phone around the game: answers of its services,
 * links on a web page and the state of the network. Each one turns its arguments into a call on
 * the platform layer.
 */
#include <stdexcept>

#include "app/Script.h"
#include "engine/SceneObject.h"
#include "framework/Json.h"
#include "platform/Device.h"
#include "platform/Services.h"
#include "platform/WebView.h"

namespace App {
namespace {

const AddCommand service("service NAME OPERATION JSON   the next answer of a service of the phone",
                         [](std::string_view arguments) {
                           // Each NextWord takes its word off the front of the arguments, so the
                           // order counts, and what is left is the JSON.
                           std::string_view name = NextWord(arguments),
                                            operation = NextWord(arguments);
                           Engine::Value answer = ZU::Util::JsonDecode(arguments);
                           // A literal null is refused as well, as it looks the same as unreadable
                           // text.
                           if (answer.isNull())
                             throw std::invalid_argument("the answer is no JSON value");
                           Platform::GiveAnswer(name, operation, std::move(answer));
                           return true;
                         });
const AddCommand page("page URL              follows a link on the open web page",
                      [](std::string_view url) {
                        auto view = Engine::FindInScene<Platform::WebView>();
                        if (!view) throw std::runtime_error("no web page is open");
                        // A link may lead to another state of the same page.
                        view->Follow((url.starts_with('?') ? view->url() : "") + std::string(url));
                        return true;
                      });
const AddCommand network("network on|off        the device's connection",
                         [](std::string_view state) {
                           // Anything but "off" switches the connection on, an empty argument too.
                           Platform::Device::SetNetworkReachable(state != "off");
                           return true;
                         });

}  // namespace
}  // namespace App
