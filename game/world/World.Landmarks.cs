using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

// Landmarks by what can be done there, and those that the story puts into the world.
public sealed partial class World
{
    /// <summary>Of any kind without a provider; with an event type, only one that has an action of that type.</summary>
    public LandmarkSpawner? GetNearestLandmarkOfType(ILandmarkBehaviourProvider? landmarkType,
        GameEventType requiredLandmarkActionType = GameEventType.None) =>
        Closest(AllLandmarks.Where(landmark => IsOfType(landmark, landmarkType, requiredLandmarkActionType)),
            ShownTownheartPosition);

    /// <summary>From the town, and in a corridor only ahead of it.</summary>
    public bool TryReturnClosestSpawnerWithLandmarkAction<T>([NotNullWhen(true)] out LandmarkSpawner? spawner, float range,
        ScoutingState maximumScouting) where T : LandmarkAction =>
        TryReturnClosestSpawnerWithLandmarkAction<T>(out spawner, TownheartWorldPosition, TownheartMaxX, range, maximumScouting);

    public bool TryReturnClosestSpawnerWithLandmarkAction<T>([NotNullWhen(true)] out LandmarkSpawner? spawner, Vector3 position,
        float minimumX, float range, ScoutingState maximumScouting) where T : LandmarkAction
    {
        var candidates = TilesBetween(minimumX, position.X + range).SelectMany(tile => tile.Landmarks).Where(landmark =>
            !SkipLandmark(landmark, minimumX, maximumScouting)
            && ActionOf<T>(landmark) is not null && !landmark.LandmarkBehaviour!.ReturnIsCompleted());
        spawner = Closest(candidates, position, range);
        return spawner is not null;
    }

    /// <summary>On a free place in a narrative world; in a classic one he joins those who wait at a landmark.</summary>
    public bool SpawnDrifter(ILandmarkPicker landmarkPicker, ActorDescriptor drifterDescriptor, QuestProperties? questToAssign,
        ILandmarkBehaviourProvider? landmarkBehaviourProvider)
    {
        if (TileProperties.GameMode == GameMode.Classic)
            return TryPickRescue(landmarkPicker)
                && landmarkPicker.BestPick!.SetActorDescriptor(drifterDescriptor, questToAssign, null);

        if (!TryReturnDisabledLandmarkSpawner(landmarkPicker)) return false;
        var place = landmarkPicker.BestPick!;
        var provider = landmarkBehaviourProvider ?? TileProperties.ReturnLandmarkBehaviour(place.Region!);
        if (!place.SetActorDescriptor(drifterDescriptor, questToAssign, provider)) return false;
        Announce(place);
        return true;
    }

    public bool SpawnLandmark(ILandmarkPicker landmarkPicker, ILandmarkBehaviourProvider landmarkBehaviourProvider)
    {
        if (TileProperties.GameMode != GameMode.Narrative)
        {
            Log.Error($"A {TileProperties.GameMode} world has no free places for landmarks");
            return false;
        }
        if (!TryReturnDisabledLandmarkSpawner(landmarkPicker)) return false;
        var place = landmarkPicker.BestPick!;
        if (landmarkBehaviourProvider.ReturnLandmarkBehaviour(place.RegionType) is not { } landmark) return false;
        place.SetLandmarkBehaviour(landmark, null);
        Announce(place);
        return true;
    }

    /// <summary>The story has filled a free place. In sight of the town it shows at once, not only after the next move.</summary>
    public void Announce(LandmarkSpawner place)
    {
        if (IsSceneUpToDate)
        {
            place.RepositionRelativeToTownheart(TownheartWorldPosition, TownheartRotation);
            place.Spawn(GameManager.WorldManager!.WorldParent);
        }
        LandmarkNotificationEvent.Spawned(place);
    }

    bool TryPickRescue(ILandmarkPicker picker)
    {
        do
        {
            var found = false;
            foreach (var landmark in TilesBetween(TownheartMaxX, float.MaxValue).SelectMany(tile => tile.Landmarks))
                if (picker.IsBetterPick(landmark) && ActionOf<LandmarkActionRescue>(landmark) is not null)
                    found |= picker.ConfirmBestPick(landmark);
            if (found) return true;
        }
        while (TryForceNextTile(picker));
        return false;
    }

    static bool IsOfType(LandmarkSpawner landmark, ILandmarkBehaviourProvider? provider, GameEventType actionType)
    {
        if (landmark.LandmarkBehaviour is not { } behaviour || provider?.ReturnIsLandmarkBehaviour(behaviour) == false)
            return false;
        return actionType == GameEventType.None
            || (behaviour is ActionsBehaviour actions && actions.ReturnHasLandmarkAction(actionType));
    }

    static T? ActionOf<T>(LandmarkSpawner landmark) where T : LandmarkAction =>
        (landmark.LandmarkBehaviour as ActionsBehaviour)?.Actions.OfType<T>().FirstOrDefault();
}
