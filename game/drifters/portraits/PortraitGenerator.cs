namespace WrackleGame;

/// <summary>
/// The studio far below the sea. One camera films the live portrait, of one drifter at a time; the other takes a head shot of
/// each drifter, one a frame, which is kept until the drifter dies.
/// </summary>
public sealed class PortraitGenerator : Component
{
    const int DynamicSize = 256, StaticSize = 160;

    static readonly PerScene<PortraitGenerator?> Current = new(() => null);
    static readonly PerScene<List<AgentDescriptor>> Queue = new(() => []);

    [Authored] Camera _dynamicPortraitCamera = null!;
    [Authored] PortraitDrifter _dynamicPortraitDrifter = null!;
    [Authored] Camera _staticPortraitCamera = null!;
    [Authored] PortraitDrifter _staticPortraitDrifter = null!;

    readonly Dictionary<AgentDescriptor, RenderTexture> _portraits = [];
    readonly HashSet<AgentDescriptor> _painted = [];

    public static Texture? DynamicPortrait => Instance?._dynamicPortraitCamera.Target;

    /// <summary>Whom the live portrait shows.</summary>
    public static AgentDescriptor? DynamicPortraitDrifter => Instance?._dynamicPortraitDrifter.CurrentAgent;

    [OnlyAlive] static PortraitGenerator? Instance => Current.Value.OrNull();

    protected override void OnCreated()
    {
        if (Instance is not null)
        {
            Log.Error("Multiple PortraitManager instances detected in scene!", this);
            SceneObject.Destroy();
            return;
        }
        Current.Value = this;
        SetUpCamera(_dynamicPortraitCamera, new(DynamicSize, DynamicSize));
        SetUpCamera(_staticPortraitCamera, new(1, 1));
        _dynamicPortraitCamera.Enabled = _staticPortraitCamera.Enabled = false;
    }

    protected override void OnFrame()
    {
        // No camera paints behind the loading screen.
        if (Queue.Value.Count == 0 || Frame.Number <= 1 || Screen.IsCovered || App.IsPaused) return;
        var descriptor = Queue.Value[0];
        Queue.Value.RemoveAt(0);
        _staticPortraitCamera.Target = ReturnTexture(descriptor);
        _staticPortraitCamera.Enabled = true;
        _staticPortraitDrifter.Enable(descriptor, Activity.StaticPortrait);
        FinalUpdate.RegisterEndOfFrameOneShot(FinishStaticPortrait);
    }

    protected override void OnDestroyed()
    {
        _dynamicPortraitCamera.Target?.Release();
        foreach (var portrait in _portraits.Values) portrait.Release();
    }

    /// <summary>Makes a camera see posing figures only, in the same light at every hour.</summary>
    public static void SetUpCamera(Camera camera, RenderTexture target)
    {
        camera.Target = target;
        camera.Layers = (int)WorldLayers.CharacterPortrait;
        camera.OwnLight = LightPreset.Noon with { SunDirection = LightPreset.Towards(35, 35), Exposure = 0.75f };
    }

    /// <summary>Queues a head shot. A drifter that has one already gets the new one in the same texture.</summary>
    public static void GeneratePortrait(AgentDescriptor descriptor) => Queue.Value.AddUnique(descriptor);

    public static void RemovePortrait(AgentDescriptor descriptor)
    {
        Queue.Value.Remove(descriptor);
        if (Instance is not { } studio) return;
        DisableDynamicPortraitDrifter(descriptor);
        studio._painted.Remove(descriptor);
        if (studio._portraits.Remove(descriptor, out var portrait)) portrait.Release();
    }

    public static bool HasStaticPortrait(AgentDescriptor descriptor) => Instance?._painted.Contains(descriptor) ?? false;

    public static Texture? ReturnStaticPortrait(AgentDescriptor descriptor)
    {
        if (HasStaticPortrait(descriptor)) return Instance!._portraits[descriptor];
        Log.Error($"No character portrait found for {descriptor.Name}.");
        return null;
    }

    /// <summary>
    /// The head shot to put into an image, also of somebody without a body. One that isn't taken yet is queued, and is
    /// transparent until then.
    /// </summary>
    public static Texture? ReturnPortraitTexture(AgentDescriptor descriptor)
    {
        if (Instance is not { } studio) return null;
        if (!studio._portraits.ContainsKey(descriptor)) GeneratePortrait(descriptor);
        return studio.ReturnTexture(descriptor);
    }

    public static bool IsDynamicPortraitDrifterEnabled() => DynamicPortraitDrifter is not null;

    public static void EnableDynamicPortraitDrifter(AgentDescriptor descriptor, Activity activity = Activity.DynamicPortrait)
    {
        if (Instance is not { } studio) return;
        studio._dynamicPortraitCamera.Enabled = true;
        studio._dynamicPortraitDrifter.Enable(descriptor, activity);
    }

    /// <summary>Only that drifter's: a panel that closes late must not take away the portrait of the next.</summary>
    public static bool DisableDynamicPortraitDrifter(AgentDescriptor descriptor)
    {
        if (Instance is not { } studio || DynamicPortraitDrifter != descriptor) return false;
        studio._dynamicPortraitCamera.Enabled = false;
        studio._dynamicPortraitDrifter.Disable();
        return true;
    }

    public static void SetDynamicPortraitActivity(Activity activity) =>
        Instance?._dynamicPortraitDrifter.SetPortraitActivity(activity);

    RenderTexture ReturnTexture(AgentDescriptor descriptor)
    {
        if (!_portraits.TryGetValue(descriptor, out var portrait))
            _portraits[descriptor] = portrait = new(StaticSize, StaticSize, isStill: true);
        return portrait;
    }

    void FinishStaticPortrait()
    {
        var descriptor = _staticPortraitDrifter.CurrentAgent!;
        _staticPortraitCamera.Enabled = false;
        _staticPortraitDrifter.Disable();
        // The drifter may have died within this frame.
        if (!_portraits.ContainsKey(descriptor)) return;
        _painted.Add(descriptor);
        AgentEvent.Dispatch(GameEventType.AgentPortraitGenerated, descriptor);
    }
}
