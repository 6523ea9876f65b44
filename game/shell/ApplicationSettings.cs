namespace WrackleGame;

/// <summary>Settings of the program as a whole.</summary>
public class ApplicationSettings : Component
{
    static readonly PerProcess<ApplicationSettings?> Current = new(() => null);

    public static ApplicationSettings? Instance => Current.Value.OrNull();

    public GameVersion Version { get; set; } = new() { Minor = 4, Save = 1 };

    protected override void OnCreated() => Current.Value = this;
}
