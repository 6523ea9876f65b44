namespace WrackleGame;

/// <summary>A kind of patch of floating debris.</summary>
public sealed class PointOfInterestProperties : PersistentProperties
{
    [Authored] public float Radius = 5;

    public override Types Type => Types.PointOfInterestProperties;
}
