namespace WrackleGame;

/// <summary>A row of little drifters, as many lit as may work; a click on the third lets three.</summary>
public sealed class DrifterCounter : CounterBase
{
    [Authored] ChildBehaviourCache<Toggle> _toggleCache = new();

    protected override void UpdateState()
    {
        _toggleCache.Reset();
        for (var value = Min; value <= Max; value++)
        {
            var toggle = _toggleCache.Get(active: true, out var index);
            toggle.SetIsOnWithoutNotify(value <= Count);
            toggle.ValueChanged.Clear();
            toggle.ValueChanged.Add(_ => Choose(Min + index));
        }
        _toggleCache.Trim();
    }

    void Choose(int value)
    {
        if (value == Count) UpdateState();
        else SetCount(value);
    }
}
