namespace WrackleGame;

/// <summary>Draws a name for a drifter, an animal or a town.</summary>
public abstract class NameGenerator : Asset
{
    public abstract string ReturnName();

    /// <summary>Every name that it can draw.</summary>
    public abstract void AddAllNames(List<string> names);
}

public sealed class ListNameGenerator : NameGenerator
{
    [Authored] NameList _nameList = null!;

    public override string ReturnName() => _nameList.ReturnRandomName();

    public override void AddAllNames(List<string> names) => names.AddRange(_nameList.Names);
}

/// <summary>One word from each list, as a first name and a family name.</summary>
public sealed class CombinationNameGenerator : NameGenerator
{
    [Authored] string _joiner = " ";
    [Authored] NameList[] _names = [];

    public override string ReturnName() => string.Join(_joiner, _names.Select(list => list.ReturnRandomName()));

    /// <summary>The last list changes fastest.</summary>
    public override void AddAllNames(List<string> names)
    {
        if (_names.Length == 0) return;
        IEnumerable<string> combinations = _names[0].Names;
        foreach (var list in _names.Skip(1))
            combinations = combinations.SelectMany(_ => list.Names, (start, word) => start + _joiner + word);
        names.AddRange(combinations);
    }
}

public sealed class NameList : Asset
{
    [Authored] string[] _names = [];

    public IReadOnlyList<string> Names => _names;

    public string ReturnRandomName() => WrackleGame.Random(_names) ?? "";
}
