namespace WrackleGame;

/// <summary>Where a building, or one that is being placed, stands and where its cables hang. Heights don't count.</summary>
public readonly record struct CableEnd(Vector3 Owner, Vector3 Plug)
{
    static float Range => BuildableSettings.Current.CableLinkRange;

    /// <summary>A cable may be long enough from one of its ends only.</summary>
    public bool CanJoin(CableEnd other) => Reaches(other) || other.Reaches(this);

    /// <summary>Whether a cable that starts here is long enough.</summary>
    public bool Reaches(CableEnd other) =>
        Owner.DistanceToLeveled(other.Plug) < Range && Plug.DistanceToLeveled(other.Plug) < Range;
}
