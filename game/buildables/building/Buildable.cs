/*
 * Holds the core of a building: its definition, inventory, visual and list of extensions.
 * OnCreated gathers the components, and Initialize then enters the building into its community and
 * sets up outline, visual, boundary, inventory and selection before the extensions. Inventory
 * changes reach the building through two handlers that drive health and the haul-away phases.
 * Other code finds an extension by type through ReturnExtendable. Remove undoes these ties, and
 * OnDestroyed calls it if the object vanishes while still in a community.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>
/// A building of the town. What it does lives in its extensions; it takes them through placing, building, upgrading and salvage.
/// </summary>
public sealed partial class Buildable : SceneBehaviour, IConstructible, IPersistentReference, ISelectable, IPanelContext,
    ITooltipProvider, IOutlineRenderControllerProvider
{
    static readonly PerScene<Transform> Parent = new(() => new SceneObject("Buildables").Transform);

    [Authored] BuildableProperties _properties = null!;
    /// <summary>The child that keeps still: outline, boundary and node markers hang here.</summary>
    [Authored] public Transform StaticTransform = null!;
    /// <summary>The child that rides the waves and carries the visual.</summary>
    [Authored] public Transform BuoyantTransform = null!;
    [Authored] VisualPrefab? _visualPrefab;
    [Authored] public BuildSlots BuildSlots = new();

    /// <summary>
    /// Filled in OnCreated. The order matters to ReturnExtendable, which returns the first match.
    /// </summary>
    readonly List<IBuildableExtendable> _buildableExtendables = [];
    /// <summary>
    /// Null for a building without modules; its modifiers then count as 1.
    /// </summary>
    ModuleManager? _moduleManager;
    /// <summary>
    /// Copied from the settings at the end of Initialize, so a later change of the setting does not
    /// reach this building.
    /// </summary>
    BuildableSettings.WeightModes _weightMode;
    /// <summary>
    /// Null while the definition's name applies.
    /// </summary>
    string? _customName;
    CachedText _cachedDescription;

    public static Transform BuildableParent => Parent.Value;

    public BuildableProperties Properties => _properties;
    PlaceableProperties IConstructible.Properties => _properties;
    public int PersistentIndex { get; set; } = -1;

    /// <summary>Set by the community while the building belongs to it: from Initialize until Remove.</summary>
    public Community Community { get; set; } = null!;
    public Inventory Inventory { get; private set; } = null!;

    /// <summary>The visual that the template brings along.</summary>
    public VisualPrefab? VisualPrefab => _visualPrefab;
    /// <summary>
    /// Null until InitializeVisual has run, despite its type.
    /// </summary>
    public VisualPrefab SpawnedVisual { get; private set; } = null!;
    public int VisualIndex { get; private set; }
    public TonalEventEmitter TonalEventEmitter { get; private set; } = null!;
    public BuildableAnimator? BuildableAnimator { get; private set; }
    public PhysicsController? PhysicsController { get; private set; }
    public OutlineRendererComponent? OutlineRenderer { get; private set; }
    /// <summary>
    /// Searched anew on each call, and null before there is a visual.
    /// </summary>
    public OutlineRenderController? OutlineController => SpawnedVisual.OrNull()?.GetInChildren<OutlineRenderController>();
    public Signal<BuildableVisual> OnBuildableVisualRegister { get; } = new();
    public Signal<BuildableVisual> OnBuildableVisualUnregister { get; } = new();

    /// <summary>The player's name for it, or else the definition's.</summary>
    public new string Name
    {
        get => _customName ?? _properties.Name;
        // Typing the default name clears the custom one, so CustomName is null again.
        set => _customName = IsDefaultName(value) ? null : value;
    }

    public string? CustomName => _customName;

    /// <summary>What it burns, if it burns anything.</summary>
    public ItemProperties? Fuel => Get<EnergyItemProducer>()?.EnergyItemProperties
        ?? (Get<Producer>()?.Properties is { NeedsEnergy: true } work ? work.EnergyItem : null);

    static BuildableSettings Shared => BuildableSettings.Current;

    protected override void OnCreated()
    {
        base.OnCreated();
        InitializeReferences();
    }

    /// <summary>
    /// Catches what no inventory change would report: a building restored in HaulFrom with nothing
    /// left to carry is removed here.
    /// </summary>
    protected override void OnStarted() => OnInventoryUpdated();

    protected override void OnDestroyed()
    {
        // An unloading scene or quitting the game destroys buildings too, and a regular Remove has
        // already taken the building out of its community. Only what is left counts as an
        // accident.
        var isAccident = Community is not null && SceneObject.Scene is { IsLoaded: true } && !GameManager.IsQuittingToDesktop;
        if (!isAccident) return;
        Log.Error($"'{Name}' is being destroyed, but it is still part of a community. This is a whale of a bug!", this);
        // Cleans up after the accident, so that the community and the event lists do not keep a
        // dead building.
        Remove();
    }

    /// <summary>Called once by whoever makes the building, before it is started, finished or restored.</summary>
    public void Initialize(Community community, int visualPrefabIndex = -1, Vector2[]? outlinePositions = null,
        bool restored = false)
    {
        // Comes first, because it gives the building the Community on which later steps may rely.
        community.AddBuildable(this);
        // Without an upgrade it has nothing to reserve; Remove takes it off the list in either
        // case.
        if (_properties.Upgrade is not null) community.AddItemReserver(this);
        Transform.SetParent(BuildableParent);
        InitializeOutline(outlinePositions);
        GetInChildren<BuildableColliders>()?.ActivateColliders();
        // The animator and the selection links below look inside the visual, so it must exist
        // before them.
        InitializeVisual(visualPrefabIndex);
        InitializeBoundary();
        InitializeInventory();
        BuildableAnimator.OrNull()?.Initialize(SpawnedVisual.GetInChildren<Animator>(includeInactive: true));
        InitializeSelectionLinks();
        BuoyantTransform.LocalPosition = Vector3.Zero;
        // Extensions come after the inventory and the visual, so they find both ready.
        foreach (var extension in _buildableExtendables)
        {
            extension.Initialize(this, restored);
            if (extension is BuildableExtendableBase reporter)
                reporter.MalfunctionsUpdated.Add(StatusHolder.FlagMalfunctionsUpdated);
        }
        _weightMode = Shared.WeightMode;
    }

    /// <summary>
    /// Lets callers test and fetch in one step; the extension is not null when this returns true.
    /// </summary>
    public bool TryReturnBuildableExtendable<T>([NotNullWhen(true)] out T? extension) where T : class =>
        (extension = ReturnExtendable<T>()) is not null;

    /// <summary>The first extension of that type.</summary>
    [OnlyAlive]
    public T? ReturnExtendable<T>() where T : class
    {
        foreach (var extension in _buildableExtendables)
            if (extension is T found) return found;
        return null;
    }

    public bool IsDefaultName(string name) => _properties.IsDefaultName(name);

    public string ReturnDescription() => _cachedDescription.Get(this, self => self._properties.Describe(self));

    public void InitializeVisual(int index)
    {
        // A second call changes nothing, even with another index.
        if (SpawnedVisual.Exists()) return;
        VisualIndex = ReturnVisualIndex(index);
        // The index is valid by now, so the check inside ReturnVisual passes it through and does
        // not draw again.
        SpawnedVisual = SpawnVisual(VisualIndex);
    }

    /// <summary>An index that names no visual draws one.</summary>
    public int ReturnVisualIndex(int index)
    {
        // With 3 visuals, 1 stays 1, while -1 and 3 are replaced by a draw.
        var count = _properties.Visuals.Length;
        return index >= 0 && index < count ? index : Dice.Shared.Range(0, count);
    }

    public VisualPrefab ReturnVisual(int index) => _properties.Visuals[ReturnVisualIndex(index)];

    public void RegisterVisual(BuildableVisual visual) => OnBuildableVisualRegister.Raise(visual);

    public void UnregisterVisual(BuildableVisual visual) => OnBuildableVisualUnregister.Raise(visual);

    /// <summary>
    /// Does nothing for a building without an animator.
    /// </summary>
    public void Animator_SetInteger(string name, int value) => BuildableAnimator.OrNull()?.Animator.OrNull()?.SetInt(name, value);

    /// <summary>Starts or stops the moving parts, and the sound of the work if it has one.</summary>
    public void ShowWork(bool isWorking, SoundEvent? sound = null)
    {
        Animator_SetInteger("IsWorking", isWorking ? 1 : 0);
        // Without a sound only the animation changes.
        if (sound is null) return;
        if (isWorking) TonalEventEmitter.Emit(sound);
        else TonalEventEmitter.Stop(sound);
    }

    VisualPrefab SpawnVisual(int index)
    {
        // The template's own visual serves as long as the definition offers no choice. From two
        // visuals on it is hidden, and the chosen one is spawned beside it.
        if (_visualPrefab.Exists() && _properties.Visuals.Length < 2) return _visualPrefab;
        _visualPrefab.OrNull()?.SceneObject.SetActive(false);
        var visual = ReturnVisual(index).Instantiate(BuoyantTransform);
        visual.Randomize();
        // Set after Randomize, so the visual sits exactly on its parent whatever that did to its
        // pose.
        visual.Transform.SetLocalPose(Vector3.Zero, Quaternion.Identity);
        return visual;
    }

    /// <summary>
    /// Runs from OnCreated, so these references are there before Initialize uses them.
    /// </summary>
    void InitializeReferences()
    {
        Inventory = Get<Inventory>()!;
        OutlineRenderer = Get<OutlineRendererComponent>();
        BuildableAnimator = Get<BuildableAnimator>();
        PhysicsController = GetInChildren<PhysicsController>();
        StatusHolder.Initialize(this, GetInChildren<WorldIconHandler>(includeInactive: true));
        TonalEventEmitter = Add<TonalEventEmitter>();
        // One is added when the definition lists modules and the template brings no manager.
        _moduleManager = Get<ModuleManager>() ?? (_properties.Modules.Length > 0 ? Add<ModuleManager>() : null);
        // Comes last, so that it also finds any extension among the components added above.
        SceneObject.GetAllInChildren(_buildableExtendables);
    }

    void InitializeInventory()
    {
        Inventory.Initialize(InventoryType.Construction);
        // Resources get no practical limit, so delivered materials always have room.
        Inventory.GetOrAddSubInventory(SubInventoryType.Resources, int.MaxValue);
        Inventory.InitializeComposition(_properties.RequiredResources);
        // Subscribed after the set-up, so that the steps above do not call the handlers. Remove
        // takes both off again.
        Inventory.InventoryUpdatedEvent.Add(OnInventoryUpdated);
        Inventory.CompositionUpdatedEvent.Add(SetHealth);
    }
}
