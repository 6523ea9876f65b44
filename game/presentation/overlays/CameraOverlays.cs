namespace WrackleGame;

/// <summary>Pales the town under an overlay, so that the overlay's signs stand out.</summary>
public sealed class CameraOverlays : Component
{
    public readonly record struct OverlayLook(
        [field: Authored] Overlays.Type Overlay, [field: Authored] Color Tint, [field: Authored] float Saturation);

    const float FadeSeconds = 0.2f;

    /// <summary>Draws over the main camera while an overlay with a look is shown.</summary>
    [Authored] Camera? _overlayCamera;
    [Authored] OverlayLook[] _looks = [];

    Grading _from = Grading.Plain, _to = Grading.Plain;
    float _faded = 1;

    protected override void OnCreated()
    {
        OnOverlayUpdated(null);
        GameEventDispatcher.AddListener(GameEventType.OverlayUpdate, OnOverlayUpdated);
    }

    protected override void OnLateFrame()
    {
        if (_faded >= 1) return;
        _faded += Clock.UnscaledDelta / FadeSeconds;
        Grading.Now = Grading.Blend(_from, _to, _faded);
    }

    protected override void OnDestroyed() => Grading.Now = Grading.Plain;

    void OnOverlayUpdated(GameEvent? gameEvent)
    {
        var index = Array.FindIndex(_looks, static look => look.Overlay == Overlays.OverlayType);
        if (_overlayCamera.Exists()) _overlayCamera.Enabled = index >= 0;
        (_from, _faded) = (Grading.Now, 0);
        _to = index < 0 ? Grading.Plain : new(_looks[index].Tint, Saturation: _looks[index].Saturation);
    }
}
