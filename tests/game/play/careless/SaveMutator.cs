using System.Collections;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>
/// Changes one thing in a save and makes its hashes right again. Mostly it is one value of one record, and every member of every
/// kind of record is as likely as any other: blind changes of bytes, which it makes too, nearly all land in the sea's debris.
/// </summary>
sealed class SaveMutator
{
    /// <summary>A field of an object, or an element of an array or list.</summary>
    sealed record Place(string Name, Func<object?> Get, Action<object?> Set);

    const int MostOfAKind = 100;

    readonly byte[] _metadata, _world;
    readonly object _records;
    readonly Dictionary<string, List<Place>> _places = [];

    public SaveMutator(byte[] file, string member = "")
    {
        var frame = SaveFrame.Open(new MemoryStream(file));
        (_metadata, _world) = (frame.Metadata, frame.UnpackWorld(file));
        _records = PersistenceLifeCycle.Deserialize(_world);
        FindPlaces(_records, "", new(ReferenceEqualityComparer.Instance), () => { });
        foreach (var other in _places.Keys.Where(name => !name.Contains(member)).ToArray()) _places.Remove(other);
    }

    /// <summary>The same number gives the same file.</summary>
    public (byte[] File, string Change) Mutate(int number)
    {
        var dice = new Dice(number);
        return dice.OneIn(10) ? ChangeAByte(dice) : ChangeAValue(dice);
    }

    /// <summary>With the last such member that has a value, as "BuildablePersistentData.Rotation", changed.</summary>
    public byte[] With<T>(string member, Func<T, T> change)
    {
        var place = _places[member].Last(one => one.Get() is T and not ICollection { Count: 0 });
        return Pack(place, change((T)place.Get()!));
    }

    /// <summary>With the last such member that has the old value.</summary>
    public byte[] With<T>(string member, T old, T value) => Pack(_places[member].Last(one => Equals(one.Get(), old)), value);

    /// <summary>The members that don't hold the same in another save.</summary>
    public List<string> FindDifferences(SaveMutator other) =>
    [
        .. from member in _places.Keys.Union(other._places.Keys)
           let mine = DescribeAll(member)
           let others = other.DescribeAll(member)
           where mine != others
           select $"{member}: {mine} and {others}",
    ];

    string DescribeAll(string member) =>
        string.Join(", ", _places.GetValueOrDefault(member, []).Select(place => Describe(place.Get())));

    (byte[], string) ChangeAByte(Dice dice)
    {
        var (world, at) = (_world.ToArray(), dice.Range(0, _world.Length));
        world[at] ^= (byte)dice.Range(1, 256);
        return (SaveFrame.Pack(_metadata, world), $"byte {at}: {_world[at]} to {world[at]}");
    }

    (byte[], string) ChangeAValue(Dice dice)
    {
        while (true)
        {
            var kin = dice.Pick(_places.Values)!;
            var place = dice.Pick(kin)!;
            var (old, value) = (place.Get(), dice.OneIn(4) ? dice.Pick(kin)!.Get() : Spoil(place, dice));
            if (!Equals(old, value)) return (Pack(place, value), $"{place.Name}: {Describe(old)} to {Describe(value)}");
        }
    }

    static string Describe(object? value) => value switch
    {
        null => "null",
        ICollection list => $"{list.Count} long",
        string text => $"'{text}'",
        _ => value.GetType().IsValueType ? $"{value}" : $"a {value.GetType().Name}",
    };

    byte[] Pack(Place place, object? value)
    {
        var old = place.Get();
        place.Set(value);
        try { return SaveFrame.Pack(_metadata, PersistenceLifeCycle.Serialize(_records)); }
        finally { place.Set(old); }
    }

    static object? Spoil(Place place, Dice dice) => place.Get() switch
    {
        bool flag => !flag,
        int number => dice.Pick([-1, 0, number + 1, number - 1, dice.Range(0, 100), 100_000, int.MaxValue, int.MinValue]),
        float number => dice.Pick([0, -1, -number, number * 10, 1e9f, float.MaxValue, float.NaN, float.NegativeInfinity]),
        Enum choice =>
            dice.OneIn(3) ? Enum.ToObject(choice.GetType(), 99) : dice.Pick(Enum.GetValues(choice.GetType()).Cast<object>()),
        string => dice.Pick([null, "", "<b>{0}"]),
        IList { Count: > 0 } list when !dice.OneIn(4) => Reshuffle(list, dice),
        ValueType value => Activator.CreateInstance(value.GetType()),
        _ => null,
    };

    /// <summary>Empty, without one element, or with one twice.</summary>
    static object Reshuffle(IList list, Dice dice)
    {
        var (elements, at) = (list.Cast<object?>().ToList(), dice.Range(0, list.Count));
        dice.Pick<Action>([elements.Clear, () => elements.RemoveAt(at), () => elements.Add(elements[at])])!();
        var copy = (IList)Activator.CreateInstance(list.GetType(), elements.Count)!;
        foreach (var (index, element) in elements.Index())
            if (copy.IsFixedSize) copy[index] = element;
            else copy.Add(element);
        return copy;
    }

    // A structure is a copy: what changes in it must be written back to where it lies.
    void FindPlaces(object owner, string name, HashSet<object> seen, Action writeBack)
    {
        if (owner is string or Enum or DateTime or IDictionary || owner.GetType().IsPrimitive || !seen.Add(owner)) return;
        foreach (var part in PartsOf(owner, name))
        {
            var place = part with { Set = value => { part.Set(value); writeBack(); } };
            if (!_places.TryGetValue(place.Name, out var kin)) _places[place.Name] = kin = [];
            if (kin.Count < MostOfAKind) kin.Add(place);
            if (place.Get() is { } value)
                FindPlaces(value, place.Name, seen, value is ValueType ? () => place.Set(value) : () => { });
        }
    }

    static IEnumerable<Place> PartsOf(object owner, string name)
    {
        if (owner is IList list)
            return Enumerable.Range(0, list.Count)
                .Select(index => new Place($"{name}[]", () => list[index], value => list[index] = value));
        var type = owner.GetType();
        // Vectors and references are told apart by who holds them.
        var holder = type.IsValueType || type.Name == "Reference"
            ? name
            : type.IsNested ? $"{type.DeclaringType!.Name}.{type.Name}" : type.Name;
        return SavedClass.SavedFields(type).Select(
            field => new Place($"{holder}.{field.Name}", () => field.GetValue(owner), value => field.SetValue(owner, value)));
    }
}
