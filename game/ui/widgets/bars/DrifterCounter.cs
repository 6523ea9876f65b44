namespace WrackleGame;

/// <summary>A row of little drifters, as many lit as may work; a click on the third lets three.</summary>
public sealed class DrifterCounter : CounterBase
{
    [Authored] ChildBehaviourCache<Toggle> _toggleCache = new();

    /// <summary>Stands for 0 where that can be chosen, and is lit only then.</summary>
    [Authored] Toggle? _nobodyToggle;

    protected override void OnCreated() => _nobodyToggle.OrNull()?.ValueChanged.Add(_ => Choose(0));

    protected override void UpdateState()
    {
        _toggleCache.Reset();
        _nobodyToggle.OrNull()?.SetIsOnWithoutNotify(Count == 0);
        var first = _nobodyToggle.Exists() ? Math.Max(1, Min) : Min;
        for (var value = first; value <= Max; value++)
        {
            var toggle = _toggleCache.Get(active: true, out var index);
            toggle.SetIsOnWithoutNotify(value <= Count);
            toggle.ValueChanged.Clear();
            toggle.ValueChanged.Add(_ => Choose(first + index));
        }
        _toggleCache.Trim();
    }

    void Choose(int value)
    {
        if (value == Count) UpdateState();
        else SetCount(value);
    }
}
