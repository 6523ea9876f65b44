namespace WrackleGame;

/// <summary>The sky dome. It can be switched on once a star kettle feeds it and the story has come so far.</summary>
public sealed class OzoneShield : BuildableExtendableBase
{
    [Authored] BuildableProperties _fusionReactorProperties = null!;
    /// <summary>What the switch does; that in turn raises <see cref="GameEventType.ActivateOzoneShield"/>.</summary>
    [Authored] ScenarioTriggerableBase _triggerable = null!;
    /// <summary>Shown while it works, and once as it starts.</summary>
    [Authored] SceneObject _glow = null!, _wave = null!;
    [Authored] SoundEvent? _startSound;
    /// <summary>At which the player watches it start.</summary>
    [Authored] float _zoomLevel = 0.5f;

    public ScenarioTriggerableBase Triggerable => _triggerable;

    /// <summary>False while the architect has it in his store.</summary>
    public bool IsWorking => _glow.ActiveInHierarchy;

    protected override void OnStarted() =>
        GameEventDispatcher.AddListener(GameEventType.ActivateOzoneShield, OnActivateOzoneShield);

    // Not only at the start: a game saved right after the switch gets its last tile after loading.
    protected override void OnFrame()
    {
        if (!IsWorking && WorldManager.HasEndTile && Buildable.OrNull()?.BuildPhase == BuildPhase.Finished) StartWorking();
    }

    /// <summary>What the story has sealed stays up: without it there is no way to the last tile.</summary>
    public override bool CanBeDeconstructed() => !IsWorking;

    public bool IsConnected() => Get<EnergyGridBuildableComponent>().OrNull()?.EnergyGrid is { } grid
        && grid.Components.Any(component => component is EnergyPassiveGenerator { IsGenerating: true } generator
            && generator.Buildable.Properties == _fusionReactorProperties);

    public bool IsInteractable() => IsConnected() && !_triggerable.WasTriggered && _triggerable.ConditionsAreMet();

    public void Trigger()
    {
        if (_triggerable.TryTrigger(null)) GameManager.UIManager?.ClosePanel(PanelID.BuildablePanel);
    }

    void OnActivateOzoneShield(GameEvent? gameEvent)
    {
        GameEventDispatcher.RemoveListener(GameEventType.ActivateOzoneShield, OnActivateOzoneShield);
        StartWorking();
        _wave.SetActive(true);
        CameraController.Instance?.CenterOnTransform(Transform, _zoomLevel);
        AudioManager.PlayOneShot(_startSound);
    }

    void StartWorking()
    {
        Buildable.ShowWork(true);
        Get<EnergyGridBuildableComponent>().OrNull()?.ForgoCable();
        _glow.SetActive(true);
    }
}
