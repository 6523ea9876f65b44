namespace WrackleGame;

/// <summary>One who waits: a picture that takes the camera there, and what a drifter was and is.</summary>
public sealed class LandmarkRescueableToggle : LandmarkActionToggle
{
    [Authored] Button _portraitButton = null!;
    [Authored] Image _portraitImage = null!;
    [Authored] DrifterAttributesEffectIcon _past = null!, _present = null!;

    ActorDescriptor? _descriptor;

    protected override void OnCreated()
    {
        base.OnCreated();
        _portraitButton.Clicked.Add(ShowActor);
    }

    public void Initialize(LandmarkActionRescue.Rescueable rescueable)
    {
        base.Initialize(rescueable);
        _descriptor = rescueable.Descriptor;
        if (_descriptor is AgentDescriptor person) _portraitImage.Texture = PortraitGenerator.ReturnPortraitTexture(person);
        else _portraitImage.Sprite = (_descriptor as AnimalDescriptor)?.Portrait;
        var drifter = _descriptor as AgentDescriptor;
        _past.Initialize(drifter?.PastBackground, drifter);
        _present.Initialize(drifter?.PresentBackground, drifter);
    }

    void ShowActor()
    {
        if (_descriptor?.Actor.OrNull() is not { } actor) return;
        CameraController.Instance?.Lock(actor.SceneObject, zoomLevel: 0);
        IPanelContext subject = actor is Agent ? actor : _descriptor;
        if (GameManager.UIManager is { } ui && ui.CanDisplayPanel(subject.PanelID, subject)) ui.DisplayPanel(subject);
    }
}
