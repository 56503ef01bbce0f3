/*
 * Keeps a button's current text and price in a component on its object. SetOffer adds it at the
 * first call and overwrites it afterwards; the readers search with GetInChildren and give an empty
 * string when there is none.
 */
#include "ui/Offer.h"

#include "engine/SceneData.h"

namespace Tarn {

class Offer : public Component {
  SCENE_CLASS(Offer, Component)
 public:
  std::string text, price;
};
SCENE_DATA(Offer)

void SetOffer(const Component& button, std::string text, std::string price) {
  auto offer = button.object()->Get<Offer>();
  if (!offer) offer = button.object()->Add<Offer>();
  offer->text = std::move(text);
  offer->price = std::move(price);
}
std::string OfferOf(const SceneObject& button) {
  const auto offer = button.GetInChildren<Offer>();
  return offer ? offer->text : "";
}
std::string PriceOf(const SceneObject& button) {
  const auto offer = button.GetInChildren<Offer>();
  return offer ? offer->price : "";
}

}  // namespace Tarn
