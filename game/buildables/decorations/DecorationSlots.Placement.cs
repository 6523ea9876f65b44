namespace WrackleGame;

/// <summary>Finding a place for a new decoration, and showing the free cells meanwhile.</summary>
public sealed partial class DecorationSlots
{
    public bool AcceptsDecorationType(DecorationType type) => (_acceptedDecorationTypes & type) != 0;

    public void SetPlacementAllowed(bool isAllowed) => _isPlacementAllowed = isAllowed;

    public bool HasAvailableSlots() => _isPlacementAllowed && Decorations.Count < Slots.Length;

    /// <summary>Whether it takes that kind at all, free cells or not.</summary>
    public bool ReturnCanPlaceDecoration(DecorationProperties properties) =>
        _isPlacementAllowed && _acceptedDecorationTypes.HasFlag(properties.DecorationType) &&
        Buildable.BuildPhase == BuildPhase.Finished && properties.ReturnCanPlaceOnSlots(this);

    /// <summary>Where the pointer touches the deck that the cells lie on, also through whatever stands in front of it.</summary>
    public bool TryReturnPointedPosition(Ray pointer, out Vector3 position)
    {
        var (up, place) = (Slots[0].Transform.Up, Slots[0].Transform.Position);
        var isHit = pointer.Hits(new Plane(up, -Vector3.Dot(up, place)), out var distance);
        position = pointer.At(distance);
        return isHit;
    }

    /// <summary>The cells nearest to the position on which it fits; among equally near ones the first.</summary>
    public bool TryPopulateClosestSlotIndices(List<int> indices, Vector3 position, out Vector3 closesetPosition,
        DecorationProperties properties, DecorationProperties.Turns turn)
    {
        closesetPosition = Vector3.Zero;
        if (!ReturnCanPlaceDecoration(properties)) return false;
        using var cells = ListPool<int>.Get();
        var best = float.MaxValue;
        for (var index = 0; index < Slots.Length; index++)
        {
            cells.Clear();
            if (!properties.ReturnCanPlaceOnSlot(this, index, turn, cells)) continue;
            var middle = ReturnPositionFromBoundsIndices(cells);
            var distance = Vector3.DistanceSquared(middle, position);
            if (distance >= best) continue;
            (best, closesetPosition) = (distance, middle);
            indices.Clear();
            indices.AddRange(cells);
        }
        return best < float.MaxValue;
    }

    /// <summary>The middle of those cells.</summary>
    public Vector3 ReturnPositionFromBoundsIndices(IReadOnlyList<int> indices)
    {
        var sum = Vector3.Zero;
        for (var i = 0; i < indices.Count; i++) sum += Slots[indices[i]].Transform.Position;
        return sum / indices.Count;
    }

    /// <summary>Taken from a cell, which tilts with the waves as the deck does.</summary>
    public Quaternion ReturnRotation(DecorationProperties.Turns turn) =>
        Slots[0].Transform.Rotation * DecorationProperties.TurnToRotation(turn);

    public Transform ReturnDecorationParent(int[] slotIndices) => _decorationParent.OrNull() ?? Slots[slotIndices[0]].Transform;

    public bool TryEnablePlacementMode(DecorationProperties properties)
    {
        if (!ReturnCanPlaceDecoration(properties)) return false;
        foreach (var slot in Slots) slot.EnablePlacementOutline(properties);
        return true;
    }

    public void DisablePlacementMode()
    {
        foreach (var slot in Slots) slot.SetOutlineActive(false);
    }

    public void SetSlotsOutlineColor(List<int> indices, Color color)
    {
        foreach (var index in indices) Slots[index].SetOutlineColor(color);
    }

    public void ResetSlotsOutlineColor()
    {
        foreach (var slot in Slots) slot.ResetOutlineColor();
    }
}
