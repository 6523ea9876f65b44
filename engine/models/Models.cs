namespace Keel;

/// <summary>The running game's models. Their layouts are always there; meshes only once the host has opened them.</summary>
public static class Models
{
    static readonly PerProcess<ModelTexts?> Read = new(() => null);
    static readonly PerProcess<ModelLibrary?> Opened = new(() => null);

    /// <summary>Without meshes a scene runs all the same: tests don't wait for paint.</summary>
    public static bool IsOpen => Opened.Value is not null;

    public static ModelLibrary Library => Opened.Value ?? throw new InvalidOperationException("Models.Open comes first");

    public static IReadOnlyList<ColorSlot> Slots => Texts.Palette.Slots;

    internal static ModelTexts Texts => Read.Value ??= ModelTexts.Of(Path.Combine(Content.Folder, "models"));

    /// <summary>The host says once where the texts lie.</summary>
    public static void Open(string texts)
    {
        Read.Value = ModelTexts.Of(texts);
        Opened.Value = new(Read.Value, Cache.Of("models"));
    }

    public static Model Get(string name) => Library.Get(name);

    public static ModelLayout Layout(string name) => Texts.LayoutOf(name);

    /// <summary>For <see cref="IChecked"/> content that names a model: nothing when there is one of that name.</summary>
    public static IEnumerable<string> FindFaults(string name)
    {
        if (!Texts.Has(name)) yield return $"there is no model '{name}'{Spelling.Suggest(name, Texts.Names)}";
    }
}
