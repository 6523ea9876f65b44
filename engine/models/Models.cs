namespace Keel;

/// <summary>The running game's models.</summary>
public static class Models
{
    static readonly PerProcess<ModelLibrary?> Opened = new(() => null);

    /// <summary>The host says once where the texts lie.</summary>
    public static void Open(string texts) => Opened.Value = new(texts, Cache.Of("models"));

    /// <summary>Without models a scene runs all the same: tests don't wait for paint.</summary>
    public static bool IsOpen => Opened.Value is not null;

    public static ModelLibrary Library => Opened.Value ?? throw new InvalidOperationException("Models.Open comes first");

    public static Model Get(string name) => Library.Get(name);
}
