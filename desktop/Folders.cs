namespace WrackleDesktop;

/// <summary>Where the system wants a program's files.</summary>
sealed record Folders(string Data, string Cache, string Logs)
{
    const string Name = "wrackle";

    public static Folders Find(string? data)
    {
        if (data is not null) return new(data, Path.Combine(data, "cache"), Path.Combine(data, "logs"));
        if (OperatingSystem.IsWindows())
        {
            var local = Path.Combine(System(Environment.SpecialFolder.LocalApplicationData), "Wrackle");
            var roaming = Path.Combine(System(Environment.SpecialFolder.ApplicationData), "Wrackle");
            return new(roaming, Path.Combine(local, "cache"), Path.Combine(local, "logs"));
        }
        if (OperatingSystem.IsMacOS())
        {
            var library = Path.Combine(System(Environment.SpecialFolder.UserProfile), "Library");
            return new(In("Application Support"), In("Caches"), In("Logs"));

            string In(string folder) => Path.Combine(library, folder, "Wrackle");
        }
        return new(Base("XDG_DATA_HOME", ".local/share"), Base("XDG_CACHE_HOME", ".cache"),
            Base("XDG_STATE_HOME", ".local/state"));
    }

    /// <summary>Relative paths in these variables don't count: that is the rule of the XDG folders.</summary>
    static string Base(string variable, string usual)
    {
        var folder = Environment.GetEnvironmentVariable(variable);
        if (!Path.IsPathRooted(folder)) folder = Path.Combine(System(Environment.SpecialFolder.UserProfile), usual);
        return Path.Combine(folder, Name);
    }

    static string System(Environment.SpecialFolder folder) =>
        Environment.GetFolderPath(folder, Environment.SpecialFolderOption.DoNotVerify);
}
