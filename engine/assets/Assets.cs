using System.Diagnostics.CodeAnalysis;

namespace Keel;

/// <summary>The authored objects by kind and id.</summary>
public static class Assets
{
    static readonly PerProcess<Dictionary<string, List<Asset>>> ByName = new(() => new(StringComparer.Ordinal));

    public static void Register(Asset asset)
    {
        if (!ByName.Value.TryGetValue(asset.Name, out var namesakes)) ByName.Value[asset.Name] = namesakes = [];
        namesakes.Add(asset);
    }

    /// <summary>Nothing is left; whoever still holds one may go on reading it.</summary>
    public static void UnloadAll()
    {
        var unloaded = All<Asset>().ToArray();
        ByName.Value.Clear();
        foreach (var asset in unloaded)
        {
            try { asset.OnUnloaded(); }
            catch (Exception error) { Log.Exception(error, asset); }
        }
    }

    public static T Get<T>(string name) where T : Asset =>
        TryGet<T>(name, out var found) ? found : throw new KeyNotFoundException($"There is no {typeof(T).Name} '{name}'");

    public static bool TryGet<T>(string name, [NotNullWhen(true)] out T? found) where T : Asset
    {
        found = ByName.Value.TryGetValue(name, out var namesakes) ? namesakes.OfType<T>().FirstOrDefault() : null;
        return found is not null;
    }

    public static IEnumerable<T> All<T>() where T : Asset => ByName.Value.Values.SelectMany(namesakes => namesakes).OfType<T>();
}
