using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>A walkway may go only when no part of the town is cut off by it, save a bare pontoon at its end.</summary>
public sealed partial class WalkwaySegment
{
    public override bool CanBeSalvaged() => ReturnCanSalvage();

    public override bool CanBeDeconstructed() => ReturnCanSalvage();

    public override bool CanBeSalvaged(List<Buildable> walkwayPontons)
    {
        walkwayPontons.AddRange(EndsCutOffWithoutIt().Select(end => end.Buildable));
        return ReturnCanSalvage();
    }

    public bool ReturnCanSalvage() =>
        CanRemoveHookable(StartHookable) && CanRemoveHookable(EndHookable) && !ReturnNeighboursBlockSalvaging();

    public bool CanRemoveHookable(Hookable? hookable)
    {
        if (!hookable.Exists()) return false;
        if (hookable.Construction.IsConnectedToTownheart(Construction)) return true;
        return hookable.TryGet<WalkwayPonton>(out var ponton) && ponton.CanBeSalvaged();
    }

    public bool ReturnNeighboursBlockSalvaging() => Construction.NeighbourConstructions.Exists(ConstructionBlocksSalvaging);

    /// <summary>A building at its side always does; another walkway when this is its only way to the town.</summary>
    public bool ConstructionBlocksSalvaging(Construction construction)
    {
        if (construction == Construction.Townheart || IsStartOrEndHookable(construction.Buildable)) return false;
        return !construction.Get<WalkwaySegment>().Exists() || !construction.IsConnectedToTownheart(Construction);
    }

    /// <summary>Adds the looks of all that keeps it in place, for the architect to flash.</summary>
    public void ReturnBlockingNeighbours(List<VisualPrefab> blockingConstructions)
    {
        foreach (var neighbour in Construction.NeighbourConstructions)
        {
            if (ConstructionBlocksSalvaging(neighbour)) blockingConstructions.Add(neighbour.Buildable.SpawnedVisual);
            else if (TryGetOwningPontonEnergyPole(neighbour, out var pole) && pole.Decoration.Exists())
                blockingConstructions.Add(pole.Decoration.SpawnedVisual);
        }
        foreach (var end in EndsCutOffWithoutIt()) PopulateBlockingNeighbours(end, blockingConstructions);
    }

    /// <summary>Nothing may be docked to a pontoon that is about to go with it.</summary>
    public void OnHaulFromBuildable()
    {
        foreach (var end in EndsCutOffWithoutIt()) end.Remove();
    }

    /// <summary>Gives one end a pontoon of its own, because what it hung from is going.</summary>
    public void MoveEndToNewPonton(bool hookToEnd)
    {
        if (Buildable.Properties is WalkwaySegmentProperties { WalkwayPontonProperties: var ponton } &&
            ponton.PlacementCursorProperties is LineConstructionCursorProperties cursor)
            cursor.CreatePontonForSegment(this, ponton.Prefab, hookToEnd);
    }

    public bool TrySpawnPonton([NotNullWhen(true)] out Hookable? hookable, Vector3 hookPosition)
    {
        hookable = null;
        if (Buildable.Properties is not WalkwaySegmentProperties { WalkwayPontonProperties.Prefab: var template }) return false;
        if (!template.Get<Hookable>().Exists()) return false;
        hookable = Buildable.Place(template, hookPosition, Transform.Rotation, 0, instantPlacement: true).Get<Hookable>()!;
        Construction.LinkNeighbour(hookable.Construction);
        return true;
    }

    bool TryGetOwningPontonEnergyPole(Construction construction, [NotNullWhen(true)] out EnergyGridPole? energyPole)
    {
        var ponton = construction.Get<WalkwayPonton>();
        energyPole = ponton.Exists() && ponton.NeighbouringWalkwaySegments.Contains(this) ? ponton.EnergyPole : null;
        return energyPole.Exists();
    }

    void PopulateBlockingNeighbours(Hookable hookable, List<VisualPrefab> blockingConstructions)
    {
        foreach (var neighbour in hookable.Construction.NeighbourConstructions)
            if (neighbour != Construction) blockingConstructions.Add(neighbour.Buildable.SpawnedVisual);
    }

    IEnumerable<Hookable> EndsCutOffWithoutIt()
    {
        foreach (var end in new[] { StartHookable, EndHookable })
            if (end.Exists() && !end.Construction.IsConnectedToTownheart(Construction)) yield return end;
    }
}
