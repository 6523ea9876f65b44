namespace WrackleGame;

/// <summary>
/// A window's picture of the live portrait. There is only one camera: while another window has borrowed it, this one shows its
/// drifter's head shot, and it takes the camera back once that is free.
/// </summary>
public sealed class PortraitDynamic : SceneBehaviour
{
    [Authored] Image _image = null!;

    AgentDescriptor? _shown;
    Activity _activity;

    protected override void OnLateFrame()
    {
        if (_shown is null) return;
        if (!PortraitGenerator.IsDynamicPortraitDrifterEnabled()) Enable(_shown, _activity);
        var isLive = PortraitGenerator.DynamicPortraitDrifter == _shown;
        _image.Texture = isLive ? PortraitGenerator.DynamicPortrait : PortraitGenerator.ReturnPortraitTexture(_shown);
    }

    protected override void OnDisabled() => Disable();

    public void Enable(AgentDescriptor descriptor, Activity activity = Activity.DynamicPortrait)
    {
        (_shown, _activity) = (descriptor, activity);
        PortraitGenerator.EnableDynamicPortraitDrifter(descriptor, activity);
        _image.Texture = PortraitGenerator.DynamicPortrait;
    }

    /// <summary>Leaves the camera to whoever has it now, as to a speaker in a dialogue.</summary>
    public void EnableWhenFree(AgentDescriptor descriptor)
    {
        (_shown, _activity) = (descriptor, Activity.DynamicPortrait);
        OnLateFrame();
    }

    public void SetActivity(Activity activity)
    {
        _activity = activity;
        if (PortraitGenerator.DynamicPortraitDrifter == _shown) PortraitGenerator.SetDynamicPortraitActivity(activity);
    }

    public void Disable()
    {
        if (_shown is not { } shown) return;
        _shown = null;
        _image.Texture = null;
        PortraitGenerator.DisableDynamicPortraitDrifter(shown);
    }
}
