/*
 * Works out from the root types which types a save may hold, and under what names. The constructor
 * admits the types with fixed surrogates, then walks from each root through members and
 * subclasses, making a SavedClass for each type it admits. GraphWriter asks Find for the
 * SavedClass of an object, while GraphReader first turns a stored name into a type with
 * BindToType. Both throw for a type outside the list.
 */
using System.Collections;
using System.Reflection;

namespace WrackleGame;

/// <summary>
/// The closed list of types that a save may hold: the root records, whatever their fields can hold, and every class
/// of the game that derives from an admitted one. A new record joins by being some admitted record's field.
/// </summary>
sealed class SaveTypeBinder
{
    /// <summary>One name for all our libraries, so that a class may move between them and old saves stay readable.</summary>
    public const string Library = "Wrackle";

    /// <summary>
    /// Shared by all binders, so these must keep no state. Surrogates for enums and generic
    /// collections are made on demand in SurrogateOf.
    /// </summary>
    static readonly ISerializationSurrogate[] Surrogates =
    [
        new Vector2SerializationSurrogate(), new Vector3SerializationSurrogate(), new QuaternionSerializationSurrogate(),
        new RectSerializationSurrogate(),
    ];

    /// <summary>
    /// Keyed by the short name from NameOf. A name must mean one type only, as a read has nothing
    /// else to go by.
    /// </summary>
    readonly Dictionary<string, Type> _bindableTypes = [];
    readonly Dictionary<Type, SavedClass> _classes = [];
    readonly Lazy<ILookup<Type, Type>> _subclasses;

    public SaveTypeBinder(params Type[] roots)
    {
        // Runs when the first unsealed type is met, and once only. Roots often share an assembly,
        // and Distinct keeps its classes from being listed twice.
        _subclasses = new(
            () => SubclassesIn(roots.Select(root => root.Assembly).Append(typeof(SaveTypeBinder).Assembly).Distinct()));
        foreach (var surrogate in Surrogates) AddBindableType(surrogate.Type);
        foreach (var root in roots) PopulateBindableTypes(root);
    }

    public IReadOnlyCollection<Type> BindableTypes => _bindableTypes.Values;

    /// <summary>
    /// False means that the type was admitted before, which is what ends the walk in
    /// PopulateBindableTypes.
    /// </summary>
    public bool AddBindableType(Type type)
    {
        if (_classes.ContainsKey(type)) return false;
        var name = NameOf(type);
        // Names leave out the namespace, so two classes called alike in different namespaces
        // collide here, when the binder is made, rather than in a read.
        if (!_bindableTypes.TryAdd(name, type))
            throw new NotSupportedException($"{type} and {_bindableTypes[name]} would bear one name in a save");
        _classes[type] = SurrogateOf(type) is { } surrogate ? new SavedClass(name, type, surrogate) : new SavedClass(name, type);
        return true;
    }

    /// <summary>
    /// The name is only looked up in the closed list; no type is ever loaded by it.
    /// </summary>
    public Type BindToType(string assemblyName, string typeName) =>
        assemblyName == Library && _bindableTypes.TryGetValue(typeName, out var type)
            ? type
            : throw new NotSupportedException($"Unable to bind type '{typeName}' from assembly '{assemblyName}'");

    public SavedClass Find(Type type) =>
        _classes.TryGetValue(type, out var saved) ? saved : throw new NotSupportedException($"{type} is no part of a save");

    public void LogBindableTypes()
    {
        Log.Info($"BindableAssemblies:\r\n{Library}\r\n");
        Log.Info($"BindableTypes:\r\n{string.Concat(_bindableTypes.Keys.Select(name => name + "\r\n"))}");
    }

    void PopulateBindableTypes(Type type)
    {
        while (type.IsArray) type = type.GetElementType()!;
        // Arrays are peeled off before this, so int?[] becomes int? and then int, and ends at the
        // next line as a primitive.
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type == typeof(string) || PrimitiveCodes.Of(type) != PrimitiveCode.None) return;
        if (!CanBeSaved(type)) throw new NotSupportedException($"{type} is used in a save, but is not serialisable");
        // The type is admitted before its members are walked, so that a class which holds its own
        // kind finds itself known and the walk ends.
        if (!AddBindableType(type)) return;

