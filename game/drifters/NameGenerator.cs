/*
 * Draws one name from an authored list, or appends the whole list to the caller's.
 */
namespace WrackleGame;

/// <summary>Names to draw from.</summary>
public sealed class NameGenerator : Asset
{
    [Authored] string[] _names = [];

    public string ReturnName() => _names[Dice.Shared.Range(0, _names.Length)];

    public void AddAllNames(List<string> names) => names.AddRange(_names);
}
