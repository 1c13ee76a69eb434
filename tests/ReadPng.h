#pragma once

#include "engine/draw/Surface.h"

#include <png.h>
#include <stdexcept>
#include <string>

/// Reads a picture that Canvas::SaveScreenshot has saved.
inline Surface ReadPng(const std::string& file) {
    png_image png{.version = PNG_IMAGE_VERSION};
    if (!png_image_begin_read_from_file(&png, file.c_str())) throw std::runtime_error(png.message);
    png.format = PNG_FORMAT_BGRA;
    Surface picture = MakeSurface(int(png.width), int(png.height));
    png_image_finish_read(&png, nullptr, picture->pixels, picture->pitch, nullptr);
    return picture;
}
