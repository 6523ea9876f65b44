namespace WrackleGame;

/// <summary>A stand far below the sea on which one drifter's double poses, and the camera that films it for the panels.</summary>
public sealed class PortraitGenerator : Component
{
    const int PortraitSize = 192;

    static readonly PerScene<PortraitGenerator?> Current = new(() => null);

    [Authored] Camera _dynamicPortraitCamera = null!;
    [Authored] Transform _stand = null!;

    AgentDescriptor? _shown;
    DrifterRig? _rig;

    public static Texture? DynamicPortrait => Instance?._dynamicPortraitCamera.Target;

    [OnlyAlive] static PortraitGenerator? Instance => Current.Value.OrNull();

    protected override void OnCreated()
    {
        Current.Value = this;
        _dynamicPortraitCamera.Target = new(PortraitSize, PortraitSize);
        _dynamicPortraitCamera.Layers = (int)WorldLayers.CharacterPortrait;
        _dynamicPortraitCamera.OwnLight = LightPreset.Noon with { SunDirection = LightPreset.Towards(35, 35), Exposure = 0.75f };
        _dynamicPortraitCamera.Enabled = false;
    }

    protected override void OnDestroyed() => _dynamicPortraitCamera.Target?.Release();

    public static bool IsDynamicPortraitDrifterEnabled() => Instance?._shown is not null;

    public static void EnableDynamicPortraitDrifter(AgentDescriptor descriptor, Activity activity = Activity.DynamicPortrait)
    {
        if (Instance is not { } stage) return;
        if (stage._shown != descriptor) stage.Show(descriptor);
        SetDynamicPortraitActivity(activity);
        GameEventDispatcher.Dispatch(GameEventType.DrifterPortraitEnabled);
    }

    /// <summary>Only that drifter's: a panel that closes late must not take away the portrait of the next.</summary>
    public static bool DisableDynamicPortraitDrifter(AgentDescriptor descriptor)
    {
        if (Instance is not { } stage || stage._shown != descriptor) return false;
        stage.Show(null);
        GameEventDispatcher.Dispatch(GameEventType.DrifterPortraitDisabled);
        return true;
    }

    public static void SetDynamicPortraitActivity(Activity activity)
    {
        if (Instance is { _shown: { } shown } stage) stage._rig!.UpdatePortraitActivity(shown, activity);
    }

    void Show(AgentDescriptor? descriptor)
    {
        _shown?.OnLookUpdated.Remove(Dress);
        _rig.OrNull()?.SceneObject.Destroy();
        _shown = descriptor;
        _dynamicPortraitCamera.Enabled = descriptor is not null;
        if (descriptor is null) return;
        _rig = DrifterRig.Instantiate(descriptor, _stand);
        _rig.MeshAnimator.Animator.UsesUnscaledTime = true;
        descriptor.OnLookUpdated.Add(Dress);
        Dress();
    }

    void Dress()
    {
        _shown!.ApplyLooksForPortrait(_rig!, DrifterLookCamera.DynamicPortrait, applyAlternativeLook: true);
        _rig!.SetShadows(false);
        _rig.SetPortraitLayer();
    }
}
