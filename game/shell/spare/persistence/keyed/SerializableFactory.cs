/*
 * Maps each serialization marker to an object that creates the class behind it, so that a marker
 * alone is enough to get a new instance. RegisterInstantiator fills the table and has to run
 * before ReturnInstance. A lookup while nothing is registered throws; an unknown marker is only
 * logged and gives null.
 */
namespace WrackleGame;

public interface ISerializableInstantiator
{
    SerializableBase Instantiate();
}

public sealed class SerializableInstantiator<T> : ISerializableInstantiator where T : SerializableBase, new()
{
    public SerializableBase Instantiate() => new T();
}

/// <summary>Knows which class stands behind a marker.</summary>
public static class SerializableFactory
{
    static readonly PerProcess<Dictionary<SerializationMarkers, ISerializableInstantiator>?> Instantiators = new(() => null);

    public static void RegisterInstantiator<T>() where T : SerializableBase, new()
    {
        var known = Instantiators.Value ??= [];
        // An instance is made just to read its marker. On a duplicate the first registration
        // stays, also when the same class comes twice.
        if (!known.TryAdd(new T().Marker, new SerializableInstantiator<T>()))
            Log.Error(
                $"SerialiableInstantiators {typeof(T).Name} and {known[new T().Marker]} have duplicate serialization markers");
    }

    public static SerializableBase? ReturnInstance(SerializationMarkers marker)
    {
        if (Instantiators.Value is not { } known)
            throw new InvalidOperationException("No serialiable instantiators have been registered with the SerialiableFactory.");
        if (known.TryGetValue(marker, out var instantiator)) return instantiator.Instantiate();
        Log.Error($"No serializable instantiator found for serialization marker ({marker})!");
        return null;
    }
}
