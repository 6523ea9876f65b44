namespace WrackleGame;

/// <summary>Shows its object on a finished radio shack while signals are received.</summary>
public sealed class RadioSignalEffect : Component
{
    Buildable? _buildable;

    protected override void OnCreated()
    {
        // A preview has no building.
        _buildable = GetInParents<Buildable>();
        if (_buildable.Exists()) GameEventDispatcher.AddListener(GameEventType.RadioMessageManagerStateUpdated, UpdateState);
        UpdateState(null);
    }

    void UpdateState(GameEvent? gameEvent) => SceneObject.SetActive(
        _buildable.OrNull()?.BuildPhase == BuildPhase.Finished && GameManager.RadioMessagesManager.IsReceivingRadioSignals);
}
