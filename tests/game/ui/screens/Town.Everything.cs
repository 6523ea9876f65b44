using WrackleGame;

namespace Wrackle.Tests;

public sealed partial class Town
{
    /// <summary>
    /// Every kind of thing that has a panel, more homes than a page shows at once, and names as long as players may write them.
    /// Only the panels make sense: the buildings stand in a long row.
    /// </summary>
    public void BuildOneOfEverything()
    {
        var kinds = Assets.All<BuildableProperties>().Where(kind => !kind.Prefab.Get<WalkwaySegment>().Exists()
            && !kind.AssetName.EndsWith("_heart", StringComparison.Ordinal)).ToList();
        var boats = kinds.FindAll(kind => kind.Prefab.Get<Boat>().Exists());
        var z = 0;
        foreach (var kind in kinds.Except(boats)) Place(kind.AssetName, (z % 6 * 14 + 14, z++ / 6 * 14 - 50), finished: true);
        foreach (var kind in boats)
            Place("mooring_point", (-14, z++ % 6 * 14), finished: true)
                .Get<MooringPoint>()!.PlaceBoat(kind.Prefab, instantPlacement: true);
        Give(string.Join(',', Definition("house").RequiredResources.Select(cost => $"{cost.ItemProperties.Name} {cost.Amount}")));
        Place("house", (-14, -14));
        for (var row = 0; row < 6; row++) Place("house", (-42, row * 14 - 50), finished: true);
        Pole(Buildings("pontoon")[0]);
        Buildings("field")[0].Get<DecorationSlots>()!
            .AddDecoration(Assets.Get<DecorationProperties>("potato_plant"), default, 0, new[] { 0 }, instantFreeBuild: true);
        Cable(Buildings("battery_bank")[0], Heart);
        BirdDescriptor.CreateInstance(ActorType.Seagull)!.Spawn<Bird>(Community, new(-20, 5, 0));
        var turn = 0f;
        foreach (var kind in Assets.All<ActionsBehaviour>())
            Landmark(((Asset)kind).Name, (MathF.Sin(turn += 0.37f) * 170, MathF.Cos(turn) * 170));
        Float("driftwood 3", (-12, -26));
        foreach (var building in Scenes.FindAll<Buildable>()) building.Name = "Wholesale Warehouse Hall";
        foreach (var drifter in Drifters) drifter.SetName("Bartholomew Cumberworthy");
        Run(1);
        Assert.NotNull(Mark((-12, -26)));
    }

    /// <summary>With a save to go on from.</summary>
    public void LeaveToMainMenu()
    {
        Save();
        Load(() => Profile.EndRun());
    }
}
