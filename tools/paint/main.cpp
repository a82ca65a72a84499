// Shows what lists of pictures look like, without building the world.
#include <cmath>
#include <iostream>

#include "tools/art/Files.h"
#include "tools/art/Shapes.h"

static const char* const kUsage =
    "paint PICTURE.png LIST...    every picture of the lists on one sheet, with its name\n"
    "The lists lie in sandbox/world/art/; its README.md shows how they are written.\n";

int main(int count, char** arguments)
try {
    if (count < 3) return std::cerr << kUsage, 2;
    tools::useIcons("sandbox/world/art/icons.txt");

    constexpr double kWidth = 960, kLabel = 9, kGap = 6;
    struct Cell {
        tools::Brush picture;
        std::string name;
        double x = 0, y = 0;
    };
    std::vector<Cell> cells;
    double x = kGap, y = kGap, tall = 0;
    for (int i = 2; i < count; ++i) {
        for (const tools::Entry& entry : tools::readList(arguments[i])) {
            const int shown = entry.frames ? std::min(entry.frames, 4) : 1;
            for (int frame = 0; frame < shown; ++frame) {
                const double cell = std::max(entry.width, frame ? 0. : entry.name.size() * 4.2) + kGap;
                if (x + cell > kWidth) x = kGap, y += tall + kLabel + kGap, tall = 0;
                cells.push_back({tools::paint(entry, double(frame) / shown), frame ? "" : entry.name, x, y});
                x += cell;
                tall = std::max(tall, entry.height);
            }
        }
    }
    const tools::Brush sheet(kWidth, y + tall + kLabel + kGap);
    sheet.box(sheet.all());
    sheet.fill(tools::Paint{0.42, 0.45, 0.44});
    for (const Cell& cell : cells) {
        cairo_save(*sheet);
        cairo_translate(*sheet, cell.x, cell.y);
        cairo_scale(*sheet, 0.5, 0.5);
        cairo_set_source_surface(*sheet, cell.picture.surface(), 0, 0);
        cairo_paint(*sheet);
        cairo_restore(*sheet);
        const tools::Letters font(*sheet, 7);
        cairo_set_source_rgb(*sheet, 1, 1, 1);
        cairo_move_to(*sheet, cell.x, cell.y + cell.picture.height() + 7);
        cairo_show_text(*sheet, cell.name.c_str());
    }
    tools::writePicture(arguments[1], tools::Pixels(sheet));
    return 0;
} catch (const std::exception& error) {
    std::cerr << error.what() << "\n";
    return 1;
}
