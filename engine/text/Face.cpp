#include "engine/text/Face.h"

#include <ft2build.h>
#include <hb-ot.h>
#include <hb.h>

#include <stdexcept>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_STROKER_H
#include FT_TRUETYPE_TABLES_H

namespace engine {
namespace {

FT_Library Library() {
    static const FT_Library library = [] {
        FT_Library opened = nullptr;
        if (FT_Init_FreeType(&opened) != 0) throw std::runtime_error("Fonts can't be read on this system");
        return opened;
    }();
    return library;
}

template <auto Free>
struct Release {
    template <class T>
    void operator()(T* handle) const {
        Free(handle);
    }
};

}  // namespace

// The file lies in memory once, for both libraries.
struct Face::Handles {
    std::unique_ptr<hb_blob_t, Release<hb_blob_destroy>> file;
    std::unique_ptr<hb_face_t, Release<hb_face_destroy>> face;
    std::unique_ptr<hb_font_t, Release<hb_font_destroy>> shaper;
    std::unique_ptr<hb_buffer_t, Release<hb_buffer_destroy>> buffer;
    std::unique_ptr<FT_FaceRec_, Release<FT_Done_Face>> drawer;
};

Face::Face(const std::string& path, int index) : handles_(std::make_unique<Handles>()) {
    static int opened = 0;
    number_ = ++opened;
    Handles& h = *handles_;
    h.file.reset(hb_blob_create_from_file_or_fail(path.c_str()));
    if (!h.file) throw std::runtime_error(path + ": can't be opened");
    unsigned length = 0;
    const auto* bytes = reinterpret_cast<const FT_Byte*>(hb_blob_get_data(h.file.get(), &length));
    FT_Face drawer = nullptr;
    if (FT_New_Memory_Face(Library(), bytes, static_cast<FT_Long>(length), index, &drawer) != 0) {
        throw std::runtime_error(path + ": is no font");
    }
    h.drawer.reset(drawer);
    if (!FT_IS_SCALABLE(drawer)) throw std::runtime_error(path + ": has no outlines");
    h.face.reset(hb_face_create(h.file.get(), static_cast<unsigned>(index)));
    h.shaper.reset(hb_font_create(h.face.get()));  // measures in the font's own units
    h.buffer.reset(hb_buffer_create());

    const auto unit = static_cast<float>(drawer->units_per_EM);
    lineHeight_ = static_cast<float>(drawer->height) / unit;
    const auto* table = static_cast<const TT_OS2*>(FT_Get_Sfnt_Table(drawer, FT_SFNT_OS2));
    if (table && table->version >= 2 && table->sCapHeight > 0) {
        capitalHeight_ = static_cast<float>(table->sCapHeight) / unit;
    }
}

Face::~Face() = default;

bool Face::Has(char32_t letter) const {
    hb_codepoint_t glyph = 0;
    return hb_font_get_nominal_glyph(handles_->shaper.get(), letter, &glyph);
}

void Face::Shape(std::string_view text, std::size_t from, std::size_t length, std::vector<ShapedGlyph>& glyphs) const {
    hb_buffer_t* buffer = handles_->buffer.get();
    hb_buffer_clear_contents(buffer);
    hb_buffer_add_utf8(buffer, text.data(), static_cast<int>(text.size()), static_cast<unsigned>(from),
                       static_cast<int>(length));
    hb_buffer_guess_segment_properties(buffer);
    hb_buffer_set_direction(buffer, HB_DIRECTION_LTR);
    hb_shape(handles_->shaper.get(), buffer, nullptr, 0);

    unsigned count = 0;
    const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
    const float share = 1 / static_cast<float>(hb_face_get_upem(handles_->face.get()));
    for (unsigned i = 0; i < count; ++i) {
        glyphs.push_back({infos[i].codepoint, infos[i].cluster, static_cast<float>(places[i].x_advance) * share,
                          Vector2(places[i].x_offset, places[i].y_offset) * share});
    }
}

Pixels Face::Draw(std::uint32_t index, const GlyphForm& form, Vector2& corner) const {
    FT_Face face = handles_->drawer.get();
    FT_Set_Pixel_Sizes(face, 0, static_cast<FT_UInt>(form.size));
    FT_Glyph loaded = nullptr;
    if (FT_Load_Glyph(face, index, FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP) != 0) return {};
    if (form.bolder) FT_Outline_Embolden(&face->glyph->outline, form.size * 64 / 24);
    if (FT_Get_Glyph(face->glyph, &loaded) != 0) return {};
    if (form.outline > 0) {
        FT_Stroker stroker = nullptr;
        FT_Stroker_New(Library(), &stroker);
        FT_Stroker_Set(stroker, form.outline, FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
        FT_Glyph_StrokeBorder(&loaded, stroker, false, true);
        FT_Stroker_Done(stroker);
    }
    const bool isDrawn = FT_Glyph_To_Bitmap(&loaded, FT_RENDER_MODE_NORMAL, nullptr, true) == 0;
    const std::unique_ptr<FT_GlyphRec, Release<FT_Done_Glyph>> glyph(loaded);
    if (!isDrawn) return {};

    const auto* bitmap = reinterpret_cast<FT_BitmapGlyph>(glyph.get());
    const FT_Bitmap& drawn = bitmap->bitmap;
    corner = {bitmap->left, bitmap->top - static_cast<int>(drawn.rows)};
    Pixels pixels{static_cast<int>(drawn.width), static_cast<int>(drawn.rows), {}};
    pixels.rgba.reserve(std::size_t{4} * drawn.width * drawn.rows);
    for (unsigned y = 0; y < drawn.rows; ++y) {
        const std::uint8_t* row = drawn.buffer + static_cast<std::ptrdiff_t>(y) * drawn.pitch;
        for (unsigned x = 0; x < drawn.width; ++x) pixels.rgba.insert(pixels.rgba.end(), {255, 255, 255, row[x]});
    }
    return pixels;
}

}  // namespace engine
