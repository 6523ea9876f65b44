using System.Collections.Concurrent;
using System.Reflection;
using System.Text.Json;

namespace Keel;

/// <summary>A field as content names it: "_maxPlaces" is "maxPlaces".</summary>
sealed record AuthoredField(string Name, FieldInfo Info, bool IsRequired)
{
    public Type Type => Info.FieldType;

    public bool CanBeNull { get; } = !Info.FieldType.IsValueType || Nullable.GetUnderlyingType(Info.FieldType) is not null;

    public LimitAttribute? Limit { get; } = Info.GetCustomAttribute<LimitAttribute>();

    public string? Default { get; } = Info.GetCustomAttribute<AuthoredAttribute>()?.Default;
}

/// <summary>What content may say about a class, in the order of declaration, base classes first.</summary>
sealed class AuthoredClass
{
    static readonly ConcurrentDictionary<Type, AuthoredClass> Known = [];

    const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    readonly Dictionary<string, AuthoredField> _byName = [];

    AuthoredClass(Type type)
    {
        var nullability = new NullabilityInfoContext();
        foreach (var info in FieldCopier.AuthoredFields(type))
        {
            var isRequired = !info.FieldType.IsValueType && nullability.Create(info).ReadState != NullabilityState.Nullable;
            var field = new AuthoredField(NameOf(info), info, isRequired);
            if (!_byName.TryAdd(field.Name, field))
                throw new InvalidOperationException($"{type.Name} has two authored fields '{field.Name}': rename one");
            Fields.Add(field);
            if (info.GetCustomAttribute<AuthoredAttribute>()!.TakesTheRest) Rest = field;
        }
        IsMixed = ContentKinds.IsMixed(type);
        CanBeMade = type.IsValueType || type.GetConstructor(Own, []) is not null;
        Transform = type.GetCustomAttribute<NeedsTransformAttribute>()?.Type;
    }

    public List<AuthoredField> Fields { get; } = [];

    /// <summary>The field that takes what no other one does.</summary>
    public AuthoredField? Rest { get; }

    /// <summary>Whether a value must or may say which kind it is.</summary>
    public bool IsMixed { get; }

    public bool CanBeMade { get; }

    /// <summary>The kind of transform that its objects need.</summary>
    public Type? Transform { get; }

    public static AuthoredClass Of(Type type) => Known.GetOrAdd(type, type => new(type));

    public AuthoredField? Find(string name) => _byName.GetValueOrDefault(name);

    static string NameOf(FieldInfo info)
    {
        if (info.GetCustomAttribute<AuthoredAttribute>()!.Name is { } given) return given;
        var name = info.Name;
        // The field behind a property bears its name in angle brackets.
        if (name[0] == '<') name = name[1..name.IndexOf('>')];
        return JsonNamingPolicy.CamelCase.ConvertName(name.TrimStart('_'));
    }
}
