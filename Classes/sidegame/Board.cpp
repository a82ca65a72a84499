#include "sidegame/Board.h"

#include "Net/messages/MapMessages.h"
#include "core/config/MapModelLocator.h"

namespace zav {

Board Board::read(const XmlRow& row)
{
    Board board{.copyId = row["mapid"]};
    for (XmlRow square : row) board.squares[square["chequerid"]] = {{square["x"], square["y"]}, square["event"]};
    return board;
}

const ChequerVO* Board::find(int square) const
{
    const auto at = squares.find(square);
    return at == squares.end() ? nullptr : &at->second;
}

uint32_t Board::mapId() const
{
    const ConfigCopyVO* copy = MapModelLocator::getCopyInfoById(copyId);
    return copy ? copy->mapid : 0;
}

void Board::enter() const
{
    if (mapId() != 0) PSwitchMap::send(mapId(), copyId);
}

}  // namespace zav
