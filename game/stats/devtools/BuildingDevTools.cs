namespace WrackleGame;

/// <summary>The developer's switches for building. They last until the program ends and are not saved.</summary>
public sealed class BuildingDevTools : Component
{
    public readonly record struct ToolButton([field: Authored] CursorProperties Tool, [field: Authored] Button Button);

    static readonly PerProcess<(bool AutoSpawnResources, bool InstantBuild, bool InstantUnlock)> Switches = new(() => default);

    [Authored] Toggle _autoSpawnToggle = null!;
    [Authored] Toggle _instantBuildToggle = null!;
    [Authored] Toggle _instantUnlockToggle = null!;
    [Authored] Button _unlockBuildablesButton = null!;
    [Authored] Button _unlockDecorationsButton = null!;
    [Authored] ToolButton[] _toolButtons = [];

    /// <summary>What a placement costs appears in the stores first.</summary>
    public static bool AutoSpawnResources
    {
        get => Switches.Value.AutoSpawnResources;
        set => Switches.Value.AutoSpawnResources = value;
    }

    /// <summary>Whatever is placed or upgraded is finished at once, for nothing.</summary>
    public static bool InstantBuild { get => Switches.Value.InstantBuild; set => Switches.Value.InstantBuild = value; }

    /// <summary>One click unlocks a node of the tech tree.</summary>
    public static bool InstantUnlock { get => Switches.Value.InstantUnlock; set => Switches.Value.InstantUnlock = value; }

    protected override void OnCreated()
    {
        Bind(_autoSpawnToggle, AutoSpawnResources, isOn => AutoSpawnResources = isOn);
        Bind(_instantBuildToggle, InstantBuild, isOn => InstantBuild = isOn);
        Bind(_instantUnlockToggle, InstantUnlock, isOn => InstantUnlock = isOn);
        _unlockBuildablesButton.Clicked.Add(UnlockBuildables);
        _unlockDecorationsButton.Clicked.Add(UnlockDecorations);
        foreach (var (tool, button) in _toolButtons) button.Clicked.Add(() => ToggleCursorProperties(tool));
    }

    public static void UnlockBuildables()
    {
        foreach (var building in BuildableSettings.Current.Buildables)
            Community.PlayerCommunity?.Research.UnlockBuildable(building);
    }

    public static void UnlockDecorations()
    {
        foreach (var decoration in BuildableSettings.Current.Decorations) decoration.Unlock();
    }

    public static void ToggleCursorProperties(CursorProperties cursorProperties)
    {
        if (GameManager.CursorManager is not { } cursor) return;
        if (cursor.Properties == cursorProperties) cursor.Deactivate(cancelled: true);
        else cursor.Activate(cursorProperties);
    }

    /// <summary>False when the stores ran out of room; what was spawned until then stays.</summary>
    public static bool TryAutoSpawnResources(IEnumerable<CountedItemProperty> resourcesToSpawn)
    {
        if (!AutoSpawnResources || Community.PlayerCommunity is not { } town) return true;
        foreach (var counted in resourcesToSpawn)
            for (var i = 0; i < counted.Amount; i++)
                if (!town.SpawnItemToAvailableStorage(counted.ItemProperties)) return false;
        town.ForceStorageLateUpdate();
        return true;
    }

    static void Bind(Toggle toggle, bool isOn, Action<bool> set)
    {
        toggle.SetIsOnWithoutNotify(isOn);
        toggle.ValueChanged.Add(set);
        // The build menu asks again what can be paid for.
        toggle.ValueChanged.Add(_ => Community.PlayerCommunity?.UpdateBuildables());
    }
}
