namespace WrackleGame;

/// <summary>A length of walkway, and the pontoon that holds up its loose ends.</summary>
public sealed class WalkwaySegmentProperties : BuildableProperties
{
    [Authored] public BuildableProperties WalkwayPontonProperties = null!;

    public override float GetPlacedWeight() => GetWeightModeWeight() + WalkwayPontonProperties.GetWeightModeWeight();
}
