namespace Keel;

/// <summary>Finds what somebody who mistyped a name may have meant.</summary>
static class Spelling
{
    /// <summary>" (did you mean ...?)", or nothing when no known name is near.</summary>
    public static string Suggest(string name, IEnumerable<string> known)
    {
        var most = Math.Max(2, name.Length / 3);
        var near = known.Select(other => (other, distance: Distance(name, other)))
            .Where(pair => pair.distance <= most)
            .OrderBy(pair => pair.distance).ThenBy(pair => pair.other, StringComparer.Ordinal)
            .Take(3).Select(pair => $"'{pair.other}'");
        var list = string.Join(", ", near);
        return list.Length == 0 ? "" : $" (did you mean {list}?)";
    }

    /// <summary>How many letters must be added, taken away or changed.</summary>
    static int Distance(string a, string b)
    {
        if (Math.Abs(a.Length - b.Length) > Math.Max(2, a.Length / 3)) return int.MaxValue;
        var row = new int[b.Length + 1];
        for (var j = 0; j <= b.Length; j++) row[j] = j;
        for (var i = 1; i <= a.Length; i++)
        {
            var diagonal = row[0];
            row[0] = i;
            for (var j = 1; j <= b.Length; j++)
            {
                var changed = diagonal + (char.ToLowerInvariant(a[i - 1]) == char.ToLowerInvariant(b[j - 1]) ? 0 : 1);
                diagonal = row[j];
                row[j] = Math.Min(changed, Math.Min(row[j], row[j - 1]) + 1);
            }
        }
        return row[^1];
    }
}
