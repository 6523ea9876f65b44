using System.Collections.Concurrent;
using System.Reflection;

namespace Keel;

/// <summary>
/// The closed list of classes that content may name: those of Keel and of what is built on it. A nested class can also be
/// named with its outer one, as in "Outer.Inner".
/// </summary>
static class ContentKinds
{
    static readonly Lazy<Type[]> Known = new(() =>
        [.. Assemblies().SelectMany(assembly => assembly.GetTypes()).Where(MayBeMade)]);

    static readonly Lazy<ILookup<string, Type>> Enumerations = new(() =>
        Assemblies().SelectMany(assembly => assembly.GetTypes()).Where(type => type.IsEnum).ToLookup(FullName));

    static readonly ConcurrentDictionary<Type, Dictionary<string, List<Type>>> ByBase = [];

    /// <summary>The class of that name that is a T, or a fault that names the nearest ones.</summary>
    public static Type? Find(Type wanted, ContentText name, ContentFaults faults)
    {
        var kinds = Of(wanted);
        if (!kinds.TryGetValue(name.Value, out var found))
            faults.Add(name, $"there is no {wanted.Name} '{name}'{Spelling.Suggest(name.Value, kinds.Keys)}");
        else if (found.Count > 1)
            faults.Add(name, $"several classes are called '{name}': {string.Join(", ", found.Select(FullName))}");
        else return found[0];
        return null;
    }

    /// <summary>A nested one is named with its outer class.</summary>
    public static Type? FindEnumeration(string name) => Enumerations.Value[name].FirstOrDefault();

    public static bool Has(Type wanted, string name) => Of(wanted).ContainsKey(name);

    /// <summary>Whether a value of this type must or may say which kind it is.</summary>
    public static bool IsMixed(Type type) =>
        type.IsAbstract || !type.IsSealed && Of(type).Values.Any(namesakes => namesakes.Any(kind => kind != type));

    public static Dictionary<string, List<Type>> Of(Type wanted) => ByBase.GetOrAdd(wanted, wanted =>
    {
        var kinds = new Dictionary<string, List<Type>>();
        foreach (var type in Known.Value.Where(wanted.IsAssignableFrom).OrderBy(type => type.IsNested))
        {
            if (type.IsNested) Add(kinds, FullName(type), type);
            // The short name belongs to the class that stands alone, if there is one.
            if (!type.IsNested || !kinds.TryGetValue(type.Name, out var first) || first[0].IsNested) Add(kinds, type.Name, type);
        }
        return kinds;
    });

    static void Add(Dictionary<string, List<Type>> kinds, string name, Type type)
    {
        if (!kinds.TryGetValue(name, out var list)) kinds[name] = list = [];
        list.Add(type);
    }

    static string FullName(Type type) => type.IsNested ? $"{type.DeclaringType!.Name}.{type.Name}" : type.Name;

    static bool MayBeMade(Type type) => type is { IsAbstract: false, IsClass: true, ContainsGenericParameters: false };

    // The game's assembly may not have been needed yet when its content is read: follow the references of those that have.
    static IEnumerable<Assembly> Assemblies()
    {
        var keel = typeof(ContentKinds).Assembly;
        var found = new HashSet<Assembly> { keel };
        var open = new Queue<Assembly>(AppDomain.CurrentDomain.GetAssemblies().Where(assembly => References(assembly, keel)));
        while (open.TryDequeue(out var assembly))
        {
            if (!found.Add(assembly)) continue;
            foreach (var name in assembly.GetReferencedAssemblies())
                if (!IsForeign(name) && Assembly.Load(name) is var next && References(next, keel)) open.Enqueue(next);
        }
        return found;
    }

    static bool IsForeign(AssemblyName name) => name.Name is not { } text || text.StartsWith("System", StringComparison.Ordinal)
        || text.StartsWith("Microsoft", StringComparison.Ordinal);

    static bool References(Assembly assembly, Assembly other) =>
        assembly.GetReferencedAssemblies().Any(name => name.Name == other.GetName().Name);
}
