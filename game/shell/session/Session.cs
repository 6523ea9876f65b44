/*
 * Holds the one live session and gives static access to its platform, profile and runs. OnCreated
 * claims the shared slot, OnStarted sets up the platform and requests a default user, and OnFrame
 * waits for platform, profile and settings before it opens the session. Without a session or
 * profile, the lookups of profile, runs and saves answer null, false or an empty list, but
 * Platform throws until OnStarted has run.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

public enum SessionState { Uninitialized = 0, Open = 1, Locked = 2 }

/// <summary>
/// Lives as long as the program. It finds out who plays, reads his profile and settings, and is then ready: the menu waits for
/// that. Later it is the way to the profile and its saves.
/// </summary>
public sealed partial class Session : Component, ITextParameters
{
    sealed class Shared
    {
        public Session? Instance;
        public SessionState State;
    }

    static readonly PerProcess<Shared> Current = new(() => new());

    IPlatform? _platform;
    IUser? _user;
    PlayerProfile? _playerProfile;
    Action<PlayerProfile?>? _playerProfileRequestCallback;
    bool _isReady;

    [OnlyAlive] static Session? Instance => Current.Value.Instance.OrNull();

    public static SessionState State => Current.Value.State;

    public static bool IsReady => Instance is { _isReady: true };

    public static IPlatform Platform => Instance?._platform ?? throw new InvalidOperationException("The session hasn't started");

    public static PlayerProfile? Profile => Instance?._playerProfile;

    /// <summary>
    /// Without a profile this is a new empty list at each call, so whatever is added to it is lost.
    /// </summary>
    public static List<PlayerRun> Runs => Profile?.Runs ?? [];

    public static void SaveFile(string path, byte[] bytes, Action<StorageActionResult>? callback) =>
        Profile?.SaveFile(path, bytes, callback);

    public static bool TryLoadSave([NotNullWhen(true)] out SaveInfo? save, Action<StorageActionResult> callback)
    {
        save = null;
        return Profile is { } profile && profile.TryLoadSave(out save, callback);
    }

    public static bool TryGetMostRecentlySavedRun([NotNullWhen(true)] out PlayerRun? run)
    {
        run = null;
        return Profile is { } profile && profile.TryGetMostRecentlySavedRun(out run);
    }

    /// <summary>Answers at once when the player is known, else when he is.</summary>
    public static void RequestPlayerProfile(Action<PlayerProfile?> callback) => Instance?.RequestProfile(callback);

    /// <summary>The player's name, for texts.</summary>
    public string? GetParameterValue(string parameter) => parameter == "USER" ? _user?.Name ?? "null" : null;

    protected override void OnCreated()
    {
        // A second Session removes itself and returns before it can reset the state of the first.
        if (Current.Value.Instance.Exists())
        {
            Log.Error("A Session instance as already instantiated!");
            SceneObject.Destroy();
            return;
        }
        Current.Value.Instance = this;
        Current.Value.State = SessionState.Uninitialized;
        SceneObject.KeepAcrossScenes();
    }

    protected override void OnStarted()
    {
        _platform = new PlatformSteam();
        _platform.Initialize();
        // Nobody waits for this answer: the request only gets the profile loaded, which OnFrame
        // looks for.
        if (_platform.ItHasDefaultUser) RequestProfile(null);
    }

    protected override void OnFrame()
    {
        // && binds tighter than ||: this returns while the platform isn't initialized, or while a
        // default user is expected but has no profile yet. A platform without a default user gets
        // past it with no profile.
        if (_platform is not { ItIsInitialized: true } || _platform.ItHasDefaultUser && _playerProfile is null) return;
        if (!_isReady && Settings.IsInitialized)
        {
            Texts.AddProvider(this);
            _isReady = true;
            Current.Value.State = SessionState.Open;
        }
        KeepPlay();
    }
}
