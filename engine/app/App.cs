namespace Keel;

/// <summary>The program around the game: its folders, its version, and what the system tells it.</summary>
public static class App
{
    sealed class State
    {
        public string DataFolder = Path.Combine(Path.GetTempPath(), $"wrackle-{Environment.UserName}");
        public string? CacheFolder;
        public bool IsFocused = true, IsPaused, QuitRequested, IsDataFolderShared;
    }

    static readonly PerProcess<State> Current = new(() => new());

    /// <summary>Saves, settings, preferences and logs.</summary>
    public static string DataFolder { get => Current.Value.DataFolder; set => Current.Value.DataFolder = value; }

    /// <summary>Another running game keeps its files there too, and the player wasn't asked yet whether he wants that.</summary>
    public static bool IsDataFolderShared
    {
        get => Current.Value.IsDataFolderShared;
        set => Current.Value.IsDataFolderShared = value;
    }

    /// <summary>What can be made again: baked models, icons, sounds.</summary>
    public static string CacheFolder
    {
        get => Current.Value.CacheFolder ?? Path.Combine(DataFolder, "cache");
        set => Current.Value.CacheFolder = value;
    }

    public static string Version => typeof(App).Assembly.GetName().Version!.ToString(3);

    public static bool IsFocused => Current.Value.IsFocused;

    /// <summary>The window is minimised or the machine goes to sleep.</summary>
    public static bool IsPaused => Current.Value.IsPaused;

    public static bool QuitRequested => Current.Value.QuitRequested;

    /// <summary>The program ends after this frame.</summary>
    public static void Quit() => Current.Value.QuitRequested = true;

    /// <summary>Shows a page in the player's browser; the window knows how.</summary>
    public static readonly PerProcess<Action<string>> OpenWebPage = new(() => static _ => { });

    public static void SetPaused(bool paused)
    {
        if (IsPaused == paused) return;
        Current.Value.IsPaused = paused;
        Broadcast(Hooks.AppPaused, component => component.OnAppPaused(paused));
    }

    public static void SetFocused(bool focused)
    {
        if (IsFocused == focused) return;
        Current.Value.IsFocused = focused;
        Broadcast(Hooks.AppFocusChanged, component => component.OnAppFocusChanged(focused));
    }

    /// <summary>The host calls it once, before the process ends. What a pause keeps safe is kept now too.</summary>
    public static void TellQuit()
    {
        SetPaused(true);
        Broadcast(Hooks.AppQuit, component => component.OnAppQuit());
    }

    static void Broadcast(Hooks hook, Action<Component> call)
    {
        foreach (var component in Scenes.FindAll<Component>())
        {
            if (!component.Class.Has(hook) || !component.IsActiveAndEnabled) continue;
            try { call(component); }
            catch (Exception error) { Log.Exception(error, component); }
        }
    }
}
