/*
 * Holds authored settings as assets, from which callers fetch the names for communities.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>The root of the authored settings.</summary>
public class GameSettings : Asset
{
    [Authored] DataSettings _dataSettings = new();

    /// <summary>
    /// Null when no such asset is found.
    /// </summary>
    [MaybeNull] public static GameSettings Instance => Assets.All<GameSettings>().FirstOrDefault();

    public DataSettings DataSettings => _dataSettings;
}

public class DataSettings : Asset
{
    [Authored] string[] _communityNames = [];

    /// <summary>
    /// Appends, so names already in the list stay.
    /// </summary>
    public void GenerateCommunityNames(List<string> names) => names.AddRange(_communityNames);
}
