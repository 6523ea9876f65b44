/*
 * Starts Steam once, runs its callbacks each frame and shuts it down with the component. Asking
 * for Instance or Initialized creates the component if none is alive, so no scene has to hold it.
 */
namespace WrackleGame;

/// <summary>Keeps Steam running for as long as the program does.</summary>
public sealed class SteamManager : Component
{
    static readonly PerProcess<SteamManager?> Current = new(() => null);

    /// <summary>The way to Steam; absent unless a build brings one.</summary>
    public static readonly PerProcess<ISteam> Steam = new(() => new AbsentSteam());

    bool _initialized;

    public static SteamManager Instance => Current.Value.OrNull() ?? new SceneObject("SteamManager").Add<SteamManager>();

    public static bool Initialized => Instance._initialized;

    protected override void OnCreated()
    {
        if (Current.Value.Exists())
        {
            SceneObject.Destroy();
            return;
        }
        Current.Value = this;
        SceneObject.KeepAcrossScenes();
        _initialized = Steam.Value.TryInitialize();
    }

    protected override void OnFrame()
    {
        if (_initialized) Steam.Value.RunCallbacks();
    }

    protected override void OnDestroyed()
    {
        // A duplicate that OnCreated turned away ends here too, and mustn't shut down the Steam
        // that the kept one runs.
        if (Current.Value != this) return;
        Current.Value = null;
        if (_initialized) Steam.Value.Shutdown();
    }
}
