namespace WrackleGame;

/// <summary>Forbids things while its object is shown, to players with certain devices, and perhaps a moment longer.</summary>
public sealed class UIFlagSetter : UiElement, IUIFlagsProvider
{
    public enum ReleaseCondition { None = 0, Delay = 1, LeftStickRelease = 2, RightStickRelese = 3 }

    [Authored] InputFlags _activeInputs = InputFlags.All;
    [Authored] PanelContainerFlags _panelContainerFlags;
    /// <summary>Keeps the gamepad's buttons from everything else on the screen.</summary>
    [Authored] bool _blockCtlmap;
    [Authored] bool _blockCancel;
    /// <summary>What a hidden one waits for: a stick that closed a window mustn't go on to move the camera.</summary>
    [Authored] ReleaseCondition _releaseCondition;
    [Authored] float _delay;
    [Authored] float _threshold = 0.1f;

    bool _isApplied;
    float _hiddenAt;

    public PanelContainerFlags Flags => _panelContainerFlags;

    public bool BlockCancel => _blockCancel;

    protected override void OnEnabled()
    {
        GameEventDispatcher.AddListener(GameEventType.ActiveInputUpdated, OnActiveInputUpdated);
        FinalUpdate.Unregister(ReleaseWhenReady);
        OnActiveInputUpdated(null);
    }

    protected override void OnDisabled()
    {
        GameEventDispatcher.RemoveListener(GameEventType.ActiveInputUpdated, OnActiveInputUpdated);
        _hiddenAt = Clock.UnscaledNow;
        if (_releaseCondition == ReleaseCondition.None) Release();
        else if (_isApplied) FinalUpdate.Register(ReleaseWhenReady);
    }

    // The final update no longer calls those that are gone.
    protected override void OnDestroyed() => Release();

    void OnActiveInputUpdated(GameEvent? gameEvent)
    {
        if (WrackleInputManager.HasActiveInput(_activeInputs)) Apply();
        else Release();
    }

    void Apply()
    {
        if (_isApplied) return;
        _isApplied = true;
        if (_blockCtlmap) CtlmapComponent.Block();
        UIManager.AddFlagsProvider(this);
    }

    public void Release()
    {
        FinalUpdate.Unregister(ReleaseWhenReady);
        if (!_isApplied) return;
        _isApplied = false;
        if (_blockCtlmap) CtlmapComponent.Unblock();
        UIManager.RemoveFlagsProvider(this);
    }

    void ReleaseWhenReady()
    {
        var isReady = _releaseCondition switch
        {
            ReleaseCondition.Delay => Clock.UnscaledNow - _hiddenAt >= _delay,
            ReleaseCondition.LeftStickRelease => WrackleInputManager.GetLeftStick().Length() <= _threshold,
            ReleaseCondition.RightStickRelese => WrackleInputManager.GetRightStick().Length() <= _threshold,
            _ => true,
        };
        if (isReady) Release();
    }
}
