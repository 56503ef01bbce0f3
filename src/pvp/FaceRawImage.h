#pragma once
#include <string>

#include "ui/QXImage.h"

namespace Tarn {

// Cut from the picture that all faces share; knows whose face it is.
class FaceRawImage : public QXRawImage {
  SCENE_CLASS(FaceRawImage, QXRawImage)
 public:
  void SetFace(const std::string& faceImage);
  std::string picture() const override { return m_FaceImage; }

 private:
  std::string m_FaceImage;
};

}  // namespace Tarn
