using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>Static access to the player's profile, for as long as the program runs.</summary>
public class Session : Component
{
    static readonly PerProcess<Session?> Current = new(() => null);

    public static IPlatform Platform { get; } = new PlatformDefault();

    public static PlayerProfile? Profile => Current.Value.OrNull()?._profile;

    /// <summary>The player's profile and settings are read.</summary>
    public static bool IsReady => Profile is not null && Settings.IsInitialized;

    PlayerProfile? _profile;

    protected override void OnCreated()
    {
        Current.Value = this;
        SceneObject.KeepAcrossScenes();
        _profile = new(new DefaultUser());
        _profile.Load();
    }

    protected override void OnAppPaused(bool paused)
    {
        if (paused) _profile?.ActiveRun?.SaveBeforeSuspend();
    }

    public static bool TryLoadSave([NotNullWhen(true)] out SaveInfo? save, Action<StorageActionResult> callback)
    {
        save = null;
        return Profile is { } profile && profile.TryLoadSave(out save, callback);
    }
}

public interface IPlatform
{
    /// <summary>Seconds from the end of one save to the start of the next.</summary>
    float MinimumSaveInterval => 5;
}

public sealed class PlatformDefault : IPlatform;
