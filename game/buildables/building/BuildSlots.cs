namespace WrackleGame;

/// <summary>Where a builder stands from a certain progress on.</summary>
public sealed class BuildSlot
{
    [Authored] public float Threshold;
    [Authored] public TransformData TransformData = new();
}

/// <summary>The builders' places on a building site; they move on as it grows.</summary>
public sealed class BuildSlots
{
    [Authored] public Transform? Parent;
    /// <summary>Ascending by threshold.</summary>
    [Authored] public BuildSlot[] Slots = [];

    readonly List<Transform> _builders = [];
    float _progress;

    public bool IsAttached(Transform builder) => _builders.Contains(builder);

    /// <summary>The builder stays where it stands, and walks to its place by itself.</summary>
    public void Attach(Transform builder)
    {
        _builders.AddUnique(builder);
        builder.SetParent(Parent);
    }

    public void SetProgress(float progress) => _progress = progress;

    /// <summary>Where the builder should stand now, below <see cref="Parent"/>.</summary>
    public bool TryReturnPlace(Transform builder, out TransformData place)
    {
        place = default;
        var rank = _builders.IndexOf(builder);
        if (rank < 0 || Slots.Length == 0) return false;
        var first = 0;
        while (first + 1 < Slots.Length && Slots[first + 1].Threshold <= _progress) first++;
        // Further builders take the following places, so that nobody stands inside another.
        place = Slots.GetValueWrapped(first + rank).TransformData;
        return true;
    }

    /// <summary>Does nothing for a builder whom the building has sent off already.</summary>
    public void Detach(Transform builder, Transform? newParent)
    {
        if (!_builders.Remove(builder) || !builder.Exists()) return;
        builder.SetParent(newParent);
        builder.LocalScale = Vector3.One;
        builder.Rotation = Angles.FromEuler(0, builder.Rotation.Euler().Y, 0);
    }

    public void DetachAll(Transform? newParent)
    {
        while (_builders is [.., var last]) Detach(last, newParent);
    }

    /// <summary>Puts drifters whose work was called off on the nearest finished deck.</summary>
    public static void ReturnToTown(List<Agent>? builders)
    {
        foreach (var builder in builders ?? [])
            if (builder.ReturnClosestConstruction(onlyFinished: true).OrNull() is { } closest)
                builder.ReturnNavigator().AttachToTarget(closest.Target);
    }
}
