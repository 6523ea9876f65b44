using System.Numerics;

namespace Keel;

/// <summary>
/// A moving part as written: at (the pivot, seen from the parent), parent, items. With "mirror: true" a part "arm_left"
/// also gives "arm_right", hanging on the mirrored parent where there is one.
/// </summary>
sealed record PartText(string Name, int Parent, Vector3 Pivot, Vector3 Middle, ModelItem[] Items, bool IsMirrored)
{
    /// <summary>The name under which the text has it: for a mirrored part that of its twin.</summary>
    public string WrittenName => IsMirrored ? Name.Replace("right", "left", StringComparison.Ordinal) : Name;

    public static List<PartText> ReadAll(ModelItem? texts)
    {
        var parts = new List<PartText>();
        foreach (var name in texts?.Names ?? [])
        {
            var text = texts!.Item(name)!;
            var items = text.Items("items");
            var pivot = text.Vector("at");
            var parent = text.Text("parent");
            if (parent != "" && !Has(parent)) throw text.Fault($"no part '{parent}' stands above this one", "parent");

            Add(name, parent, pivot, false);
            var otherParent = Has(Other(parent)) ? Other(parent) : parent;
            if (text.Flag("mirror")) Add(Other(name), otherParent, pivot with { X = -pivot.X }, true);
            text.RefuseWhatWasNotAsked();

            void Add(string partName, string parentName, Vector3 at, bool mirrored)
            {
                var above = parts.FindIndex(part => part.Name == parentName);
                parts.Add(new(partName, above, at, (above < 0 ? Vector3.Zero : parts[above].Middle) + at, items, mirrored));
            }
        }
        return parts;

        bool Has(string part) => parts.Exists(other => other.Name == part);
    }

    public static string Other(string name) => name.Replace("left", "right", StringComparison.Ordinal);
}
