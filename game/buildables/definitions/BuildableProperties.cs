using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>What a kind of building is: its template, outline, looks, sounds and upgrade.</summary>
public partial class BuildableProperties : PlaceableProperties
{
    [Authored] public Buildable Prefab = null!;
    /// <summary>What the talks and texts call it, where that isn't its name.</summary>
    [Authored] public TermRef Role;
    [Authored] ModuleProperties[] _modules = [];
    /// <summary>Only for the menu entry that lays walkways.</summary>
    [Authored] WalkwaySegmentProperties[] _walkwaySegments = [];
    [Authored] public bool NotificationOnFinished = true;
    /// <summary>Its page in the guide names no research, even if a node of the tree unlocks it.</summary>
    [Authored] public bool IsDefaultBuildable;
    [Authored(Default = "place_building")] public BuildableCursorProperties? PlacementCursorProperties;
    /// <summary>Clockwise from the front right corner. Left out, it is the rectangle of the width and depth.</summary>
    [Authored] Vector2[] _outline = [];
    [Authored] public Vector2Polygon[] PathfindingOutlines = [];
    [Authored] public bool UseCustomSize;
    [Authored] public VisualBoundary? BoundaryPrefab;
    [Authored("startSound", Default = "build_start")] public SoundEvent? TonalEventReference_StartBuild;
    [Authored("finishSound", Default = "build_done")] public SoundEvent? TonalEventReference_FinishBuilding;
    [Authored("destroySound", Default = "build_remove")] public SoundEvent? TonalEventReference_DestroyBuilding;
    [Authored("selectSound", Default = "select")] public SoundEvent? TonalEventReference_Select;
    [Authored] Sprite? _headerSprite;
    [Authored] Sprite? _researchSprite;
    /// <summary>Left out, the one in the template is the only look.</summary>
    [Authored] VisualPrefab[] _visuals = [];
    [Authored] public bool VisualMatchesTownheartOrientation;
    /// <summary>Without a buoy and a rope, no lines are laid around the building site.</summary>
    [Authored(Default = "site_buoy")] public SceneObject? BuildBuoy;
    [Authored(Default = "site_rope")] public SceneObject? BuildRope;
    [Authored(Default = "building_plop")] public PlopProperties? PlopProperties;
    [Authored] IntVariable? _researchCost;
    [Authored] public BuildableProperties? ResearchNext;
    [Authored] public bool NeedsTownConnection = true;
    [Authored] public BuildableProperties? Upgrade;
    [Authored] public bool ShowInSurvivalGuide = true;
    [Authored] public TutorialID TutorialPageID;

    CachedText _cachedDescription;
    CountedItemProperty[]? _upgradeResources;
    Vector2[]? _rectangle;

    public override Types Type => Types.BuildableProperties;
    public override string SurvivalGuideIdentifier => $"buildable-{AssetName.ToLowerInvariant()}";
    public override PanelID PanelID => PanelID.BuildableCreation;
    public int ResearchCost => _researchCost?.Value ?? 0;
    public ModuleProperties[] Modules => _modules;
    public Sprite? IconSprite => Icon;
    public Sprite? HeaderSprite => _headerSprite ?? Icon;
    public Sprite? ResearchSprite => _researchSprite ?? Icon;
    public VisualPrefab[] Visuals => _visuals.Length > 0 || !Prefab.VisualPrefab.Exists() ? _visuals : [Prefab.VisualPrefab];

    public Vector2[] Outline => _outline.Length > 0
        ? _outline
        : _rectangle ??= [new(Width, Depth), new(Width, -Depth), new(-Width, -Depth), new(-Width, Depth)];

    /// <summary>What must be brought for the upgrade; the old building's materials stay in it.</summary>
    public CountedItemProperty[] UpgradeResources => _upgradeResources ??=
    [
        .. (Upgrade?.RequiredResources ?? [])
            .Select(entry => new CountedItemProperty(entry.ItemProperties,
                entry.Amount - RequiredResources.Sum(own => own.ItemProperties == entry.ItemProperties ? own.Amount : 0)))
            .Where(entry => entry.Amount > 0),
    ];

    // A line of walkways has no cost of its own: its cursor knows it.
    CountedItemProperty[] PlacementResources => RequiredResources.Length == 0 && PlacementCursorProperties is { } cursor
        ? cursor.ReturnRequiredResources(this)
        : RequiredResources;

