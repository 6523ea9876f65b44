namespace WrackleGame;

/// <summary>Stops the town and lets it go on, and shows that it stands still.</summary>
public sealed class ZeroSpeedInteractable : UIInteractable
{
    [Authored] Graphic _indicator = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        ShowSpeed(null);
        GameEventDispatcher.AddListener(GameEventType.GameSpeedChange, ShowSpeed);
    }

    public override void Interact()
    {
        base.Interact();
        GameSpeedManager.ToggleGameSpeedZero();
    }

    void ShowSpeed(GameEvent? gameEvent) => _indicator.SceneObject.SetActive(GameSpeedManager.GameSpeed == GameSpeed.Zero);
}
