/*
 * Looks among the player's buildings for one whose properties are the entry of _levels at _level,
 * and hands out that same index as the amount.
 */
namespace WrackleGame;

/// <summary>The town has a research station of this level, finished or not.</summary>
public sealed class ResearchStationRequirement : RequirementBase, IChecked
{
    [Authored] Sprite? _icon;
    [Authored] BuildableProperties[] _levels = [];
    [Authored, Limit(0)] int _level;

    /// <summary>
    /// Without a player community the answer is false.
    /// </summary>
    public override bool IsMet() =>
        Community.PlayerCommunity?.Buildables.Exists(building => building.Properties == _levels[_level]) ?? false;

    public override Sprite? GetIcon() => _icon;

    public override bool TryGetAmount(out int amount)
    {
        amount = _level;
        return true;
    }

    /// <summary>
    /// IsMet indexes _levels without a check, so with three levels 2 passes here and 3 is reported.
    /// </summary>
    public IEnumerable<string> FindFaults() =>
        _level < _levels.Length ? [] : ["There seems to be a mismatch between the required level and the available levels!"];
}
