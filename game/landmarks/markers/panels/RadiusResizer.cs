namespace WrackleGame;

/// <summary>A button for each size of a buoy's circle, lit up to the chosen one.</summary>
public sealed class RadiusResizer : CounterBase
{
    [Authored] List<Toggle> _toggles = [];

    protected override void OnCreated()
    {
        foreach (var (step, toggle) in _toggles.Index()) toggle.ValueChanged.Add(_ => Choose(step));
    }

    public void Initialize(int count) => Initialize(0, _toggles.Count - 1, count);

    protected override void UpdateState()
    {
        for (var step = 0; step < _toggles.Count; step++) _toggles[step].SetIsOnWithoutNotify(step <= Count);
    }

    void Choose(int step)
    {
        if (step == Count) UpdateState();
        else SetCount(step);
    }
}
