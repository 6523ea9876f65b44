/*
 * Describes one kind of decoration through authored data: its type, visual variations, cursor,
 * panel flags and sounds. ActivateCursor hands the kind to its cursor, with which the player looks
 * for a place. Whether it may be built at all depends on Homes, the buildings whose prefab carries
 * a grid that accepts its type: ReturnCanBePlaced wants one of them unlocked and the resources at
 * hand, and ExplainRefusal puts into words which of the two is missing. The footprint methods then
 * test the kind against the cells of a particular grid.
 */
namespace WrackleGame;

/// <summary>
/// The types are separate bits, so that a grid can accept several in one mask: Plant and Crop
/// together give 5, and 5 &amp; 4 is not 0, so a crop is accepted there.
/// </summary>
[Flags]
public enum DecorationType { None = 0, Plant = 1, Decoraton = 2, Crop = 4, Border = 8, Energy = 16 }

[Flags]
public enum DecorationPanelElementId { None = 0, Malfunction = 1, EnergyGridLink = 2, EnergyStorage = 4,
EnergyGridInformation = 8 }

/// <summary>A kind of thing that is set on the cells of a square, a garden or a pontoon.</summary>
public partial class DecorationProperties : PlaceableProperties
{
    [Authored] DecorationType _decorationType;
    /// <summary>The variations that the player can choose from.</summary>
    [Authored] VisualPrefab[] _visualPrefabs = [];
    [Authored(Default = "place_decoration")] DecorationCursorProperties? _cursorProperties;
    [Authored] bool _isSelectable;
    [Authored] TermRef _tooltip;
    [Authored] bool _overrideHierarchicalNodePanelty;
    [Authored] int _hierarchicalNodePanelty;
    [Authored] Sprite? _headerSprite;
    [Authored("uiElements")] public DecorationPanelElementId UIElements;
    [Authored] public bool ShowMalfunctionElements;
    [Authored] public bool ShowEnergyGridLinkElements;
    [Authored] public bool ShowEnergyStorageElements;
    [Authored] public bool ShowEnergyGridEfficiency;
    [Authored] public TutorialID TutorialPageID;
    [Authored("variationSound", Default = "build_rotate")] public SoundEvent? TonalEventReference_Variation;
    [Authored("rotateSound", Default = "build_rotate")] public SoundEvent? TonalEventReference_Rotate;
    [Authored("placeSound", Default = "build_place")] public SoundEvent? TonalEventReference_Place;
    [Authored("selectSound", Default = "select")] public SoundEvent? TonalEventReference_Select;

    public override Types Type => Types.DecorationProperties;
    public override bool DefaultToUnlocked => false;
    public override string SurvivalGuideIdentifier => $"decoration-{AssetName.ToLowerInvariant()}";
    public override PanelID PanelID => PanelID.DecorationCreation;
    public DecorationType DecorationType => _decorationType;
    /// <summary>
    /// The first variation stands for the kind. The array defaults to empty, so an asset needs at
    /// least one entry before this is read.
    /// </summary>
    public VisualPrefab VisualPrefab => _visualPrefabs[0];
    public VisualPrefab[] VisualPrefabs => _visualPrefabs;
    public bool IsSelectable => _isSelectable;
    public bool OverrideHierarchicalNodePanelty => _overrideHierarchicalNodePanelty;
    public int HierarchicalNodePanelty => _hierarchicalNodePanelty;
    public Sprite? HeaderSprite => _headerSprite ?? Icon;
    [OnlyAlive] public virtual Decoration? DecorationPrefab => BuildableSettings.Current.DecorationPrefab;

    public override void ActivateCursor(CursorManager.CursorEvent? deactivatedCallback)
    {
        // Without a cursor nothing is activated, and the callback is dropped without being called.
        if (_cursorProperties is null) return;
        // The cursor has to know which kind it places before the manager activates it.
        _cursorProperties.Initialize(this);
        GameManager.CursorManager.OrNull()?.Activate(_cursorProperties, deactivatedCallback);
    }

    /// <summary>What it can stand on.</summary>
    IEnumerable<BuildableProperties> Homes => BuildableSettings.Current.Buildables
        .Where(building => building.Prefab.Get<DecorationSlots>()?.AcceptsDecorationType(DecorationType) == true);

    /// <summary>
    /// A kind that costs nothing is affordable without asking the resource manager.
    /// </summary>
    public bool IsAffordable =>
        RequiredResources.Length == 0 || ResourceManager.AreCommunityResourcesAvailable(RequiredResources);

    /// <summary>Its seed may be found before the research of what it stands on.</summary>
    public override bool ReturnCanBePlaced(Community community, bool checkResources = true) =>
        Homes.Any(home => home.IsUnlocked()) && IsAffordable;

    /// <summary>
    /// Missing research is named first, and the lack of goods only when ExplainNoHome returns an
    /// empty text. That method picks the shortest description among the homes, so an unlocked one,
    /// with length 0, wins over those still locked.
    /// </summary>
    public override string ExplainRefusal() => ExplainNoHome().GetOrDefault(Texts.Get($"Placing_{PlacementFault.LacksGoods}"));

    /// <summary>The research that it still waits for; empty once it has a home.</summary>
    public string ExplainNoHome() =>
        Homes.Select(GameSettings.Instance!.TechTree.DescribeLock).MinBy(research => research.Length) ?? "";

    public override string GetTooltip(TooltipBuilder tooltipBuilder) => _tooltip.Text;

    /// <summary>
    /// Gives null when there is no prefab to set up, so callers have to check.
    /// </summary>
    [OnlyAlive]
    public Decoration? GetDecorationPrefabWithProperties() =>
        DecorationPrefab.Exists() ? Decoration.GetPrefabWithProperties(this) : null;
}
