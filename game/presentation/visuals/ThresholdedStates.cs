namespace WrackleGame;

/// <summary>What shows from some progress on.</summary>
public readonly record struct ThresholdedState([field: Authored] float Threshold, [field: Authored] SceneObject? State)
{
    public void SetActive(bool active) => State.OrNull()?.SetActive(active);
}

/// <summary>The stages of a visual, of which one shows at a time.</summary>
public sealed class ThresholdedStates
{
    const int None = -1;

    [Authored] List<ThresholdedState> _states = [];

    int _currentStateIndex;

    public List<ThresholdedState> States => _states;

    /// <summary>Another stage shows now. Not raised for what a save restores behind the loading screen.</summary>
    public Signal<ThresholdedState> StateChangeSFX { get; } = new();

    public void Initialize()
    {
        for (var i = _states.Count - 1; i >= 0; i--) _states[i].SetActive(i == _currentStateIndex);
    }

    public bool Validate() => _states.TrueForAll(static stage => stage.State.Exists());

    public void UpdateState(float progress)
    {
        var previous = _currentStateIndex;
        var current = _currentStateIndex = IndexAt(progress.Clamp01());
        if (current != None) _states[current].SetActive(true);
        if (current == previous) return;
        if (previous != None && previous < _states.Count) _states[previous].SetActive(false);
        if (current != None && !LoadingScreen.IsLoading) StateChangeSFX.Raise(_states[current]);
    }

    /// <summary>The stage for a progress, without showing it. Below the first threshold that is the last one.</summary>
    public bool TryReturnActiveState(float progress, out ThresholdedState state)
    {
        var index = IndexAt(progress);
        state = index == None ? _states.LastOrDefault() : _states[index];
        return _states.Count > 0;
    }

    /// <summary>The last stage before the first whose threshold lies above the progress.</summary>
    int IndexAt(float progress)
    {
        var index = None;
        while (index + 1 < _states.Count && _states[index + 1].Threshold <= progress) index++;
        return index;
    }
}
