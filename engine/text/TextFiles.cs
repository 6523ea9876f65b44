/*
 * Builds the languages and their terms from YAML files in one folder. Read takes codes and names
 * from the list, and ReadTerms merges the files of each language into one dictionary, in the order
 * in which Files yields them. Wrong or duplicate entries are reported to faults and skipped, and
 * reading goes on.
 */
namespace Keel;

/// <summary>
/// Reads the languages: "languages.yaml" lists those that players can choose, "en.yaml" and all files in "en/" hold their terms.
/// </summary>
static class TextFiles
{
    public static List<Language> Read(string folder, ContentFaults faults)
    {
        var languages = new List<Language>();
        var list = Path.Combine(folder, "languages.yaml");
        if (File.Exists(list) && Content.ReadFile(list, faults) is { } map)
            foreach (var (code, name) in map.Entries)
                languages.Add(new(code.Value, name.ToString()!) { Terms = ReadTerms(folder, code.Value, faults) });
        // With the list missing, unreadable or empty, English is read instead, so the result holds
        // at least one language.
        return languages.Count > 0 ? languages : [new("en", "English") { Terms = ReadTerms(folder, "en", faults) }];
    }

    static Dictionary<string, string> ReadTerms(string folder, string code, ContentFaults faults)
    {
        var terms = new Dictionary<string, string>(StringComparer.Ordinal);
        foreach (var file in Files(folder, code))
        {
            if (Content.ReadFile(file, faults) is not { } map) continue;
            foreach (var (term, text) in map.Entries)
            {
                // TryAdd keeps the first text of a term; a later one is only reported.
                if (text is not ContentText translation) faults.Add(text, $"the text of '{term}' expected");
                else if (!terms.TryAdd(term.Value, translation.Value))
                    faults.Add(term, $"there are two texts for '{term}' in '{code}'");
            }
        }
        return terms;
    }

    static IEnumerable<string> Files(string folder, string code)
    {
        var single = Path.Combine(folder, code + ".yaml");
        if (File.Exists(single)) yield return single;
        var many = Path.Combine(folder, code);
        if (!Directory.Exists(many)) yield break;
        var files = Directory.GetFiles(many, "*.yaml", SearchOption.AllDirectories);
        // GetFiles promises no order. Sorting by ordinal makes the same one of two duplicates win
        // on every machine.
        foreach (var file in files.Order(StringComparer.Ordinal)) yield return file;
    }
}
