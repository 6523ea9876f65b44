/*
 * Gathers the unfinished work of the town as orders and calls each off in the way that fits its
 * state. Phase and CanBeCalledOff ask the subject anew each time, so an order that is kept follows
 * the work as it goes on.
 */
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>A building or decoration that is being built, upgraded or taken down, with the button that calls it off.</summary>
sealed record Order(IConstructible Subject)
{
    public static IEnumerable<Order> All
    {
        get
        {
            // Only the buildings are copied; the rest is worked out while it is read. Whoever
            // calls orders off in a loop copies the result first, as OrderAftermath does.
            var buildings = Community.PlayerCommunity!.StandingBuildables.ToList();
            var grids = buildings.Select(building => building.Get<DecorationSlots>()).OfType<DecorationSlots>();
            return buildings.Concat<IConstructible>(grids.SelectMany(grid => grid.Decorations))
                .Where(one => one.IsInConstruction()).Select(one => new Order(one));
        }
    }

    /// <summary>
    /// The cast holds because All yields only decorations and buildings.
    /// </summary>
    public BuildPhase Phase => Subject is Decoration decoration
        ? decoration.ConstructionHandler.BuildPhase
        : ((Buildable)Subject).BuildPhase;

    /// <summary>False while the button is grey.</summary>
    public bool CanBeCalledOff => Subject is Decoration decoration
        ? decoration.ConstructionHandler.CanBeDeconstructed(out _)
        : Phase.IsBeingUpgraded() || ((Buildable)Subject).CanBeDeconstructed(out _);

    /// <summary>What was being built goes, what was going stays.</summary>
    public void CallOff()
    {
        if (!CanBeCalledOff) return;
        // The order of the cases counts: a salvage that was ordered is cancelled first, then an
        // upgrade, and only a building with neither is salvaged.
        switch (Subject)
        {
            case Decoration { ConstructionHandler: var site } decoration:
                if (site.BuildPhase.IsBeingSalvaged() || site.CancelConstructionAfterHaul) site.CancelSalvaging();
                else decoration.Remove();
                break;
            case Buildable { IsSalvageOrdered: true } building:
                building.CancelDeconstruction();
                break;
            case Buildable building when Phase.IsBeingUpgraded():
                building.CancelUpgrade();
                break;
            case Buildable building:
                building.Salvage();
                break;
        }
    }

    public override string ToString() => $"{Subject.Properties} in {Phase}";
}
