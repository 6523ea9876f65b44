namespace WrackleGame;

/// <summary>Beside the main camera: hands out named render targets and keeps them at the size of the screen.</summary>
public sealed class RenderTargetManager : Component
{
    static readonly PerScene<RenderTargetManager?> Current = new(() => null);

    readonly Dictionary<string, RenderTarget> _targetList = [];
    Vector2 _oldSize;

    [OnlyAlive] public static RenderTargetManager? Instance => Current.Value.OrNull();

    protected override void OnCreated() => (Current.Value, _oldSize) = (this, Screen.Size);

    protected override void OnFrame()
    {
        foreach (var target in _targetList.Values)
        {
            target.Update();
            if (!Screen.Size.Near(_oldSize)) target.ReSize();
        }
        _oldSize = Screen.Size;
    }

    protected override void OnDestroyed()
    {
        foreach (var target in _targetList.Values) target.Target.Release();
    }

    /// <summary>The main camera no longer draws these layers. A name that is known keeps its target as it is.</summary>
    public static RenderTarget AllocateRenderTarget(string name, int renderedLayers, bool orthographicCamera, float depth,
        RenderTargetDownSample downSampled) => GetRenderTarget(name)
        ?? (Instance!._targetList[name] = new(name, downSampled, renderedLayers, orthographicCamera,
            depth, Instance.Get<Camera>()!));

    public static RenderTarget? GetRenderTarget(string name) => Instance?._targetList.GetValueOrDefault(name);

    /// <summary>It takes effect when the screen next changes its size.</summary>
    public static void SetSampling(string name, RenderTargetDownSample downSampled) =>
        Instance!._targetList[name].DownSampled = downSampled;
}
