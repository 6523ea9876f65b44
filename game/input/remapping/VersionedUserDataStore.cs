namespace WrackleGame;

/// <summary>
/// Keeps the keys that the player chose. When the game's own keys have changed since, it goes back to them once: old choices
/// would hide new actions.
/// </summary>
[Order(-950)]
public sealed class VersionedUserDataStore : Component
{
    public const string KEY = "CtlmapUserDataStore_Version";
    const string Bindings = "CtlmapUserDataStore_Bindings";

    static readonly PerProcess<bool> Reset = new(() => false);

    [Authored] int _version;
    [Authored] bool _ignoreVersioning;

    /// <summary>The player's keys were given up in this run.</summary>
    public static bool HasBeenReset => Reset.Value;

    public static void Save()
    {
        Preferences.Set(Bindings, InputRemapper.Current.Write());
        Preferences.Flush();
    }

    protected override void OnCreated()
    {
        if (_ignoreVersioning || Preferences.GetInt(KEY, -1) == _version)
            InputRemapper.Current.Read(Preferences.GetString(Bindings));
        else
        {
            Preferences.Set(KEY, _version);
            InputRemapper.Current.RestoreDefaults();
            Save();
            Reset.Value = true;
        }
        InputRemapper.Current.Changed.Add(Save);
    }

    protected override void OnDestroyed() => InputRemapper.Current.Changed.Remove(Save);
}
