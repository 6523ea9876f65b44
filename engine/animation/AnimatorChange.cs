namespace Keel;

/// <summary>From one state, or any, to another, when all conditions hold.</summary>
public sealed class AnimatorChange
{
    [Authored] string _from = "";
    [Authored] string _to = "";
    [Authored] AnimatorCondition[] _when = [];
    [Authored] bool _atEnd;
    [Authored] float _blend = 0.15f;
    string[]? _sources;

    public AnimatorChange() { }

    public AnimatorChange(string from, string to, bool atEnd = false, float blend = 0.15f, params AnimatorCondition[] when) =>
        (_from, _to, _atEnd, _blend, _when) = (from, to, atEnd, blend, when);

    /// <summary>Written with spaces between them; none for any state but the target itself.</summary>
    public IReadOnlyList<string> From => _sources ??= _from.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    public string To => _to;

    public IReadOnlyList<AnimatorCondition> When => _when;

    /// <summary>Waits for the end of the clip's running pass.</summary>
    public bool AtEnd => _atEnd;

    /// <summary>Seconds in which the old pose fades into the new one.</summary>
    public float Blend => _blend;
}
