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

    public void Attach(Transform builder)
    {
        _builders.AddUnique(builder);
        builder.SetParent(Parent);
        SetProgress(_progress);
    }

    public void SetProgress(float progress)
    {
        _progress = progress;
        if (Slots.Length == 0) return;
        var first = 0;
        while (first + 1 < Slots.Length && Slots[first + 1].Threshold <= progress) first++;
        // Further builders take the following places, so that nobody stands inside another.
        for (var i = 0; i < _builders.Count; i++) Slots.GetValueWrapped(first + i).TransformData.Apply(_builders[i]);
    }

    /// <summary>Does nothing for a builder whom the building has sent off already.</summary>
    public void Detach(Transform builder, Transform? newParent)
    {
        if (!_builders.Remove(builder) || !builder.Exists()) return;
        builder.SetParent(newParent);
        builder.LocalScale = Vector3.One;
        builder.LocalRotation = Quaternion.Identity;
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
