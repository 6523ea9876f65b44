using System.Diagnostics.CodeAnalysis;
using System.Numerics;

namespace WrackleGame;

/// <summary>
/// Directs one phase of a run's story: it sets the run up, chooses the tiles ahead and arms its triggers. The story manager runs
/// a copy of one at a time.
/// </summary>
public abstract partial class ScenarioBase : PersistentProperties
{
    const float CrewRowOffset = 4, CrewRowGap = 3;

    /// <summary>Takes over when a save that was made with this one is loaded.</summary>
    [Authored] ScenarioBase? _successor;

    [Authored] ScenarioWorldTileProvider _worldTilesProvider = new();

    /// <summary>They go on listening when the scenario is replaced, until the scene ends.</summary>
    [Authored] IScenarioTrigger[] _triggers = [];

    /// <summary>Of the save from which it comes.</summary>
    readonly List<(ScenarioTriggerableBase Asker, InterruptedTalk Talk)> _interruptedTalks = [];

    public override Types Type => Types.Scenario;

    public bool Restored { get; private set; }

    public ScenarioWorldTileProvider WorldTilesProvider => _worldTilesProvider;

    /// <summary>All that it may ever do, in the order of the content.</summary>
    public virtual IEnumerable<ScenarioTriggerableBase> Triggerables => _triggers.SelectMany(trigger => trigger.Triggerables);

    public new ScenarioBase GetInstance() => (ScenarioBase)base.GetInstance();

    public bool TryGetSuccessor([NotNullWhen(true)] out ScenarioBase? successor) => (successor = _successor) is not null;

    public void Start()
    {
        GameManager.WorldManager?.World?.SetWorldTileProvider(_worldTilesProvider);
        OnRegionEntered(null);
        GameEventDispatcher.AddListener(GameEventType.RegionEntered, OnRegionEntered);
        if (!Restored) OnFirstStart();
        QueueGlobalProjects();
        foreach (var (asker, talk) in _interruptedTalks)
            // A region that was entered anew by the load has asked already.
            if (asker.GetInterruptedTalk() is null) asker.Resume(talk);
        OnStart();
    }

    public virtual void Destroy() => GameEventDispatcher.RemoveListener(GameEventType.RegionEntered, OnRegionEntered);

    public void QueueWorldTile(TileGeneratorBase worldTile, int indexOffset, int minimumIndex) =>
        _worldTilesProvider.QueueWorldTile(worldTile, indexOffset, minimumIndex);

    public abstract IScenarioPersistentData GetPersistentData();

    public static void SpawnTownheartAndStartingResources()
    {
        if (Construction.Townheart.Exists()) return;
        Townheart.SetUpChosen();
    }

    protected virtual void OnFirstStart() { }

    protected abstract void OnStart();

    protected virtual void QueueGlobalProjects() =>
        Community.PlayerCommunity?.QueueGlobalProjects(GameSettings.Instance!.ProjectSettings);

    /// <summary>The town hears of the lookout in its region.</summary>
    /// <param name="gameEvent">None for the region in which the scenario starts.</param>
    protected virtual void OnRegionEntered(GameEvent? gameEvent)
    {
        if (WorldManager.TryReturnCurrentRegion(out var region) && region.TryReturnScoutingLandmark(out var lookout))
            lookout.RaiseScoutingState(ScoutingState.Rumored);
    }

    protected void InitializeTriggers()
    {
        foreach (var trigger in _triggers) trigger.Initialize();
    }

    /// <summary>Time stands during the opening talk, which the crew would otherwise spend in the water.</summary>
    protected static void BringCrewAboard()
    {
        if (Construction.Townheart.OrNull() is not { } heart || Community.PlayerCommunity is not { } town) return;
        foreach (var (index, drifter) in town.Agents.Index())
        {
            // Each takes the nearest place on deck: in a row on the side that faces the first view, not behind the sail.
            drifter.Transform.Position = heart.Transform.Position + new Vector3(CrewRowOffset, 0, (index - 1) * CrewRowGap);
            heart.Target.AttachNavigator(drifter.ReturnNavigator());
        }
    }

    protected static void HandOverTo(ScenarioBase? next)
    {
        if (next is null) Log.Error("Unable to start next scenario because its is NULL");
        else StoryManager.StartScenario(next);
    }
}
