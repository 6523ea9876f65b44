namespace Keel;

/// <summary>Reads all content without using it and says everything that is wrong, missing texts included.</summary>
public static class ContentCheck
{
    public static IReadOnlyList<ContentFault> Run()
    {
        var load = new ContentLoad([]) { ChecksAll = true };
        var languages = TextFiles.Read(Path.Combine(Content.Folder, "texts"), load.Faults);
        Content.Read(load, Content.Folder);
        foreach (var fault in MissingTexts(load, languages)) load.Faults.Add(fault);
        return load.Faults.Sorted();
    }

    /// <summary>Terms that content names and the first language lacks, and those that other languages lack.</summary>
    internal static IEnumerable<ContentFault> MissingTexts(ContentLoad load, List<Language> languages)
    {
        var (first, others) = (languages[0], languages.Skip(1));
        foreach (var term in load.Terms.Where(term => !first.Terms.ContainsKey(term.Value)))
            yield return new(term.File, term.Line, term.Column,
                $"there is no text '{term}' in '{first.Code}'{Spelling.Suggest(term.Value, first.Terms.Keys)}");
        foreach (var language in others)
        {
            var file = Content.NameOf(Path.Combine(Content.Folder, "texts", language.Code + ".yaml"));
            foreach (var term in first.Terms.Keys.Where(term => !language.Terms.ContainsKey(term)))
                yield return new(file, 1, 1, $"there is no text '{term}'");
        }
    }
}
