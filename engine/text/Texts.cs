using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Text;

namespace Keel;

/// <summary>What the game says, in the player's language.</summary>
public static class Texts
{
    sealed class State
    {
        public List<Language> Languages = [new("en", "English")];
        public int Current;
        public string Variant = "";
        /// <summary>Of the current language, with what the variant says otherwise.</summary>
        public Dictionary<string, string> Terms = [];
        public readonly List<ITextParameters> Providers = [];
        public readonly CultureInfo SystemCulture = CultureInfo.CurrentCulture;
    }

    static readonly PerProcess<State> Now = new(() => new());

    /// <summary>Whoever shows a text writes it anew.</summary>
    public static readonly PerProcess<Signal> LanguageChanged = new(() => new());

    /// <summary>Those that players can choose, in their order.</summary>
    public static IReadOnlyList<Language> Languages => Now.Value.Languages;

    /// <summary>The current one. Setting it reaches every visible text inside the call.</summary>
    public static Language Language
    {
        get => Now.Value.Languages[Now.Value.Current];
        set
        {
            var index = Now.Value.Languages.IndexOf(value);
            if (index < 0) throw new ArgumentException($"{value.Name} isn't among the languages of the game");
            if (index == Now.Value.Current) return;
            Now.Value.Current = index;
            TellLanguage();
        }
    }

    /// <summary>How the player's system writes dates: perhaps with signs that the game's letters lack.</summary>
    public static CultureInfo SystemCulture => Now.Value.SystemCulture;

    /// <summary>
    /// Some players need other words: while this is "_Pad", what stands under "Hint_Pad" is said wherever "Hint" is asked for.
    /// Setting it reaches every visible text, for the buttons that they name may be others now.
    /// </summary>
    public static string Variant
    {
        get => Now.Value.Variant;
        set
        {
            Now.Value.Variant = value;
            CollectTerms();
            LanguageChanged.Value.Raise();
        }
    }

    public static bool TrySetLanguage(string code)
    {
        if (Now.Value.Languages.Find(language => language.Code == code) is not { } found) return false;
        Language = found;
        return true;
    }

    public static bool Has(string term) => Now.Value.Terms.ContainsKey(term);

    /// <summary>The bare translation, parameters not filled in.</summary>
    public static bool TryFind(string term, [NotNullWhen(true)] out string? translation) =>
        Now.Value.Terms.TryGetValue(term, out translation);

    /// <summary>
    /// The translation with its parameters filled in, first by the components on and above the object that shows it. A missing
    /// term shows its name.
    /// </summary>
    public static string Get(string term, SceneObject? shownBy = null) =>
        TryFind(term, out var translation) ? Fill(translation, shownBy) : term;

    /// <summary>The bare translation in the language of that name, whichever is chosen; none when it lacks the term.</summary>
    public static string? GetIn(string languageName, string term) =>
        Now.Value.Languages.Find(language => language.Name == languageName)?.Terms.GetValueOrDefault(term);

    /// <summary>Asked in the order of adding; the first answer counts.</summary>
    public static void AddProvider(ITextParameters provider)
    {
        if (!Now.Value.Providers.Contains(provider)) Now.Value.Providers.Add(provider);
    }

    public static void RemoveProvider(ITextParameters provider) => Now.Value.Providers.Remove(provider);

    /// <summary>Fills in the parameters of any text. What nobody knows stays as it is.</summary>
    public static string Fill(string text, SceneObject? shownBy = null)
    {
        var open = text.IndexOf('{');
        if (open < 0) return text;
        var filled = new StringBuilder();
        var done = 0;
        for (; open >= 0; open = text.IndexOf('{', done))
        {
            var close = text.IndexOf('}', open);
            if (close < 0) break;
            filled.Append(text, done, open - done);
            filled.Append(Ask(text[(open + 1)..close], shownBy) ?? text[open..(close + 1)]);
            done = close + 1;
        }
        return filled.Append(text, done, text.Length - done).ToString();
    }

    static string? Ask(string name, SceneObject? shownBy)
    {
        for (var at = shownBy.OrNull()?.Transform; at.Exists(); at = at.Parent)
            foreach (var component in at.SceneObject.Components)
                if (component is ITextParameters own && Answer(own, name) is { } answer) return answer;
        foreach (var provider in Now.Value.Providers)
            if (Answer(provider, name) is { } answer) return answer;
        return null;
    }

    // An answer may itself be a term, as the name of an item.
    static string? Answer(ITextParameters provider, string name)
    {
        if (provider is IAlive { IsAlive: false } || provider.GetParameterValue(name) is not { } answer) return null;
        return TryFind(answer, out var translation) ? translation : answer;
    }

    /// <summary>Replaces the list of languages; the current one stays chosen if it is among them.</summary>
    public static void Use(List<Language> languages)
    {
        var code = Language.Code;
        Now.Value.Languages = languages;
        Now.Value.Current = Math.Max(0, languages.FindIndex(language => language.Code == code));
        TellLanguage();
    }

    static void TellLanguage()
    {
        // Numbers follow the game's language too, not the computer's, whose signs the game's letters may lack.
        CultureInfo.DefaultThreadCurrentCulture = Language.Culture;
        CollectTerms();
        LanguageChanged.Value.Raise();
    }

    static void CollectTerms()
    {
        var (own, variant) = (Language.Terms, Variant);
        Now.Value.Terms = own;
        if (variant == "") return;
        Now.Value.Terms = new(own);
        foreach (var (term, translation) in own)
            if (term.EndsWith(variant, StringComparison.Ordinal)) Now.Value.Terms[term[..^variant.Length]] = translation;
    }
}
