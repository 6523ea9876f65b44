/*
 * Keeps a construction's ties to its neighbours as references and turns them back into ties.
 */
namespace WrackleGame;

[Serializable]
public sealed class ConstructionPersistentData(Construction construction)
    : BuildableExtendablePersistentData<Construction>(construction)
{
    /// <summary>One direction: each neighbour's record holds the way back.</summary>
    public Reference?[] Neighbours = [];

    public override void PopulateReferences() =>
        Neighbours = [.. Instance!.NeighbourConstructions.Select(neighbour => new Reference(neighbour))];

    /// <summary>
    /// A reference that finds nothing is skipped, and AddNeighbourConstruction refuses duplicates,
    /// so a tie that exists already isn't doubled.
    /// </summary>
    public override void RestoreReferences()
    {
        if (!Instance.Exists()) return;
        foreach (var saved in Neighbours)
            if (saved.TryReturn(out var neighbour)) Instance.AddNeighbourConstruction(neighbour);
    }
}
