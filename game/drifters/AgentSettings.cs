/*
 * Gives access to the authored properties of each kind of creature and to the icons used above
 * them. Initialize passes the call on to the listed actors, and the generic lookups search the
 * same list by class, or by class and actor type. GetActorProperties is the lookup that logs a
 * miss, while the Try versions only return false.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>The kinds of creatures, and the signs shown above them.</summary>
public sealed class AgentSettings : Asset
{
    /// <summary>
    /// The order matters when entries overlap, and an entry of a derived class matches its base
    /// class too. If A and then B share a class and an actor type, the lookup by class finds A and
    /// the one with the type finds B.
    /// </summary>
    [Authored] ActorProperties[] _actors = [];
    [Authored] IconProperties _warningIconProperties = null!;
    [Authored] IconProperties _noHousingIconProperties = null!;
    [Authored] IconProperties _idlingIconProperties = null!;
    [Authored] IconProperties _drifterMortalDangerIconProperties = null!;
    /// <summary>
    /// The gull icons may be left unset, unlike the four above, so their readers must reckon with
    /// null.
    /// </summary>
    [Authored] IconProperties? _seagullIdleIconProperties;
    [Authored] IconProperties? _seagullEatingIconProperties;
    [Authored] IconProperties? _seagullSalvagingIconProperties;
    [Authored] IconProperties? _seagullSleepingIconProperties;
    [Authored] IconProperties? _seagullMovingIconProperties;
    [Authored] IconProperties? _seagullHungryIconProperties;
    [Authored] IconProperties? _seagullHappyIconProperties;
    [Authored] IconProperties? _seagullNormalIconProperties;
    [Authored] IconProperties? _seagullUnhappyIconProperties;

    public IconProperties WarningIconProperties => _warningIconProperties;
    public IconProperties NoHousingIconProperties => _noHousingIconProperties;
    public IconProperties IdlingIconProperties => _idlingIconProperties;
    public IconProperties DrifterMortalDangerIconProperties => _drifterMortalDangerIconProperties;
    public IconProperties? SeagullIdleIconProperties => _seagullIdleIconProperties;
    public IconProperties? SeagullEatingIconProperties => _seagullEatingIconProperties;
    public IconProperties? SeagullSalvagingIconProperties => _seagullSalvagingIconProperties;
    public IconProperties? SeagullSleepingIconProperties => _seagullSleepingIconProperties;
    public IconProperties? SeagullMovingIconProperties => _seagullMovingIconProperties;
    public IconProperties? SeagullHungryIconProperties => _seagullHungryIconProperties;
    public IconProperties? SeagullHappyIconProperties => _seagullHappyIconProperties;
    public IconProperties? SeagullNormalIconProperties => _seagullNormalIconProperties;
    public IconProperties? SeagullUnhappyIconProperties => _seagullUnhappyIconProperties;

    public void Initialize()
    {
        // Calls each entry without a null check, so the list must have no empty places.
        foreach (var actor in _actors) actor.Initialize();
    }

    public T? GetActorProperties<T>() where T : ActorProperties
    {
        // A miss is logged but doesn't throw: the caller still gets null and must deal with it.
        if (!TryGetActorProperties<T>(out var properties))
            Log.Error(
                $"Unable to find ActorProperties of Type '{typeof(T).Name}'. " +
                "Add an ActorProperties for this Type to AgentSettings!");
        return properties;
    }

    /// <summary>The first of that class.</summary>
    public bool TryGetActorProperties<T>([NotNullWhen(true)] out T? properties) where T : ActorProperties =>
        (properties = _actors.OfType<T>().FirstOrDefault()) is not null;

    /// <summary>The last of that class and type.</summary>
    public bool TryGetActorProperties<T>([NotNullWhen(true)] out T? properties, ActorType actorType) where T : ActorProperties =>
        (properties = _actors.OfType<T>().LastOrDefault(actor => actor.ActorType == actorType)) is not null;
}