    protected override void OnLoaded()
    {
        base.OnLoaded();
        if (Prefab.Exists() && Prefab.Properties == this) Prefab.Get<BuildingLayout>()?.Apply(this);
    }

    public override void ActivateCursor(CursorManager.CursorEvent? deactivatedCallback)
    {
        if (PlacementCursorProperties is not { } cursor) return;
        cursor.Initialize(Prefab, -1);
        GameManager.CursorManager.OrNull()?.Activate(cursor, deactivatedCallback);
    }

    public override bool ReturnCanBePlaced(Community community, bool checkResources = true) =>
        FindRefusal(community, checkResources) == PlacementFault.None;

    public override string ExplainRefusal() => Texts.Get($"Placing_{FindRefusal(Community.PlayerCommunity!)}");

    PlacementFault FindRefusal(Community community, bool checkResources = true) =>
        RequiresMooringPoint && !community.IsThereAMooringPointFree() ? PlacementFault.NoBerth
        : FindRefusal(checkResources ? PlacementResources : []);

    /// <summary>
    /// Whether the town can pay for it and tow it. The menu asks that, but only before the first of a series.
    /// </summary>
    public PlacementFault FindRefusal(CountedItemProperty[] cost) =>
        !ResourceManager.AreCommunityResourcesAvailable(cost) ? PlacementFault.LacksGoods
        : IsTooHeavy ? PlacementFault.TooHeavy
        : PlacementFault.None;

    /// <summary>The town could no longer tow all that it has. What adds pull may be built all the same.</summary>
    public bool IsTooHeavy => !IgnoreWeightForPlacement && !Engine.CanTug(this);

    public override string GetDescription() => _cachedDescription.Get(this, self => self.Describe(self.Prefab));

    /// <summary>The description as the extensions of that building, or of the template, complete it.</summary>
    public string Describe(Buildable building)
    {
        var text = GetNamedDescription().Replace("%RESEARCH%", $"{ResearchCost}", StringComparison.OrdinalIgnoreCase);
        foreach (var extension in building.GetAllInChildren<IBuildableExtendable>()) text = extension.ReturnDescription(text);
        return text;
    }

    public override float GetWeightModeWeight() =>
        _walkwaySegments is [var segment, ..] ? segment.GetWeightModeWeight() : base.GetWeightModeWeight();

    public override float GetPlacedWeight() =>
        _walkwaySegments is [var segment, ..] ? segment.GetPlacedWeight() : base.GetPlacedWeight();

    public override int ReturnBuildableTooltipBeautyScore() =>
        _walkwaySegments is [var segment, ..] ? segment.BeautyScore : BeautyScore;

    public override CountedItemProperty[] ReturnTooltipRequiredResources(bool isUpgrade = false) =>
        isUpgrade ? UpgradeResources : PlacementResources;

    public void ShowUpgradeTooltip(SceneObject trigger) =>
        GameManager.UIManager.OrNull()?.StartBuildableTooltipTimer(this, trigger, delay: true, upgradeResources: true);

    public override bool TryGetEnergyCost(out float cost) =>
        (cost = Prefab.Get<Producer>()?.Properties is { NeedsEnergy: true } work ? work.EnergyCost : 0) > 0;

    /// <summary>The pieces of fuel that its fire takes in a minute of work.</summary>
    public float FuelPerMinute => Prefab.Get<Producer>()?.Properties is { FuelBurnTime: > 0 and var seconds } ? 60 / seconds : 0;

    /// <summary>The picture of what it burns or draws from the grid.</summary>
    public bool TryGetEnergyItemSprite([NotNullWhen(true)] out Sprite? sprite) =>
        (sprite = Prefab.Get<Producer>()?.Properties.EnergyItem?.InventorySprite) is not null;

    public bool ReturnIsUpgarde() => TryReturnUpgradesFrom(out _);

    public bool TryReturnUpgradesFrom([NotNullWhen(true)] out BuildableProperties? from) =>
        (from = Array.Find(BuildableSettings.Current.Buildables, other => other.Upgrade == this)) is not null;

    [OnlyAlive]
    public VisualBoundary? ReturnBoundary() =>
        (UseCustomSize ? BoundaryPrefab : BuildableSettings.Current.BoundaryPrefab).OrNull();
}
