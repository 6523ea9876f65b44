namespace WrackleGame;

/// <summary>Only triggers and tiles: the long middle of a run, and what a save without a scenario falls back on.</summary>
public class PrototypeScenario : ScenarioBase
{
    [Serializable]
    public sealed class PersistentData(PrototypeScenario scenario) : PersistentDataBase(scenario)
    {
        public override ScenarioBase? Restore(PrototypeScenario? fallbackScenario)
        {
            if (base.Restore(fallbackScenario) is { } restored) return restored;
            var fallback = fallbackScenario?.GetInstance();
            if (fallback is not null) RestoreQueuedWorldTiles(fallback);
            return fallback;
        }
    }

    public override IScenarioPersistentData GetPersistentData() => new PersistentData(this);

    protected override void OnFirstStart() => WorldTilesProvider.QueueStartTiles();

    protected override void OnStart() => InitializeTriggers();
}
