using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>Where cables attach to a building or decoration. A cable takes one slot at each of its ends.</summary>
public abstract class EnergyGridConnector : SceneBehaviour, IPersistentReference
{
    /// <summary>The anchor in a model where the cables hang.</summary>
    const string CableAnchor = "cable";

    /// <summary>For a model without a cable anchor.</summary>
    [Authored] Transform? _connectionTransform;
    [Authored] int _connectionsCapacity = 2;
    [Authored] bool _showUnconnectedWarning = true;
    [Authored] bool _isTownheart;

    readonly List<IEnergyGridComponent> _components = [];

    public int PersistentIndex { get; set; } = -1;
    public bool IsTownheart => _isTownheart;
    public bool Active { get; private set; }

    /// <summary>False once its owner has done for good what it was cabled for.</summary>
    public bool NeedsCable { get; private set; } = true;

    /// <summary>None until its owner is finished.</summary>
    public EnergyGrid? EnergyGrid { get; private set; }

    /// <summary>An empty slot is free.</summary>
    public EnergyGridConnector?[] Connections { get; private set; } = [];
    public int ConnectionsCapacity => Connections.Length;

    /// <summary>The other ends of its cables, in slot order.</summary>
    public IEnumerable<EnergyGridConnector> Connected => Connections.Where(other => other.Exists())!;

    public IReadOnlyList<IEnergyGridComponent> Components => _components;
    public virtual Transform ConnectionTransform => _connectionTransform.OrNull() ?? Transform;
    public new abstract string Name { get; }
    public abstract Sprite? IconSprite { get; }
    public abstract OutlineRendererComponent? OutlineRenderer { get; }
    public abstract ObjectType ObjectType { get; }
    public abstract bool IsFinished { get; }
    public abstract IConstructible Owner { get; }

    // An owner that was saved half-way through an upgrade comes back without a grid, and so without its cables.
    protected override void OnStarted()
    {
        if (EnergyGrid is not null) return;
        foreach (var other in Connected)
        {
            Disconnect(other);
            other.Disconnect(this);
            other.EnergyGrid?.UpdateGrids();
            EnergyGridConnectionEvent.Dispatch(GameEventType.EnergyGridConnectionRemoved, this, other);
        }
    }

    // Whatever is cabled to bare masts alone stands idle, however ready it looks.
    protected override void OnFrame()
    {
        // On show outside a town.
        if (!Owner.Exists() || !_showUnconnectedWarning) return;
        var isCabled = !NeedsCable || EnergyGrid is null || HasConnections() && EnergyGrid.CanDeliver;
        Owner.StatusHolder.SetMalfunction(
            BuildableSettings.Current.ErrorNotLinkedToEnergyGridProperties, Active && IsFinished && !isCabled);
    }

    public void Activate() => Active = true;

    public void Deactivate() => Active = false;

    public void ForgoCable() => NeedsCable = false;

    public void Finish()
    {
        if (EnergyGrid is null) SetEnergyGrid(EnergyGridManager.AddGrid());
    }

    public void OnDeconstruct() => DisconnectAll();

    public void Remove()
    {
        DisconnectAll();
        ClearEnergyGrid();
    }

    public void SelectOwner() => Selector.Select(SceneObject, ObjectType, playSelectionSound: true);

    /// <summary>
    /// Whether a cable is long enough from here to a plug there, and so from there to here. Heights don't count.
    /// </summary>
    public bool Reaches(Vector3 plug) =>
        ConnectionTransform.Position.DistanceToLeveled(plug) < BuildableSettings.Current.CableLinkRange;

    public bool HasFreePlug => IndexOf(null) >= 0;

    public bool CanConnect() => IsFinished && HasFreePlug;

    public bool CanConnect(uint index) => index < Connections.Length && !Connections[index].Exists();

    public bool IsConnected(EnergyGridConnector component) => IndexOf(component) >= 0;

    public bool HasConnections() => Array.Exists(Connections, other => other.Exists());

