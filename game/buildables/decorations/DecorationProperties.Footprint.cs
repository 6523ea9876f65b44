namespace WrackleGame;

/// <summary>Where on a grid the decoration fits.</summary>
public partial class DecorationProperties
{
    /// <summary>Quarter turns about the vertical, counted in the grid's frame.</summary>
    public enum Turns { Full = 0, Quarter = 1, Half = 2, ThreeQuarter = 3 }

    const float DegreesPerTurn = 90;

    public static Quaternion TurnToRotation(Turns turn) => Angles.FromEuler(0, DegreesPerTurn * (int)turn, 0);

    public static Turns RotationToTurn(Quaternion rotation)
    {
        foreach (var turn in Enum.GetValues<Turns>())
            if (Angles.Between(rotation, TurnToRotation(turn)) < 1) return turn;
        Log.Warning($"Unable to convert rotation {rotation.Euler().Y} to Turns, returning Turns.Full");
        return Turns.Full;
    }

    /// <summary>By size alone, unturned.</summary>
    public bool ReturnCanPlaceOnSlots(DecorationSlots slots) => slots.Width >= Width && slots.Height >= Depth;

    /// <summary>Adds the cells that it would cover with its first one there; after a refusal the list is of no use.</summary>
    public bool ReturnCanPlaceOnSlot(DecorationSlots slots, int index, Turns turn, List<int> footprintIndices)
    {
        if (!ReturnCanPlaceOnSlots(slots)) return false;
        var (columns, rows) = turn is Turns.Full or Turns.Half ? (Width, Depth) : (Depth, Width);
        var (left, top) = (index % slots.Width, index / slots.Width);
        if (left + columns > slots.Width || top + rows > slots.Height) return false;
        for (var row = top; row < top + rows; row++)
            for (var column = left; column < left + columns; column++)
            {
                var cell = column + row * slots.Width;
                if (!slots.Slots[cell].IsAvailable(this)) return false;
                footprintIndices.Add(cell);
            }
        return true;
    }
}
