using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>Finds a place in the world for what the story wants to put there. False means that nothing was placed.</summary>
public interface ILandmarkPickerSettings
{
    /// <summary>For settings that measure from a landmark which the quest has placed before.</summary>
    void SetOwningQuest(Quest? quest) { }

    bool CanSpawn() => true;

    bool Spawn([NotNullWhen(true)] out LandmarkSpawner? spawner, ILandmarkBehaviourProvider provider);

    /// <param name="provider">None takes a raft or a camp that suits the region.</param>
    bool SpawnDrifter([NotNullWhen(true)] out LandmarkSpawner? spawner, ActorDescriptor descriptor,
        QuestProperties? questToAssign,
        ILandmarkBehaviourProvider? provider);

    bool Spawn(ILandmarkBehaviourProvider provider) => Spawn(out _, provider);

    bool SpawnDrifter(ActorDescriptor descriptor, QuestProperties? questToAssign, ILandmarkBehaviourProvider? provider) =>
        SpawnDrifter(out _, descriptor, questToAssign, provider);
}

/// <summary>Settings that choose a free place by themselves, without the world's search.</summary>
public abstract class FreePlacePickerSettings : ILandmarkPickerSettings
{
    public virtual void SetOwningQuest(Quest? quest) { }

    public virtual bool CanSpawn() => true;

    public bool Spawn([NotNullWhen(true)] out LandmarkSpawner? spawner, ILandmarkBehaviourProvider provider) =>
        TryFill(out spawner, (_, place) =>
        {
            if (provider.ReturnLandmarkBehaviour(place.RegionType) is { } landmark) place.SetLandmarkBehaviour(landmark, null);
            return place.Enabled;
        });

    public bool SpawnDrifter([NotNullWhen(true)] out LandmarkSpawner? spawner, ActorDescriptor descriptor,
        QuestProperties? questToAssign, ILandmarkBehaviourProvider? provider) =>
        TryFill(out spawner, (world, place) =>
        {
            // Asked first, so that a landmark where nobody can wait doesn't use the place up.
            var landmark = provider?.ReturnLandmarkBehaviour(place.RegionType)
                ?? world.TileProperties.ReturnLandmarkBehaviour(place.Region!);
            return landmark is not null && landmark.ReturnHasLandmarkActionReference<LandmarkActionRescue>()
                && place.SetActorDescriptor(descriptor, questToAssign, landmark);
        });

    protected abstract LandmarkSpawner? Pick(World world);

    protected static List<LandmarkSpawner> ReturnFreePlaces(IEnumerable<IWorldRegion> regions, ScoutingState maximumScoutingState)
    {
        List<LandmarkSpawner> places = [];
        foreach (var region in regions) region.PopulateDisabledLandmarkSpawners(places, maximumScoutingState);
        return places;
    }

    bool TryFill([NotNullWhen(true)] out LandmarkSpawner? spawner, Func<World, LandmarkSpawner, bool> fill)
    {
        spawner = null;
        if (!WorldManager.TryReturnWorld(out var world) || Pick(world) is not { } place || !fill(world, place)) return false;
        world.Announce(spawner = place);
        return true;
    }
}
