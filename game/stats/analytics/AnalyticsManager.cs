/*
 * Turns game events into named usage notes, held in one queue until they are written to the log.
 * Initialize subscribes the handlers and reads the batch interval; each handler builds a
 * UsageEvent and passes it to Queue. OnFrame adds up unscaled time and averages the frame rate,
 * and once the interval is exceeded SendEvents adds a performance note and empties the queue.
 * Before Initialize, or while LogUsage is off, nothing is written and notes only wait.
 */
namespace WrackleGame;

/// <summary>
/// Notes how the game is played. If the player has switched that on, the notes go to the game's log in batches; nothing ever
/// leaves the computer.
/// </summary>
public sealed class AnalyticsManager : SceneBehaviour
{
    public enum BuildableAction { Built = 0, Salvaged = 1, Researched = 2 }

    public enum AgentType { Drifter = 0, Bird = 1 }

    /// <summary>While nothing is sent, older events make way.</summary>
    public const int MostQueuedEvents = 1000;

    readonly GameEventListeners _listeners = new();
    readonly Queue<UsageEvent> _queuedEvents = [];
    bool _initialized;
    float _averageFPS;
    int _performanceFrameQuantity;
    float _currentPooledAnalyticsTime, _pooledAnalyticsMaximumTime;

    bool ReadyToSendEvents => _initialized && Settings.Instance is { GameplayPlayerData.LogUsage: true };

    public void Initialize()
    {
        // Drops earlier subscriptions, so that a second call does not note each event twice.
        _listeners.RemoveAll();
        _listeners.Add(GameEventType.GameStart, SendSessionEvent);
        _listeners.Add<BuildableEvent>(GameEventType.BuildableBuilt,
            news => Track(news.BuildableProperties, BuildableAction.Built));
        _listeners.Add<BuildableEvent>(GameEventType.BuildableSalvaged,
            news => Track(news.BuildableProperties, BuildableAction.Salvaged));
        _listeners.Add<ResearchEvent>(GameEventType.ResearchFinished, TrackBuildableResearched);
        _listeners.Add<MarkerEvent>(GameEventType.MarkerPlaced,
            news => QueueForToday("MarkerPlacement", ("resourceName", news.Marker.MarkerCursorProperties.Name)));
        _listeners.Add(GameEventType.AgentRescue, () => QueueForToday("AgentRescued", ("agentType", AgentType.Drifter)));
        _listeners.Add(GameEventType.BirdRescue, () => QueueForToday("AgentRescued", ("agentType", AgentType.Bird)));
        _listeners.Add(GameEventType.AgentDeath, () => QueueForToday("AgentDied"));
        _listeners.Add(GameEventType.AgentLevelGained, TrackDrifterLeveled);
        _pooledAnalyticsMaximumTime = GameSettings.Instance!.DataSettings.PooledAnalyticsCallIntervalTime;
        _initialized = true;
    }

    protected override void OnFrame()
    {
        // The frame rate below divides by this delta, so a frame of zero length is left out.
        if (!ReadyToSendEvents || Clock.UnscaledDelta <= 0) return;
        _currentPooledAnalyticsTime += Clock.UnscaledDelta;
        // A running mean that needs no list of frames: each one moves the average by its
        // difference divided by the frame count. With 60 and then 30 FPS it goes to 60, then to 60
        // + (30 - 60) / 2 = 45.
        _averageFPS += (1 / Clock.UnscaledDelta - _averageFPS) / ++_performanceFrameQuantity;
        if (_currentPooledAnalyticsTime <= _pooledAnalyticsMaximumTime) return;
        SendEvents();
        (_currentPooledAnalyticsTime, _averageFPS, _performanceFrameQuantity) = (0, 0, 0);
    }

    protected override void OnDestroyed()
    {
        _listeners.RemoveAll();
        // Comes before _initialized is cleared, because ReadyToSendEvents would be false
        // afterwards and the last batch would be lost.
        if (ReadyToSendEvents) SendEvents();
        _initialized = false;
    }

    public void SendSessionEvent()
    {
        if (GameManager.Instance is { IntroScene: true }) return;
        var version = ApplicationSettings.Instance?.Version ?? default;
        Queue(new("SessionInfo", ("majorVersion", version.Major), ("minorVersion", version.Minor),
            ("patchVersion", version.Patch),
            ("additionalVersionModifiers", version.AdditionalModifiers ?? ""), ("saveVersion", version.Save),
            ("tileProperties", WorldManager.TileProperties?.Name ?? "Unknown")));
    }

    void Track(BuildableProperties building, BuildableAction action) =>
        QueueForToday("BuildableAction", ("buildableName", building.AssetName), ("buildableAction", action));

    void TrackBuildableResearched(ResearchEvent finished)
    {
        // One node may unlock several buildables, and each gets its own note; unlockables of other
        // kinds are passed over.
        foreach (var building in finished.Research.TechTreeNode.Unlockables.OfType<BuildableProperties>())
            Track(building, BuildableAction.Researched);
    }

    // The event names nobody, so the note gives the town's highest level.
    void TrackDrifterLeveled() => QueueForToday("DrifterLeveled",
        ("level", Community.PlayerCommunity?.Agents.Max(drifter => (int?)drifter.Attributes.Level) ?? 0));

    void QueueForToday(string name, params (string, object)[] parameters) =>
        Queue(new(name, [("day", TimeManager.DayCount), .. parameters]));

    void Queue(UsageEvent usage)
    {
        _queuedEvents.Enqueue(usage);
        // With sending off, the 1001st note pushes out the oldest. With sending on, the queue may
        // pass the limit until the next batch empties it.
        if (_queuedEvents.Count > MostQueuedEvents && !ReadyToSendEvents) _queuedEvents.Dequeue();
    }

    void SendEvents()
    {
        // Queued behind the waiting notes, so it closes the batch it describes.
        Queue(new("Performance", ("fps", _averageFPS)));
        while (_queuedEvents.TryDequeue(out var usage)) Log.Info($"Usage: {usage}");
    }
}
