namespace WrackleGame;

/// <summary>The managers: one of each, on the game manager's own object unless said otherwise.</summary>
public partial class GameManager
{
    static readonly PerProcess<RadioMessagesManager> Radio = new(() => new());
    static readonly PerProcess<GameStatsManager> Stats = new(() => new());
    static readonly PerScene<Dictionary<Type, Component?>> Elsewhere = new(() => []);

    /// <summary>These two outlive scenes.</summary>
    public static RadioMessagesManager RadioMessagesManager => Radio.Value;
    public static GameStatsManager GameStatsManager => Stats.Value;

    [OnlyAlive] public static WorldManager? WorldManager => Own<WorldManager>();
    [OnlyAlive] public static ResourceManager? ResourceManager => Own<ResourceManager>();
    [OnlyAlive] public static TimeManager? TimeManager => Own<TimeManager>();
    [OnlyAlive] public static AgentManager? AgentManager => Own<AgentManager>();
    [OnlyAlive] public static AudioManager? AudioManager => Own<AudioManager>();
    [OnlyAlive] public static PersistenceManager? PersistenceManager => Own<PersistenceManager>();
    [OnlyAlive] public static StoryManager? StoryManager => Own<StoryManager>();
    [OnlyAlive] public static PhysicsManager? PhysicsManager => Own<PhysicsManager>();
    [OnlyAlive] public static GraphManager? GraphManager => Own<GraphManager>();
    [OnlyAlive] public static AnalyticsManager? AnalyticsManager => Own<AnalyticsManager>();
    [OnlyAlive] public static WorldMapManager? WorldMapManager => Own<WorldMapManager>();
    [OnlyAlive] public static TerrainManager? TerrainManager => Own<TerrainManager>();
    [OnlyAlive] public static EffectsManager? EffectsManager => Own<EffectsManager>();
    [OnlyAlive] public static HighlightManager? HighlightManager => Own<HighlightManager>();
    [OnlyAlive] public static UpdateManager? UpdateManager => Own<UpdateManager>();
    [OnlyAlive] public static CursorManager? CursorManager => Own<CursorManager>();
    [OnlyAlive] public static ExpertiseManager? ExpertiseManager => Own<ExpertiseManager>();
    [OnlyAlive] public static SurvivalGuideManager? SurvivalGuideManager => Own<SurvivalGuideManager>();
    [OnlyAlive] public static PrefabManager? PrefabManager => Own<PrefabManager>();
    [OnlyAlive] public static StatsAndAchievementsManager? StatsAndAchievementsManager => Own<StatsAndAchievementsManager>();

    [OnlyAlive] public static UIManager? UIManager => InScene<UIManager>();
    [OnlyAlive] public static Environment? EnvironmentInstance => InScene<Environment>();

    static T? Own<T>() where T : Component => Instance?.Get<T>();

    static T? InScene<T>() where T : Component
    {
        var known = Elsewhere.Value;
        if (!known.TryGetValue(typeof(T), out var found) || !found.Exists())
            known[typeof(T)] = found = Scenes.FindFirst<T>(includeInactive: true);
        return (T?)found;
    }
}
