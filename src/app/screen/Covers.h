#pragma once
#include <vector>

#include "app/screen/Control.h"

namespace App {

// What takes touches before a control gets them, filled in the order in which the screen is drawn.
class Covers {
 public:
  void Add(Engine::SceneObject& o);
  // What has faded away still takes touches.
  void AddAll(const Engine::SceneObject& faded);
  size_t count() const { return all_.size(); }

  // Tells whether it keeps touches from all that lies behind it.
  bool TakeLayer(const Engine::SceneObject& layer, bool isMessage);
  // Of what has been added since, something may lie over the control.
  void Find(Control& control, size_t since) const;

 private:
  struct Cover {
    Engine::SceneObject* object;
    bool isFull, isMessage = false;
  };
  std::vector<Cover> all_;
};

}  // namespace App
