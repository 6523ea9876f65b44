using System.Collections;

namespace Keel;

/// <summary>For content checks that look for something wherever an asset may hold it.</summary>
public static class AuthoredRecords
{
    /// <summary>The asset and all records that are written inside it, however deep; not the assets that it refers to.</summary>
    public static IEnumerable<object> Within(Asset asset) => WithFields(asset);

    static IEnumerable<object> WithFields(object owner) =>
        AuthoredClass.Of(owner.GetType()).Fields.SelectMany(field => Within(field.Info.GetValue(owner))).Prepend(owner);

    static IEnumerable<object> Within(object? value) => value switch
    {
        null or Asset or IAlive => [],
        IDictionary map => map.Values.Cast<object?>().SelectMany(Within),
        IList list => list.Cast<object?>().SelectMany(Within),
        _ => WithFields(value),
    };
}
