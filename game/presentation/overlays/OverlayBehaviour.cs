namespace WrackleGame;

/// <summary>Belongs to some of the overlays and is only there while one of them is shown.</summary>
public abstract class OverlayBehaviour : Component
{
    [Authored] Overlays.Type _overlay;
    [Authored] Overlays.Type[] _overlays = [];

    /// <summary>A list of overlays holds over the single one.</summary>
    public bool HasActiveOverlay() =>
        _overlays.Length > 0 ? _overlays.AsSpan().Contains(Overlays.OverlayType) : _overlay == Overlays.OverlayType;

    protected override void OnCreated()
    {
        GameEventDispatcher.AddListener(GameEventType.OverlayUpdate, OnOverlayUpdate);
        OnOverlayUpdate(null);
    }

    void OnOverlayUpdate(GameEvent? gameEvent) => SceneObject.SetActive(HasActiveOverlay());
}
