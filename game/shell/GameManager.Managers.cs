/*
 * Gives static access to the managers of the running game. While the game manager is being
 * created, CollectManagers files the components of its own scene object by type, and the static
 * properties look them up there through Own. The UI manager is searched for in the scene instead,
 * and the radio and statistics managers are held per process. Nothing here initialises a manager:
 * that is left to the steps queued in InitializeManagers, so a manager can be found before it is
 * ready for use.
 */
namespace WrackleGame;

/// <summary>
/// The managers: one of each, on the game manager's own object unless said otherwise. They stay readable while the scene unloads,
/// so that whatever is destroyed with it can still sign off.
/// </summary>
public partial class GameManager
{
    static readonly PerProcess<RadioMessagesManager> Radio = new(() => new());
    static readonly PerProcess<GameStatsManager> Stats = new(() => new());
    /// <summary>
    /// Kept apart from _managers because the UI manager may stand on another object, and can be set
    /// where no game manager exists to hold it.
    /// </summary>
    static readonly PerScene<UIManager?> SceneUI = new(() => null);

    /// <summary>
    /// The key is the exact runtime type, so a component of a derived class is not found under its
    /// base class.
    /// </summary>
    readonly Dictionary<Type, Component> _managers = [];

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

    /// <summary>Announces itself in scenes without a game manager.</summary>
    [OnlyAlive] public static UIManager? UIManager { get => SceneUI.Value; internal set => SceneUI.Value = value; }

    /// <summary>
    /// Null without a game manager, and also when its object had no component of exactly this type
    /// at collection.
    /// </summary>
    static T? Own<T>() where T : Component => (T?)Instance?._managers.GetValueOrDefault(typeof(T));

    void CollectManagers()
    {
        // TryAdd keeps the first of two components of the same type, where Add would throw on the
        // second.
        foreach (var component in SceneObject.Components) _managers.TryAdd(component.GetType(), component);
        // Inactive objects count too, so a UI that is still hidden is found. The result replaces
        // whatever was set before.
        UIManager = Scenes.FindFirst<UIManager>(includeInactive: true);
    }
}
