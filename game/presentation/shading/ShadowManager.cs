namespace WrackleGame;

/// <summary>Owns the distance up to which shadows are drawn; the camera's zoom may override it.</summary>
public sealed class ShadowManager : Component
{
    static readonly PerScene<ShadowManager?> Current = new(() => null);

    /// <summary>The default is then whatever held before this scene.</summary>
    [Authored] bool _cacheDefaultShadowDistance;
    [Authored] float _defaultShadowDistance = 240;

    protected override void OnCreated()
    {
        if (Current.Value.Exists())
        {
            Destroy();
            return;
        }
        Current.Value = this;
        if (_cacheDefaultShadowDistance) _defaultShadowDistance = Shadows.Distance;
        ResetShadowDistance();
    }

    public static void SetShadowDistance(float distance)
    {
        if (Current.Value.Exists()) Shadows.Distance = distance;
    }

    public static void ResetShadowDistance()
    {
        if (Current.Value.OrNull() is { } manager) Shadows.Distance = manager._defaultShadowDistance;
    }
}
