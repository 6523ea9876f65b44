namespace WrackleGame;

/// <summary>
/// One who waits: a picture that takes the camera there, and what a drifter was and is. All go with one trip, so there is one
/// box: who ticked a second one for the second of them would call off both.
/// </summary>
public sealed class LandmarkRescueableToggle : LandmarkActionToggle
{
    [Authored] Button _portraitButton = null!;
    [Authored] Image _portraitImage = null!;
    [Authored] DrifterAttributesEffectIcon _past = null!, _present = null!;

    [Authored] CanvasGroup _box = null!;
    [Authored] TermRef _comesAlong;

    LandmarkActionRescue.Rescueable? _rescueable;
    ActorDescriptor? _descriptor;

    protected override bool HasBox => _rescueable is null or { IsCompleted: true } or { IsFirstWaiting: true };

    protected override void OnCreated()
    {
        base.OnCreated();
        _portraitButton.Clicked.Add(ShowActor);
    }

    protected override void OnLateFrame()
    {
        base.OnLateFrame();
        _box.Alpha = HasBox ? 1 : 0;
    }

    public void Initialize(LandmarkActionRescue.Rescueable rescueable)
    {
        _rescueable = rescueable;
        base.Initialize(rescueable);
        _descriptor = rescueable.Descriptor;
        if (_descriptor is AgentDescriptor person) _portraitImage.Texture = PortraitGenerator.ReturnPortraitTexture(person);
        else _portraitImage.Sprite = (_descriptor as AnimalDescriptor)?.Portrait;
        var drifter = _descriptor as AgentDescriptor;
        _past.Initialize(drifter?.PastBackground, drifter);
        _present.Initialize(drifter?.PresentBackground, drifter);
    }

    protected override void PopulateErrors(List<TermRef> errors)
    {
        if (_rescueable is { IsToggled: true }) errors.Add(_comesAlong);
        else base.PopulateErrors(errors);
    }

    void ShowActor()
    {
        if (_descriptor?.Actor.OrNull() is not { } actor) return;
        CameraController.Instance?.Lock(actor.SceneObject, zoomLevel: 0);
        IPanelContext subject = actor is Agent ? actor : _descriptor;
        if (GameManager.UIManager is { } ui && ui.CanDisplayPanel(subject.PanelID, subject)) ui.DisplayPanel(subject);
    }
}
