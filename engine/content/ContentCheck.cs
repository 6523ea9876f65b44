namespace Keel;

/// <summary>Reads all content without using it and says everything that is wrong, missing texts included.</summary>
public static class ContentCheck
{
    public static IReadOnlyList<ContentFault> Run()
    {
        var load = new ContentLoad([]);
        var languages = TextFiles.Read(Path.Combine(Content.Folder, "texts"), load.Faults);
        Content.Read(load, Content.Folder);
        CheckTerms(load, languages);
        return load.Faults.Sorted();
    }

    static void CheckTerms(ContentLoad load, List<Language> languages)
    {
        foreach (var term in load.Terms)
            if (!languages[0].Terms.ContainsKey(term.Value))
                load.Faults.Add(term, $"there is no text '{term}' in '{languages[0].Code}'{Spelling.Suggest(term.Value, languages[0].Terms.Keys)}");
        foreach (var language in languages.Skip(1))
            foreach (var term in languages[0].Terms.Keys.Where(term => !language.Terms.ContainsKey(term)))
                load.Faults.Add(new(Content.NameOf(Path.Combine(Content.Folder, "texts", language.Code + ".yaml")), 1, 1, $"there is no text '{term}'"));
    }
}
