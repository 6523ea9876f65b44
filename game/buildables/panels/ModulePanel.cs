/*
 * Lists what one building can still be given, and rebuilds that list whenever an event named in
 * Changes arrives. Activate decides whether the building has anything to offer and stores it;
 * UpdateOptions then fills the cached options. The listeners are there only while the panel is
 * enabled, so OnEnabled also updates once to catch up.
 */
namespace WrackleGame;

/// <summary>Offers a building's upgrade and its modules, and the launch of a rocket that has them all.</summary>
public sealed class ModulePanel : UiElement, IBuildablePanelElement
{
    /// <summary>
    /// OnEnabled and OnDisabled both walk this list, so a type added here is also removed again.
    /// </summary>
    static readonly GameEventType[] Changes =
    [
        GameEventType.CommunityInventoryUpdated, GameEventType.ModuleActivated, GameEventType.ResearchFinished,
        GameEventType.QuestUpdated, GameEventType.PanelClosed,
    ];

    [Authored] ChildBehaviourCache<ModuleOption> _optionCache = new();
    [Authored] Button _launchButton = null!;

    Buildable? _buildable;

    public BuildablePanelElementId Id => BuildablePanelElementId.Workshop;

    protected override void OnCreated() => _launchButton.Clicked.Add(Launch);

    protected override void OnEnabled()
    {
        foreach (var type in Changes) GameEventDispatcher.AddListener(type, UpdateOptions);
        UpdateOptions(null);
    }

    protected override void OnDisabled()
    {
        foreach (var type in Changes) GameEventDispatcher.RemoveListener(type, UpdateOptions);
    }

    public static bool IsActive(Buildable buildable) =>
        buildable.BuildPhase is BuildPhase.Finished or BuildPhase.UpgradeHaulFrom || buildable.BuildPhase.IsBeingUpgraded();

    /// <summary>
    /// False changes nothing: the stored building and the visibility stay as they were, and hiding
    /// is left to Deactivate. Modules no longer count once the rocket has been launched.
    /// </summary>
    public bool Activate(Buildable buildable, bool finished)
    {
        var hasModules = buildable.ReturnExtendable<ModuleManager>() is { IsAlive: true, Modules.Length: > 0 } manager
            && !manager.HasLaunchedRocket();
        if (!IsActive(buildable) || (!hasModules && buildable.Properties.Upgrade is null)) return false;
        // Set before the object is switched on, so that an update from OnEnabled already sees the
        // new building. The update below serves a panel that was on before.
        _buildable = buildable;
        SceneObject.SetActive(true);
        UpdateOptions(null);
        return true;
    }

    public void Deactivate()
    {
        _buildable = null;
        SceneObject.SetActive(false);
    }

    static void Launch()
    {
        GameManager.UIManager?.CloseAllPanels();
        GameEvent.Dispatch(GameEventType.LaunchSpaceship);
    }

    void UpdateOptions(GameEvent? gameEvent)
    {
        if (!_buildable.Exists()) return;
        _optionCache.Reset();
        if (_buildable.Properties.Upgrade is not null) _optionCache.Get(active: true).Initialize(_buildable);
        var canLaunch = _buildable.TryReturnBuildableExtendable<ModuleManager>(out var manager) && manager.CanLaunchRocket();
        // The launch button takes the place of the modules. A building with an upgrade and three
        // modules fills four options; once it can launch, only the upgrade's is filled.
        if (manager.Exists() && !canLaunch && !manager.HasLaunchedRocket())
            foreach (var module in manager.Modules) _optionCache.Get(active: true).Initialize(manager, module);
        _launchButton.SceneObject.SetActive(canLaunch);
        _optionCache.Trim();
    }
}
