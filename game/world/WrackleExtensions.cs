namespace WrackleGame;

public static class WrackleExtensions
{
    /// <summary>None for what is no kind of region.</summary>
    public static WorldRegionTypeFlags GetWorldRegionTypeFlags(this WorldRegionType type) =>
        type is >= WorldRegionType.Forest and <= WorldRegionType.PollutionBelt
            ? (WorldRegionTypeFlags)(1 << ((int)type - 1))
            : WorldRegionTypeFlags.None;

    /// <summary>For the type of a real region, where a missing flag is a fault.</summary>
    public static WorldRegionTypeFlags ToWorldRegionTypeFlags(this WorldRegionType type)
    {
        var flags = type.GetWorldRegionTypeFlags();
        if (flags == WorldRegionTypeFlags.None && type != WorldRegionType.None)
            Log.Error($"{nameof(ToWorldRegionTypeFlags)} has not yet been updated to handle WorldRegionType.{type}.");
        return flags;
    }

    /// <summary>Whether an authored list of region types takes this one.</summary>
    public static bool Accepts(this WorldRegionType[] types, WorldRegionType type) =>
        Array.IndexOf(types, WorldRegionType.Any) >= 0 || Array.IndexOf(types, type) >= 0;

    /// <summary>For whole areas, in which some places may be better known already.</summary>
    public static void RaiseScoutingState(this ISpawner spawner, ScoutingState state)
    {
        if (spawner.ScoutingState < state) spawner.SetScoutingState(state);
    }
}