    public bool TryGetConnectedComponent([NotNullWhen(true)] out EnergyGridConnector? connectedComponent, uint index) =>
        (connectedComponent = index < Connections.Length ? Connections[index] : null).Exists();

    /// <summary>This end only; <see cref="EnergyGrid.Connect"/> lays a whole cable.</summary>
    public bool Connect(EnergyGridConnector component) => !IsConnected(component) && SetSlot(IndexOf(null), component);

    /// <inheritdoc cref="Connect(EnergyGridConnector)"/>
    public bool Connect(EnergyGridConnector component, uint index) => CanConnect(index) && SetSlot((int)index, component);

    /// <summary>This end only; <see cref="EnergyGrid.Disconnect"/> cuts a whole cable.</summary>
    public bool Disconnect(EnergyGridConnector component) => SetSlot(IndexOf(component), null);

    public void DisconnectAll()
    {
        foreach (var other in Connected) EnergyGrid.Disconnect(this, other);
    }

    public void AddComponent(IEnergyGridComponent component)
    {
        if (_components.AddUnique(component) && EnergyGrid is { } grid) component.AddToEnergyGrid(grid);
    }

    public void RemoveComponent(IEnergyGridComponent component)
    {
        if (_components.Remove(component)) component.RemoveFromEnergyGrid(EnergyGrid);
    }

    /// <summary>Its components stay in the old grid's lists: that grid is being dropped, or was cleared before.</summary>
    public void SetEnergyGrid(EnergyGrid grid)
    {
        if (!grid.AddConnector(this)) return;
        EnergyGrid?.RemoveConnector(this);
        EnergyGrid = grid;
        foreach (var component in _components) component.AddToEnergyGrid(grid);
        new EnergyGridEvent(GameEventType.EnergyGridsUpdated, grid).Dispatch();
    }

    public void ClearEnergyGrid()
    {
        if (EnergyGrid is not { } grid || !grid.RemoveConnector(this)) return;
        foreach (var component in _components) component.RemoveFromEnergyGrid(grid);
        EnergyGrid = null;
        if (grid.Links.Count == 0) EnergyGridManager.RemoveGrid(grid);
    }

    /// <summary>Adds itself and all that is cabled to it, unless visited.</summary>
    public void PopulateEnergyGridConnections(List<EnergyGridConnector> group, HashSet<EnergyGridConnector> visited)
    {
        if (!visited.Add(this)) return;
        group.Add(this);
        foreach (var other in Connected) other.PopulateEnergyGridConnections(group, visited);
    }

    /// <summary>Grids aren't saved: each saved cable merges the two that its ends got when they were finished.</summary>
    public void RestoreReferences(EnergyGridConnector?[] savedLinks)
    {
        Connections = savedLinks;
        InitializeConnections();
        foreach (var other in Connected) EnergyGrid?.Merge(other.EnergyGrid);
    }

    /// <summary>Slots only ever grow, so an older save with more of them keeps its cables.</summary>
    protected void InitializeConnections()
    {
        var slots = Connections;
        Array.Resize(ref slots, Math.Max(slots.Length, _connectionsCapacity));
        Connections = slots;
    }

    protected void HangCablesOn(VisualPrefab visual)
    {
        if (visual.Get<ModelView>()?.Find(CableAnchor).OrNull() is { } anchor) _connectionTransform = anchor;
    }

    int IndexOf(EnergyGridConnector? component) => Array.IndexOf(Connections, component);

    bool SetSlot(int index, EnergyGridConnector? component)
    {
        if (index < 0) return false;
        Connections[index] = component;
        return true;
    }
}

[Serializable]
public sealed class EnergyGridConnectorPersistentData(EnergyGridConnector connector)
    : BuildableExtendablePersistentData<EnergyGridConnector>(connector)
{
    readonly Reference?[] _energyLinks = [.. connector.Connections.Select(other => (Reference?)other)];

    public override void RestoreReferences() =>
        Instance.OrNull()?.RestoreReferences([.. _energyLinks.Select(link => (EnergyGridConnector?)link)]);
}
