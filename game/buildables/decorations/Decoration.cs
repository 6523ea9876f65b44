/*
 * Holds the state of one placed decoration and passes its life cycle on to its parts. Initialize
 * checks the materials, calls Restore to set up inventory, visual, extensions and handlers, and
 * then lets ConstructionHandler start the work. The handler calls back through SetProgress,
 * FinishConstruction and RemoveConstructible. Extensions are collected once in OnCreated and told
 * of each stage in list order. Most members lean on Parent and Properties, which are null until
 * Restore.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>
/// A plant, ornament, crop, border or mast on a building's grid. It is built and salvaged like a small building.
/// </summary>
public sealed partial class Decoration : SceneBehaviour, IConstructible, IPersistentReference, ISelectable, IPanelContext,
    IOutlineRenderControllerProvider
{
    /// <summary>The side of one cell.</summary>
    public const float WRACKLE_UNIT = 2;

    /// <summary>
    /// One template for each definition, made when first asked for.
    /// </summary>
    static readonly PerProcess<Dictionary<DecorationProperties, Decoration>> PrefabsWithProperties = new(() => []);

    [Authored] Inventory _inventory = null!;
    [Authored] BoxCollider? _collider;
    [Authored] OutlineRendererComponent? _outlineRenderer;
    [Authored("buildStateChangeSound")] SoundEvent? _buildStateChangeSFX;

    readonly List<IDecorationExtendable> _decorationExtendables = [];
    CachedText _cachedDescription;

    public DecorationProperties Properties { get; private set; } = null!;
    PlaceableProperties IConstructible.Properties => Properties;
    public DecorationSlots Parent { get; private set; } = null!;
    public DecorationProperties.Turns Turn { get; private set; }

    /// <summary>Which of the definition's variations it shows.</summary>
    public int Visual { get; private set; }
    /// <summary>
    /// Indices into Parent.Slots of the cells it covers.
    /// </summary>
    public int[] SlotIndices { get; private set; } = [];
    public VisualPrefab SpawnedVisual { get; private set; } = null!;
    public IDecorationBehaviour? Behaviour { get; private set; }
    public ConstructionHandler ConstructionHandler { get; } = new();
    public ConstructibleStatus StatusHolder { get; } = new();
    public Inventory Inventory => _inventory;
    /// <summary>
    /// Needs Parent, so a template from GetPrefabWithProperties can't answer it.
    /// </summary>
    public Community Community => Parent.Buildable.Community;
    public int PersistentIndex { get; set; } = -1;
    /// <summary>
    /// Raised on every removal, an immediate one included, while Parent still holds the decoration
    /// and the object still exists.
    /// </summary>
    public Signal<Decoration> OnSalvageDone { get; } = new();
    public string? CustomName { get; private set; }

    /// <summary>The player's name for it, or else the definition's.</summary>
    public new string Name
    {
        get => CustomName ?? Properties.Name;
        // Entering the default name stores null, so that Name goes on following the definition.
        set => CustomName = IsDefaultName(value) ? null : value;
    }

    public int AssignmentLimit
    {
        get => ConstructionHandler.AssignmentLimit;
        set => ConstructionHandler.AssignmentLimit = value;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        Behaviour = Get<IDecorationBehaviour>();
        // Filled once, here; the visual that SpawnVisual adds later isn't searched for extensions.
        SceneObject.GetAllInChildren(_decorationExtendables);
    }

    protected override void OnStarted() => ConstructionHandler.Start();

    /// <summary>A template that knows its definition, for those who ask about a decoration that isn't placed.</summary>
    public static Decoration GetPrefabWithProperties(DecorationProperties properties)
    {
        if (PrefabsWithProperties.Value.TryGetValue(properties, out var prefab)) return prefab;
        // It hangs under an inert parent and gets nothing but its Properties: no grid, visual or
        // construction handling.
        prefab = properties.DecorationPrefab!.Instantiate(SceneObject.Inert("Templates").Transform);
        prefab.SceneObject.Name = $"{properties} (DecorationPrefab)";
        prefab.Properties = properties;
        return PrefabsWithProperties.Value[properties] = prefab;
    }

    /// <summary>Starts building it; refused when the town lacks the materials.</summary>
    public bool Initialize(DecorationSlots parent, DecorationProperties properties, DecorationProperties.Turns turn, int visual,
        int[] slotIndices, bool instantFreeBuild)
    {
        // Checked before anything is set up, so after a refusal the instance is still without
        // parent and visual. A free instant build skips the check.
        if (!instantFreeBuild && !ResourceManager.AreCommunityResourcesAvailable(properties.RequiredResources))
        {
            Log.Error($"Unable to initialize Decoration \"{SceneObject.Name}\", " +
                "the required resources are not available in the inventory", this);
            return false;
        }
        Restore(parent, properties, turn, visual, slotIndices);
        ConstructionHandler.StartBuilding(instantFreeBuild);
        // An instant build is finished within StartBuilding, so its DecorationBuilt event is
        // dispatched before this one.
        DecorationEvent.DispatchPlaced(this);
        return true;
    }

    /// <summary>Sets it up without starting any work.</summary>
    public void Restore(
        DecorationSlots parent, DecorationProperties properties, DecorationProperties.Turns turn, int visual, int[] slotIndices)
    {
        (Parent, Properties, Turn, SlotIndices) = (parent, properties, turn, slotIndices);
        // An index outside the list falls back to the first variation: with three of them, 5
        // becomes 0.
        Visual = properties.VisualPrefabs.IsValidIndex(visual) ? visual : 0;
        _inventory.Initialize(InventoryType.Decoration);
        AddSubInventory(SubInventoryType.Resources);
        // The visual must exist before SetProgress(0) below, which is passed on to it.
        SpawnVisual();
        foreach (var extension in _decorationExtendables) extension.Initialize(this);
        _inventory.InitializeComposition(properties.RequiredResources);
        // Two cells wide and one deep gives 4 by 2; the height stays as authored.
        if (_collider.Exists())
            _collider.Size = new(WRACKLE_UNIT * properties.Width, _collider.Size.Y, WRACKLE_UNIT * properties.Depth);
        SetColliderActive(properties.IsSelectable);
        // Guards against a second Restore, which would subscribe the handler to the inventory
        // again.
        if (!ConstructionHandler.IsInitialized)
        {
            StatusHolder.Initialize(this, GetInChildren<WorldIconHandler>(includeInactive: true));
            ConstructionHandler.Initialize(this);
        }
        ConstructionHandler.SetProgress(0);
    }

    /// <summary>It moves over to the grid of its building's upgrade.</summary>
    public void Upgrade(DecorationSlots parent)
    {
        // SlotIndices stay as they are, so they must point at the right cells in the new grid too.
        Parent = parent;
        foreach (var extension in _decorationExtendables) extension.Upgrade(this);
    }

    /// <summary>
    /// Called by the handler on entering the Finished phase. After a load the behaviour and
    /// extensions are still set going, but no event announces it as newly built.
    /// </summary>
    public void FinishConstruction(bool restored)
    {
        Behaviour.OrNull()?.Initialize();
        foreach (var extension in _decorationExtendables) extension.Finish();
        if (!restored) DecorationEvent.DispatchConstructed(this);
    }

    public bool CanBeDeconstructed(out TermRef error)
    {
        // One objection is enough to refuse; without extensions it is allowed.
        var isAllowed = _decorationExtendables.TrueForAll(extension => extension.CanBeDeconstructed());
        error = isAllowed ? BuildableSettings.Current.DeconstructionTooltip : Properties.CantDeconstructTooltip;
        return isAllowed;
    }

    /// <summary>At once and with all it holds, or by having it taken down and carried home.</summary>
    public void Remove(bool immediately = false)
    {
        // Does nothing outside play.
        if (!SceneObject.IsInPlay) return;
        OnRemoveCursorExit();
        foreach (var extension in _decorationExtendables) extension.OnDeconstruct();
        if (immediately) RemoveConstructible();
        else ConstructionHandler.TryToSalvage();
    }

    /// <summary>
    /// The order matters. Release stops the project while owner, town and inventory can still be
    /// reached, the graph is left while Parent can still be asked, and only then are the cells
    /// given up and the object destroyed. Whatever the inventory still holds isn't brought away
    /// here.
    /// </summary>
    public void RemoveConstructible()
    {
        ConstructionHandler.Release();
        foreach (var extension in _decorationExtendables) extension.Remove();
        RemoveFromConstructionGraph();
        OnSalvageDone.Raise(this);
        Parent.OrNull()?.RemoveDecorationImmediate(this);
        Selector.Deselect(SceneObject);
        SceneObject.Destroy();
    }

    /// <summary>
    /// Receives the handler's unclamped value: at 1.2 the handler keeps 1 as its Progress, but the
    /// visual is given 1.2.
    /// </summary>
    public void SetProgress(float progress) => SpawnedVisual.SetProgress(progress);


    /// <summary>
    /// True during salvage as well, since any phase but Finished counts.
    /// </summary>
    public bool IsInConstruction() => ConstructionHandler.BuildPhase != BuildPhase.Finished;

    /// <summary>
    /// A site that waits without a project, because the town lacks materials, can be dragged just
    /// like a finished one.
    /// </summary>
    public bool IsDraggable() => ConstructionHandler.AssignedProject is null;

    public bool IsDefaultName(string name) => Properties.IsDefaultName(name);

    /// <summary>
    /// Each extension gets the text made so far and returns its own version, so their order in the
    /// list shapes the result.
    /// </summary>
    public string GetDescription() => _cachedDescription.Get(this, self => self._decorationExtendables
        .Aggregate(self.Properties.GetNamedDescription(), (text, extension) => extension.GetDescription(text)));

    public void AddSubInventory(SubInventoryType type) => _inventory.GetOrAddSubInventory(type, int.MaxValue);

    /// <summary>
    /// The first match in list order, or null.
    /// </summary>
    [OnlyAlive]
    public T? GetExtendable<T>() where T : class => _decorationExtendables.OfType<T>().FirstOrDefault();

    public bool TryGetExtendable<T>([NotNullWhen(true)] out T? extension) where T : class =>
        (extension = GetExtendable<T>()) is not null;

    /// <summary>
    /// Depends on Parent and Turn, so Restore sets both before the visual is spawned.
    /// </summary>
    public void RotateVisualPrefab()
    {
        SpawnedVisual.ResetSettings();
        SpawnedVisual.Transform.Rotation = Parent.ReturnRotation(Turn);
    }

    void SpawnVisual()
    {
        SpawnedVisual = Properties.VisualPrefabs[Visual].Instantiate(Transform);
        if (_buildStateChangeSFX is not null) SpawnedVisual.OverrideBuildStateChangeSFX(_buildStateChangeSFX);
        RotateVisualPrefab();
        // Searched after the visual is instantiated, so that the links inside it are found too;
        // each is made to select the decoration as a whole.
        foreach (var link in GetAllInChildren<SelectionLink>(includeInactive: true))
        {
            link.SetObjectToSelect(SceneObject, ObjectType, changeInitialObject: true);
            // A pole listens itself: a click on its top may start a cable instead.
            if (Behaviour is EnergyPoleDecorationBehaviour) continue;
            link.OnSelected.AddOnce(OnSelected);
            link.OnDeselected.AddOnce(Deselect);
        }
    }
}
