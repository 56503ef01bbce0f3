#include "ui/Offer.h"

#include "engine/SceneData.h"

namespace Tarn {

class Offer : public Component {
  SCENE_CLASS(Offer, Component)
 public:
  std::string text;
};
SCENE_DATA(Offer)

void SetOffer(const Component& button, std::string text) {
  auto offer = button.object()->Get<Offer>();
  if (!offer) offer = button.object()->Add<Offer>();
  offer->text = std::move(text);
}
std::string OfferOf(const SceneObject& button) {
  const auto offer = button.GetInChildren<Offer>();
  return offer ? offer->text : "";
}

}  // namespace Tarn