        // This reaches the contents of collections too: a List<T> names a T[] among its members,
        // which leads to T.
        foreach (var member in _classes[type].Members) PopulateBindableTypes(member.Type);
        // Searching all classes takes its time: the facts of a save, which the menu waits for, need none of it.
        if (type.IsSealed) return;
        // A field may hold any class derived from its declared type, so those must be admitted as
        // well. A type without any gives an empty sequence.
        foreach (var subclass in _subclasses.Value[type]) PopulateBindableTypes(subclass);
    }

    /// <summary>
    /// Interfaces and abstract classes need no attribute, as no object is of exactly that type;
    /// SubclassesIn asks it of the concrete classes behind them. A concrete collection passes only
    /// with a surrogate, whatever its attributes.
    /// </summary>
    static bool CanBeSaved(Type type) =>
        type.IsInterface || type.IsAbstract || type.IsEnum || SurrogateOf(type) != null
        || type.IsDefined(typeof(SerializableAttribute), inherit: false) && !typeof(IEnumerable).IsAssignableFrom(type);

    static ISerializationSurrogate? SurrogateOf(Type type)
    {
        if (type.IsEnum) return new EnumSerializationSurrogate(type);
        // Null here means that the type is saved field by field.
        if (!type.IsGenericType) return Surrogates.FirstOrDefault(surrogate => surrogate.Type == type);
        var generic = type.GetGenericTypeDefinition();
        var surrogate =
            generic == typeof(List<>) ? typeof(ListSerializationSurrogate<>)
            : generic == typeof(Dictionary<,>) ? typeof(DictionarySerializationSurrogate<,>)
            : generic == typeof(KeyValuePair<,>) ? typeof(PairSerializationSurrogate<,>)
            : null;
        if (surrogate == null) return null;
        // Closes the surrogate over the collection's own arguments: List<int> gets a
        // ListSerializationSurrogate<int>.
        return (ISerializationSurrogate)Activator.CreateInstance(surrogate.MakeGenericType(type.GenericTypeArguments))!;
    }

    /// <summary>
    /// Lists each type under all its bases and interfaces, so one lookup finds distant descendants
    /// too. Open generic types are left out, as no object can be of one.
    /// </summary>
    static ILookup<Type, Type> SubclassesIn(IEnumerable<Assembly> assemblies) => assemblies
        .SelectMany(assembly => assembly.GetTypes())
        .Where(type => !type.ContainsGenericParameters && (type.IsInterface || type.IsAbstract || IsRecord(type)))
        .SelectMany(type => BasesOf(type).Select(parent => (parent, type)))
        .ToLookup(pair => pair.parent, pair => pair.type);

    static bool IsRecord(Type type) => type.IsDefined(typeof(SerializableAttribute), inherit: false);

    static IEnumerable<Type> BasesOf(Type type)
    {
        foreach (var contract in type.GetInterfaces()) yield return contract;
        for (var parent = type.BaseType; parent != null && parent != typeof(object); parent = parent.BaseType)
            yield return parent;
    }

    /// <summary>
    /// Dictionary&lt;int, Vector2[]&gt; becomes "Dictionary(Int32 Vector2())", and a class nested
    /// in another becomes "Outer.Inner". These names are stored in saves, so changing the scheme or
    /// renaming a class makes older saves unreadable.
    /// </summary>
    static string NameOf(Type type)
    {
        if (type.IsArray) return NameOf(type.GetElementType()!) + "()";
        var name = type.Name.Split('`')[0];
        if (type.IsNested) name = $"{type.DeclaringType!.Name.Split('`')[0]}.{name}";
        return type.IsGenericType ? $"{name}({string.Join(' ', type.GenericTypeArguments.Select(NameOf))})" : name;
    }
}
