namespace WrackleGame;

/// <summary>What all boats share.</summary>
public sealed class BoatSettings : Asset
{
    [Authored] public Boat[] Boats = [];
    [Authored] public NameGenerator[] NameGenerators = [];

    /// <summary>How far from a mooring point water that is wide enough for a boat is looked for.</summary>
    [Authored] public float MooringTargetClearanceSearchRange = 10;

    /// <summary>The first template of that type.</summary>
    public Boat ReturnBoatPrefab(BoatType boatType) => Array.Find(Boats, boat => boat.Type == boatType).OrNull()
        ?? throw new NotSupportedException($"Boat of type {boatType} has not been set on the BoatSettings!");

    public string ReturnRandomName() => WrackleGame.Random(NameGenerators)?.ReturnName() ?? "";
}
