namespace Keel;

public enum FontKind { Text, Bold, Heading }

/// <summary>
/// The game's fonts. A letter that one lacks comes from the next; the large Chinese font opens when a text first needs it.
/// </summary>
public static class Fonts
{
    static readonly Lazy<FontFace> Text = Open("Nunito-Bold.ttf"), Bold = Open("Nunito-ExtraBold.ttf"),
        Heading = Open("LilitaOne.ttf"), Chinese = Open("NotoSansSC-Bold.ttf");

    static readonly Lazy<FontFace>[][] Chains = [[Text, Chinese], [Bold, Chinese], [Heading, Bold, Chinese]];

    /// <summary>
    /// Opens the usual fonts and measures their letters. The first one takes long, since the painting library looks through all
    /// fonts of the system before it: best done beside the rest of the start.
    /// </summary>
    public static void Prepare()
    {
        foreach (var chain in Chains) _ = chain[0].Value.Has('a');
    }

    /// <summary>The font that decides how high a line is.</summary>
    public static FontFace Main(FontKind kind) => Chains[(int)kind][0].Value;

    /// <summary>The first font with that letter; the main one shows its sign for a missing letter.</summary>
    public static FontFace For(FontKind kind, int letter)
    {
        foreach (var face in Chains[(int)kind])
            if (face.Value.Has(letter)) return face.Value;
        return Main(kind);
    }

    public static bool CanWrite(string text) =>
        text.EnumerateRunes().All(static letter => For(FontKind.Text, letter.Value).Has(letter.Value));

    // Asked again after a failure: the content folder may have been another one.
    static Lazy<FontFace> Open(string file) =>
        new(() => new(Path.Combine(Content.Folder, "fonts", file)), LazyThreadSafetyMode.PublicationOnly);
}
