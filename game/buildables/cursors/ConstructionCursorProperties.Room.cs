namespace WrackleGame;

// Telling a place that won't do from a town where no place would.
public abstract partial class ConstructionCursorProperties
{
    bool _hasRoom;
    /// <summary>Whatever is built or taken away changes one of the two numbers, and only then the answer can change.</summary>
    (int Outlines, int Decks) _roomSearchedAmong;

    /// <summary>What the player reads while no edge of the town would take the preview.</summary>
    protected virtual PlacementFault NoRoomFault => PlacementFault.NoRoom;

    PlacementFault ReturnReason(ConstructionPreview preview)
    {
        var isBadPlace = preview.Fault is PlacementFault.Obstructed or PlacementFault.NotDocked;
        // Without the grid a gap may do that lies between the points searched here.
        return isBadPlace && SnapsToGrid && !HasRoom(preview) ? NoRoomFault : preview.Fault;
    }

    bool HasRoom(ConstructionPreview preview)
    {
        var among = (Buildable.BlockingPolygons.Count, Hookable.Hookables.Count);
        if (among == _roomSearchedAmong) return _hasRoom;
        // From the newest deck back: the old ones are the likeliest to be full.
        (_roomSearchedAmong, _hasRoom) = (among, Hookable.Hookables.FindLast(deck => HasRoomAt(deck, preview)).Exists());
        return _hasRoom;
    }

    bool HasRoomAt(Hookable deck, ConstructionPreview preview)
    {
        if (!deck.Exists() || !deck.CanHookConstruction()) return false;
        foreach (var edge in deck.Edges)
            foreach (var point in edge.GridPoints)
            {
                var place = ReturnPlacementAt(deck, new(edge, point, 0, 0), point);
                if (preview.FindFault(place, needsHook: true, checkFreeformBlockers: false, out _) == PlacementFault.None)
                    return true;
            }
        return false;
    }
}
