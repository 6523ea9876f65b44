namespace WrackleGame;

/// <summary>A new run without lessons: the choice of heart and crew, the opening steps in turn, then the next scenario.</summary>
public sealed class StartingScenario : ScenarioBase
{
    [Serializable]
    public sealed class PersistentData(StartingScenario scenario) : PersistentDataBase(scenario)
    {
        readonly int _triggerIndex = scenario._triggerIndex;

        public override ScenarioBase? Restore(PrototypeScenario? fallbackScenario)
        {
            if (base.Restore(fallbackScenario) is not StartingScenario restored) return null;
            // Step 0 names the town, and a town with a save has its name.
            restored._triggerIndexToRestore = Math.Max(1, _triggerIndex);
            return restored;
        }
    }

    /// <summary>
    /// Talks play one after the other, a lookout's reveal waits for a new region, anything else stops the steps.
    /// </summary>
    [Authored] ScenarioTriggerableBase[] _triggerables = [];

    [Authored] ScenarioBase? _nextScenario;

    /// <summary>A debug run asks nothing: it begins with so many drifters, at this step.</summary>
    [Authored] int _startingDrifterCount = 3, _startingTriggerableIndex = 2;

    int _triggerIndex = -1, _triggerIndexToRestore = -1;
    ScenarioTriggerableBase? _currentTriggerable;

    public override IEnumerable<ScenarioTriggerableBase> Triggerables => _triggerables.Concat(base.Triggerables);

    public override IScenarioPersistentData GetPersistentData() => new PersistentData(this);

    public override void Destroy()
    {
        GameEventDispatcher.RemoveListener(GameEventType.NewGamePanelClosed, OnNewGamePanelClosed);
        GameEventDispatcher.RemoveListener(GameEventType.DialogueEnded, OnTriggerableScoutTowerRevealDialogueEnded);
        base.Destroy();
    }

    protected override void OnFirstStart()
    {
        var run = Session.Profile?.ActiveRun;
        if (run is { IsDebugRun: true } && TryStartDebugRun()) return;
        if (run is { Saves.Count: > 0 }) HandOverTo(_nextScenario);
        else if (Construction.Townheart.Exists())
        {
            // Started without the menu: nothing is left to choose.
            GameManager.AgentManager?.SpawnStartingCrew();
            OnNewGamePanelClosed(null);
        }
        else
        {
            GameEventDispatcher.AddListener(GameEventType.NewGamePanelClosed, OnNewGamePanelClosed);
            GameManager.UIManager?.DisplayPanel(PanelID.GameStart);
        }
    }

    /// <summary>A new crew brings its standing work along.</summary>
    protected override void QueueGlobalProjects()
    {
        if (Restored) base.QueueGlobalProjects();
    }

    protected override void OnStart()
    {
        if (_triggerIndexToRestore >= 0) Trigger(_triggerIndexToRestore);
    }

    protected override void OnRegionEntered(GameEvent? gameEvent)
    {
        base.OnRegionEntered(gameEvent);
        if (gameEvent is null || _currentTriggerable is not TriggerableScoutTowerReveal reveal || !reveal.TryTrigger(null))
            return;
        GameEventDispatcher.RemoveListener(GameEventType.RegionEntered, OnRegionEntered);
        GameEventDispatcher.AddListener(GameEventType.DialogueEnded, OnTriggerableScoutTowerRevealDialogueEnded);
    }

    bool TryStartDebugRun()
    {
        InitializeTriggers();
        SpawnTownheartAndStartingResources();
        if (_startingDrifterCount < 1) return false;
        GameManager.AgentManager?.SpawnStrangers(_startingDrifterCount);
        base.QueueGlobalProjects();
        Trigger(_startingTriggerableIndex);
        return true;
    }

    /// <summary>Steps only move forward; past the last one the next scenario takes over.</summary>
    void Trigger(int index)
    {
        if (_triggerIndex >= index) return;
        _triggerIndex = index;
        _currentTriggerable = _triggerables.GetValueOrNull(index);
        if (_currentTriggerable is null) HandOverTo(_nextScenario);
        if (_currentTriggerable is not TriggerableDialogue dialogue) return;
        // Listening first, since a talk that can't be played ends within the call.
        dialogue.EndOfDialogueEvent.Add(OnEndOfDialogue);
        if (!dialogue.TryTrigger(null)) OnEndOfDialogue(dialogue);
    }

    void TriggerNext() => Trigger(_triggerIndex + 1);

    void OnNewGamePanelClosed(GameEvent? gameEvent)
    {
        GameEventDispatcher.RemoveListener(GameEventType.NewGamePanelClosed, OnNewGamePanelClosed);
        BringCrewAboard();
        TriggerNext();
    }

    void OnEndOfDialogue(TriggerableDialogue dialogue)
    {
        dialogue.EndOfDialogueEvent.Remove(OnEndOfDialogue);
        TriggerNext();
    }

    void OnTriggerableScoutTowerRevealDialogueEnded(GameEvent? gameEvent)
    {
        GameEventDispatcher.RemoveListener(GameEventType.DialogueEnded, OnTriggerableScoutTowerRevealDialogueEnded);
        TriggerNext();
    }
}
