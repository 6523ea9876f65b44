namespace WrackleGame;

public interface IScenarioPersistentData
{
    /// <summary>None when the scenario isn't known any more.</summary>
    ScenarioBase? Restore(PrototypeScenario? fallbackScenario);
}

public abstract partial class ScenarioBase
{
    [Serializable]
    public abstract class PersistentDataBase : IScenarioPersistentData
    {
        readonly int _propertiesIndex;
        readonly ScenarioWorldTileProvider.QueuedWorldTilePersistentData[]? _queuedWorldTiles;
        readonly List<long> _triggered = [];
        readonly Dictionary<long, int>? _restingUntil = [];
        readonly Dictionary<long, InterruptedTalk>? _interruptedTalks;

        protected PersistentDataBase(ScenarioBase scenario)
        {
            (_propertiesIndex, _queuedWorldTiles) = (scenario.GetIndex(), scenario._worldTilesProvider.GetPersistentData());
            // Finding them takes longer than all the rest of the story's record.
            foreach (var (id, triggerable) in scenario.TriggerablesWithIds())
            {
                if (triggerable.WasTriggered) _triggered.Add(id);
                if (triggerable.IsResting) _restingUntil.Add(id, triggerable.RestsUntil);
                if (triggerable.GetInterruptedTalk() is { } talk) (_interruptedTalks ??= []).Add(id, talk);
            }
        }

        public virtual ScenarioBase? Restore(PrototypeScenario? fallbackScenario)
        {
            if (!PersistenceManager.TryReturnPropertiesReference<ScenarioBase>(_propertiesIndex, out var definition)) return null;
            var restored = definition.GetInstance();
            restored.Restored = true;
            RestoreQueuedWorldTiles(restored);
            foreach (var (id, triggerable) in restored.TriggerablesWithIds())
            {
                if (_triggered.Contains(id)) triggerable.RestoreWasTriggered();
                if (_restingUntil?.GetValueOrDefault(id) is { } day) triggerable.RestoreRest(day);
                if (_interruptedTalks?.GetValueOrDefault(id) is { } talk) restored._interruptedTalks.Add((triggerable, talk));
            }
            return restored;
        }

        protected void RestoreQueuedWorldTiles(ScenarioBase restored) => restored._worldTilesProvider.Restore(_queuedWorldTiles);
    }

    /// <summary>Regions and buildings have some of their own.</summary>
    static IEnumerable<ScenarioTriggerableBase> TriggerablesOfTheWorld =>
        (GameManager.WorldManager?.World?.AllRegions ?? []).OfType<VoronoiWorldRegion>()
            .SelectMany(region => region.EnterTriggerables)
            .Concat(Scenes.FindAll<OzoneShield>().Select(dome => dome.Triggerable));

    /// <summary>An id is made from what the triggerable does, not from its place, so that saves outlast added rows.</summary>
    IEnumerable<(long Id, ScenarioTriggerableBase Triggerable)> TriggerablesWithIds() =>
        Triggerables.Concat(TriggerablesOfTheWorld).GroupBy(triggerable => triggerable.ToString())
            .SelectMany(alike => alike.Select((triggerable, number) => (HashOf($"{alike.Key} {number}"), triggerable)));

    /// <summary>FNV-1a: the standard library's hash of a text differs from run to run.</summary>
    static long HashOf(string text) =>
        unchecked((long)text.Aggregate(0xcbf29ce484222325, (hash, letter) => (hash ^ letter) * 0x100000001b3));
}
